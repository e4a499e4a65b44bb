// The call to prayer over the whole window: everything below it stands still until it is over.
import { button, h } from '../frame/dom.ts';
import type { Language } from '../frame/language.ts';
import { focus, focusAgain, HEIGHT, isAzanOn, type KeyHandler, push } from '../frame/nav.ts';
import { deafAtFirst } from '../frame/unasked.ts';
import { holdPlayers } from '../player/hold.ts';
import type { Announcement } from './announcement.ts';
import { playRecording, stopRecording, stopSample } from './recording.ts';
import type { AzanVoice } from './voices.ts';

/** How long it stands there without a recording. */
const SILENT_MS = 60_000;

const STOP: Record<Language, string> = { en: 'Stop Azan', ur: 'اذان بند کریں' };

/** Pointed arches, one inside the other, drawn for a window of 1920 x 1080. */
const ARCH = 'M338 1080V680C338 300 610 154 960 44C1310 154 1582 300 1582 680V1080Z';
const ARCHES = `<svg viewBox="0 0 1920 1080" preserveAspectRatio="xMidYMin slice">
  <linearGradient id="azan-light" x2="0" y2="1"><stop /><stop class="gone" offset="1" /></linearGradient>
  ${[1, 1.11, 1.22].map((size) => `<path d="${ARCH}" style="scale: ${size}" />`).join('')}
</svg>`;

/** In a page's full screen the engine would take Escape for itself. */
const keyboard = (
  globalThis.navigator as { keyboard?: { lock(codes: string[]): Promise<void>; unlock(): void } } | undefined
)?.keyboard;

/** Pauses all that plays in the window's own page, and what would begin meanwhile. Returns what lets it go on. */
function holdMedia(): () => void {
  // What is live goes on with what is on by then.
  const releasePlayers = holdPlayers();
  const held = new Set<HTMLMediaElement>();
  const hold = (media: HTMLMediaElement) => {
    media.pause();
    held.add(media);
  };
  const begins = ({ target }: Event) => hold(target as HTMLMediaElement);
  const all = document.querySelectorAll<HTMLMediaElement>('video, audio');
  for (const media of all) if (!media.paused) hold(media);
  document.addEventListener('play', begins, true);
  return () => {
    document.removeEventListener('play', begins, true);
    releasePlayers();
    for (const media of held) if (media.isConnected) media.play().catch(() => {});
  };
}

export interface AzanHooks {
  /** Quietens the screen below as the azan begins; gives what makes it go on afterwards. */
  pause(): (() => void) | undefined;
  /** It has closed without a sound, as its recording can't be played. */
  onUnheard(): void;
}

/** Only Back and OK are heard, and close it, as does the recording's end. */
export function openAzan(
  { language, title, time }: Announcement,
  voice: AzanVoice | undefined,
  { pause, onUnheard }: AzanHooks,
): void {
  if (isAzanOn()) return;
  const before = document.activeElement;
  stopSample();
  dispatchEvent(new Event('azan-start'));
  const resume = pause();
  const release = holdMedia();

  const stop = button(`■  ${STOP[language]}`, close);
  const root = h(
    'dialog.azan',
    {
      lang: language,
      dir: language === 'ur' ? 'rtl' : 'ltr',
      // The engine's own keys, as the space bar on a button, do nothing either.
      on: { keydown: (event) => event.preventDefault() },
    },
    h('div.azan-arches', { html: ARCHES }),
    h('div.azan-call', { lang: 'ar', dir: 'rtl' }, 'اَللّٰهُ اَكْبَرُ'),
    h('h1.azan-title', title),
    h('bdi.azan-time', { dir: 'ltr' }, time),
    stop,
    voice?.credit && h('bdi.azan-credit', voice.credit),
  );
  document.body.append(root);
  // Only so does it stand above a page that fills the screen, and take the keyboard from it.
  root.showModal();
  keyboard?.lock(['Escape']).catch(() => {});
  const handle: KeyHandler = (key) => {
    if (key === 'back' || key === 'ok') close();
    return true;
  };
  const removeLayer = push(root, deafAtFirst(root, handle, true), HEIGHT.azan);
  focus(stop);
  const timer = voice ? undefined : setTimeout(close, SILENT_MS);
  if (voice) {
    playRecording(voice, (wasHeard) => {
      close();
      if (!wasHeard) onUnheard();
    });
  }

  function close(): void {
    if (!root.isConnected) return;
    clearTimeout(timer);
    stopRecording();
    // The press of Escape that closes it is still under way.
    setTimeout(() => keyboard?.unlock());
    release();
    // Still covered, the screen below can't take the highlight from where it was.
    resume?.();
    removeLayer();
    root.remove();
    focusAgain(before);
    dispatchEvent(new Event('azan-end'));
  }
}

// The small signs of a prayer: a notification of the system, a bell, and a banner along the top of the window.
import { h } from '../frame/dom.ts';
import type { Announcement } from './announcement.ts';

interface NotificationOptions {
  isSilent: boolean;
  /** It can't be shown. */
  onFail?: () => void;
}

/** Whether the system lets it appear is settled before: nobody is asked for a permission. */
export function notify({ title, time }: Announcement, { isSilent, onFail }: NotificationOptions): void {
  try {
    if (Notification.permission !== 'granted') throw new Error('Notifications are off');
    const body = `${time} · Parlune Dudav`;
    const shown = new Notification(title, { body, silent: isSilent, icon: 'icon.png' });
    if (onFail) shown.addEventListener('error', onFail);
  } catch {
    onFail?.();
  }
}

const LOUDEST = 0.25;
/** The way from and to silence is exponential, which knows no zero. */
const SILENCE = 0.0001;
/** In seconds from the beginning, as all times of the bell. */
const TONES = [
  { hertz: 880, at: 0 },
  { hertz: 660, at: 0.35 },
];
const RISE_S = 0.02;
const FADED_S = 1.2;
const TONE_S = 1.3;
const BELL_MS = 2000;

/** Two soft strokes. Without a sound device there are none. */
export function ringBell(): void {
  try {
    const audio = new AudioContext();
    for (const { hertz, at } of TONES) {
      const begin = audio.currentTime + at;
      const tone = new OscillatorNode(audio, { frequency: hertz });
      const loudness = new GainNode(audio, { gain: SILENCE });
      loudness.gain.setValueAtTime(SILENCE, begin);
      loudness.gain.exponentialRampToValueAtTime(LOUDEST, begin + RISE_S);
      loudness.gain.exponentialRampToValueAtTime(SILENCE, begin + FADED_S);
      tone.connect(loudness).connect(audio.destination);
      tone.start(begin);
      tone.stop(begin + TONE_S);
    }
    setTimeout(() => void audio.close(), BELL_MS);
  } catch {
    // The banner is there all the same.
  }
}

const BANNER_MS = 12_000;
let banner: HTMLElement | undefined;
let bannerTimer: ReturnType<typeof setTimeout> | undefined;

const closeBanner = () => banner?.hidePopover();

/** Takes neither keys nor the highlight, and leaves by itself; a newer one takes its place. */
export function showBanner({ language, title, time }: Announcement): void {
  // Only what the engine itself puts on top stands above a page that fills the screen.
  banner ??= h('div.azan-banner', { popover: 'manual', role: 'status', on: { click: closeBanner } });
  banner.lang = language;
  banner.dir = language === 'ur' ? 'rtl' : 'ltr';
  banner.replaceChildren(
    h('span.azan-banner-sign', '🔔'),
    h('div', h('div.azan-banner-title', title), h('div.azan-banner-time', h('bdi', { dir: 'ltr' }, time))),
  );
  if (!banner.isConnected) document.body.append(banner);
  banner.togglePopover(true);
  clearTimeout(bannerTimer);
  bannerTimer = setTimeout(closeBanner, BANNER_MS);
}

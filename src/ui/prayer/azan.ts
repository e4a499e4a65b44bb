// Watches for the prayer times while the program runs, and shows what the viewer chose for each.

import { language } from '../frame/language.ts';
import { isAzanOn } from '../frame/nav.ts';
import { HOUR, MINUTE, SECOND } from '../frame/util.ts';
import { announcementOf } from './announcement.ts';
import { notify, ringBell, showBanner } from './notices.ts';
import { type AzanEvent, nextEvent } from './prayer.ts';
import { type AzanHooks, openAzan } from './screen.ts';
import { refreshPlace, settings } from './settings.ts';
import { refreshVoices, voiceFor, voices } from './voices.ts';

const LOOK_MS = 10 * SECOND;
const VOICES_MS = 6 * HOUR;
/** Between two look-ups of a place that isn't known yet: without it there are no times. */
const PLACE_MS = 10 * MINUTE;
/**
 * What is later than this is passed over: the computer was asleep. And where the clock was set back by less, what it
 * comes to once more has been shown in time.
 */
const LATEST_MS = 2 * MINUTE;

type WatcherHooks = Pick<AzanHooks, 'pause'>;

/** Shows what is due now. */
export function fire(event: AzanEvent, { pause }: WatcherHooks): void {
  const current = settings();
  const words = announcementOf(event, current.reminder, language());
  const isChime = event.mode === 'Chime';
  notify(words, isChime ? { isSilent: false, onFail: ringBell } : { isSilent: true });
  if (event.mode === 'Azan') {
    // A screen that has come and gone in a moment has called nobody.
    const onUnheard = () => {
      ringBell();
      showBanner(words);
    };
    openAzan(words, voiceFor(current, voices(), event.prayer), { pause, onUnheard });
  } else if (!isAzanOn()) showBanner(words);
}

/** Returns what ends it. */
export function startWatcher(hooks: WatcherHooks): () => void {
  let seen = Date.now();

  /** What has come due since the last look, by the settings as they are now. */
  function look(): void {
    const now = Date.now();
    if (now < seen && seen - now < LATEST_MS) return;
    let from = Math.max(seen, now - LATEST_MS);
    seen = now;
    for (;;) {
      const event = nextEvent(settings(), from);
      if (!event || event.at > now) return;
      from = event.at;
      fire(event, hooks);
    }
  }

  function findOut(): void {
    void refreshPlace();
    void refreshVoices();
  }
  findOut();
  // A first start without a connection found neither.
  addEventListener('online', findOut);
  const timers = [
    setInterval(look, LOOK_MS),
    setInterval(refreshVoices, VOICES_MS),
    setInterval(refreshPlace, PLACE_MS),
  ];
  return () => {
    removeEventListener('online', findOut);
    for (const timer of timers) clearInterval(timer);
  };
}

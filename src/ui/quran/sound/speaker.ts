// Reads letters and words aloud with the operating system's Arabic voice, where it has one.
import { arePlayersHeld } from '../../player/hold.ts';

export interface Speaker {
  readonly status: 'starting' | 'ready' | 'noArabic';
  /** Called when the status changes: one screen at a time listens. */
  onStatus: (() => void) | undefined;
  /** Takes the place of what is being said. `onSpoken` is called at the end, unless something else took its place. */
  say(text: string, onSpoken?: () => void): void;
  stop(): void;
  /** Stops, and hears of no more voices. */
  close(): void;
}

/** So long a system may take to tell its voices. */
const VOICES_MS = 1500;
/** Of a voice's usual speed: children listen. */
const RATE = 0.75;

export function createSpeaker(speech: SpeechSynthesis | undefined = globalThis.speechSynthesis): Speaker {
  let status: Speaker['status'] = speech ? 'starting' : 'noArabic';
  let voice: SpeechSynthesisVoice | undefined;
  let current: SpeechSynthesisUtterance | undefined;

  function set(next: Speaker['status']): void {
    if (next === status) return;
    status = next;
    speaker.onStatus?.();
  }

  function look(): void {
    const arabic = speech?.getVoices().find(({ lang }) => /^ar([-_]|$)/i.test(lang));
    voice = arabic ?? voice;
    if (voice) set('ready');
    else set('noArabic');
  }

  const speaker: Speaker = {
    get status() {
      return status;
    },
    onStatus: undefined,
    say(text, onSpoken) {
      if (!speech || !voice || arePlayersHeld()) return;
      speaker.stop();
      const utterance = new SpeechSynthesisUtterance(text);
      Object.assign(utterance, { voice, lang: voice.lang, rate: RATE });
      const end = () => {
        if (utterance !== current) return;
        current = undefined;
        onSpoken?.();
      };
      utterance.addEventListener('end', end);
      utterance.addEventListener('error', end);
      current = utterance;
      speech.speak(utterance);
    },
    stop() {
      current = undefined;
      speech?.cancel();
    },
    close() {
      speaker.stop();
      speech?.removeEventListener('voiceschanged', look);
    },
  };
  // Voices arrive late on most systems, and one may be added while the window is open.
  speech?.addEventListener('voiceschanged', look);
  if (speech?.getVoices().length) look();
  else if (speech) setTimeout(() => status === 'starting' && look(), VOICES_MS);
  return speaker;
}

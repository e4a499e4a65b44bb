// Plays the recordings of the call to prayer, one at a time: for the azan itself, and as samples.
import { settings } from './settings.ts';
import { type AzanVoice, voices } from './voices.ts';

/** A recording that has stood still for so long has lost its connection. */
const SILENCE_MS = 60_000;
const LEAST_PERCENT = 10;

interface Playing {
  audio: HTMLAudioElement;
  /** The recording's id, when it plays as a sample. */
  sample: string | undefined;
  silence: ReturnType<typeof setTimeout> | undefined;
}
let playing: Playing | undefined;

export function stopRecording(): void {
  if (!playing) return;
  const { audio, silence } = playing;
  playing = undefined;
  clearTimeout(silence);
  audio.pause();
  // Only without an address does the download stop.
  audio.removeAttribute('src');
  audio.load();
}

/** `onEnd` runs when the recording is over or can't be played, but not when it is stopped. */
export function playRecording({ url }: AzanVoice, onEnd: (wasHeard: boolean) => void, sample?: string): void {
  stopRecording();
  const audio = new Audio();
  // Given when the element is made, the engine would refuse the address as another site's.
  audio.src = url;
  audio.volume = Math.min(100, Math.max(LEAST_PERCENT, settings().volume)) / 100;
  const mine: Playing = { audio, sample, silence: undefined };
  playing = mine;
  const end = () => {
    if (playing !== mine) return;
    const wasHeard = audio.currentTime > 0;
    stopRecording();
    onEnd(wasHeard);
  };
  const start = () => {
    // A pause in its first moment is no failure.
    audio.play().catch(({ name }) => name !== 'AbortError' && end());
  };
  const goesOn = () => {
    clearTimeout(mine.silence);
    if (playing === mine) mine.silence = setTimeout(end, SILENCE_MS);
  };
  audio.addEventListener('ended', end);
  audio.addEventListener('error', end);
  audio.addEventListener('timeupdate', goesOn);
  // The system has pause and stop keys of its own, which end a sample, but not the azan.
  audio.addEventListener('pause', () => {
    if (playing !== mine || audio.ended) return;
    if (sample) end();
    else start();
  });
  goesOn();
  start();
}

/** Lets a recording of the list be heard, by its id. */
export function playSample(id: string, onEnd: () => void): void {
  const voice = voices().find((one) => one.id === id);
  if (voice) playRecording(voice, onEnd, id);
}

export const samplePlaying = (): string | null => playing?.sample ?? null;

/** Leaves the azan itself alone. */
export function stopSample(): void {
  if (samplePlaying()) stopRecording();
}

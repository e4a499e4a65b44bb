// The sounds of the 3D games: single tones and bursts of noise, made on the spot.
import { openTones } from '../base/tones.ts';

export interface Sound3D {
  readonly muted: boolean;
  /** Returns whether sound is off now. */
  toggle(): boolean;
  /** Hertz and seconds. With a slide the pitch glides to that multiple of itself. */
  beep(frequency: number, seconds?: number, wave?: OscillatorType, volume?: number, slide?: number): void;
  noise(seconds?: number, volume?: number): void;
}

const SILENCE = 0.0001;
const LOWEST_PITCH = 20;

export function makeSound(): Sound3D {
  let muted = false;
  const tones = openTones(() => !muted, SILENCE);

  return {
    get muted() {
      return muted;
    },
    toggle: () => (muted = !muted),
    beep: (pitch, seconds = 0.1, wave = 'sine', level = 0.1, slide = 0) =>
      tones.note({ pitch, to: slide && Math.max(LOWEST_PITCH, pitch * slide), seconds, wave, level }),
    noise: (seconds = 0.3, level = 0.15) => tones.noise({ seconds, level }),
  };
}

// What is heard and what sparkles.
import { glints } from '../shared/paint/glints.ts';

/**
 * Plays the game's sounds through the Kit's tone and noise, and throws sparkles from a single
 * shared set of glints. The sounds keep no state, except that landings remember when the last one
 * was heard.
 */
const { tone, noise } = Kit;

export const glitter = glints({
  most: 160,
  points: 4,
  inner: 0.3,
  speed: [80, 340],
  up: 80,
  fall: 500,
  life: [0.45, 0.85],
  glow: '#fff2c0',
});
export const spark = (x: number, y: number, colour: string, count: number, speed = 1): void =>
  glitter.burst(x, y, count, { colour, size: [5, 12], speed });

/**
 * Starts at minus infinity so that the very first landing is heard, even at time 0.
 */
let landedAt = Number.NEGATIVE_INFINITY;

export const sounds = {
  swap(): void {
    tone(420, { type: 'triangle', dur: 0.1, vol: 0.12, slide: 1.6 });
    noise({ dur: 0.08, vol: 0.05, freq: 3000, q: 0.8 });
  },
  /** Many land at once: one in a while is enough. */
  land(time: number): void {
    if (time - landedAt < 0.07) return;
    landedAt = time;
    tone(240 + 60 * Math.random(), { dur: 0.05, vol: 0.06, slide: 0.7 });
  },
  line(): void {
    noise({ dur: 0.35, vol: 0.16, freq: 1800, q: 0.6, sweep: 3 });
    tone(900, { type: 'sawtooth', dur: 0.25, vol: 0.05, slide: 0.4 });
  },
  bomb(): void {
    noise({ type: 'lowpass', dur: 0.45, vol: 0.3, freq: 400, q: 0.7, sweep: 0.3 });
    tone(90, { dur: 0.4, vol: 0.4, slide: 0.5 });
  },
  rainbow(): void {
    // Steps are semitones above 523 Hz, each note 0.05 s after the one before: step 12 doubles the
    // pitch to 1046 Hz.
    for (const [place, step] of [0, 4, 7, 12, 16].entries())
      tone(523 * 2 ** (step / 12), { dur: 0.3, vol: 0.12, at: 0.05 * place });
    noise({ type: 'highpass', dur: 0.5, vol: 0.08, freq: 7000, q: 0.5 });
  },
  made(): void {
    tone(880, { type: 'triangle', dur: 0.18, vol: 0.12, at: 0.14 });
    tone(1320, { type: 'triangle', dur: 0.25, vol: 0.1, at: 0.22 });
  },
  // The pitch climbs over six coins and starts again: place 7 sounds like place 1, at 1156 Hz.
  coin: (place: number): void => tone(1046 + (place % 6) * 110, { type: 'square', dur: 0.06, vol: 0.05 }),
  shuffle: (): void => noise({ dur: 0.5, vol: 0.12, freq: 1500, q: 0.6, sweep: 2 }),
};

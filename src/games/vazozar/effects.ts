// What is heard, what sparkles and what smokes.
import { softLight, sparkles } from '../shared/paint/glints.ts';

const { tone, noise } = Kit;
const PUFF_S = 0.7;

export const glitter = sparkles('#fff2c0');

/**
 * `step` replaces this list, so it must be read anew each time and not held elsewhere.
 */
let puffs: { x: number; y: number; age: number; size: number }[] = [];

/** The smoke of an engine. */
export const smoke = {
  puff: (x: number, y: number, size: number): void => void puffs.push({ x, y, size, age: 0 }),
  step(dt: number): void {
    for (const puff of puffs) puff.age += dt;
    // Old puffs have to go before drawing: past `PUFF_S` the alpha in `draw` would turn negative,
    // which a canvas ignores, keeping the previous value.
    puffs = puffs.filter(({ age }) => age < PUFF_S);
  },
  draw(c: CanvasRenderingContext2D): void {
    for (const { x, y, age, size } of puffs) {
      // Halfway through its life a puff has an alpha of 0.3, has risen by 0.6 of its size and is
      // drawn at 3.9 times that size.
      const k = age / PUFF_S;
      c.globalAlpha = 0.6 * (1 - k);
      softLight(c, '#cdd6dc', x, y - 1.2 * size * k, size * (2.4 + 3 * k));
    }
    // Without this, whatever is drawn next would be as faint as the last puff.
    c.globalAlpha = 1;
  },
};

export const sounds = {
  start(): void {
    noise({ dur: 0.45, vol: 0.08, freq: 260, q: 1.2, sweep: 3 });
    tone(110, { type: 'sawtooth', dur: 0.35, vol: 0.05, slide: 2.2 });
  },
  rollOut: (): void => tone(240, { type: 'sawtooth', dur: 0.12, vol: 0.05, slide: 1.6 }),
  /** The one that is bumped into honks twice. */
  honk(): void {
    Kit.sfx.nope();
    // Each honk lasts 0.08 s, which leaves a gap of 0.04 s, so the two are heard apart.
    for (const at of [0.05, 0.17]) tone(420, { type: 'square', dur: 0.08, vol: 0.06, at });
  },
  arrive(): void {
    tone(330, { type: 'triangle', dur: 0.08, vol: 0.1 });
    tone(495, { type: 'triangle', dur: 0.1, vol: 0.1, at: 0.08 });
  },
  /** Each seat sounds higher. */
  seat: (filled: number): void => tone(620 + 50 * filled, { type: 'triangle', dur: 0.06, vol: 0.1 }),
  pullAway: (): void => noise({ dur: 0.5, vol: 0.06, freq: 300, q: 1, sweep: 2.5 }),
};

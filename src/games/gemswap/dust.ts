// Gold dust that rises through the hall and sways.
import type { Random } from '../base/chance.ts';
import { drawMotes } from '../shared/paint/motes.ts';

/**
 * Draws a fixed set of motes, whose random traits are chosen once; each frame works out their
 * places from the time alone, so nothing is moved step by step.
 */
const MOTES = 36;

export function openDust(random: Random) {
  const between = (least: number, most: number) => least + (most - least) * random();
  const motes = Array.from({ length: MOTES }, () => ({
    x: random(),
    y: random(),
    size: between(0.4, 1.4),
    /** Heights of the canvas a second. */
    rise: between(0.01, 0.035),
    phase: between(0, 6),
  }));
  // The second remainder is for negative shares, since % keeps the sign: a mote at -0.3 comes back
  // at 0.7.
  const within = (share: number) => ((share % 1) + 1) % 1;

  return (c: CanvasRenderingContext2D, t: number): void =>
    drawMotes(
      c,
      motes.map(({ x, y, size, rise, phase }) => ({
        colour: '#ffd27a',
        x: within(x + 0.02 * Math.sin(0.3 * t + phase)) * Kit.W,
        y: within(y - rise * t) * Kit.H,
        size: 3 + 7 * size,
        alpha: 0.35 + 0.35 * Math.sin(1.5 * t + phase),
      })),
    );
}

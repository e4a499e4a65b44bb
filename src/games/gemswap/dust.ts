// Gold dust that rises through the hall and sways.
import type { Random } from '../base/chance.ts';
import { copies, pictures } from '../base/pictures.ts';
import { softLight } from '../shared/paint/glints.ts';

const MOTES = 36;
const kept = pictures(4, false);
const STEP = 8;

/** Their sizes go in steps: they are copied all at once. */
function moteOf(size: number): HTMLCanvasElement {
  const side = STEP * Math.max(1, Math.round(size / STEP));
  return kept.get('mote', side, side, (p) => softLight(p, '#ffd27a', side / 2, side / 2, side));
}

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
  const within = (share: number) => ((share % 1) + 1) % 1;

  return (c: CanvasRenderingContext2D, t: number): void => {
    c.save();
    c.globalCompositeOperation = 'lighter';
    copies(c, (put) => {
      for (const { x, y, size, rise, phase } of motes) {
        const alpha = 0.35 + 0.35 * Math.sin(1.5 * t + phase);
        if (alpha < 0.02) continue;
        const at = { x: within(x + 0.02 * Math.sin(0.3 * t + phase)), y: within(y - rise * t) };
        const half = (3 + 7 * size) / 2;
        c.globalAlpha = alpha;
        put(moteOf(2 * half), at.x * Kit.W - half, at.y * Kit.H - half);
      }
    });
    c.restore();
  };
}

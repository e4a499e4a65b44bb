// Gold dust that rises through the hall and sways.
import type { Random } from '../base/chance.ts';
import { softLight } from '../shared/paint/glints.ts';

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
  const within = (share: number) => ((share % 1) + 1) % 1;

  return (c: CanvasRenderingContext2D, t: number): void => {
    c.save();
    c.globalCompositeOperation = 'lighter';
    for (const { x, y, size, rise, phase } of motes) {
      const at = { x: within(x + 0.02 * Math.sin(0.3 * t + phase)), y: within(y - rise * t) };
      c.globalAlpha = Math.max(0, 0.35 + 0.35 * Math.sin(1.5 * t + phase));
      softLight(c, '#ffd27a', at.x * Kit.W, at.y * Kit.H, 3 + 7 * size);
    }
    c.restore();
  };
}

// Many small lights that drift through a scene.
import { copies, pictures } from '../../base/pictures.ts';
import { softLight } from './glints.ts';

export interface Mote {
  colour: string;
  x: number;
  y: number;
  size: number;
  alpha: number;
}

const kept = pictures(40, false);
/** Their sizes go in such steps, so that each is copied as it is. */
const STEP = 8;
/** Nobody sees a weaker one. */
const FAINTEST = 0.02;

/** Soft round lights, laid over what is there all at once: that is faster than one by one. */
export function drawMotes(c: CanvasRenderingContext2D, motes: readonly Mote[]): void {
  c.save();
  c.globalCompositeOperation = 'lighter';
  copies(c, (put) => {
    for (const { colour, x, y, size, alpha } of motes) {
      if (alpha < FAINTEST) continue;
      const side = STEP * Math.max(1, Math.round(size / STEP));
      const half = side / 2;
      const made = kept.get(colour, side, side, (p) => softLight(p, colour, half, half, side));
      c.globalAlpha = alpha;
      put(made, x - half, y - half);
    }
  });
  c.restore();
}

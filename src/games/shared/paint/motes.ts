// Many small lights that drift through a scene.
import { copies } from '../../base/pictures.ts';
import { lightOf } from './glints.ts';

export interface Mote {
  colour: string;
  x: number;
  y: number;
  size: number;
  alpha: number;
}

/** Nobody sees a weaker one. */
const FAINTEST = 0.02;

/** Soft round lights, laid over what is there all at once: that is faster than one by one. */
export function drawMotes(c: CanvasRenderingContext2D, motes: readonly Mote[]): void {
  c.save();
  c.globalCompositeOperation = 'lighter';
  copies(c, (put) => {
    for (const { colour, x, y, size, alpha } of motes) {
      if (alpha < FAINTEST) continue;
      const [made, side] = lightOf(colour, size);
      c.globalAlpha = alpha;
      put(made, x - side / 2, y - side / 2);
    }
  });
  c.restore();
}

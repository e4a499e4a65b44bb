// The arena under its line of scores, as large as fits.
import type { Point } from '../kit/input.ts';

export interface Layout {
  W: number;
  H: number;
  /** Pixels to a unit, the arena's corner and its size. */
  s: number;
  ax: number;
  ay: number;
  aw: number;
  ah: number;
  /** The height of the line above it. */
  top: number;
}

export function layOut(W: number, H: number): Layout {
  const top = (W > H ? 0.17 : 0.14) * H;
  const s = Math.min((0.94 * W) / 160, (H - top - 0.05 * H) / 90);
  const [aw, ah] = [160 * s, 90 * s];
  return {
    W,
    H,
    s,
    aw,
    ah,
    top,
    ax: Math.round((W - aw) / 2),
    ay: Math.round(top + (H - top - ah) / 2 - 0.005 * H),
  };
}

export const onPage = ({ ax, ay, s }: Layout, x: number, y: number): Point => ({
  x: ax + x * s,
  y: ay + y * s,
});

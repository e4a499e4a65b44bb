// The field below the band of scores, as large as fits, and where its points lie on the page.
import { FH, FW } from './rules.ts';

export interface Layout {
  W: number;
  H: number;
  /** Page pixels to a unit of the field, and in a unit of texts. */
  s: number;
  U: number;
  /** The height of the band above the field. */
  top: number;
  ox: number;
  oy: number;
  X(x: number): number;
  Y(y: number): number;
}

export function layOut(W: number, H: number): Layout {
  const top = 0.1 * H;
  const s = Math.min((0.96 * W) / FW, (H - top - 0.015 * H) / FH);
  const ox = (W - FW * s) / 2;
  const oy = top + Math.max(0, (H - top - FH * s) / 2 - 0.005 * H);
  const U = Math.min(H / 720, W / 1000);
  return { W, H, s, U, top, ox, oy, X: (x) => ox + x * s, Y: (y) => oy + y * s };
}

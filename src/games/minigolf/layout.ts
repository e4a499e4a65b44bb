// Where the field lies: as large as fits under the strip with the scores.
import type { Point } from '../kit/input.ts';

export interface Layout {
  W: number;
  H: number;
  u: number;
  isTall: boolean;
  /** The strip's height. */
  hud: number;
  /** Pixels to a unit of the field, and its corner. */
  k: number;
  ox: number;
  oy: number;
}

export function layOut(W: number, H: number): Layout {
  const isTall = W < 1.1 * H;
  const u = isTall ? Math.min(W / 18, H / 30) : Math.min(W / 32, H / 18);
  const hud = (isTall ? 3.2 : 1.75) * u;
  const high = H - hud - 0.45 * u;
  const k = Math.min((W - 0.6 * u) / 32, high / 18);
  return { W, H, u, isTall, hud, k, ox: (W - 32 * k) / 2, oy: hud + 0.15 * u + (high - 18 * k) / 2 };
}

export const toS = ({ ox, oy, k }: Layout, { x, y }: Point): Point => ({ x: ox + x * k, y: oy + y * k });
export const toField = ({ ox, oy, k }: Layout, { x, y }: Point): Point => ({
  x: (x - ox) / k,
  y: (y - oy) / k,
});

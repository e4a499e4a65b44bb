// Where the two seas lie: side by side, in a tall window one above the other.
import type { Point, Rect } from '../kit/input.ts';
import type { Square } from './rules.ts';

export interface Layout {
  W: number;
  H: number;
  u: number;
  /** A sea's side, and a square's. */
  S: number;
  cell: number;
  /** The viewer's own sea, and the one that is fired at. */
  seas: readonly [Point, Point];
}

export function layOut(W: number, H: number, size: number): Layout {
  if (W >= H) {
    const u = Math.min(W / 32, H / 18);
    const S = Math.min(12 * u, (W - 4 * u) / 2);
    const y = 3.7 * u;
    const seas = [
      { x: W / 2 - 0.9 * u - S, y },
      { x: W / 2 + 0.9 * u, y },
    ] as const;
    return { W, H, u, S, cell: S / size, seas };
  }
  const u = Math.min(W / 15, H / 33.5);
  const S = 12 * u;
  const x = (W - S) / 2 + 0.3 * u;
  const top = (H - 33.5 * u) / 2 + 3.7 * u;
  const seas = [
    { x, y: top },
    { x, y: top + S + 3.6 * u },
  ] as const;
  return { W, H, u, S, cell: S / size, seas };
}

export const centreOf = ({ seas, cell }: Layout, sea: 0 | 1, { x, y }: Square): Point => ({
  x: seas[sea].x + (x + 0.5) * cell,
  y: seas[sea].y + (y + 0.5) * cell,
});

export const seaRect = ({ seas, S }: Layout, sea: 0 | 1): Rect => ({ ...seas[sea], w: S, h: S });

/** The square under a point that lies on the sea. */
export function squareUnder({ seas, cell, S }: Layout, sea: 0 | 1, p: Point): Square {
  const last = Math.round(S / cell) - 1;
  const at = (from: number, to: number) => Math.min(last, Math.max(0, Math.floor((to - from) / cell)));
  return { x: at(seas[sea].x, p.x), y: at(seas[sea].y, p.y) };
}

// Where the board stands, and the bar over it.
import type { Point } from '../kit/input.ts';
import type { Board } from './rules.ts';

export interface Layout extends Board {
  W: number;
  H: number;
  /** A cell's side. */
  cs: number;
  /** The board's corner and size. */
  bx: number;
  by: number;
  bw: number;
  bh: number;
  /** The line over it: its middle, its ends, and how high a large number on it is. */
  bar: { y: number; left: number; right: number; size: number };
}

/** Others lay things over the window's upper corners: the bar lies between them, or below them in a tall window. */
const CORNER = { w: 128, h: 50 } as const;

export function layOut(W: number, H: number, { cols, rows }: Board): Layout {
  const top = (W > H ? 0.12 : 0.1) * H;
  const room = H - top - 0.03 * H;
  const cs = Math.max(1, Math.floor(Math.min((0.96 * W) / (cols + 1), room / (rows + 1))));
  const [bw, bh] = [cs * cols, cs * rows];
  const [bx, by] = [Math.round((W - bw) / 2), Math.round(top + (H - top - bh) / 2)];
  const size = Math.min(0.5 * top, 1.2 * cs);
  const bar =
    W > H
      ? { y: top / 2, left: Math.max(bx, CORNER.w), right: bx + bw - 60, size }
      : { y: (by - cs / 2 + CORNER.h) / 2, left: bx, right: bx + bw, size };
  return { W, H, cols, rows, cs, bx, by, bw, bh, bar };
}

/** The middle of a cell. */
export const cellXY = ({ bx, by, cs }: Layout, { x, y }: Point): Point => ({
  x: bx + (x + 0.5) * cs,
  y: by + (y + 0.5) * cs,
});

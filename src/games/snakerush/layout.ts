// Where the board stands, and the bar over it.
import type { Point, Rect } from '../kit/input.ts';
import type { Board } from './rules.ts';

export interface Layout extends Board {
  /** A cell's side. */
  cs: number;
  /** The board's corner and size. */
  bx: number;
  by: number;
  bw: number;
  bh: number;
  /** The line over it: its middle, where it ends, and how high a large number on it is. */
  bar: { y: number; right: number; size: number };
}

/** Others lay things over the window's upper corners. Where the board is as wide as the window, its bar is below them. */
const CORNER = { w: 128, h: 50 } as const;

export function layOut(W: number, H: number, { cols, rows }: Board): Layout {
  const top = (W > H ? 0.12 : 0.1) * H;
  const room = H - top - 0.03 * H;
  const cs = Math.max(1, Math.floor(Math.min((0.96 * W) / (cols + 1), room / (rows + 1))));
  const [bw, bh] = [cs * cols, cs * rows];
  const [bx, by] = [Math.round((W - bw) / 2), Math.round(top + (H - top - bh) / 2)];
  const size = Math.min(0.5 * top, 1.2 * cs);
  const bar =
    bx < CORNER.w
      ? { y: (by - cs / 2 + CORNER.h) / 2, right: bx + bw, size }
      : { y: top / 2, right: bx + bw - 60, size };
  return { cols, rows, cs, bx, by, bw, bh, bar };
}

/** The middle of a cell. */
export const cellXY = ({ bx, by, cs }: Layout, { x, y }: Point): Point => ({
  x: bx + (x + 0.5) * cs,
  y: by + (y + 0.5) * cs,
});

/** The cards of the menu: in a row, or one above the other in a tall window. */
export function cardRects({ cs }: Layout, W: number, H: number, count: number): Rect[] {
  const isWide = W > H;
  const w = isWide ? Math.min(0.24 * W, 7.5 * cs) : Math.min(0.8 * W, 11 * cs);
  const h = isWide ? 0.72 * w : Math.min(0.17 * H, 0.36 * w);
  const gap = 0.8 * cs;
  const whole = (side: number) => count * side + (count - 1) * gap;
  return Array.from({ length: count }, (_, place) =>
    isWide
      ? { x: (W - whole(w)) / 2 + place * (w + gap), y: (H - h) / 2, w, h }
      : { x: (W - w) / 2, y: 0.53 * H - whole(h) / 2 + place * (h + gap), w, h },
  );
}

// Where the grid and the panel beside it stand.
import { modulo } from '../base/numbers.ts';
import type { Point, Rect } from '../kit/input.ts';
import { RC } from './maker.ts';

export interface Layout {
  /** The table with its edge. */
  bx: number;
  by: number;
  bs: number;
  gx: number;
  gy: number;
  /** The side of a cell. */
  cs: number;
  panel: Rect;
  wide: boolean;
}

export const SIDE = 9;
/** The table's edge, as a share of its side. */
const EDGE = 0.045;

export function layOut(W: number, H: number): Layout {
  const wide = W / H > 1.15;
  const bs = wide ? Math.min(0.88 * H, 0.56 * W) : Math.min(0.94 * W, 0.62 * H);
  const gap = 0.06 * bs;
  const w = wide ? Math.min(0.3 * W, 0.62 * bs) : bs;
  const bx = Math.round(wide ? (W - bs - gap - w) / 2 : (W - bs) / 2);
  const by = Math.round(wide ? (H - bs) / 2 : 0.1 * H);
  const top = by + bs + 0.025 * H;
  // In a tall window the panel takes what the table leaves.
  const panel = wide
    ? { x: bx + bs + gap, y: by, w, h: bs }
    : { x: bx, y: top, w, h: Math.min(0.62 * bs, H - top - 0.03 * H) };
  // Whole pixels, or there would be seams between the tiles.
  const cs = Math.floor((bs - 2 * EDGE * bs) / SIDE);
  const pad = Math.round((bs - SIDE * cs) / 2);
  return { bx, by, bs, gx: bx + pad, gy: by + pad, cs, panel, wide };
}

/** The same table in the middle of the canvas, as it stands behind the menu. */
export function centred(layout: Layout): Layout {
  const shift = Math.round((Kit.W - layout.bs) / 2 - layout.bx);
  return { ...layout, bx: layout.bx + shift, gx: layout.gx + shift };
}

export function cellCenter({ gx, gy, cs }: Layout, i: number): Point {
  const [row, column] = RC(i);
  return { x: gx + (column + 0.5) * cs, y: gy + (row + 0.5) * cs };
}

/** Over the table's upper edge. */
export const aboveGrid = ({ bx, bs, gy, cs }: Layout): Point => ({
  x: bx + bs / 2,
  y: gy - Math.min(gy / 2, 0.7 * cs),
});

/** The cell at a point, or −1 outside the grid. */
export function cellAt({ gx, gy, cs }: Layout, { x, y }: Point): number {
  const [row, column] = [Math.floor((y - gy) / cs), Math.floor((x - gx) / cs)];
  return row >= 0 && row < SIDE && column >= 0 && column < SIDE ? SIDE * row + column : -1;
}

/** The place in its row or column of boxes: 0, 1 or 2. */
export const inBox = (at: number): number => modulo(at, 3);

// Where the field and everything round it stands on the canvas.
import type { Point } from '../kit/input.ts';
import type { Field } from './rules.ts';

export interface Layout {
  /** The side of a tile. */
  cs: number;
  bx: number;
  by: number;
  bw: number;
  bh: number;
  /** The heights of the bar above and of the hint below. */
  top: number;
  bottom: number;
}

export const isTall = (W: number, H: number) => H > 1.1 * W;

export function layOut(W: number, H: number, { cols, rows }: Pick<Field, 'cols' | 'rows'>): Layout {
  const [top, bottom] = [0.11 * H, 0.075 * H];
  const room = H - top - bottom;
  const cs = Math.floor(Math.min((0.95 * W) / (cols + 0.6), room / (rows + 0.6)));
  const [bw, bh] = [cs * cols, cs * rows];
  return { cs, bx: Math.round((W - bw) / 2), by: Math.round(top + (room - bh) / 2), bw, bh, top, bottom };
}

/** The middle of a tile. */
export const center = ({ cs, bx, by }: Layout, { cols }: Field, tile: number): Point => ({
  x: bx + ((tile % cols) + 0.5) * cs,
  y: by + (Math.floor(tile / cols) + 0.5) * cs,
});

/** The tile at a point, or −1 outside the field. */
export function tileAt({ cs, bx, by }: Layout, { cols, rows }: Field, { x, y }: Point): number {
  const [col, row] = [Math.floor((x - bx) / cs), Math.floor((y - by) / cs)];
  return col >= 0 && col < cols && row >= 0 && row < rows ? row * cols + col : -1;
}

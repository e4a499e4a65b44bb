// The maze in whole pixels, with the scores beside it, or above it in a tall window.
import type { Point } from '../kit/input.ts';
import { type Cell, MH, MW } from './maze.ts';

export interface Layout {
  W: number;
  H: number;
  wide: boolean;
  /** A cell. */
  cs: number;
  mx: number;
  my: number;
  mw: number;
  mh: number;
}

export function layOut(W: number, H: number): Layout {
  const wide = W / H > 1.15;
  const cs = Math.max(
    2,
    Math.floor(wide ? Math.min((0.94 * H) / MH, (0.56 * W) / MW) : Math.min((0.96 * W) / MW, (0.8 * H) / MH)),
  );
  const [mw, mh] = [MW * cs, MH * cs];
  const my = wide ? (H - mh) / 2 : 0.13 * H + (0.87 * H - mh) / 2;
  return { W, H, wide, cs, mw, mh, mx: Math.round((W - mw) / 2), my: Math.round(my) };
}

/** The middle of a cell, or of a place between two. */
export const cellXY = ({ mx, my, cs }: Layout, { x, y }: Cell): Point => ({
  x: mx + (x + 0.5) * cs,
  y: my + (y + 0.5) * cs,
});

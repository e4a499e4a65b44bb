// Where the board and its panel stand: side by side in a wide window, one above the other in a narrow one.
import type { Rect } from '../kit/input.ts';
import type { Squares } from '../shared/boards/squares.ts';

export interface Layout extends Squares {
  wide: boolean;
  /** The frame's width. */
  fr: number;
  side: Rect;
}

export function layOut(W: number, H: number): Layout {
  const wide = W / H > 1.15;
  const room = wide ? Math.min(0.84 * H, 0.55 * W) : Math.min(0.9 * W, 0.58 * H);
  const cs = Math.max(1, Math.floor(room / 8));
  const B = 8 * cs;
  const fr = Math.max(1, Math.round(0.38 * cs));
  if (!wide) {
    const iy = Math.round(0.08 * H);
    const y = iy + 1.08 * B;
    const ix = Math.round((W - B) / 2);
    return { wide, cs, fr, ix, iy, side: { x: ix, y, w: B, h: H - y - 12 } };
  }
  const gap = 0.11 * B;
  const w = Math.min(0.3 * W, 0.66 * B);
  const ix = Math.round((W - B - gap - w) / 2);
  const iy = Math.round((H - B) / 2 + 0.01 * H);
  return { wide, cs, fr, ix, iy, side: { x: ix + B + gap, y: iy, w, h: B } };
}

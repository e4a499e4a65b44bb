// Where the board, the tray and the buttons stand: side by side in a wide window, one above the other in a narrow one.
import type { Rect } from '../kit/input.ts';
import { cornerLeft } from '../shared/corner.ts';
import { N } from './rules.ts';

export interface Layout {
  wide: boolean;
  /** The board's side, its corner, and the side of one cell. */
  B: number;
  bx: number;
  by: number;
  cs: number;
  slots: Rect[];
  /** The middle of the score. */
  score: { x: number; y: number };
  menu: Rect;
}

export function layOut(W: number, H: number): Layout {
  const menu = { x: cornerLeft(), y: 10, w: W > 600 ? 116 : 52, h: 46 };
  if (W / H > 1.1) {
    const B = Math.min(0.84 * H, 0.52 * W);
    const [bx, by] = [(W - B) / 2 - 0.02 * W, (H - B) / 2 + 0.03 * H];
    const x = bx + B + 0.04 * W;
    return {
      wide: true,
      B,
      bx,
      by,
      cs: B / N,
      slots: [0, 1, 2].map((slot) => ({ x, y: by + (slot * B) / 3, w: 0.97 * W - x, h: B / 3 })),
      score: { x: bx / 2 - 0.01 * W, y: by + 0.1 * B },
      menu,
    };
  }
  const B = Math.min(0.94 * W, 0.56 * H);
  const by = 0.17 * H;
  const w = (W - 16) / 3;
  const h = Math.min(H - (by + B) - 30, w);
  return {
    wide: false,
    B,
    bx: (W - B) / 2,
    by,
    cs: B / N,
    slots: [0, 1, 2].map((slot) => ({ x: 8 + slot * w, y: by + B + 14, w, h })),
    score: { x: W / 2, y: 0.075 * H },
    menu,
  };
}

/** The end panel's buttons: in a row, or stacked where the row would be too wide. */
export function endRects(count: number, { cs }: Layout, W: number, H: number): Rect[] {
  const h = Math.max(44, 0.8 * cs);
  const w = Math.min(0.26 * W, 3.2 * cs);
  const row = count * w + (count - 1) * 0.25 * cs;
  if (row <= 0.92 * W) {
    const x = (W - row) / 2;
    return Array.from({ length: count }, (_, index) => ({
      x: x + index * (w + 0.25 * cs),
      y: H / 2 + 1.2 * cs,
      w,
      h,
    }));
  }
  const wide = Math.min(0.8 * W, 6 * cs);
  return Array.from({ length: count }, (_, index) => ({
    x: (W - wide) / 2,
    y: H / 2 + 0.95 * cs + index * (h + 0.15 * cs),
    w: wide,
    h,
  }));
}

// Where the board, the tray and the buttons stand: side by side in a wide window, one above the other in a narrow one.

import { cornerLeft } from '../base/corner.ts';
import type { Point, Rect } from '../kit/input.ts';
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
  score: Point;
  /** Sizes beside the board grow and shrink with this; it is 1 in a window of 1920 × 1080, or of 520 × 1000. */
  k: number;
  /** Where the player is praised: beside the board, for the next piece is on its way already. */
  praise: Point & { size: number; room: number };
  menu: Rect;
}

export function layOut(W: number, H: number): Layout {
  const menu = { x: cornerLeft(), y: 10, w: W > 600 ? 132 : 52, h: 46 };
  if (W / H > 1.1) {
    const B = Math.min(0.84 * H, 0.52 * W);
    const [bx, by] = [(W - B) / 2 - 0.02 * W, (H - B) / 2 + 0.03 * H];
    const x = bx + B + 0.04 * W;
    const score = { x: bx / 2 - 0.01 * W, y: by + 0.1 * B };
    const k = B / 907;
    return {
      wide: true,
      B,
      bx,
      by,
      cs: B / N,
      slots: [0, 1, 2].map((slot) => ({ x, y: by + (slot * B) / 3, w: 0.97 * W - x, h: B / 3 })),
      score,
      k,
      praise: { x: score.x, y: by + 0.56 * B, size: 92 * k, room: bx - 50 * k },
      menu,
    };
  }
  const B = Math.max(1, Math.min(0.94 * W, 0.56 * H));
  const by = 0.17 * H;
  const w = (W - 16) / 3;
  const h = Math.min(H - (by + B) - 30, w);
  const k = by / 170;
  return {
    wide: false,
    B,
    bx: (W - B) / 2,
    by,
    cs: B / N,
    slots: [0, 1, 2].map((slot) => ({ x: 8 + slot * w, y: by + B + 14, w, h })),
    score: { x: W / 2, y: 0.075 * H },
    k,
    praise: { x: 0.81 * W, y: 0.06 * H, size: 26 * k, room: 0.34 * W },
    menu,
  };
}

/** The end panel's buttons: in a row, or stacked where the row would be too wide. */
export function endRects(count: number, { cs }: Layout, W: number, H: number): Rect[] {
  const h = Math.max(44, 0.8 * cs);
  const w = Math.min(0.26 * W, 3.2 * cs);
  const row = count * w + (count - 1) * 0.25 * cs;
  const isRow = row <= 0.92 * W;
  const wide = isRow ? w : Math.min(0.8 * W, 6 * cs);
  return Array.from({ length: count }, (_, index) => ({
    x: isRow ? (W - row) / 2 + index * (w + 0.25 * cs) : (W - wide) / 2,
    y: H / 2 + (isRow ? 1.2 * cs : 0.95 * cs + index * (h + 0.15 * cs)),
    w: wide,
    h,
  }));
}

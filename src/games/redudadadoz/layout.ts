// Where the board and what belongs to it stand: panels on both sides in a wide window, bars above and below in a tall one.
import type { Point, Rect } from '../kit/input.ts';
import type { Square } from './rules.ts';

export interface Layout {
  wide: boolean;
  /** The side of a square, and the corner of a8. */
  cs: number;
  ix: number;
  iy: number;
  /** The frame's width. */
  fr: number;
  /** What texts and cards are counted in. */
  u: number;
  /** Black's card, White's card. */
  players: readonly [Rect, Rect];
  /** Between the cards, and the list of moves; both only in a wide window. */
  status: Point;
  moves?: Rect;
}

const FRAME = 0.045;

export function layOut(W: number, H: number): Layout {
  const wide = W / H > 1.15;
  const room = wide ? Math.min(0.9 * H, 0.52 * W) : Math.min(0.96 * W, 0.58 * H);
  const fr = Math.max(1, Math.round(FRAME * room));
  // Whole pixels, so that all squares and pieces are copied alike.
  const cs = Math.max(1, Math.floor((room - 2 * fr) / 8));
  const bw = 8 * cs + 2 * fr;
  const bx = Math.round((W - bw) / 2);
  const by = Math.round((H - bw) / 2 + (wide ? 0 : 0.02 * H));
  const shared = { wide, cs, fr, ix: bx + fr, iy: by + fr, status: { x: 0, y: 0 } };
  if (!wide) {
    const h = Math.min((H - bw) / 2 - 20, 1.5 * cs);
    const bar = (y: number) => ({ x: bx, y, w: bw, h });
    return { ...shared, u: Math.min(cs, 0.07 * H), players: [bar(by - 10 - h), bar(by + bw + 10)] };
  }
  const w = bx - 0.05 * W;
  const x = 0.025 * W;
  const h = Math.min(0.3 * bw, 2.1 * cs);
  const top = Math.max(by, 64);
  return {
    ...shared,
    u: cs,
    players: [
      { x, y: top, w, h },
      { x, y: by + bw - h, w, h },
    ],
    status: { x: x + w / 2, y: (top + by + bw) / 2 },
    moves: { x: bx + bw + x, y: top, w, h: by + bw - top },
  };
}

export const sqXY = ({ ix, iy, cs }: Layout, square: Square): Point => ({
  x: ix + (square & 7) * cs,
  y: iy + (square >> 3) * cs,
});

/** The square at a point, or −1 beside the board. */
export function squareAt({ ix, iy, cs }: Layout, p: Point): Square {
  const [column, row] = [Math.floor((p.x - ix) / cs), Math.floor((p.y - iy) / cs)];
  return column >= 0 && column < 8 && row >= 0 && row < 8 ? 8 * row + column : -1;
}

export function middleOf(layout: Layout, square: Square): Point {
  const { x, y } = sqXY(layout, square);
  return { x: x + layout.cs / 2, y: y + layout.cs / 2 };
}

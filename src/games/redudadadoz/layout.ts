// Where the board and what belongs to it stand: panels on both sides in a wide window, bars above and below in a tall one.
import type { Point, Rect } from '../kit/input.ts';
import type { Squares } from '../shared/boards/squares.ts';

export interface Layout extends Squares {
  wide: boolean;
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

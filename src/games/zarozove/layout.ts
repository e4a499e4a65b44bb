// Where the board and what stands beside it lie: in columns left and right of it, or above and below in a tall window.

import { CORNER_FOOT } from '../base/corner.ts';
import type { Point, Rect } from '../kit/input.ts';
import { R_EDGE } from './rules.ts';

export interface Layout {
  W: number;
  H: number;
  u: number;
  /** The board's radius and middle. */
  R: number;
  cx: number;
  cy: number;
  /** Pixels to a millimetre. */
  k: number;
  isBeside: boolean;
  /** The lines about the match, and a card for each seat. */
  head: Rect;
  cards: Rect[];
  /** The darts of this turn. */
  turn: Rect;
  /** Whose turn it is slides in beside the board: under those darts, or over their empty rows. */
  banner: Point & { unit: number };
  hint: Point;
}

/** Of the wooden case round the board. */
export const CASE = 1.12;
/** Units that a column must have. */
const NARROWEST = 5;

export function layOut(W: number, H: number, seats: number): Layout {
  const isWide = W / H > 1.3;
  const R = isWide ? Math.min(0.38 * H, 0.24 * W) : Math.min(0.4 * W, 0.28 * H);
  const [cx, cy] = [W / 2, (isWide ? 0.49 : 0.4) * H];
  const board = { W, H, R, cx, cy, k: R / R_EDGE };
  const u = Math.min(W / 32, H / 18);
  const wide = Math.min(7.4 * u, cx - CASE * R - 0.8 * u);
  if (wide >= NARROWEST * u) {
    const top = Math.max(0.5 * u, CORNER_FOOT + 6);
    const head = { x: 0.5 * u, y: top, w: wide, h: 1.7 * u };
    const first = head.y + head.h + 0.2 * u;
    const tall = Math.min(2.3 * u, (H - first - 0.3 * u) / seats - 0.3 * u);
    return {
      ...board,
      u,
      isBeside: true,
      head,
      cards: Array.from({ length: seats }, (_, seat) => ({
        x: head.x,
        y: first + seat * (tall + 0.3 * u),
        w: wide,
        h: tall,
      })),
      turn: { x: W - 0.5 * u - wide, y: 0.6 * u, w: wide, h: 6.8 * u },
      banner: { x: W - 0.5 * u - wide / 2, y: 9.2 * u, unit: (wide + 0.5 * u) / 980 },
      hint: { x: cx, y: H - 0.65 * u },
    };
  }
  const v = Math.min(W / 18, H / 30);
  const top = CORNER_FOOT + 4;
  const head = { x: 0.5 * v, y: top, w: W - v, h: 0.9 * v };
  const first = head.y + head.h;
  const gap = 0.25 * v;
  const w = (W - v - (seats - 1) * gap) / seats;
  const h = Math.min(2.5 * v, cy - CASE * R - first - 0.3 * v);
  const foot = cy + CASE * R + 0.6 * v;
  const turn = Math.min(W - v, 12 * v);
  return {
    ...board,
    u: v,
    isBeside: false,
    head,
    cards: Array.from({ length: seats }, (_, seat) => ({ x: 0.5 * v + seat * (w + gap), y: first, w, h })),
    turn: { x: cx - turn / 2, y: foot, w: turn, h: Math.min(7.4 * v, H - foot - 2.2 * v) },
    banner: { x: cx, y: foot + 2.5 * v, unit: turn / 980 },
    hint: { x: cx, y: H - 1.1 * v },
  };
}

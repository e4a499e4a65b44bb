// Where everything stands, in a wide and in a tall window.
import type { Point, Rect } from '../kit/input.ts';
import { CATS } from './rules.ts';

export interface Layout {
  W: number;
  H: number;
  /** Page pixels to a unit: there are 1280 × 720 of them, or 720 × 1280. */
  u: number;
  wide: boolean;
  card: Rect;
  /** The answers, A to D. */
  btn: readonly Rect[];
  /** The middle of the row above the card, and where the score begins in it. */
  top: number;
  score: Point;
  /** The categories of the menu, and how they stand. */
  cards: readonly Rect[];
  cols: number;
  rows: number;
}

/** The menu's six cards, as large as the window and the people beside them allow. */
function menuCards(W: number, u: number, wide: boolean, cols: number): Rect[] {
  const gap = 26 * u;
  const w = wide ? Math.min(312 * u, (0.82 * W - 2 * gap) / 3) : (0.92 * W - gap) / 2;
  const h = (wide ? 190 : 230) * u;
  const left = (W - cols * w - (cols - 1) * gap) / 2;
  const top = (wide ? 215 : 300) * u;
  return CATS.map((_, index) => ({
    x: left + (index % cols) * (w + gap),
    y: top + Math.floor(index / cols) * (h + gap),
    w,
    h,
  }));
}

function answerButtons(H: number, u: number, wide: boolean, { x, y, w, h }: Rect): Rect[] {
  const gap = 22 * u;
  const foot = y + h;
  const wideH = Math.min(128 * u, (H - foot - 40 * u - 70 * u - gap) / 2);
  const one = wide ? { w: (w - gap) / 2, h: wideH } : { w, h: 120 * u };
  const cols = wide ? 2 : 1;
  return [0, 1, 2, 3].map((slot) => ({
    x: x + (slot % cols) * (one.w + gap),
    y: foot + (wide ? 36 : 40) * u + Math.floor(slot / cols) * (one.h + gap),
    ...one,
  }));
}

export function layOut(W: number, H: number): Layout {
  const wide = W >= H;
  const u = wide ? Math.min(W / 1280, H / 720) : Math.min(W / 720, H / 1280);
  const w = wide ? Math.min(0.84 * W, 1000 * u) : 0.92 * W;
  const card = { x: (W - w) / 2, y: (wide ? 128 : 170) * u, w, h: (wide ? 196 : 300) * u };
  const top = (wide ? 58 : 70) * u;
  const cols = wide ? 3 : 2;
  return {
    W,
    H,
    u,
    wide,
    card,
    btn: answerButtons(H, u, wide, card),
    top,
    score: { x: card.x + 10 * u, y: top },
    cards: menuCards(W, u, wide, cols),
    cols,
    rows: CATS.length / cols,
  };
}

// Where the board, the players' cards, the menu's cards and the panel at the end stand, in page pixels.
import type { Point, Rect } from '../kit/input.ts';
import { COLS, ROWS } from './rules.ts';

export interface Layout {
  /** The players' cards stand beside the board, otherwise above it. */
  wide: boolean;
  /** From hole to hole. */
  cell: number;
  /** The board, with a rim of `pad` round its cells. */
  board: Rect;
  pad: number;
  /** The height kept free above, for the cards or the title. */
  top: number;
}

export function layOut(W: number, H: number): Layout {
  const wide = W / H > 1.25;
  const top = (wide ? 0.1 : 0.2) * H;
  // Above the board hovers the next disc, below it are its feet.
  const cell = Math.max(
    1,
    Math.floor(Math.min((H - top - 0.03 * H) / 8.01, ((wide ? 0.56 : 0.94) * W) / 7.56)),
  );
  const pad = Math.round(0.28 * cell);
  const [w, h] = [COLS * cell + 2 * pad, ROWS * cell + 2 * pad];
  const spare = wide ? 0 : Math.max(0, (H - top - 1.15 * cell - h - 0.6 * cell) / 2);
  const board = { x: Math.round((W - w) / 2), y: Math.round(top + 1.15 * cell + spare), w, h };
  return { wide, cell, board, pad, top };
}

/** The centre of a hole. Fractions lie between holes, and negative rows above the board. */
export const holeAt = ({ board, pad, cell }: Layout, column: number, row: number): Point => ({
  x: board.x + pad + (column + 0.5) * cell,
  y: board.y + pad + (row + 0.5) * cell,
});

export const centreOf = (layout: Layout, cell: number): Point =>
  holeAt(layout, cell % COLS, Math.floor(cell / COLS));

/** The column that a point means, also below the board; −1 for none. */
export function columnUnder({ board, pad, cell, top }: Layout, { x, y }: Point): number {
  const column = Math.floor((x - board.x - pad) / cell);
  return y >= top && column >= 0 && column < COLS ? column : -1;
}

/** Red's card and Gold's. */
export function playerCards(W: number, { wide, cell, board, top }: Layout): readonly [Rect, Rect] {
  if (wide) {
    const w = Math.min(3.4 * cell, (W - board.w) / 2 - 0.9 * cell);
    const h = 1.2 * w;
    const y = board.y + 0.42 * board.h - h / 2;
    return [
      { x: board.x - 0.55 * cell - w, y, w, h },
      { x: board.x + board.w + 0.55 * cell, y, w, h },
    ];
  }
  const w = Math.min(0.36 * W, 3.2 * cell);
  const place = { y: 0.08 * top, w, h: Math.min(0.86 * top, 1.1 * w) };
  return [
    { x: W / 2 - 0.3 * cell - w, ...place },
    { x: W / 2 + 0.3 * cell, ...place },
  ];
}

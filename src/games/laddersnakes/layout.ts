// Where the board and the panel beside it stand; in a tall window the panel lies under the board.
import type { Rect } from '../kit/input.ts';
import type { Point } from './rules.ts';

export interface Layout {
  wide: boolean;
  /** A square of the board, and the board's corner. */
  cell: number;
  x: number;
  y: number;
  side: Rect;
  cards: readonly Rect[];
  tray: Rect;
  dice: Point & { size: number };
  /** Where it says whose turn it is: clear of the board, where the last pawn has just come to rest. */
  banner: Point & { unit: number };
}

export function layOut(W: number, H: number, players: number): Layout {
  const wide = W / H > 1.15;
  const cell = Math.max(
    1,
    Math.floor(
      wide ? Math.min((0.96 * W) / 17.6, (0.95 * H) / 10.7) : Math.min((0.94 * W) / 11.6, (0.6 * H) / 10.7),
    ),
  );
  const x = Math.round(wide ? (W - 17.6 * cell) / 2 + 1.5 * cell : (W - 10 * cell) / 2 + 0.7 * cell);
  const y = Math.round(wide ? (H - 10 * cell) / 2 : Math.max(0.05 * H, (H - 14.6 * cell) / 2) + 0.4 * cell);
  const side = wide
    ? { x: x + 10.9 * cell, y: y - 0.3 * cell, w: 5.2 * cell, h: 10.6 * cell }
    : { x: 0.04 * W, y: y + 10.7 * cell, w: 0.92 * W, h: Math.min(3.2 * cell, 0.98 * H - y - 10.7 * cell) };
  const [w, h] = wide ? [side.w, 0.95 * cell] : [0.31 * side.w - 0.1 * cell, 0.8 * cell];
  const cards = Array.from({ length: players }, (_, seat) =>
    wide
      ? { x: side.x, y: side.y + 1.05 * cell + seat * (h + 0.14 * cell), w, h }
      : {
          x: side.x + (seat % 2) * (w + 0.15 * cell),
          y: side.y + Math.floor(seat / 2) * (h + 0.12 * cell),
          w,
          h,
        },
  );
  const last = cards.at(-1);
  const tray = wide
    ? { x: side.x, y: (last ? last.y + h : side.y) + 0.2 * cell, w: side.w, h: 3.4 * cell }
    : { x: side.x + 0.64 * side.w, y: side.y, w: 0.36 * side.w, h: Math.min(side.h, 3.2 * cell) };
  const dice = { x: tray.x + tray.w / 2, y: tray.y + 0.42 * tray.h, size: 1.25 * cell };
  const banner = wide
    ? { x: side.x + side.w / 2, y: side.y + 0.5 * cell, unit: cell / 175 }
    : { x: W / 2, y: y - 1.15 * cell, unit: cell / 110 };
  return { wide, cell, x, y, side, cards, tray, dice, banner };
}

export const onPage = ({ x, y, cell }: Layout, at: Point): Point => ({
  x: x + at.x * cell,
  y: y + at.y * cell,
});

// Where the board, the panel and the buttons stand, and how the remote's cursor goes among them.
import type { Point, Rect } from '../kit/input.ts';
import { canvasScale } from '../shared/paint/scale.ts';
import { type Direction, neighbour } from './board.ts';

export interface Layout {
  /** The panel and the buttons stand to the right of the board, not above and below it. */
  wide: boolean;
  N: number;
  /** The board's corner, its side, and the side of a cell. */
  x: number;
  y: number;
  side: number;
  cell: number;
  /** The column of texts. */
  panel: { x: number; w: number; middle: number };
  buttons: Rect[];
}

export function layOut(W: number, H: number, N: number): Layout {
  const k = canvasScale(W, H);
  const wide = W / H > 1.15;
  // Whole pixels for each cell, so that all are alike.
  const cell = Math.floor((wide ? Math.min(0.82 * H, 0.58 * W) : Math.min(0.88 * W, 0.58 * H)) / N);
  const side = N * cell;
  const x = Math.round(wide ? 0.38 * W - side / 2 : (W - side) / 2);
  const y = Math.round(wide ? (H - side) / 2 : 0.16 * H);
  const board = { wide, N, x, y, side, cell };
  if (wide) {
    const left = x + side + 0.04 * W;
    const panel = { x: left, w: 0.965 * W - left, middle: (left + 0.965 * W) / 2 };
    const w = Math.min(panel.w, 280 * k);
    const h = Math.max(46, Math.min(0.08 * H, 66 * k));
    const buttons = [0, 1].map((index) => ({
      x: panel.middle - w / 2,
      y: 0.52 * H + index * (h + 0.03 * H),
      w,
      h,
    }));
    return { ...board, panel, buttons };
  }
  const w = Math.min(0.42 * W, 240 * k);
  const h = Math.max(46, Math.min(0.06 * H, 60 * k));
  const buttons = [0, 1].map((index) => ({
    x: W / 2 + (index ? 0.02 * W : -0.02 * W - w),
    y: y + side + 0.04 * H,
    w,
    h,
  }));
  return { ...board, panel: { x: 0, w: W, middle: W / 2 }, buttons };
}

export const middleOf = ({ N, x, y, cell }: Layout, at: number): Point => ({
  x: x + ((at % N) + 0.5) * cell,
  y: y + (Math.floor(at / N) + 0.5) * cell,
});

/** The cell at a point, or −1 outside the board. */
export function cellAt({ N, x, y, side, cell }: Layout, p: Point): number {
  if (p.x < x || p.y < y || p.x > x + side || p.y > y + side) return -1;
  const place = (along: number) => Math.min(N - 1, Math.floor(along / cell));
  return place(p.y - y) * N + place(p.x - x);
}

/** The cursor counts the cells first, then the buttons. It stays where it is when nothing lies that way. */
export function moveCursor(layout: Layout, cursor: number, direction: Direction): number {
  const { wide, N, x, y, cell, buttons } = layout;
  const cells = N * N;
  const [toButtons, toBoard] = wide ? (['right', 'left'] as const) : (['down', 'up'] as const);
  if (cursor < cells) {
    const next = neighbour(N, cursor, direction);
    if (next >= 0 || direction !== toButtons) return next < 0 ? cursor : next;
    const from = middleOf(layout, cursor);
    const far = buttons.map(
      (button) =>
        Math.abs(button.y + button.h / 2 - from.y) + 0.2 * Math.abs(button.x + button.w / 2 - from.x),
    );
    return cells + far.indexOf(Math.min(...far));
  }
  const index = cursor - cells;
  const button = buttons[index]!;
  if (direction === toBoard) {
    const along = wide ? button.y + button.h / 2 - y : button.x + button.w / 2 - x;
    const level = Math.max(0, Math.min(N - 1, Math.floor(along / cell)));
    return wide ? level * N + N - 1 : (N - 1) * N + level;
  }
  const [previous, next] = wide ? ['up', 'down'] : ['left', 'right'];
  if (direction === previous && index > 0) return cursor - 1;
  return direction === next && index < buttons.length - 1 ? cursor + 1 : cursor;
}

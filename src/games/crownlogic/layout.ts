// Where the board, the panel beside it and its buttons stand, and how the highlight moves among them.
import type { Point, Rect } from '../kit/input.ts';

export interface Layout {
  N: number;
  /** The board's corner and side, and the side of a cell. */
  bx: number;
  by: number;
  B: number;
  cs: number;
  /** The panel's left edge and width. */
  px: number;
  pw: number;
  buttons: readonly Rect[];
}

export const BUTTONS = [
  { id: 'undo', label: 'Undo', sign: '↶' },
  { id: 'hint', label: 'Hint', sign: '💡' },
  { id: 'restart', label: 'Restart', sign: '⟳' },
] as const;
export type ButtonId = (typeof BUTTONS)[number]['id'];

export function layOut(W: number, H: number, N: number): Layout {
  const pw = Math.min(0.28 * W, 340);
  const gap = Math.min(0.045 * W, 64);
  // Whole pixels for each cell.
  const cs = Math.max(1, Math.floor(Math.min(0.76 * H, 0.92 * W - pw - gap) / N));
  const B = cs * N;
  const bx = Math.round((W - B - gap - pw) / 2);
  const by = Math.round((0.955 * H - B) / 2);
  const px = bx + B + gap;
  const h = Math.max(46, Math.min(0.08 * H, 64));
  const step = h + Math.max(12, 0.022 * H);
  const last = by + B - h;
  const buttons = BUTTONS.map((_, index) => ({
    x: px,
    y: last - (BUTTONS.length - 1 - index) * step,
    w: pw,
    h,
  }));
  return { N, bx, by, B, cs, px, pw, buttons };
}

export const middleOf = ({ N, bx, by, cs }: Layout, cell: number): Point => ({
  x: bx + ((cell % N) + 0.5) * cs,
  y: by + (Math.floor(cell / N) + 0.5) * cs,
});

/** The cell under a point, or −1. */
export function cellAt({ N, bx, by, cs }: Layout, { x, y }: Point): number {
  const [row, column] = [Math.floor((y - by) / cs), Math.floor((x - bx) / cs)];
  return row >= 0 && row < N && column >= 0 && column < N ? row * N + column : -1;
}

/** Where the highlight stands: on a cell, or on one of the buttons, which follow the cells. */
export interface Cursor {
  at: number;
  /** The cell that it stood on last. */
  cell: number;
}

/** The way of an arrow key; the cursor itself when there is none. */
export function moved(layout: Layout, { at, cell }: Cursor, key: string): number {
  const { N, buttons } = layout;
  const first = N * N;
  if (at >= first) {
    if (key === 'left') return cell - (cell % N) + N - 1;
    const next = at + (key === 'down' ? 1 : key === 'up' ? -1 : 0);
    return next >= first && next < first + buttons.length ? next : at;
  }
  const [row, column] = [Math.floor(at / N), at % N];
  if (key === 'up') return row ? at - N : at;
  if (key === 'down') return row < N - 1 ? at + N : at;
  if (key === 'left') return column ? at - 1 : at;
  if (column < N - 1) return at + 1;
  const { y } = middleOf(layout, at);
  const far = buttons.map((button) => Math.abs(button.y + button.h / 2 - y));
  return first + far.indexOf(Math.min(...far));
}

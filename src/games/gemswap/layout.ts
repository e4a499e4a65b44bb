// Where the board, the panels and the buttons stand: panels at both sides in a wide window, one above in a tall one.
import type { Point, Rect } from '../kit/input.ts';
import { canvasScale } from '../shared/paint/scale.ts';
import { columnOf, isOnBoard, N, rowOf } from './rules.ts';

export const BUTTONS = [
  { id: 'hint', label: 'Hint', sign: '💡' },
  { id: 'restart', label: 'Restart', sign: '↻' },
] as const;
export type ButtonId = (typeof BUTTONS)[number]['id'];

export interface Layout {
  W: number;
  H: number;
  wide: boolean;
  /** The board's side and corner, a cell, and the width of the frame. */
  B: number;
  x: number;
  y: number;
  cell: number;
  frame: number;
  /** Wide: left above and below, right above and below. Tall: the one above the board. */
  panels: readonly Rect[];
  buttons: readonly Rect[];
  /** The size of plain words. */
  font: number;
}

export function layOut(W: number, H: number): Layout {
  const wide = W / H > 1.15;
  const B =
    N * Math.max(1, Math.floor((wide ? Math.min(0.8 * H, 0.48 * W) : Math.min(0.87 * W, 0.56 * H)) / N));
  const cell = B / N;
  const frame = Math.round(0.34 * cell);
  const x = Math.round((W - B) / 2);
  const k = canvasScale(W, H);
  const high = Math.max(44, Math.min(0.08 * H, 64 * k));
  const font = Math.max(18, Math.min(0.034 * H, 34 * k));
  if (!wide) {
    const y = Math.round(0.27 * H);
    const w = Math.min(0.4 * W, 220 * k);
    const top = y + B + frame + 24;
    return {
      W,
      H,
      wide,
      B,
      x,
      y,
      cell,
      frame,
      font,
      panels: [{ x: 0.04 * W, y: y - frame - 3 * cell, w: 0.92 * W, h: 2.7 * cell }],
      buttons: [0, 1].map((place) => ({ x: W / 2 + (place ? 8 : -8 - w), y: top, w, h: high })),
    };
  }
  const y = Math.round(0.125 * H);
  const w = Math.min(x - frame - 0.045 * W, 0.55 * B);
  const [left, right] = [x - frame - 0.02 * W - w, x + B + frame + 0.02 * W];
  const [head, gap] = [0.36 * B, 0.03 * B];
  const foot = B - head - gap;
  return {
    W,
    H,
    wide,
    B,
    x,
    y,
    cell,
    frame,
    font,
    panels: [
      { x: left, y, w, h: head },
      { x: left, y: y + head + gap, w, h: foot },
      { x: right, y, w, h: head },
      { x: right, y: y + head + gap, w, h: foot - 2 * (high + 14) },
    ],
    buttons: [0, 1].map((place) => ({ x: right, y: y + B - (2 - place) * (high + 14) + 14, w, h: high })),
  };
}

export const middleOf = ({ x, y, cell }: Layout, at: number): Point => ({
  x: x + (columnOf(at) + 0.5) * cell,
  y: y + (rowOf(at) + 0.5) * cell,
});

/** The cell under a point, or −1. */
export function cellUnder({ x, y, cell }: Layout, p: Point): number {
  const [row, column] = [Math.floor((p.y - y) / cell), Math.floor((p.x - x) / cell)];
  return isOnBoard(row, column) ? row * N + column : -1;
}

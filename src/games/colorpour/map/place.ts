// Where everything stands on the Adventure's map: five flasks on each of four pipes between two upright ones, or four
// on each of five in a tall window.
import type { Point, Rect } from '../../kit/input.ts';

export const PAGE = 20;

export interface MapPlace {
  isWide: boolean;
  columns: number;
  rows: number;
  /** A flask's radius. */
  r: number;
  /** The middle of each flask, by its place on the page. */
  flasks: readonly Point[];
  /** The upright pipes, and where each row leaves them. */
  left: number;
  right: number;
  rowsAt: readonly number[];
  /** Feet. The still's spout points to the left pipe. */
  still: Point & { w: number };
  bottle: Point & { w: number };
  cat: Point & { h: number };
  buttons: { play: Rect; back: Rect; previous: Rect; next: Rect };
}

/** The columns stand higher and lower by turns, so that the pipes swing; shares of the height. */
const SWING = [-0.0083, 0.0102, -0.0102, 0.0102, -0.0083] as const;

export function placeMap(W: number, H: number): MapPlace {
  const isWide = W > 1.05 * H;
  const [columns, rows] = isWide ? [5, 4] : [4, 5];
  const across = isWide ? Math.min(0.1266 * W, 0.26 * H) : 0.205 * W;
  const [first, down] = isWide ? [0.266, 0.1648] : [0.243, 0.1045];
  const r = Math.min(0.0575 * H, 0.32 * across);
  const rowsAt = Array.from({ length: rows }, (_, row) => (first + row * down) * H);
  const flasks = Array.from({ length: PAGE }, (_, index): Point => {
    const [column, row] = [index % columns, Math.floor(index / columns)];
    return {
      x: W / 2 + (column - (columns - 1) / 2) * across,
      y: rowsAt[row]! + SWING[column]! * Math.min(H, 0.8 * W),
    };
  });
  const edge = (isWide ? 2.65 : 2.12) * across;
  const [left, right] = [W / 2 - edge, W / 2 + edge];

  const arrow = Math.min(64, 0.09 * W, Math.max(40, 1.15 * r));
  const middle = (rowsAt[0]! + rowsAt.at(-1)!) / 2 - arrow / 2;
  const [w, h] = [Math.min(0.42 * W, 300), Math.max(44, Math.min(0.075 * H, 58))];
  const y = 0.96 * H - h;
  const room = left;
  return {
    isWide,
    columns,
    rows,
    r,
    flasks,
    left,
    right,
    rowsAt,
    still: isWide
      ? { x: 0.42 * room, y: 0.372 * H, w: Math.min(0.62 * room, 0.178 * H) }
      : { x: 0.2 * W, y: 0.872 * H, w: 0.072 * H },
    bottle: isWide
      ? { x: W - 0.48 * room, y: 0.866 * H, w: Math.min(0.56 * room, 0.165 * H) }
      : { x: 0.8 * W, y: 0.872 * H, w: 0.062 * H },
    cat: isWide
      ? { x: 0.42 * room, y: 0.858 * H, h: Math.min(0.66 * room, 0.215 * H) }
      : { x: 0.5 * W, y: 0.872 * H, h: 0.1 * H },
    buttons: {
      play: { x: W / 2 - w - 10, y, w, h },
      back: { x: W / 2 + 10, y, w, h },
      previous: { x: left - arrow / 2, y: middle, w: arrow, h: arrow },
      next: { x: right - arrow / 2, y: middle, w: arrow, h: arrow },
    },
  };
}

/** The way of the liquid through a row, from the left pipe to the right one. */
export function rowPath({ flasks, columns, rowsAt, left, right }: MapPlace, row: number): Point[] {
  const y = rowsAt[row]!;
  return [{ x: left, y }, ...flasks.slice(row * columns, (row + 1) * columns), { x: right, y }];
}

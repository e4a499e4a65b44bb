// Where the board and the buttons stand, and how the remote's cursor goes among arrows and buttons.

import { nearest } from '../base/nearest.ts';
import type { Point, Rect } from '../kit/input.ts';
import { canvasScale } from '../shared/paint/scale.ts';
import { arrowAt, type Board, type Cell, type Game } from './rules.ts';

export interface Layout {
  /** The side of a cell. */
  cs: number;
  /** The board's corner and size. */
  bx: number;
  by: number;
  bw: number;
  bh: number;
  buttons: Rect[];
}

export type Cursor = { kind: 'cell'; r: number; c: number } | { kind: 'btn'; i: number };

const [TOP, BOTTOM] = [0.18, 0.805] as const;
const SIDE_WEIGHT = 2.5;

export function layOut(W: number, H: number, { R, C }: Pick<Board, 'R' | 'C'>): Layout {
  const k = canvasScale(W, H);
  const room = (BOTTOM - TOP) * H;
  const cs = Math.max(1, Math.floor(Math.min(room / (R + 0.6), (0.9 * W) / (C + 0.6), 96 * k)));
  const [bw, bh] = [C * cs, R * cs];
  const [w, h] = [Math.min(0.3 * W, 240 * k), Math.max(44, Math.min(0.075 * H, 60 * k))];
  const gap = Math.min(24 * k, 0.025 * W);
  return {
    cs,
    bx: Math.round((W - bw) / 2),
    by: Math.round(TOP * H + (room - bh) / 2),
    bw,
    bh,
    buttons: [-w - gap / 2, gap / 2].map((left) => ({ x: W / 2 + left, y: 0.838 * H, w, h })),
  };
}

/** The middle of a cell, also of one beyond the board. */
export const middleOf = ({ cs, bx, by }: Layout, r: number, c: number): Point => ({
  x: bx + (c + 0.5) * cs,
  y: by + (r + 0.5) * cs,
});

export function cursorPoint(layout: Layout, cursor: Cursor): Point {
  if (cursor.kind === 'cell') return middleOf(layout, cursor.r, cursor.c);
  const { x, y, w, h } = layout.buttons[cursor.i]!;
  return { x: x + w / 2, y: y + h / 2 };
}

/** The cells that hold an arrow, row by row. */
function taken(game: Game): Cell[] {
  const { C } = game.board;
  return Array.from(game.occ.keys())
    .filter((at) => game.occ[at]! >= 0)
    .map((at) => [Math.floor(at / C), at % C]);
}

/** A cursor on an empty cell goes to the nearest one with an arrow. */
export function snapCursor(game: Game, cursor: Cursor): Cursor {
  if (cursor.kind === 'btn' || arrowAt(game, cursor.r, cursor.c) >= 0) return cursor;
  let [best, least] = [cursor, Number.POSITIVE_INFINITY];
  for (const [r, c] of taken(game)) {
    const far = Math.hypot(r - cursor.r, c - cursor.c);
    if (far < least) [best, least] = [{ kind: 'cell', r, c }, far];
  }
  return best;
}

/** From arrow to arrow, never along the same one. */
export function moveCursor(game: Game, layout: Layout, cursor: Cursor, direction: string): Cursor {
  const choices: Cursor[] = [
    ...taken(game).map(([r, c]): Cursor => ({ kind: 'cell', r, c })),
    ...layout.buttons.map((_, i): Cursor => ({ kind: 'btn', i })),
  ];
  const places = choices.map((choice) => cursorPoint(layout, choice));
  const { x, y } = cursorPoint(layout, cursor);
  const at = places.findIndex((place) => place.x === x && place.y === y);
  const things = choices.map((one) => (one.kind === 'btn' ? -1 - one.i : arrowAt(game, one.r, one.c)));
  const thingOf = (place: number) => things[place]!;
  const to = nearest(places, at, direction, { sideWeight: SIDE_WEIGHT, thingOf });
  return to === at ? cursor : choices[to]!;
}

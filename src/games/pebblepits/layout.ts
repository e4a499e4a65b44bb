// Where the board lies, each player's card on that player's side of it, and the line about the game.

import { CORNER_FOOT } from '../base/corner.ts';
import type { Point, Rect } from '../kit/input.ts';
import type { Place } from './effects.ts';
import { spotOf } from './pebbles.ts';
import { COLUMNS, pitOf } from './rules.ts';

export interface Layout {
  wide: boolean;
  /** A pixel of a canvas of 1920 × 1080. */
  u: number;
  /** A board unit, and the board's corner. */
  cell: number;
  x: number;
  y: number;
  /** The first seat is the near one. */
  cards: readonly [Rect, Rect];
  status: Point;
  /** The game's name, from its left end; in a wide window only. */
  title: Point;
}

export function layOut(W: number, H: number): Layout {
  const wide = W / H > 1.2;
  const u = wide ? Math.min(W / 1920, H / 1080) : Math.min(W / 790, H / 950);
  // In a very wide window the cards and the line below them need their room, too.
  const highest = wide ? Math.min((0.56 * H) / 2.7, (H / 2 - 204 * u) / 1.54) : (0.42 * H) / 2.7;
  const cell = Math.max(1, Math.floor(Math.min((0.94 * W) / 8.7, highest)));
  const [x, y] = [Math.round(W / 2 - 4 * cell), Math.round(H / 2 - cell + (wide ? 25 * u : 0))];
  const [w, h] = [Math.min(0.94 * W, 760 * u), 104 * u];
  const far = (wide ? 0.54 : 0.8) * cell;
  const near = { x: (W - w) / 2, y: y + 2 * cell + far, w, h };
  const top = CORNER_FOOT + 46 * u;
  return {
    wide,
    u,
    cell,
    x,
    y,
    cards: [near, { ...near, y: y - far - h }],
    status: { x: W / 2, y: Math.min(H - 30 * u - 14, near.y + h + 52 * u) },
    title: { x: 70 * u, y: top },
  };
}

/** On the canvas. */
export const placeOf = ({ x, y, cell }: Layout, spot: Point): Place => ({
  x: x + spot.x * cell,
  y: y + spot.y * cell,
  cell,
});

const REACH = 0.45;

/** The seat's pit under a point, or −1. */
export function pitAt(layout: Layout, seat: number, p: Point): number {
  for (let column = 0; column < COLUMNS; column += 1) {
    const pit = pitOf(seat, column);
    const { x, y, cell } = placeOf(layout, spotOf(pit));
    if (Math.hypot(p.x - x, p.y - y) <= REACH * cell) return pit;
  }
  return -1;
}

// The highlight of a game with a heap: it stands on a free tile or on one of the buttons under the heap.

import { nearest } from '../../base/nearest.ts';
import type { Point, Rect } from '../../kit/input.ts';
import { type Flags, type Heap, topmost } from './heap.ts';

/** From this number on it means a button. */
export const BUTTON = 1000;
const SIDEWAYS = 2.2;
/** Page pixels: what is no further that way lies beside. */
const BESIDE = 4;

interface Ground {
  free: readonly number[];
  middleOf(tile: number): Point;
  buttons: readonly Rect[];
  /** How much less it counts that a button lies aside when the way goes down to it from a tile. */
  ease?: number;
}

export const middleOf = ({ x, y, w, h }: Rect): Point => ({ x: x + w / 2, y: y + h / 2 });

/** Where an arrow takes it. Sideways it stays among the tiles or among the buttons. */
export function movedOn(
  { free, middleOf: middle, buttons, ease = 1 }: Ground,
  cursor: number,
  key: string,
): number {
  const targets = [...free, ...buttons.map((_, place) => BUTTON + place)];
  const points = [...free.map(middle), ...buttons.map(middleOf)];
  const current = Math.max(0, targets.indexOf(cursor));
  const isOther = (from: number, to: number) => targets[from]! >= BUTTON !== targets[to]! >= BUTTON;
  const to = nearest(points, current, key, {
    sideWeight: (from, to, way) => SIDEWAYS * (way === 'down' && isOther(from, to) ? ease : 1),
    isBarred: (from, to, way) => (way === 'left' || way === 'right') && isOther(from, to),
    beyond: BESIDE,
  });
  return to === current ? cursor : targets[to]!;
}

interface Shown {
  heap: Heap;
  alive: Flags;
  cornerOf(tile: number): Point;
  /** A tile's width and height. */
  w: number;
  h: number;
  buttons: readonly Rect[];
}

/** What a press is meant for: a button or the topmost tile there; −1 for neither. */
export function targetAt({ heap, alive, cornerOf, w, h, buttons }: Shown, p: Point): number {
  const button = Kit.hit(buttons, p);
  if (button >= 0) return BUTTON + button;
  return topmost(heap, alive, (tile) => Kit.hit([{ ...cornerOf(tile), w, h }], p) === 0);
}

/** The tile with the lowest rating, the first of equals; the first button when there is none. */
export function bestOf(tiles: readonly number[], rate: (tile: number) => number): number {
  let [best, least] = [BUTTON, Number.POSITIVE_INFINITY];
  for (const tile of tiles) {
    const rating = rate(tile);
    if (rating < least) [best, least] = [tile, rating];
  }
  return best;
}

export const nearestTile = (
  tiles: readonly number[],
  pointOf: (tile: number) => Point,
  { x, y }: Point,
): number =>
  bestOf(tiles, (tile) => {
    const point = pointOf(tile);
    return Math.hypot(point.x - x, point.y - y);
  });

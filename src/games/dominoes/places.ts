// Where the tiles of the line lie. They are as large as the cloth allows while the line fits into one row; after that it
// turns at the cloth's edges.
import type { Point, Rect } from '../kit/input.ts';
import { layout } from './layout.ts';
import { type End, isDouble, type Laid, type Line, laidAt, type Tile } from './rules.ts';

/** The long side of a tile: at least, and at most. */
const [LEAST, MOST] = [108, 216] as const;

/** A tile's place, and the values in its left or upper half and in the other one. */
export interface Place extends Rect {
  first: number;
  second: number;
}

interface Row {
  /** The long side of a tile. */
  long: number;
  /** The middle of the first tile. */
  middle: Point;
  turns: boolean;
}

export const centreOf = ({ x, y, w, h }: Rect): Point => ({ x: x + w / 2, y: y + h / 2 });

/** As large as it can be with room for one more tile at each end. */
function rowOf({ first, arms }: Line): Row {
  const { cloth, reach } = layout();
  const middle = centreOf(cloth);
  const [left, right] = arms.map((arm) =>
    arm.reduce((sum, { near, far }) => sum + (near === far ? 0.5 : 1), 1),
  ) as [number, number];
  const whole = left + right + (first && isDouble(first) ? 0.5 : 1);
  const long = Math.min(MOST, (reach[1] - reach[0]) / whole);
  if (long < LEAST) return { long: LEAST, middle, turns: true };
  return { long, middle: { x: middle.x + ((left - right) / 2) * long, y: middle.y }, turns: false };
}

const place = (
  x: number,
  y: number,
  long: number,
  isFlat: boolean,
  first: number,
  second: number,
): Place => ({
  x,
  y,
  w: isFlat ? long : long / 2,
  h: isFlat ? long / 2 : long,
  first,
  second,
});

/** The tile in the middle. A double stands across the line. */
function firstPlace(tile: Tile, { long, middle }: Row): Place {
  const isFlat = !isDouble(tile);
  const [w, h] = isFlat ? [long, long / 2] : [long / 2, long];
  return place(middle.x - w / 2, middle.y - h / 2, long, isFlat, tile.a, tile.b);
}

/** The places of an arm. */
function armPlaces(first: Tile, arm: readonly Laid[], end: End, row: Row): Place[] {
  const { long, middle, turns } = row;
  const short = long / 2;
  const [leftmost, rightmost] = turns ? layout().reach : [Number.NEGATIVE_INFINITY, Number.POSITIVE_INFINITY];
  const turn = layout().turns[end] === 'down' ? 1 : -1;
  let way = end ? 1 : -1;
  let { y } = middle;
  let x = middle.x + (way * firstPlace(first, row).w) / 2;
  let isAfterCorner = false;
  return arm.map(({ near, far }) => {
    const put = (isFlat: boolean, from = x): Place => {
      const w = isFlat ? long : short;
      const values = way > 0 || !isFlat ? [near, far] : [far, near];
      const top = y - (isFlat ? short : long) / 2;
      x = from + way * w;
      return place(way > 0 ? from : from - w, top, long, isFlat, values[0]!, values[1]!);
    };
    if (isAfterCorner) {
      // Beyond the corner and flush with its outer side, back towards the middle.
      isAfterCorner = false;
      way = -way;
      y += turn * long;
      return put(true);
    }
    const isStanding = near === far;
    const reach = x + way * (isStanding ? short : long);
    if (reach <= rightmost && reach >= leftmost) return put(!isStanding);
    isAfterCorner = true;
    const corner = put(false);
    const [upper, lower] = turn > 0 ? [near, far] : [far, near];
    return { ...corner, y: y - short / 2 - (turn > 0 ? 0 : short), first: upper, second: lower };
  });
}

/** All tiles that lie: the middle one, then the arms from the middle outwards. */
export function linePlaces(line: Line): { first?: Place; arms: readonly [Place[], Place[]] } {
  const { first, arms } = line;
  if (!first) return { arms: [[], []] };
  const row = rowOf(line);
  return {
    first: firstPlace(first, row),
    arms: [armPlaces(first, arms[0], 0, row), armPlaces(first, arms[1], 1, row)],
  };
}

/** Where a tile would lie if it were laid now, before the line makes room for the next ones. */
export function nextPlace(line: Line, tile: Tile, end: End): Place {
  const row = rowOf(line);
  if (!line.first) return firstPlace(tile, row);
  return armPlaces(line.first, [...line.arms[end], laidAt(line, tile, end)], end, row).at(-1)!;
}

/** The last tile of an arm. */
export function lastPlace(line: Line, end: End): Place {
  const { first, arms } = linePlaces(line);
  return arms[end].at(-1) ?? first!;
}

/** Below the last tile of an arm and its sign, and below the rows of the line under it: there is room for a word. */
export function wordPlace(line: Line, end: End): Point {
  const last = lastPlace(line, end);
  const { x } = centreOf(last);
  const { first, arms } = linePlaces(line);
  const under = [first!, ...arms.flat()].filter((place) => place.x < x + 100 && place.x + place.w > x - 100);
  const lowest = Math.max(...under.map((place) => place.y + place.h));
  const { cloth } = layout();
  return { x, y: Math.min(Math.max(last.y + last.h + 164, lowest + 56), cloth.y + cloth.h - 28) };
}

/** Over the open half of the last tile, or under it where there is no room above: the sign of that end. */
export function signPlace(line: Line, end: End): Point & { r: number; isBelow: boolean } {
  const last = lastPlace(line, end);
  const near = line.arms[end].at(-1)?.far ?? (end ? line.first!.b : line.first!.a);
  const next = centreOf(nextPlace(line, { a: near, b: near + 1 }, end));
  const { x, y } = centreOf(last);
  const out = last.w > last.h ? Math.sign(next.x - x) * 0.25 * last.w : 0;
  const r = 0.6 * Math.sqrt(Math.max(last.w, last.h) * 12);
  const { middle, turns } = rowOf(line);
  // A double reaches up to where the turn's banner passes, and an arm may come back over the line or under it.
  const isUnder = layout().turns[0] === 'up' ? end === 1 : y > middle.y;
  const isBelow = turns ? isUnder : last.h > last.w;
  const far = last.h / 2 + 1.55 * r + (isBelow ? 8 : 0);
  return { x: x + out, y: y + (isBelow ? far : -far), r, isBelow };
}

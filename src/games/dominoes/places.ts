// Where everything lies on the stage: the line with its turns at the table's edges, the hand, the players' plates.
import type { Point, Rect } from '../kit/input.ts';
import { type End, endValue, isDouble, type Laid, type Line, laidAt, type Tile } from './rules.ts';

export const TABLE: Rect = { x: 26, y: 104, w: 1868, h: 698 };
export const MIDDLE: Point = { x: 960, y: 453 };
export const TRAY: Rect = { x: 26, y: 818, w: 1868, h: 250 };
export const BONEYARD: Rect = { x: 50, y: 850, w: 250, h: 196 };
export const DRAW: Rect = { x: 1590, y: 900, w: 250, h: 96 };
/** A tile on the table. */
const [LONG, SHORT] = [108, 54] as const;
/** How far a row may reach. */
const [LEFTMOST, RIGHTMOST] = [76, 1844] as const;

/** A tile's place, and the values in its left or upper half and in the other one. */
export interface Place extends Rect {
  first: number;
  second: number;
}

const place = (x: number, y: number, isFlat: boolean, first: number, second: number): Place => ({
  x,
  y,
  w: isFlat ? LONG : SHORT,
  h: isFlat ? SHORT : LONG,
  first,
  second,
});

/** The tile in the middle. A double stands across the line. */
export function firstPlace(tile: Tile): Place {
  const isFlat = !isDouble(tile);
  const [w, h] = isFlat ? [LONG, SHORT] : [SHORT, LONG];
  return place(MIDDLE.x - w / 2, MIDDLE.y - h / 2, isFlat, tile.a, tile.b);
}

/** The places of an arm. The right one turns down at the table's edge, the left one up. */
export function armPlaces(first: Tile, arm: readonly Laid[], end: End): Place[] {
  const turn = end ? 1 : -1;
  let way = turn;
  let row = MIDDLE.y;
  let x = MIDDLE.x + (way * firstPlace(first).w) / 2;
  let isAfterCorner = false;
  return arm.map(({ near, far }) => {
    const put = (isFlat: boolean, from = x): Place => {
      const w = isFlat ? LONG : SHORT;
      const values = way > 0 || !isFlat ? [near, far] : [far, near];
      const top = row - (isFlat ? SHORT : LONG) / 2;
      x = from + way * w;
      return place(way > 0 ? from : from - w, top, isFlat, values[0]!, values[1]!);
    };
    if (isAfterCorner) {
      // Beyond the corner and flush with its outer side, back towards the middle.
      isAfterCorner = false;
      way = -way;
      row += turn * LONG;
      return put(true);
    }
    const isStanding = near === far;
    const reach = x + way * (isStanding ? SHORT : LONG);
    if (reach <= RIGHTMOST && reach >= LEFTMOST) return put(!isStanding);
    isAfterCorner = true;
    const corner = put(false);
    const [upper, lower] = turn > 0 ? [near, far] : [far, near];
    return { ...corner, y: row - SHORT / 2 - (turn > 0 ? 0 : SHORT), first: upper, second: lower };
  });
}

/** Where a tile would lie if it were laid now. */
export function nextPlace(line: Line, tile: Tile, end: End): Place {
  if (!line.first) return firstPlace(tile);
  return armPlaces(line.first, [...line.arms[end], laidAt(line, tile, end)], end).at(-1)!;
}

export const centreOf = ({ x, y, w, h }: Rect): Point => ({ x: x + w / 2, y: y + h / 2 });

/** The middle of an open end, where a plain tile would come to lie. */
export function endPoint(line: Line, end: End): Point {
  const near = endValue(line, end);
  const next = { near, far: near + 1 };
  return centreOf(armPlaces(line.first!, [...line.arms[end], next], end).at(-1)!);
}

// ---- The hand ----

export const HELD = { w: 76, h: 152, y: 894 } as const;

/** The place of a tile in a hand of so many. */
export function heldPlace(index: number, count: number): Rect {
  const step = count > 1 ? Math.min(94, 1144 / (count - 1)) : 0;
  return { x: 950 - (step * (count - 1) + HELD.w) / 2 + step * index, ...HELD };
}

/** The tile of the hand under a point, the leftmost where they overlap, or −1. */
export const heldUnder = ({ x, y }: Point, count: number): number =>
  Array.from({ length: count }, (_, index) => heldPlace(index, count)).findIndex(
    (rect) => x >= rect.x && x <= rect.x + rect.w && y >= rect.y - 30 && y <= rect.y + rect.h,
  );

// ---- The players ----

export function playerPlate(seat: number, players: number): Rect {
  const w = Math.min(560, (TABLE.w - 16 * (players - 1)) / players);
  return { x: 960 - (players * w + 16 * (players - 1)) / 2 + seat * (w + 16), y: 14, w, h: 80 };
}

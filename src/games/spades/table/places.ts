// Where things stand on the stage, in its own units: once for wide windows and once for tall ones. What never moves has
// its place in the style sheets.
import type { Four } from '../seats.ts';

export interface Point {
  readonly x: number;
  readonly y: number;
}

const four = (...places: readonly (readonly [x: number, y: number])[]) =>
  places.map(([x, y]) => ({ x, y })) as unknown as Readonly<Four<Point>>;

interface Layout {
  w: number;
  h: number;
  /** The middle of each seat's picture. */
  pictures: Readonly<Four<Point>>;
  /** Where its card lies in the trick, and where it comes from. */
  slots: Readonly<Four<Point>>;
  from: Readonly<Four<Point>>;
  bubbles: Readonly<Four<Point>>;
  /** The pack that is dealt. */
  pack: Point;
  hand: { middle: number; top: number; width: number };
}

const WIDE: Layout = {
  w: 1280,
  h: 720,
  pictures: four([900, 481], [262, 303], [640, 111], [1018, 303]),
  slots: four([640, 418], [530, 332], [640, 262], [750, 332]),
  from: four([640, 640], [262, 303], [640, 111], [1018, 303]),
  bubbles: four([900, 392], [262, 196], [760, 96], [1018, 196]),
  pack: { x: 640, y: 299.5 },
  hand: { middle: 640, top: 566, width: 860 },
};

const TALL: Layout = {
  w: 720,
  h: 1280,
  pictures: four([590, 853], [128, 505], [360, 327], [592, 505]),
  slots: four([360, 728], [258, 640], [360, 552], [462, 640]),
  from: four([360, 1041], [128, 505], [360, 327], [592, 505]),
  bubbles: four([590, 764], [128, 388], [186, 300], [592, 388]),
  pack: { x: 360, y: 580 },
  hand: { middle: 360, top: 966, width: 672 },
};

let shown = WIDE;
export const layout = (): Layout => shown;

/** Answers whether it was another one before. */
export function layOut(isTall: boolean): boolean {
  const before = shown;
  shown = isTall ? TALL : WIDE;
  return shown !== before;
}

const FAN = { step: 66, bow: 0.9, turn: 1.6 };

export interface Place extends Point {
  /** Degrees. */
  turn: number;
}

/** The corner of a card in the viewer's hand, which is held like a fan. */
export function handPlace(index: number, count: number, cardWidth: number): Place {
  const step = stepOf(count, cardWidth);
  const off = index - (count - 1) / 2;
  const { middle, top } = shown.hand;
  return {
    x: middle - cardWidth / 2 + step * off,
    y: top + FAN.bow * off * off,
    turn: FAN.turn * off,
  };
}

const stepOf = (count: number, cardWidth: number) =>
  count > 1 ? Math.min(FAN.step, (shown.hand.width - cardWidth) / (count - 1)) : 0;

/** The card whose strip of the fan is at that point. */
export function handIndex({ x, y }: Point, count: number, cardWidth: number): number | undefined {
  const left = handPlace(0, count, cardWidth).x;
  const right = handPlace(count - 1, count, cardWidth).x + cardWidth;
  if (!count || x < left || x > right || y < shown.hand.top) return undefined;
  return Math.min(count - 1, Math.floor((x - left) / (stepOf(count, cardWidth) || 1)));
}

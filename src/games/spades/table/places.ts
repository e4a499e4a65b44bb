// Where things stand on the stage, in its own units.
import type { Four } from '../seats.ts';

export const STAGE = { w: 1280, h: 720 } as const;

export interface Point {
  readonly x: number;
  readonly y: number;
}

const four = (...places: readonly (readonly [x: number, y: number])[]) =>
  places.map(([x, y]) => ({ x, y })) as unknown as Readonly<Four<Point>>;

/** The top of each seat's block, in its middle. */
export const SEATPOS = four([900, 414], [262, 228], [640, 36], [1018, 228]);
/** The middle of its picture. */
export const AVC = four([900, 481], [262, 303], [640, 111], [1018, 303]);
/** Where its card lies in the trick. */
export const SLOT = four([640, 418], [530, 332], [640, 262], [750, 332]);
/** Where its cards come from. */
export const FROM = four([640, 640], [262, 303], [640, 111], [1018, 303]);
export const BUBBLE = four([900, 392], [262, 196], [760, 96], [1018, 196]);

const HAND = { middle: 640, top: 566, width: 860, step: 66, bow: 0.9, turn: 1.6 };

export interface Place extends Point {
  /** Degrees. */
  turn: number;
}

/** The corner of a card in the viewer's hand, which is held like a fan. */
export function handPlace(index: number, count: number, cardWidth: number): Place {
  const step = stepOf(count, cardWidth);
  const off = index - (count - 1) / 2;
  return {
    x: HAND.middle - cardWidth / 2 + step * off,
    y: HAND.top + HAND.bow * off * off,
    turn: HAND.turn * off,
  };
}

const stepOf = (count: number, cardWidth: number) =>
  count > 1 ? Math.min(HAND.step, (HAND.width - cardWidth) / (count - 1)) : 0;

/** The card whose strip of the fan is at that point. */
export function handIndex({ x, y }: Point, count: number, cardWidth: number): number | undefined {
  const left = handPlace(0, count, cardWidth).x;
  const right = handPlace(count - 1, count, cardWidth).x + cardWidth;
  if (!count || x < left || x > right || y < HAND.top) return undefined;
  return Math.min(count - 1, Math.floor((x - left) / (stepOf(count, cardWidth) || 1)));
}

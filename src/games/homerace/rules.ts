// Dovi Davu's board and rules: four colours bring four pins each round the track and home.
import type { Random } from '../base/chance.ts';

export interface Point {
  x: number;
  y: number;
}

export const COLOURS = [0, 1, 2, 3] as const;
export const NAMES = ['Red', 'Green', 'Yellow', 'Blue'] as const;
export const TINTS = ['#ff3b55', '#20c46a', '#ffbe1a', '#2f86ff'] as const;
export const PINS = 4;
/** The board is so many squares wide and high. */
export const SIDE = 15;

/** How far a pin has come: in its yard, on its start square, on the first square of its lane, home. */
export const [YARD, START, LANE, HOME] = [-1, 0, 51, 56] as const;

/** So many quarter turns about the middle of the board. Every colour's places are Red's, turned. */
export const turned = ({ x, y }: Point, quarters: number): Point =>
  quarters ? turned({ x: SIDE - y, y: x }, quarters - 1) : { x, y };

const centre = (x: number, y: number): Point => ({ x: x + 0.5, y: y + 0.5 });
const up = Array.from({ length: 6 }, (_, step) => centre(6, 5 - step));
/** From Red's start square to the one before Green's. */
const QUARTER: readonly Point[] = [
  ...Array.from({ length: 5 }, (_, step) => centre(1 + step, 6)),
  ...up,
  centre(7, 0),
  centre(8, 0),
];
/** The middles of the squares, clockwise. */
export const TRACK: readonly Point[] = COLOURS.flatMap((colour) =>
  QUARTER.map((point) => turned(point, colour)),
);

/** The square of the track on which a pin of that colour stands. */
export const squareOf = (colour: number, progress: number): number =>
  (progress + QUARTER.length * colour) % TRACK.length;
export const isOnTrack = (progress: number): boolean => progress >= START && progress < LANE;

export const startOf = (colour: number): number => QUARTER.length * colour;
export const starOf = (colour: number): number => startOf(colour) + 8;
export const SAFE: ReadonlySet<number> = new Set(
  COLOURS.flatMap((colour) => [startOf(colour), starOf(colour)]),
);

const YARD_SPOTS: readonly Point[] = [
  { x: 2, y: 2 },
  { x: 4, y: 2 },
  { x: 2, y: 4 },
  { x: 4, y: 4 },
];
/** All inside the colour's own triangle, so that no pin hides a neighbour's. */
const HOME_SPOTS: readonly Point[] = [
  { x: 6.35, y: 6.95 },
  { x: 6.35, y: 7.5 },
  { x: 6.35, y: 8.05 },
  { x: 6.95, y: 7.5 },
];

export function placeOf(colour: number, pin: number, progress: number): Point {
  if (isOnTrack(progress)) return TRACK[squareOf(colour, progress)]!;
  const spot =
    progress === YARD
      ? YARD_SPOTS[pin]!
      : progress === HOME
        ? HOME_SPOTS[pin]!
        : centre(progress - LANE + 1, 7);
  return turned(spot, colour);
}

/** The progress of every pin, by colour. */
export type Board = number[][];
export const freshBoard = (): Board => COLOURS.map(() => Array<number>(PINS).fill(YARD));

const targetOf = (progress: number, dice: number): number => (progress === YARD ? START : progress + dice);

/** A 6 brings a pin out; home takes the exact number. */
export const canMove = (progress: number, dice: number): boolean =>
  progress === YARD ? dice === 6 : progress < HOME && progress + dice <= HOME;

export const movable = (board: Board, colour: number, dice: number): number[] =>
  [...board[colour]!.keys()].filter((pin) => canMove(board[colour]![pin]!, dice));

export interface PinAt {
  colour: number;
  pin: number;
}

/** The rivals' pins that this move sends back. */
export function caughtBy(board: Board, colour: number, target: number): PinAt[] {
  if (!isOnTrack(target) || SAFE.has(squareOf(colour, target))) return [];
  const square = squareOf(colour, target);
  return COLOURS.filter((other) => other !== colour).flatMap((other) =>
    board[other]!.flatMap((progress, pin) =>
      isOnTrack(progress) && squareOf(other, progress) === square ? [{ colour: other, pin }] : [],
    ),
  );
}

/** What a pin passes when it moves. */
export interface Way extends PinAt {
  from: Point;
  /** One point for each hop. */
  path: readonly Point[];
  target: number;
  victims: readonly PinAt[];
}

export function wayOf(board: Board, colour: number, pin: number, dice: number): Way {
  const progress = board[colour]![pin]!;
  const target = targetOf(progress, dice);
  const first = progress === YARD ? START : progress + 1;
  return {
    colour,
    pin,
    from: placeOf(colour, pin, progress),
    path: Array.from({ length: target - first + 1 }, (_, hop) => placeOf(colour, pin, first + hop)),
    target,
    victims: caughtBy(board, colour, target),
  };
}

export const isFinished = (board: Board, colour: number): boolean =>
  board[colour]!.every((progress) => progress === HOME);

/** For those that never finish. */
export const progressOf = (board: Board, colour: number): number =>
  board[colour]!.reduce((sum, progress) => sum + progress + 1, 0);

/** The pin that the computer moves: one that catches, else one that gets home, else one that comes out. */
export function choosePin(board: Board, colour: number, dice: number, random: Random): number {
  let [best, highest] = [-1, Number.NEGATIVE_INFINITY];
  for (const pin of movable(board, colour, dice)) {
    const progress = board[colour]![pin]!;
    const target = targetOf(progress, dice);
    let value = target;
    if (caughtBy(board, colour, target).length) value += 200;
    if (target === HOME) value += 120;
    if (progress === YARD) value += 90;
    if (isOnTrack(target) && SAFE.has(squareOf(colour, target))) value += 30;
    const score = 10 * value + 10 * random();
    if (score > highest) [best, highest] = [pin, score];
  }
  return best;
}

// The board of a hundred squares: where its ladders and snakes lead, and the curves on which the snakes lie. Places are
// in squares from the board's upper left corner.

export interface Point {
  x: number;
  y: number;
}

export const LAST = 100;
const ACROSS = 10;

/** From the square on which a pawn ends its move. Upwards it is a ladder, downwards a snake. */
const JUMPS: Readonly<Record<number, number>> = {
  2: 38,
  7: 14,
  8: 31,
  15: 26,
  21: 42,
  28: 84,
  36: 44,
  51: 67,
  71: 91,
  78: 98,
  87: 94,
  16: 6,
  46: 25,
  49: 11,
  62: 19,
  64: 60,
  74: 53,
  89: 68,
  92: 88,
  95: 75,
  99: 80,
};

/** The middle of a square; 0 is the pad beside the board on which everybody starts. */
export function middleOf(square: number): Point {
  if (square <= 0) return { x: -0.85, y: 9.5 };
  const row = Math.floor((square - 1) / ACROSS);
  const step = (square - 1) % ACROSS;
  return { x: (row % 2 ? ACROSS - 1 - step : step) + 0.5, y: ACROSS - 1 - row + 0.5 };
}

interface Jump {
  from: number;
  to: number;
  a: Point;
  b: Point;
}
export type Ladder = Jump;

/** Points from the head to the tail, each with its distance from the head. */
export type Spine = readonly (Point & { far: number })[];

export interface Snake extends Jump {
  spine: Spine;
}

const STEPS = 70;

/** An S, and for a long snake waves on it. */
function spineOf(a: Point, b: Point, index: number): Spine {
  const [dx, dy] = [b.x - a.x, b.y - a.y];
  const long = Math.hypot(dx, dy);
  const [nx, ny] = [-dy / long, dx / long];
  const bend = Math.min(1.1, 0.45 + 0.12 * long) * (index % 2 ? 1 : -1);
  const waves = long > 3.5 ? Math.round(long / 1.6) : 0;
  const clamp = (value: number) => Math.min(9.75, Math.max(0.25, value));
  const control = (along: number, aside: number): Point => ({
    x: a.x + along * dx + aside * nx,
    y: a.y + along * dy + aside * ny,
  });
  const [first, second] = [control(0.3, bend), control(0.7, -bend)];
  const spine: (Point & { far: number })[] = [];
  for (let step = 0; step <= STEPS; step += 1) {
    const t = step / STEPS;
    const s = 1 - t;
    const mix = (p: number, q: number, r: number, o: number) =>
      s ** 3 * p + 3 * s * s * t * q + 3 * s * t * t * r + t ** 3 * o;
    const wave = waves ? 0.28 * Math.sin(Math.PI * waves * t) * Math.sin(Math.PI * t) : 0;
    const x = clamp(mix(a.x, first.x, second.x, b.x) + wave * nx);
    const y = clamp(mix(a.y, first.y, second.y, b.y) + wave * ny);
    const last = spine.at(-1);
    spine.push({ x, y, far: last ? last.far + Math.hypot(x - last.x, y - last.y) : 0 });
  }
  return spine;
}

export const lengthOf = (spine: Spine): number => spine.at(-1)!.far;

/** The point so far along a snake, from 0 at its head to 1. */
export function along(spine: Spine, k: number): Point {
  const wanted = k * lengthOf(spine);
  const index = Math.max(
    1,
    spine.findIndex(({ far }) => far >= wanted),
  );
  const [a, b] = [spine[index - 1]!, spine[index]!];
  const part = Math.min(1, Math.max(0, (wanted - a.far) / (b.far - a.far || 1)));
  return { x: a.x + (b.x - a.x) * part, y: a.y + (b.y - a.y) * part };
}

const jumps: readonly Jump[] = Object.entries(JUMPS).map(([from, to]) => ({
  from: Number(from),
  to,
  a: middleOf(Number(from)),
  b: middleOf(to),
}));
export const LADDERS: readonly Ladder[] = jumps.filter(({ from, to }) => to > from);
export const SNAKES: readonly Snake[] = jumps
  .filter(({ from, to }) => to < from)
  .map((jump, index) => ({ ...jump, spine: spineOf(jump.a, jump.b, index) }));

/** How pawns that share a square stand round its middle. */
const GROUPS: readonly (readonly (readonly [x: number, y: number])[])[] = [
  [[0, 0]],
  [
    [-0.19, 0.02],
    [0.19, -0.02],
  ],
  [
    [-0.2, 0.1],
    [0.2, 0.1],
    [0, -0.14],
  ],
  [
    [-0.2, 0.13],
    [0.2, 0.13],
    [-0.2, -0.13],
    [0.2, -0.13],
  ],
];

/** Where a pawn rests, and how many share its square. */
export function restOf(squares: readonly number[], seat: number): Point & { crowd: number } {
  const square = squares[seat]!;
  const group = [...squares.keys()].filter((other) => squares[other] === square);
  const [x, y] = GROUPS[group.length - 1]![group.indexOf(seat)]!;
  const wide = square ? 1 : 1.15;
  const middle = middleOf(square);
  return { x: middle.x + wide * x, y: middle.y + wide * y, crowd: group.length };
}

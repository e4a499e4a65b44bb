// Discs on 8 × 8 squares: whoever traps a line of the other colour turns it over. Squares are counted row by row.

export const N = 8;

/** Also what lies on a square: 0 when it is empty. */
export type Colour = 1 | 2;
export const [DARK, LIGHT] = [1, 2] as const;
export type Board = Readonly<Uint8Array>;

export const otherOf = (p: Colour): Colour => (p === DARK ? LIGHT : DARK);

const DIRS = [
  [-1, -1],
  [0, -1],
  [1, -1],
  [-1, 0],
  [1, 0],
  [-1, 1],
  [0, 1],
  [1, 1],
] as const;

const isOn = (column: number, row: number) => Math.min(column, row) >= 0 && Math.max(column, row) < N;

/** From each square to the edge, nearest first; only where there is room to trap something. */
const RAYS = Array.from({ length: N * N }, (_, square) =>
  DIRS.map(([dx, dy]) => {
    const ray: number[] = [];
    let [column, row] = [(square % N) + dx, Math.floor(square / N) + dy];
    for (; isOn(column, row); column += dx, row += dy) ray.push(row * N + column);
    return ray;
  }).filter(({ length }) => length > 1),
);

export function firstBoard(): Board {
  const board = new Uint8Array(N * N);
  board[27] = board[36] = LIGHT;
  board[28] = board[35] = DARK;
  return board;
}

/** How many discs lie trapped between the beginning of the ray and a disc of colour p. */
function trapped(b: Board, ray: readonly number[], p: Colour): number {
  for (let steps = 0; steps < ray.length; steps += 1) {
    const disc = b[ray[steps]!];
    if (!disc) return 0;
    if (disc === p) return steps;
  }
  return 0;
}

/** The discs that one of colour p on square i would turn over. None: it may not be placed there. */
export const flipsFor = (b: Board, i: number, p: Colour): number[] =>
  b[i] ? [] : RAYS[i]!.flatMap((ray) => ray.slice(0, trapped(b, ray, p)));

/** The squares where colour p may place a disc, in their order. */
export function movesFor(b: Board, p: Colour): number[] {
  const moves: number[] = [];
  for (let square = 0; square < N * N; square += 1) {
    if (!b[square] && RAYS[square]!.some((ray) => trapped(b, ray, p) > 0)) moves.push(square);
  }
  return moves;
}

export function countOf(b: Board, p: Colour): number {
  let count = 0;
  for (const disc of b) if (disc === p) count += 1;
  return count;
}

/** The board after a disc of colour p was placed on square i. */
export function play(b: Board, i: number, p: Colour): Board {
  const next = Uint8Array.from(b);
  for (const ray of RAYS[i]!) {
    for (let step = trapped(b, ray, p) - 1; step >= 0; step -= 1) next[ray[step]!] = p;
  }
  next[i] = p;
  return next;
}

/** Rings round a square: how far apart two squares are. */
export const ringOf = (a: number, b: number): number =>
  Math.max(Math.abs((a % N) - (b % N)), Math.abs(Math.floor(a / N) - Math.floor(b / N)));

/** The square nearest to another by rows and columns; the first of several. */
export function nearestOf(squares: readonly number[], to: number): number {
  const far = (square: number) =>
    Math.abs((square % N) - (to % N)) + Math.abs(Math.floor(square / N) - Math.floor(to / N));
  return squares.reduce((best, square) => (far(square) < far(best) ? square : best));
}

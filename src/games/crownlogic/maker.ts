// Makes the puzzles: a layout of crowns, regions that grow round them, and borders that are moved until that layout is
// the only answer.
import { type Random, shuffle } from '../base/chance.ts';

export interface Puzzle {
  /** Rows, columns, regions and crowns. */
  N: number;
  /** The region of each cell, row by row. */
  reg: number[];
  /** The answer: the column of the crown in each row. */
  sol: number[];
  /** Region by region, from `PASTELS`. */
  colors: string[];
}

/** In the order of the colour wheel: neighbours here look alike. */
export const PASTELS: readonly string[] = [
  '#ff9fae',
  '#ffc48a',
  '#fff08a',
  '#c8f08f',
  '#8fe3cf',
  '#9ccfff',
  '#b5b0ff',
  '#eaa8f0',
  '#d3d9e2',
];

const ATTEMPTS = 200;
const STEPS = 60;
const COLOURINGS = 300;
const FREE = -1;

/** The first level of each size. */
const SIZES = [
  [15, 9],
  [10, 8],
  [6, 7],
  [3, 6],
  [1, 5],
] as const;

export const sizeFor = (level: number): number => SIZES.find(([first]) => level >= first)?.[1] ?? 5;

const upTo = (n: number) => Array.from({ length: n }, (_, index) => index);
const drawn = (n: number, random: Random) => Math.floor(random() * n);

function neighbours(N: number, cell: number): number[] {
  const column = cell % N;
  const found: number[] = [];
  if (cell >= N) found.push(cell - N);
  if (column < N - 1) found.push(cell + 1);
  if (cell < N * (N - 1)) found.push(cell + N);
  if (column > 0) found.push(cell - 1);
  return found;
}

/** One crown in each row and column, none of them touching. */
function crownLayout(N: number, random: Random): number[] {
  const layout: number[] = [];
  const fill = (): boolean => {
    if (layout.length === N) return true;
    const above = layout.at(-1);
    for (const column of shuffle(upTo(N), random)) {
      if (layout.includes(column) || (above !== undefined && Math.abs(column - above) < 2)) continue;
      layout.push(column);
      if (fill()) return true;
      layout.pop();
    }
    return false;
  };
  fill();
  return layout;
}

/** Regions of many sizes, one round each crown. A cell that no region can reach stays at −1. */
function growRegions(N: number, sol: readonly number[], random: Random): number[] {
  const reg = new Array<number>(N * N).fill(FREE);
  const weights = sol.map((column, row) => {
    reg[row * N + column] = row;
    return 0.3 + 1.7 * random();
  });
  for (let left = N * N - N; left > 0; ) {
    let x = random() * weights.reduce((sum, weight) => sum + weight, 0);
    let region = 0;
    for (x -= weights[0]!; x > 0 && region < N - 1; x -= weights[region]!) region += 1;
    if (!weights[region]) {
      if (weights.every((weight) => !weight)) return reg;
      continue;
    }
    // A free cell that touches the region on several sides stands here as often.
    const frontier = reg.flatMap((own, cell) =>
      own === region ? neighbours(N, cell).filter((next) => reg[next] === FREE) : [],
    );
    if (frontier.length) {
      reg[frontier[drawn(frontier.length, random)]!] = region;
      left -= 1;
    } else weights[region] = 0;
  }
  return reg;
}

/** Whether a region would still be there, and in one piece, without that cell. */
function connectedWithout(N: number, reg: readonly number[], region: number, skip: number): boolean {
  const cells = new Set(upTo(N * N).filter((cell) => reg[cell] === region && cell !== skip));
  const reached = [...cells].slice(0, 1);
  if (!reached.length) return false;
  cells.delete(reached[0]!);
  for (const cell of reached) {
    for (const next of neighbours(N, cell)) if (cells.delete(next)) reached.push(next);
  }
  return !cells.size;
}

interface Answers {
  /** At most as many as were asked for. */
  n: number;
  /** The first one that differs from the layout given. */
  other?: number[];
}

/** Counts the answers of a board, row by row. Sets of columns and of regions are bits of a number. */
export function solve(N: number, reg: readonly number[], cap: number, sol?: readonly number[]): Answers {
  const answers: Answers = { n: 0 };
  const layout = new Array<number>(N).fill(0);
  const all = (1 << N) - 1;
  /** The regions that still have cells in that row or further down. */
  const below = new Array<number>(N + 1).fill(0);
  for (let cell = N * N - 1; cell >= 0; cell -= 1) {
    const row = Math.floor(cell / N);
    if (cell % N === N - 1) below[row] = below[row + 1]!;
    below[row]! |= 1 << reg[cell]!;
  }
  const search = (row: number, columns: number, regions: number): void => {
    if (row === N) {
      answers.n += 1;
      if (sol && !answers.other && layout.some((column, at) => column !== sol[at])) {
        answers.other = [...layout];
      }
      return;
    }
    // A region without a crown that lies wholly above can't get one any more.
    if ((regions | below[row]!) !== all) return;
    const above = row ? 1 << layout[row - 1]! : 0;
    const taken = columns | above | (above << 1) | (above >> 1);
    for (let column = 0; column < N && answers.n < cap; column += 1) {
      const region = 1 << reg[row * N + column]!;
      if ((taken & (1 << column)) | (regions & region)) continue;
      layout[row] = column;
      search(row + 1, columns | (1 << column), regions | region);
    }
  };
  search(0, 0, 0);
  return answers;
}

/** Gives a cell of the unwanted answer to a neighbouring region, which breaks that answer; false if none can go. */
function handOver(
  N: number,
  reg: number[],
  sol: readonly number[],
  other: readonly number[],
  random: Random,
) {
  for (const row of shuffle(upTo(N), random)) {
    if (other[row] === sol[row]) continue;
    const cell = row * N + other[row]!;
    const own = reg[cell]!;
    const takers = neighbours(N, cell)
      .map((next) => reg[next]!)
      .filter((region) => region !== own);
    if (!takers.length || !connectedWithout(N, reg, own, cell)) continue;
    reg[cell] = takers[drawn(takers.length, random)]!;
    return true;
  }
  return false;
}

/** A colour for each region; those that touch are as far apart on the colour wheel as can be. */
export function paint(N: number, reg: readonly number[], random: Random): string[] {
  // As often as two regions share an edge of a cell.
  const shared = new Map<number, number>();
  for (const [cell, a] of reg.entries()) {
    const nexts = [...(cell % N < N - 1 ? [cell + 1] : []), ...(cell < N * (N - 1) ? [cell + N] : [])];
    for (const b of nexts.map((next) => reg[next]!)) {
      if (a !== b) shared.set(a * N + b, (shared.get(a * N + b) ?? 0) + 1);
    }
  }
  const pairs = [...shared].map(([pair, edges]) => [Math.floor(pair / N), pair % N, edges] as const);
  const wheel = PASTELS.length;
  let best: number[] = [];
  let highest = -1;
  for (let turn = 0; turn < COLOURINGS; turn += 1) {
    const tried = shuffle(upTo(wheel), random);
    let [least, sum] = [wheel, 0];
    for (const [a, b, edges] of pairs) {
      const apart = Math.abs(tried[a]! - tried[b]!);
      const distance = Math.min(apart, wheel - apart);
      least = Math.min(least, distance);
      sum += distance * edges;
    }
    const score = 1000 * least + sum;
    if (score <= highest) continue;
    highest = score;
    best = tried;
  }
  return best.slice(0, N).map((index) => PASTELS[index]!);
}

export function makePuzzle(N: number, random: Random = Math.random): Puzzle {
  for (let attempt = 0; attempt < ATTEMPTS; attempt += 1) {
    const sol = crownLayout(N, random);
    const reg = growRegions(N, sol, random);
    if (reg.includes(FREE)) continue;
    for (let step = 0; step < STEPS; step += 1) {
      const { n, other } = solve(N, reg, 2, sol);
      if (n === 1) return { N, reg, sol, colors: paint(N, reg, random) };
      if (!other || !handOver(N, reg, sol, other, random)) break;
    }
  }
  // Never seen, but a level must begin: a region for each row, with many answers.
  const reg = upTo(N * N).map((cell) => Math.floor(cell / N));
  return { N, reg, sol: crownLayout(N, random), colors: PASTELS.slice(0, N) };
}

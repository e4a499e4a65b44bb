// The grid of 81 cells, row by row, and the maker of its puzzles: a full grid is emptied as long as one answer remains.
import { type Random, shuffle } from '../base/chance.ts';

/** Cells hold 1 to 9, or 0 while they are empty. */
export type Grid = readonly number[];

export interface Puzzle {
  /** The answer. */
  sol: Grid;
  grid: Grid;
}

export const CELLS = 81;
const SIDE = 9;
const DIGITS = [1, 2, 3, 4, 5, 6, 7, 8, 9] as const;

export const RC = (i: number): readonly [row: number, column: number] => [Math.floor(i / SIDE), i % SIDE];
export const BOX = (i: number): number => {
  const [row, column] = RC(i);
  return 3 * Math.floor(row / 3) + Math.floor(column / 3);
};

const all = Array.from({ length: CELLS }, (_, i) => i);
const nine = Array.from({ length: SIDE }, (_, i) => i);

/** The rows, the columns and the boxes. */
export const UNITS: readonly (readonly number[])[] = [
  ...nine.map((row) => all.filter((i) => RC(i)[0] === row)),
  ...nine.map((column) => all.filter((i) => RC(i)[1] === column)),
  ...nine.map((box) => all.filter((i) => BOX(i) === box)),
];
/** The three units of each cell. */
export const UNITS_OF: readonly (readonly number[])[] = all.map((i) => {
  const [row, column] = RC(i);
  return [row, SIDE + column, 2 * SIDE + BOX(i)];
});
/** The other cells that a cell's digit must not stand in. */
export const PEERS: readonly (readonly number[])[] = all.map((i) => [
  ...new Set(UNITS_OF[i]!.flatMap((unit) => UNITS[unit]!).filter((other) => other !== i)),
]);

export interface Difficulty {
  id: 'easy' | 'medium' | 'hard';
  name: string;
  icon: string;
  clues: number;
  tip: string;
}

export const DIFFS: readonly Difficulty[] = [
  { id: 'easy', name: 'Easy', icon: '🌱', clues: 40, tip: 'A gentle start' },
  { id: 'medium', name: 'Medium', icon: '🌊', clues: 32, tip: 'Think it through' },
  { id: 'hard', name: 'Hard', icon: '🔥', clues: 27, tip: 'For the masters' },
];

export const shuffled = <Item>(items: readonly Item[], chance: Random): Item[] => shuffle([...items], chance);

// A set of digits is a number whose bits 1 to 9 stand for them.

const ANY = 0x3fe;
const BITS = new Uint8Array(1024);
for (let mask = 1; mask < BITS.length; mask += 1) BITS[mask] = BITS[mask >> 1]! + (mask & 1);

/**
 * How many answers a grid has, but no more are looked for than the limit. It goes on where the fewest digits fit, so
 * that a grid with few clues takes no longer than others.
 */
export function countAnswers(src: Grid, limit: number): number {
  const grid = Uint8Array.from(src);
  const used = new Int32Array(UNITS.length);
  for (let i = 0; i < CELLS; i += 1) {
    const bit = grid[i] ? 1 << grid[i]! : 0;
    for (const unit of UNITS_OF[i]!) {
      if (used[unit]! & bit) return 0;
      used[unit]! |= bit;
    }
  }

  function search(): number {
    let at = -1;
    let fits = 0;
    let fewest = SIDE + 1;
    for (let i = 0; i < CELLS && fewest > 1; i += 1) {
      if (grid[i]) continue;
      const [row, column, box] = UNITS_OF[i] as [number, number, number];
      const free = ~(used[row]! | used[column]! | used[box]!) & ANY;
      const count = BITS[free]!;
      if (!count) return 0;
      if (count >= fewest) continue;
      at = i;
      fits = free;
      fewest = count;
    }
    if (at < 0) return 1;
    const [row, column, box] = UNITS_OF[at] as [number, number, number];
    let total = 0;
    for (const digit of DIGITS) {
      const bit = 1 << digit;
      if (!(fits & bit)) continue;
      grid[at] = digit;
      used[row]! |= bit;
      used[column]! |= bit;
      used[box]! |= bit;
      total += search();
      grid[at] = 0;
      used[row]! &= ~bit;
      used[column]! &= ~bit;
      used[box]! &= ~bit;
      if (total >= limit) break;
    }
    return total;
  }
  return search();
}

const canPut = (grid: readonly number[], i: number, digit: number) =>
  PEERS[i]!.every((peer) => grid[peer] !== digit);

/** Fills the cells from the given one on; false when they can't be filled. */
function fillSolution(grid: number[], i: number, chance: Random): boolean {
  if (i === CELLS) return true;
  for (const digit of shuffled(DIGITS, chance)) {
    if (!canPut(grid, i, digit)) continue;
    grid[i] = digit;
    if (fillSolution(grid, i + 1, chance)) return true;
    grid[i] = 0;
  }
  return false;
}

/** A puzzle with exactly one answer, and so many clues, or some more where none can be spared. */
export function makePuzzle(clues: number, chance: Random = Math.random): Puzzle {
  const sol = new Array<number>(CELLS).fill(0);
  fillSolution(sol, 0, chance);
  const grid = [...sol];
  let left = CELLS;
  for (const i of shuffled(all, chance)) {
    if (left <= clues) break;
    grid[i] = 0;
    if (countAnswers(grid, 2) === 1) left -= 1;
    else grid[i] = sol[i]!;
  }
  return { sol, grid };
}

// Tambola's tickets and prizes.
import { type Random, shuffle } from '../base/chance.ts';

export const HIGHEST = 90;
export const [ROWS, COLUMNS] = [3, 9] as const;
const PER_ROW = 5;
/** Of one column. */
const MOST = 3;

/** Rows of nine, with 0 for an empty cell. */
export type Grid = readonly (readonly number[])[];

/**
 * The first column starts at 1 and the last one also takes 90, so they have nine and eleven
 * numbers; column 3 has the ten from 30 to 39.
 */
const rangeOf = (column: number) =>
  column === 0 ? [1, 9] : column === COLUMNS - 1 ? [80, HIGHEST] : [10 * column, 10 * column + 9];

/** Fifteen numbers: five in each row, one to three in each column, rising downwards. */
export function makeGrid(random: Random): Grid {
  const draw = () => Math.floor(random() * COLUMNS);
  // One number in each column first, so none stays empty. The other 15 - 9 = 6 go to columns by
  // chance, and a column that has three already is drawn again.
  const counts = Array<number>(COLUMNS).fill(1);
  for (let more = ROWS * PER_ROW - COLUMNS; more > 0; more -= 1) {
    let column = draw();
    while (counts[column] === MOST) column = draw();
    counts[column]! += 1;
  }
  const open = Array<number>(ROWS).fill(PER_ROW);
  const grid = open.map(() => Array<number>(COLUMNS).fill(0));
  const columns = shuffle([...counts.keys()], random).sort((a, b) => counts[b]! - counts[a]!);
  for (const column of columns) {
    const count = counts[column]!;
    // Taking the rows with the most free places keeps all three within one of each other: 5 5 5
    // may become 4 4 5, then 3 4 4. So after fifteen numbers each row has exactly five. The
    // shuffle decides between equal rows, as the sort keeps their order.
    const rows = shuffle([...open.keys()], random)
      .sort((a, b) => open[b]! - open[a]!)
      .slice(0, count)
      .sort((a, b) => a - b);
    const [low = 0, high = 0] = rangeOf(column);
    const all = Array.from({ length: high - low + 1 }, (_, place) => low + place);
    const numbers = shuffle(all, random)
      .slice(0, count)
      .sort((a, b) => a - b);
    // Rows and numbers are both sorted, so the smaller number gets the upper row.
    for (const [place, row] of rows.entries()) {
      open[row]! -= 1;
      grid[row]![column] = numbers[place]!;
    }
  }
  return grid;
}

export const numbersOf = (grid: Grid): number[] => grid.flat().filter(Boolean);

export interface Prize {
  name: string;
  points: number;
  /** The rows that must be full; without any, five numbers anywhere will do. */
  rows: readonly number[];
}

export const PRIZES: readonly Prize[] = [
  { name: 'Early Five', points: 10, rows: [] },
  { name: 'Top Line', points: 15, rows: [0] },
  { name: 'Middle Line', points: 15, rows: [1] },
  { name: 'Bottom Line', points: 15, rows: [2] },
  { name: 'Full House', points: 40, rows: [0, 1, 2] },
];
/**
 * Holds only while Full House is the last prize in the list.
 */
export const FULL_HOUSE = PRIZES.length - 1;

/**
 * Empty cells count as full. Early Five only counts the marks, so they must all be numbers of this
 * ticket.
 */
export const earns = (grid: Grid, marked: ReadonlySet<number>, { rows }: Prize): boolean =>
  rows.length
    ? rows.every((row) => grid[row]!.every((number) => !number || marked.has(number)))
    : marked.size >= 5;

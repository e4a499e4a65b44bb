// The rules of a board: which crowns break them, when it is solved, and what a hint does.
import type { Puzzle } from './maker.ts';

export const EMPTY = 0;
export const CROSS = 1;
export const CROWN = 2;
/** One mark for each cell, row by row. */
export type Marks = readonly number[];

export interface Hint {
  /** The cells that change, and what they become. */
  cells: readonly number[];
  mark: typeof CROSS | typeof CROWN;
  words: string;
  /** The cell to look at. */
  at?: number;
}

const cellsWith = (marks: Marks, mark: number): number[] =>
  marks.flatMap((one, cell) => (one === mark ? [cell] : []));

/** Two crowns on these cells break a rule. */
function clash({ N, reg }: Puzzle, a: number, b: number): boolean {
  const down = Math.abs(Math.floor(a / N) - Math.floor(b / N));
  const across = Math.abs((a % N) - (b % N));
  return !down || !across || reg[a] === reg[b] || (down === 1 && across === 1);
}

/** The cells of all crowns that break a rule with another one. */
export function findConflicts(puzzle: Puzzle, marks: Marks): Set<number> {
  const crowns = cellsWith(marks, CROWN);
  return new Set(crowns.filter((a) => crowns.some((b) => a !== b && clash(puzzle, a, b))));
}

export const isSolved = (puzzle: Puzzle, marks: Marks): boolean =>
  cellsWith(marks, CROWN).length === puzzle.N && !findConflicts(puzzle, marks).size;

/** Mistakes are mended first; then what the crowns rule out is crossed out; then comes the easiest crown. */
export function findHint(puzzle: Puzzle, marks: Marks): Hint | undefined {
  const { N, reg, sol } = puzzle;
  const isAnswer = (cell: number) => sol[Math.floor(cell / N)] === cell % N;
  const crowns = cellsWith(marks, CROWN);
  const wrong = crowns.find((cell) => !isAnswer(cell));
  if (wrong !== undefined) return { cells: [wrong], mark: CROSS, words: 'No crown fits there', at: wrong };
  const crown = (cell: number): Hint => ({
    cells: [cell],
    mark: CROWN,
    words: 'A crown goes here!',
    at: cell,
  });
  const crossed = cellsWith(marks, CROSS).find(isAnswer);
  if (crossed !== undefined) return crown(crossed);
  const empty = cellsWith(marks, EMPTY);
  const out = empty.filter((cell) => crowns.some((one) => clash(puzzle, one, cell)));
  if (out.length) return { cells: out, mark: CROSS, words: 'Crossed out what the crowns rule out' };
  const room = (cell: number) => empty.filter((other) => reg[other] === reg[cell]).length;
  const [easiest] = empty.filter(isAnswer).sort((a, b) => room(a) - room(b));
  return easiest === undefined ? undefined : crown(easiest);
}

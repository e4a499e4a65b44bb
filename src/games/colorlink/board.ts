// The boards: which one a level plays, and how it is read. Each row of the bank is a board that is solved: a letter for
// each cell is its colour, in upper case where a pipe ends. ../../../scripts/pipes.js makes them.
import BANK from './bank.json' with { type: 'json' };

/** The colours of pipes, in the letters' order. */
export const COLORS = [
  '#ff2e4d',
  '#2f7bff',
  '#1fd65f',
  '#ffd400',
  '#ff8a00',
  '#12e2e2',
  '#ff3fd8',
  '#9b5cff',
  '#b8ff2e',
  '#ff9ec4',
  '#f4f4f4',
  '#c8894a',
] as const;

export type Direction = 'up' | 'down' | 'left' | 'right';

/** Cells are numbered row by row. */
export interface LinkPuzzle {
  /** Cells in a row. */
  N: number;
  /** Colours. */
  K: number;
  /** The colour of the dot on each cell, or −1. */
  dots: number[];
  /** Each colour's two dots, the lower cell first. */
  ends: [number, number][];
  /** Each colour's pipe in the answer, from its first dot to its second. */
  sol: number[][];
}

/** After the last board the larger ones come again, turned and mirrored. */
const AGAIN_FROM = 90;

/** The neighbour in that direction, or −1 off the board. */
export function neighbour(N: number, cell: number, direction: Direction): number {
  const [row, column] = [Math.floor(cell / N), cell % N];
  if (direction === 'up') return row ? cell - N : -1;
  if (direction === 'down') return row < N - 1 ? cell + N : -1;
  if (direction === 'left') return column ? cell - 1 : -1;
  return column < N - 1 ? cell + 1 : -1;
}

export const nbrs = (N: number, cell: number): number[] =>
  (['up', 'down', 'left', 'right'] as const)
    .map((direction) => neighbour(N, cell, direction))
    .filter((other) => other >= 0);

/** The row of the bank, and one of eight ways to lay it: bit 4 swaps rows and columns, 2 and 1 mirror them. */
function boardOf(level: number): [row: string, symmetry: number] {
  const index = level - 1;
  if (index < BANK.length) return [BANK[index]!, 0];
  const later = index - BANK.length;
  const many = BANK.length - AGAIN_FROM;
  return [BANK[AGAIN_FROM + (later % many)]!, 1 + (Math.floor(later / many) % 7)];
}

function laid(row: string, N: number, symmetry: number): string[] {
  const letters = Array<string>(row.length);
  for (const [cell, letter] of [...row].entries()) {
    let [r, c] = [Math.floor(cell / N), cell % N];
    if (symmetry & 4) [r, c] = [c, r];
    if (symmetry & 2) r = N - 1 - r;
    if (symmetry & 1) c = N - 1 - c;
    letters[r * N + c] = letter;
  }
  return letters;
}

export function puzzleFor(level: number): LinkPuzzle {
  const [row, symmetry] = boardOf(level);
  const N = Math.sqrt(row.length);
  const letters = laid(row, N, symmetry);
  const colours = letters.map((letter) => letter.toLowerCase().charCodeAt(0) - 97);
  const dots = colours.map((colour, cell) => (letters[cell]! < 'a' ? colour : -1));
  const K = Math.max(...colours) + 1;
  const ends = Array.from({ length: K }, (_, colour): [number, number] => [
    dots.indexOf(colour),
    dots.lastIndexOf(colour),
  ]);
  const sol = ends.map(([first, last], colour) => {
    const pipe = [first];
    while (pipe.at(-1) !== last) {
      const head = pipe.at(-1)!;
      pipe.push(nbrs(N, head).find((next) => next !== pipe.at(-2) && colours[next] === colour)!);
    }
    return pipe;
  });
  return { N, K, dots, ends, sol };
}

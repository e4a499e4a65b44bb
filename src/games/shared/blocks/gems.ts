// Boards of scattered blocks, some of them holding gems, for puzzles in which gems are to be burst. The same
// chance gives the same board, so its draws must stay in their order.
import { type Random, shuffle } from '../../base/chance.ts';

export const SIZE = 8;
const MOST_BLOCKS = 26;
const MOST_CLUSTERS = 2000;
/** A row or a column never begins fuller than this. */
const MOST_IN_LINE = 6;

/** A number for each cell, row by row; −1 where there is nothing. */
export type Cells = number[][];

interface GemBoard {
  /** Colours. */
  grid: Cells;
  /** Gem kinds. */
  gems: Cells;
  /** How many gems of each kind must burst: those on the board, and some that come later. */
  needs: number[];
}

export const emptyCells = (): Cells => Array.from({ length: SIZE }, () => Array<number>(SIZE).fill(-1));

export function gemBoard(level: number, colours: number, random: Random): GemBoard {
  const kinds = level <= 2 ? 1 : level <= 6 ? 2 : 3;
  const [grid, gems] = [emptyCells(), emptyCells()];
  let left = Math.min(MOST_BLOCKS, Math.round(6 + 1.3 * level));
  const draw = (count: number) => Math.floor(random() * count);
  const hasRoom = (row: number, column: number) =>
    grid[row]?.[column] === -1 &&
    grid[row].filter((colour) => colour >= 0).length < MOST_IN_LINE &&
    grid.filter((cells) => (cells[column] ?? -1) >= 0).length < MOST_IN_LINE;

  for (let clusters = 0; left && clusters < MOST_CLUSTERS; clusters += 1) {
    let [row, column] = [draw(SIZE), draw(SIZE)];
    const length = 1 + draw(3);
    const isAcross = random() < 0.5;
    const colour = draw(colours);
    for (let step = 0; left && step < length; step += 1) {
      if (hasRoom(row, column)) {
        grid[row]![column] = colour;
        left -= 1;
      }
      if (isAcross) column += 1;
      else row += 1;
    }
  }

  const needs = Array<number>(kinds).fill(0);
  const filled = grid.flatMap((cells, row) =>
    cells.flatMap((colour, column) => (colour < 0 ? [] : [[row, column] as const])),
  );
  const holders = shuffle(filled, random).slice(0, 3 + Math.floor(level / 2));
  for (const [index, [row, column]] of holders.entries()) {
    gems[row]![column] = index % kinds;
    needs[index % kinds]! += 1;
  }
  const further = Math.floor(level / 3);
  for (let kind = 0; kind < kinds; kind += 1)
    needs[kind]! += Math.max(0, Math.ceil((further - kind) / kinds));
  return { grid, gems, needs };
}

// Four in a row on an upright board: where a disc lands, what it completes, and the ways to play.

export const COLS = 7;
export const ROWS = 6;
export const CELLS = COLS * ROWS;

/** Red is 1, Gold is 2; 0 is an empty cell. */
export type Side = 1 | 2;
export const otherSide = (side: Side): Side => (side === 1 ? 2 : 1);

/** Row by row from the top left corner. */
export type Board = readonly (0 | Side)[];
export const emptyBoard = (): Board => Array<0>(CELLS).fill(0);

/** From the centre outwards: the best columns come first. */
export const ORDER = [3, 2, 4, 1, 5, 0, 6] as const;

/** Across, up and down, and both slants, as steps of column and row. */
const DIRECTIONS = [
  [1, 0],
  [0, 1],
  [1, 1],
  [1, -1],
] as const;

/** The cells from one on to the edge, along a direction. */
function along(cell: number, right: number, down: number): number[] {
  const cells: number[] = [];
  let [column, row] = [cell % COLS, Math.floor(cell / COLS)];
  while (column >= 0 && column < COLS && row >= 0 && row < ROWS) {
    cells.push(row * COLS + column);
    [column, row] = [column + right, row + down];
  }
  return cells;
}

/** For each cell and direction, the way on and the way back. */
const WAYS = Array.from({ length: CELLS }, (_, cell) =>
  DIRECTIONS.map(([right, down]) => [along(cell, right, down), along(cell, -right, -down)] as const),
);

/** Every four cells in a straight line. */
export const WINDOWS: readonly (readonly number[])[] = WAYS.flat()
  .map(([on]) => on.slice(0, 4))
  .filter(({ length }) => length === 4);

/** The row where a disc comes to rest, or −1 in a full column. */
export function landing(board: Board, column: number): number {
  let row = ROWS - 1;
  while (row >= 0 && board[row * COLS + column]) row -= 1;
  return row;
}

/** The whole run of four or more through that cell, in the order of the cells; none is empty. */
export function lineThrough(board: Board, cell: number): number[] {
  const owner = board[cell];
  if (!owner) return [];
  for (const ways of WAYS[cell]!) {
    const run = [cell];
    for (const way of ways) {
      for (let at = 1; at < way.length && board[way[at]!] === owner; at += 1) run.push(way[at]!);
    }
    if (run.length >= 4) return run.sort((a, b) => a - b);
  }
  return [];
}

export interface Dropped {
  board: Board;
  cell: number;
  line: readonly number[];
}

/** The board with one more disc, or nothing when the column is full. */
export function dropped(board: Board, column: number, side: Side): Dropped | undefined {
  const row = landing(board, column);
  if (row < 0) return undefined;
  const cell = row * COLS + column;
  const next = board.with(cell, side);
  return { board: next, cell, line: lineThrough(next, cell) };
}

// Pieces on a board of blocks, where a row or a column that is full bursts, and what that does for the gems in it.
import { type Cells, SIZE } from './gems.ts';

export interface BlockShape {
  /** Rows and columns from the top left corner of its box. */
  cells: readonly (readonly [row: number, column: number])[];
  w: number;
  h: number;
}

/** A gem's kind, and the cell of its piece that holds it. */
export interface PieceGem {
  g: number;
  at: number;
}

/** So many gems of a kind are to burst. */
export interface Goal {
  g: number;
  need: number;
  got: number;
}

export interface Board {
  /** Colours. */
  grid: Cells;
  /** Gem kinds. */
  gems: Cells;
}

export const fits = (grid: Cells, { cells }: BlockShape, row: number, column: number): boolean =>
  cells.every(([down, right]) => grid[row + down]?.[column + right] === -1);

/** Every place where the shape fits, row by row. */
export function* places(grid: Cells, shape: BlockShape): Generator<[row: number, column: number]> {
  for (let row = 0; row <= SIZE - shape.h; row += 1) {
    for (let column = 0; column <= SIZE - shape.w; column += 1) {
      if (fits(grid, shape, row, column)) yield [row, column];
    }
  }
}

export const fitsAnywhere = (grid: Cells, shape: BlockShape): boolean => !places(grid, shape).next().done;

export const filledCells = (grid: Cells): number => grid.flat().filter((colour) => colour >= 0).length;

export const gemsOf = (gems: Cells, kind: number): number => gems.flat().filter((g) => g === kind).length;

export interface Lines {
  rows: number[];
  columns: number[];
}

/** What the shape would fill there. */
export function lines(grid: Cells, { cells }: BlockShape, row: number, column: number): Lines {
  const added = new Set(cells.map(([down, right]) => (row + down) * SIZE + column + right));
  const isFilled = (r: number, c: number) => (grid[r]?.[c] ?? -1) >= 0 || added.has(r * SIZE + c);
  const all = [...Array(SIZE).keys()];
  return {
    rows: all.filter((r) => all.every((c) => isFilled(r, c))),
    columns: all.filter((c) => all.every((r) => isFilled(r, c))),
  };
}

export interface Burst {
  row: number;
  column: number;
  /** The kind of the gem that lay there, or −1. */
  gem: number;
  /** The gem was still wanted for its goal. */
  counts: boolean;
}

/** Empties the cells, first those of the rows, and counts their gems. */
function burst({ grid, gems }: Board, goals: readonly Goal[], { rows, columns }: Lines): Burst[] {
  const all = [...Array(SIZE).keys()];
  const cells = [
    ...rows.flatMap((row) => all.map((column) => [row, column] as const)),
    ...columns.flatMap((column) => all.map((row) => [row, column] as const)),
  ];
  return cells.flatMap(([row, column]) => {
    // Where a row and a column cross, a block bursts once.
    if (grid[row]![column]! < 0) return [];
    const gem = gems[row]![column]!;
    const goal = goals.find(({ g, need, got }) => g === gem && got < need);
    if (goal) goal.got += 1;
    grid[row]![column] = -1;
    gems[row]![column] = -1;
    return { row, column, gem, counts: goal !== undefined };
  });
}

/** The board after a piece was put where it fits: what was given stays as it is. */
export function putDown(
  { grid, gems, goals }: Board & { goals: readonly Goal[] },
  shape: BlockShape,
  { colour, gem }: { colour: number; gem?: PieceGem | undefined },
  row: number,
  column: number,
): Board & { goals: Goal[]; lines: number; bursts: Burst[] } {
  const full = lines(grid, shape, row, column);
  const [colours, kinds] = [grid, gems].map((cells) => cells.map((line) => [...line])) as [Cells, Cells];
  for (const [index, [down, right]] of shape.cells.entries()) {
    colours[row + down]![column + right] = colour;
    if (gem?.at === index) kinds[row + down]![column + right] = gem.g;
  }
  const board = { grid: colours, gems: kinds, goals: goals.map((goal) => ({ ...goal })) };
  const bursts = burst(board, board.goals, full);
  return { ...board, lines: full.rows.length + full.columns.length, bursts };
}

/** The rows and columns that a revive empties. */
const isMiddle = (line: number) => line >= 2 && line <= 5;

export function clearMiddle({ grid, gems }: Board): Board {
  const clear = (cells: Cells) =>
    cells.map((line, row) => line.map((value, column) => (isMiddle(row) && isMiddle(column) ? -1 : value)));
  return { grid: clear(grid), gems: clear(gems) };
}

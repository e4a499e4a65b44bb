// The way of a held stack over the cells of the board.
import { CELLS, type Stack } from './rules.ts';

/** That cell when it is empty, else the nearest one that is, the first of equals; −1 when the board is full. */
export function emptyNear(cells: readonly Stack[], from: number): number {
  const { gx, gy } = CELLS[from]!;
  let [found, least] = [-1, Number.POSITIVE_INFINITY];
  for (const [cell, other] of CELLS.entries()) {
    // Rows lie closer than columns.
    const far = Math.hypot(other.gx - gx, 0.87 * (other.gy - gy));
    if (cells[cell]!.length || far >= least - 1e-9) continue;
    [found, least] = [cell, far];
  }
  return found;
}

/**
 * The next cell that way, if there is one. Up and down it keeps to a column, so that the way back leads to the same
 * cell; of two as near to it, the one nearer the middle.
 */
export function cellThatWay(from: number, key: string, column: number): number | undefined {
  const { gx, gy } = CELLS[from]!;
  const all = [...CELLS.keys()];
  if (key === 'left' || key === 'right') {
    const next = gx + (key === 'right' ? 1 : -1);
    return all.find((cell) => CELLS[cell]!.gy === gy && CELLS[cell]!.gx === next);
  }
  const off = (cell: number) => Math.abs(CELLS[cell]!.gx - column) + 0.01 * Math.abs(CELLS[cell]!.gx);
  const row = gy + (key === 'down' ? 1 : -1);
  return all.filter((cell) => CELLS[cell]!.gy === row).sort((a, b) => off(a) - off(b))[0];
}

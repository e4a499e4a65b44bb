// The computer player: it looks some drops ahead and takes the column with the best outcome.
import type { Random } from '../base/chance.ts';
import { type Board, CELLS, COLS, landing, ORDER, otherSide, type Side, WINDOWS } from './rules.ts';

export interface Level {
  /** Drops that it looks ahead, its own included. */
  depth: number;
  /** How often it drops without thinking. */
  slip: number;
}

/** An end of the game: sooner ones count more, by the drops that were still to look at. */
const WON = 100_000;
/** A disc that wins at once. */
export const AT_ONCE = 1_000_000;
/** Each disc in the middle column. */
const CENTRE = 3;

/**
 * A window's sum is its own discs and five times the other side's. Four of a kind end the game before they are valued,
 * and a window with both kinds is worth nothing.
 */
const OTHERS = 5;
const WORTH = new Int32Array(4 * OTHERS + 5);
WORTH.set([0, 0, 2, 6]);
WORTH[2 * OTHERS] = -2;
WORTH[3 * OTHERS] = -8;

/** The windows that each cell lies in. */
const THROUGH = Array.from({ length: CELLS }, (_, cell) =>
  Uint8Array.from([...WINDOWS.keys()].filter((window) => WINDOWS[window]!.includes(cell))),
);

/**
 * The best outcome that `who` can force within so many drops, and all columns that lead to it. The windows' sums are
 * kept while discs are tried, so that no board is ever counted anew. Its loops are plain ones: the first search of a
 * page runs before the engine has made them fast.
 */
export function bestColumns(
  board: Board,
  who: Side,
  depth: number,
): { value: number; columns: readonly number[] } {
  const sums = new Uint8Array(WINDOWS.length);
  const rows = Int8Array.from({ length: COLS }, (_, column) => landing(board, column));
  const unitOf = (side: Side) => (side === who ? 1 : OTHERS);
  let value = 0;
  let left = 0;

  /** What a disc in that cell adds to the board's value. */
  function gain(cell: number, unit: number): number {
    let sum = cell % COLS === ORDER[0] ? (unit === 1 ? CENTRE : -CENTRE) : 0;
    const windows = THROUGH[cell]!;
    for (let at = 0; at < windows.length; at += 1) {
      const before = sums[windows[at]!]!;
      sum += WORTH[before + unit]! - WORTH[before]!;
    }
    return sum;
  }
  function add(cell: number, units: number): void {
    const windows = THROUGH[cell]!;
    for (let at = 0; at < windows.length; at += 1) sums[windows[at]!]! += units;
  }
  function completes(cell: number, unit: number): boolean {
    const windows = THROUGH[cell]!;
    for (let at = 0; at < windows.length; at += 1) if (sums[windows[at]!] === 3 * unit) return true;
    return false;
  }
  const cellAt = (column: number) => rows[column]! * COLS + column;

  for (const [cell, side] of board.entries()) {
    if (!side) {
      left += 1;
      continue;
    }
    value += gain(cell, unitOf(side));
    add(cell, unitOf(side));
  }

  /** The value after the best play of both, cut off where it can't matter between `alpha` and `beta`. */
  function search(depth: number, alpha: number, beta: number, side: Side): number {
    if (!left) return 0;
    if (!depth) return value;
    const unit = unitOf(side);
    const sign = side === who ? 1 : -1;
    for (const column of ORDER) {
      if (rows[column]! >= 0 && completes(cellAt(column), unit)) return sign * (WON + depth);
    }
    let best = -sign * Number.POSITIVE_INFINITY;
    let [low, high] = [alpha, beta];
    for (const column of ORDER) {
      if (rows[column]! < 0) continue;
      const found = after(column, depth, low, high, side);
      if (sign * found > sign * best) best = found;
      if (sign > 0) low = Math.max(low, best);
      else high = Math.min(high, best);
      if (low >= high) break;
    }
    return best;
  }

  function after(column: number, depth: number, alpha: number, beta: number, side: Side): number {
    const cell = cellAt(column);
    const unit = unitOf(side);
    const before = value;
    value += gain(cell, unit);
    left -= 1;
    let found = left ? value : 0;
    if (left && depth > 1) {
      add(cell, unit);
      rows[column]! -= 1;
      found = search(depth - 1, alpha, beta, otherSide(side));
      rows[column]! += 1;
      add(cell, -unit);
    }
    left += 1;
    value = before;
    return found;
  }

  const open = ORDER.filter((column) => rows[column]! >= 0);
  const winning = open.filter((column) => completes(cellAt(column), 1));
  if (winning.length) return { value: AT_ONCE, columns: winning };
  let best = Number.NEGATIVE_INFINITY;
  let columns: number[] = [];
  for (const column of open) {
    // Worse columns need no exact value, equal ones do.
    const found = after(column, depth, best - 1, Number.POSITIVE_INFINITY, who);
    if (found > best) columns = [column];
    else if (found === best) columns.push(column);
    best = Math.max(best, found);
  }
  return { value: best, columns };
}

/** The column that the computer drops into. The board has room. */
export function tvColumn(board: Board, who: Side, { depth, slip }: Level, random: Random): number {
  const pick = (columns: readonly number[]) => columns[Math.floor(random() * columns.length)]!;
  if (!(slip > 0 && random() < slip)) return pick(bestColumns(board, who, depth).columns);
  const { value, columns } = bestColumns(board, who, 1);
  if (value === AT_ONCE) return columns[0]!;
  return pick(ORDER.filter((column) => landing(board, column) >= 0));
}

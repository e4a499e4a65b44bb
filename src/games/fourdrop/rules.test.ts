/*
 * Checks the rules and the computer's choice against independent answers. The rules are measured
 * by counting reachable positions and by finding lines on small drawn boards. The search is
 * compared with a plain one written here, on boards that a seeded chance fills, so each run sees
 * the same ones. Both searches have to weigh positions alike and try columns in the same order, so
 * a change to the scoring in one needs the same change in the other.
 */
import { describe, expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import {
  type Board,
  COLS,
  dropped,
  emptyBoard,
  landing,
  lineThrough,
  ORDER,
  otherSide,
  type Side,
  WINDOWS,
} from './rules.ts';
import { AT_ONCE, bestColumns, tvColumn } from './tv.ts';

/** Rows from the top; R and G are discs. */
const boardOf = (...rows: string[]): Board =>
  [...rows.join('').padStart(42, '.')].map((sign) => (sign === 'R' ? 1 : sign === 'G' ? 2 : 0));

it('reaches as many positions as are known for this game', () => {
  /** Each position as a text, with the cell of its last disc. */
  let reached = new Map([[emptyBoard().join(''), 0]]);
  // One count for each number of discs, from one to eight. The map's keys are whole boards, so a
  // position reached by several orders of moves counts once: three discs give 238, not 343.
  const counts: number[] = [];
  for (let side: Side = 1; counts.length < 8; side = otherSide(side)) {
    const next: typeof reached = new Map();
    for (const [name, last] of reached) {
      const board = Array.from(name, Number) as (0 | Side)[];
      // A finished game is not played on. The empty board passes, since lineThrough finds no owner
      // in its cell 0.
      if (lineThrough(board, last).length) continue;
      for (const column of ORDER) {
        // In a full column landing gives −1, which makes the cell −7 to −1; the check below drops
        // it.
        const cell = landing(board, column) * COLS + column;
        if (cell >= 0) next.set(name.slice(0, cell) + side + name.slice(cell + 1), cell);
      }
    }
    reached = next;
    counts.push(reached.size);
  }
  expect(counts).toEqual([7, 49, 238, 1120, 4263, 16422, 54859, 184275]);
});

// Short boards are filled up with empty rows from above, so the last text is the bottom row, cells
// 35 to 41. Where two lines meet, the one across is expected, because that direction is tried
// first.
it.each([
  ['across, five long', boardOf('RRRRR..'), 37, [35, 36, 37, 38, 39]],
  ['up', boardOf('...G...', '...G...', '...G...', '...G...'), 17, [17, 24, 31, 38]],
  ['slanted, and not round the edge', boardOf('G......', 'RG.....', 'RRG....', 'RRRG..G'), 41, []],
  ['slanted', boardOf('G......', 'RG.....', 'RRG....', 'RRRG..G'), 22, [14, 22, 30, 38]],
  ['up and across at once', boardOf('R......', 'R......', 'R......', 'RRRR...'), 35, [35, 36, 37, 38]],
])('finds a line: %s', (_, board, cell, line) => {
  expect(lineThrough(board, cell)).toEqual(line);
});

/** The search in its plainest form, which the fast one has to agree with. */
function plain(cells: (0 | Side)[], depth: number, alpha: number, beta: number, who: Side, me: Side): number {
  if (!cells.includes(0)) return 0;
  // At the end of its depth the search guesses. Windows with discs of both sides count nothing;
  // two of one's own give 2 and three give 6, while the other's three take away 8. Each disc in
  // the middle column is worth 3 more.
  if (!depth) {
    const weigh = (mine: number, other: number) =>
      mine && other ? 0 : ([0, 0, 2, 6][mine] ?? 0) - ([0, 0, 2, 8][other] ?? 0);
    const of = (side: Side, window: readonly number[]) => window.filter((at) => cells[at] === side).length;
    const centre = [3, 10, 17, 24, 31, 38];
    return WINDOWS.reduce(
      (sum, window) => sum + weigh(of(me, window), of(otherSide(me), window)),
      3 * (of(me, centre) - of(otherSide(me), centre)),
    );
  }
  // Values are always seen from me: its own moves look for the highest, the other side's for the
  // lowest.
  const sign = who === me ? 1 : -1;
  let best = -sign * Number.POSITIVE_INFINITY;
  for (const column of ORDER) {
    const row = landing(cells, column);
    if (row < 0) continue;
    const cell = row * COLS + column;
    cells[cell] = who;
    // The depth that is left is added, so a quicker win is worth more: 100,003 beats 100,001. For
    // the other side the sign turns this round.
    const value = lineThrough(cells, cell).length
      ? sign * (100_000 + depth)
      : plain(cells, depth - 1, alpha, beta, otherSide(who), me);
    // The board is changed in place, so the disc must be taken back before the loop can break.
    cells[cell] = 0;
    best = sign > 0 ? Math.max(best, value) : Math.min(best, value);
    // The other side already has something better elsewhere, so the remaining columns cannot
    // change the result.
    if (sign > 0 ? best >= beta : best <= alpha) break;
    if (sign > 0) alpha = Math.max(alpha, best);
    else beta = Math.min(beta, best);
  }
  return best;
}

describe('the computer', () => {
  it('finds the same value and the same columns as the plain search', () => {
    const random = rng(20);
    const checked = new Set<number>();
    for (let game = 0; game < 40; game += 1) {
      let board = emptyBoard();
      let side: Side = 1;
      const [moves, depth] = [Math.floor(41 * random()), [2, 4, 5][game % 3]!];
      for (let move = 0; move < moves; move += 1) {
        const drop = dropped(board, Math.floor(COLS * random()), side);
        // Drops into full columns and drops that would win are skipped without a change of turn,
        // so the board never holds a finished line and may have fewer discs than moves.
        if (!drop || drop.line.length) continue;
        [board, side] = [drop.board, otherSide(side)];
      }
      // Values are gathered in the order of ORDER, because toEqual also compares the order of the
      // best columns.
      const values = ORDER.flatMap((column) => {
        const drop = dropped(board, column, side);
        if (!drop) return [];
        // A copy, as plain writes into the board it is given. The drop just made uses up one of
        // the depth.
        const cells = [...drop.board];
        const value = drop.line.length
          ? AT_ONCE
          : plain(cells, depth - 1, -Infinity, Infinity, otherSide(side), side);
        return [{ column, value }];
      });
      const value = Math.max(...values.map((one) => one.value));
      const columns = values.filter((one) => one.value === value).map(({ column }) => column);
      expect(bestColumns(board, side, depth)).toEqual({ value, columns });
      // Sorts the values into won, open and lost: about 100,000 gives 1, a mere guess 0, and about
      // −100,000 gives −1. The size of 3 below proves that the boards covered all of them.
      checked.add(Math.sign(Math.trunc(value / 90_000)));
    }
    expect(checked.size).toBe(3);
  });

  it.each([2, 4, 7])('opens in the centre, %d drops deep', (depth) => {
    expect(bestColumns(emptyBoard(), 2, depth).columns).toEqual([3]);
  });

  it('wins at once also when it slips, and blocks only when it thinks', () => {
    const always = { depth: 2, slip: 1 };
    // Gold has three in the bottom row and wins in column 3, whatever chance says and although it
    // always slips.
    const three = boardOf('RRR....', 'GGG....');
    expect([0.1, 0.5, 0.9].map((chance) => tvColumn(three, 2, always, () => chance))).toEqual([3, 3, 3]);
    // Here Gold cannot win at once, and Red threatens column 3. Slipping, it goes to column 6 and
    // misses the threat; with slip 0 it searches and blocks.
    const open = boardOf('GG.....', 'RRR....');
    expect(tvColumn(open, 2, always, () => 0.99)).toBe(6);
    expect(tvColumn(open, 2, { depth: 2, slip: 0 }, () => 0.99)).toBe(3);
  });
});

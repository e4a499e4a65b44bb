/*
 * Checks the rules and the TV's search on small boards written as text, without opening a page.
 * Moves are compared as joined paths, in the order they are found, or counted through several
 * turns. The search is stepped by hand to its end, and its last value is the move.
 */
import { expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import { after, type Board, moves, newBoard, type Side } from './rules.ts';
import { tvMove } from './tv.ts';

/** Rows from above: r and b are men, R and B kings. */
function read(...rows: string[]): Board {
  // Rows left out at the bottom are empty.
  const text = rows.join('').padEnd(64, '.');
  return Int8Array.from(text, (sign) => ({ r: 1, R: 2, b: -1, B: -2 })[sign] ?? 0);
}

function count(board: Board, side: Side, depth: number): number {
  const all = moves(board, side);
  // The last turn is counted, not played, which saves a board copy for each of its moves.
  if (depth === 1) return all.length;
  return all.reduce((sum, move) => sum + count(after(board, move), -side as Side, depth - 1), 0);
}

it('finds the published number of ways to play on', () => {
  const counts = [7, 49, 302, 1469, 7361, 36768, 179740];
  expect(counts.map((_, depth) => count(newBoard(), 1, depth + 1))).toEqual(counts);
});

it.each<[string, string[], Side, string[]]>([
  [
    'a jump before every step, and each chain to its end',
    ['........', '........', '.b......', '........', '.b...b..', 'r...r...'],
    1,
    ['40-26-8', '44-30'],
  ],
  ['a man no further than the row where it is crowned', ['........', '..b.b...', '.r......'], 1, ['17-3']],
  [
    'a king round to where it began, over each piece once',
    ['........', '..b.b...', '.....R..', '..b.b...'],
    1,
    ['21-3-17-35-21', '21-35-17-3-21'],
  ],
  ['nothing to a side that is shut in', ['.......b', '......r.', '.....r..'], -1, []],
])('allows %s', (_, rows, side, expected) => {
  expect(moves(read(...rows), side).map(({ path }) => path.join('-'))).toEqual(expected);
});

it.each([2, 4, 6])('the TV gives no man away, %d moves ahead', (depth) => {
  // Empty strings add no squares, so the last man stands on 32. A step to 19 would let the man on
  // 28 jump to 10.
  const search = tvMove(read('........', '..b.....', '........', '....r...', '', '', 'r'), -1, depth, rng(1));
  let step = search.next();
  while (!step.done) step = search.next();
  expect(step.value.path).toEqual([10, 17]);
});

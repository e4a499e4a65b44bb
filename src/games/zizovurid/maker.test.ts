/*
 * Checks the tables of units and peers, then the counter on grids whose number of answers is
 * known, and last the finished puzzles of each difficulty. The puzzles are made from fixed seeds,
 * so a failure can be repeated.
 */
import { expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import { CELLS, countAnswers, DIFFS, makePuzzle, PEERS, UNITS } from './maker.ts';

const EMPTY = new Array<number>(CELLS).fill(0);

it('knows the rows, columns and boxes of each cell', () => {
  expect(UNITS.map((unit) => new Set(unit).size)).toEqual(new Array(27).fill(9));
  expect(new Set(PEERS.map((peers) => peers.length))).toEqual(new Set([20]));
  // Units 18 to 26 are the boxes, so 22 is box 4, the one in the middle.
  expect(UNITS[22]).toEqual([30, 31, 32, 39, 40, 41, 48, 49, 50]);
});

it('counts answers, as far as it is asked to', () => {
  const { sol, grid } = makePuzzle(30, rng(1));
  const clash = grid.map((digit, i) => (i < 2 ? 5 : digit));
  // No digit clashes here, yet cell 0 has none left: its row holds 1 to 8 and the cell below it
  // holds 9.
  const stuck = EMPTY.map((_, i) => (i > 0 && i < 9 ? i : i === 9 ? 9 : 0));
  expect([sol, grid, clash, stuck].map((one) => countAnswers(one, 2))).toEqual([1, 1, 0, 0]);
  expect([countAnswers(EMPTY, 1), countAnswers(EMPTY, 2)]).toEqual([1, 2]);
});

it('makes puzzles that have one answer, with the clues that were asked for', () => {
  for (const { clues, id } of DIFFS) {
    for (let seed = 1; seed <= 6; seed += 1) {
      const { sol, grid } = makePuzzle(clues, rng(seed));
      for (const unit of UNITS) expect(new Set(unit.map((i) => sol[i])).size).toBe(9);
      const filled = grid.filter(Boolean).length;
      expect(filled).toBeGreaterThanOrEqual(clues);
      // A hard puzzle may keep more than its 27 clues when no other can be spared.
      if (id !== 'hard') expect(filled).toBe(clues);
      expect(grid.every((digit, i) => !digit || digit === sol[i])).toBe(true);
      expect(countAnswers(grid, 2)).toBe(1);
      // Another digit in place of the answer's leads nowhere.
      const open = grid.indexOf(0);
      // Gives 5 for 4 and 1 for 9, so the digit is valid but differs from the answer's.
      const wrong = grid.map((digit, i) => (i === open ? (sol[open]! % 9) + 1 : digit));
      expect(countAnswers(wrong, 1)).toBe(0);
    }
  }
});

/*
 * Checks the rules by counting how many lines of play branch from the first board, and by single
 * positions drawn as rows of text. The computer player is tested from the inside out: first the
 * value of a board, then the search that rests on it, then whole picks and games. tvPick is a
 * generator, so a small helper runs it to its end before a pick can be compared. The last test
 * plays both skills against each other with the same functions that the earlier tests cover.
 */
import { describe, expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import {
  type Board,
  type Colour,
  countOf,
  DARK,
  firstBoard,
  flipsFor,
  LIGHT,
  movesFor,
  nearestOf,
  otherOf,
  play,
} from './rules.ts';
import { evaluate, search, tvPick } from './tv.ts';

/** Rows from the top; x is dark, o is light. Missing rows are empty. */
const boardOf = (...rows: string[]): Board =>
  Uint8Array.from({ length: 64 }, (_, square) => '.xo'.indexOf(rows[square >> 3]?.[square % 8] ?? '.'));

/** So many games differ in their first moves. A pass counts as a move. */
function countGames(b: Board, p: Colour, depth: number): number {
  const moves = movesFor(b, p);
  const other = otherOf(p);
  // A pass uses up one move of the depth. If neither colour can move, or the pass was the last
  // move asked for, this line of play counts as one game.
  if (!moves.length) return movesFor(b, other).length && depth > 1 ? countGames(b, other, depth - 1) : 1;
  // At the last move the number of choices is already the answer, so those boards need not be
  // played out.
  if (depth === 1) return moves.length;
  return moves.reduce((sum, move) => sum + countGames(play(b, move, p), other, depth - 1), 0);
}

describe('the rules', () => {
  it('lead to as many games as has been published', () => {
    const counts = [1, 2, 3, 4, 5, 6, 7, 8].map((depth) => countGames(firstBoard(), DARK, depth));
    expect(counts).toEqual([4, 12, 56, 244, 1396, 8200, 55092, 390216]);
  });

  it.each([
    ['several lines at once', ['.oox....', 'oo......', 'x.x.....'], 0, [1, 2, 8, 9]],
    ['nothing that ends at the edge or at an empty square', ['.ooooooo', 'o.......', 'o.......'], 0, []],
    ['nothing beside its own colour', ['.xo.....'], 0, []],
    ['nothing on a square that is taken', ['oox.....'], 0, []],
  ])('turn %s', (_, rows, square, flips) => {
    // The flips come ray by ray, not by square number, so they are sorted before they are
    // compared.
    expect(flipsFor(boardOf(...rows), square, DARK).sort((a, b) => a - b)).toEqual(flips);
  });

  it('name the nearest square by rows and columns, the first of several', () => {
    expect([nearestOf([19, 26, 37, 44], 45), nearestOf([19, 26, 37, 44], 0)]).toEqual([37, 19]);
  });
});

describe('the computer', () => {
  it('no longer shuns the squares beside a corner that is taken', () => {
    const [open, taken] = [boardOf('.o', '', '', 'o'), boardOf('xo', '', '', 'o')];
    // The second board adds a corner, and a move that the light discs can’t answer.
    expect(evaluate(open, LIGHT)).toBe(-25 + 5);
    // The disc beside the taken corner gives 8 instead of −25 and the one on the left edge 5;
    // dark's corner costs 120 and dark's single move 6.
    expect(evaluate(taken, LIGHT)).toBe(8 + 5 - 120 - 6);
  });

  it('counts an end that it can see, and passes on the way there', () => {
    // Light has no move; dark takes the last light disc.
    const end = boardOf('xo.');
    expect([search(end, LIGHT, DARK, 3), search(end, DARK, LIGHT, 3)]).toEqual([10003, -10003]);
  });

  const pick = (b: Board, p: Colour, skill: number, random = rng(1)) => {
    const search = tvPick(b, p, skill, random);
    for (;;) {
      const { done, value } = search.next();
      if (done) return value as number | null;
    }
  };

  it('turns as many discs as it can, and has no move where there is none', () => {
    const b = boardOf('xo......', '........', 'xooo....', '........', 'xoo.....');
    // Dark can turn one, two or three discs here. Luck stays below 0.5, so it can't lift two above
    // three, whatever the seed.
    for (const seed of [1, 2, 3]) expect(pick(b, DARK, 1, rng(seed))).toBe(20);
    for (const skill of [0, 1, 2]) expect(pick(boardOf('x'), DARK, skill)).toBeNull();
  });

  it('beats whoever only turns the most discs', () => {
    const random = rng(4);
    let won = 0;
    for (let game = 0; game < 20; game += 1) {
      // The colours change from game to game, so that moving first favours neither skill.
      const strong: Colour = game % 2 ? DARK : LIGHT;
      let [b, p]: [Board, Colour] = [firstBoard(), DARK];
      for (;;) {
        const move = pick(b, p, p === strong ? 2 : 1, random);
        if (move !== null) b = play(b, move, p);
        else if (!movesFor(b, otherOf(p)).length) break;
        p = otherOf(p);
      }
      if (countOf(b, strong) > countOf(b, otherOf(strong))) won += 1;
    }
    expect(won).toBeGreaterThanOrEqual(18);
  });
});

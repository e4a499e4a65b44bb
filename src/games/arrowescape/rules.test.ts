/*
 * Checks dealt boards and the rules together: two boards for each of 16 levels, all from one
 * seeded stream, must fit their level's parameters and empty without a lost life. A board built by
 * hand then pins how a way is measured and what a blocked send costs. Since send changes the game
 * in place, the order of sends matters in both.
 */
import { expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import { generate, params } from './maker.ts';
import { blockOf, isSound, leftOver, play, send } from './rules.ts';

it('deals boards that can always be cleared, larger and fuller with each level', () => {
  const random = rng(5);
  let before = 0;
  for (let level = 1; level <= 16; level += 1) {
    const { R, C, maxLen, fill } = params(level);
    for (let deal = 0; deal < 2; deal += 1) {
      const board = generate(level, random);
      const cells = board.arrows.flatMap((arrow) => arrow.cells);
      expect([board.R, board.C, isSound(board)]).toEqual([R, C, true]);
      expect(Math.max(...board.arrows.map((arrow) => arrow.cells.length))).toBeLessThanOrEqual(maxLen);
      expect(cells.length).toBeGreaterThan(0.7 * fill * R * C);
      const game = play(board);
      // From the last id down: lives still at 3 afterwards prove that no arrow was blocked by one
      // with a lower id.
      for (let id = board.arrows.length - 1; id >= 0; id -= 1) send(game, id);
      expect([leftOver(game), game.lives]).toEqual([0, 3]);
    }
    expect(R * C).toBeGreaterThanOrEqual(before);
    before = R * C;
  }
});

it('lets an arrow out only when nothing lies straight ahead', () => {
  // A bent arrow that points along its own tail, one above it, and a single cell.
  const board = {
    R: 3,
    C: 4,
    arrows: [
      {
        cells: [
          [1, 3],
          [2, 3],
          [2, 2],
          [2, 1],
          [1, 1],
          [1, 2],
        ],
        dir: 1,
        color: 0,
      },
      {
        cells: [
          [0, 0],
          [0, 1],
        ],
        dir: 1,
        color: 1,
      },
      { cells: [[0, 3]], dir: 2, color: 2 },
    ],
  } satisfies Parameters<typeof play>[0] as Parameters<typeof play>[0];
  expect(isSound(board)).toBe(true);
  const game = play(board);
  // From the head at (1, 2) the ray crosses the arrow's own cell (1, 3), which counts but does not
  // block, then leaves the board: rayLen 1.
  expect(blockOf(game, 0)).toEqual({ d: Number.POSITIVE_INFINITY, rayLen: 1 });
  expect(send(game, 1)).toEqual({ d: 1, by: 2, r: 0, c: 3 });
  expect(send(game, 2)).toMatchObject({ d: 0, by: 0 });
  expect([game.lives, game.mistakes]).toEqual([1, 2]);
  // Each departure frees the next: 0 clears (1, 3) and (2, 3) below 2, and 2 clears (0, 3) ahead
  // of 1.
  for (const id of [0, 2, 1]) send(game, id);
  expect([leftOver(game), game.lives]).toEqual([0, 1]);
});

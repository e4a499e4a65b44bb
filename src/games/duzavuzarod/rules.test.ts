/*
 * Checks the scoring on frames written as on paper. `frame` turns such a word into the pins of
 * each ball, and the tables compare totals, running scores, marks and the state of a frame with
 * what is expected.
 */
import { expect, it } from 'vitest';
import { cumScores, frameState, marks, totalOf } from './rules.ts';

/** "X", "9/", "81": a frame in the way that it is written. */
const frame = (words: string): number[] => {
  const balls: number[] = [];
  for (const mark of words) {
    const before = balls.at(-1) ?? 0;
    // A spare takes what the ball just before it left: "7/" becomes 7 and 3, and "X-/" becomes 10,
    // 0 and 10.
    balls.push(mark === 'X' ? 10 : mark === '/' ? 10 - before : mark === '-' ? 0 : Number(mark));
  }
  return balls;
};
const game = (words: string) => words.split(' ').map(frame);

it.each([
  ['X X X X X X X X X XXX', 300],
  ['-- -- -- -- -- -- -- -- -- --', 0],
  ['5/ 5/ 5/ 5/ 5/ 5/ 5/ 5/ 5/ 5/5', 150],
  ['9- 9- 9- 9- 9- 9- 9- 9- 9- 9-', 90],
  // Published as an example of the rules.
  ['X 7/ 72 9/ X X X 23 6/ 7/3', 168],
])('scores %s as %i', (words, total) => {
  expect(totalOf(game(words))).toBe(total);
});

it('waits for the bonus of a strike and a spare', () => {
  expect(cumScores(game('X')).slice(0, 2)).toEqual([undefined, undefined]);
  expect(cumScores(game('X 3')).slice(0, 2)).toEqual([undefined, undefined]);
  // The strike counts 10 + 3 + 4 = 17, and the next frame adds 7 to make 24.
  expect(cumScores(game('X 34')).slice(0, 2)).toEqual([17, 24]);
  expect(cumScores(game('7/ 5')).slice(0, 2)).toEqual([15, undefined]);
  // The ninth frame has its two bonus balls and counts 30, while the tenth still waits for its
  // third.
  const late = cumScores(game('-- -- -- -- -- -- -- -- X XX'));
  expect(late.slice(8)).toEqual([30, undefined]);
});

// Index 3 stands for the frames before the last, where a strike leaves the first box empty. Index
// 9 is the last frame, which may rack the pins again.
it.each([
  ['X', 3, ['', 'X'], true, false],
  ['-/', 3, ['-', '/'], true, false],
  ['5', 3, ['5'], false, false],
  ['53', 3, ['5', '3'], true, false],
  ['X', 9, ['X'], false, true],
  ['X72', 9, ['X', '7', '2'], true, false],
  ['X-/', 9, ['X', '-', '/'], true, false],
  ['XX', 9, ['X', 'X'], false, true],
  ['X7', 9, ['X', '7'], false, false],
  ['7/', 9, ['7', '/'], false, true],
  ['7/X', 9, ['7', '/', 'X'], true, false],
  ['-/', 9, ['-', '/'], false, true],
  ['62', 9, ['6', '2'], true, false],
])('writes %s in frame %i as %j', (words, index, expected, isOver, racksAgain) => {
  const balls = frame(words);
  expect(marks(balls, index)).toEqual(expected);
  expect(frameState(balls, index)).toEqual({ isOver, racksAgain });
});

/*
 * Plays the game from outside: each test puts a state into storage, drives the page with keys,
 * taps and passing time, and then reads the words on show and the storage again. The game saves
 * after each change of the marks, which is why `kept` can follow every step. The random source is
 * seeded, so new puzzles are the same in each run.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';
import type { Puzzle } from './maker.ts';

let page: GamePage;
afterEach(() => page.close());

/** A small board and its only answer. */
const P: Puzzle = {
  N: 5,
  reg: [0, 0, 0, 0, 0, 1, 0, 0, 0, 2, 3, 3, 0, 4, 2, 3, 3, 0, 4, 4, 3, 4, 4, 4, 4],
  sol: [2, 0, 4, 1, 3],
  colors: ['#ff9fae', '#fff08a', '#8fe3cf', '#b5b0ff', '#d3d9e2'],
};
const EMPTY = P.reg.map(() => 0);
const CROWNS = P.sol.map((column, row) => 5 * row + column);
const marked = (...crowns: number[]) => EMPTY.map((_, cell) => (crowns.includes(cell) ? 2 : 0));
/**
 * The half second shows that times are cut, not rounded: 42.5 is shown as 0:42 and becomes a best
 * of 42.
 */
const left = (marks = EMPTY, more: object = {}) => ({ level: 1, P, marks, time: 42.5, hints: 0, ...more });

const open = (stored: Record<string, unknown> = {}) => openGame('crownlogic', { stored, random: rng(3) });
interface Kept {
  level: number;
  P: Puzzle;
  marks: number[];
  time: number;
  hints: number;
}
/**
 * After a win the stored game is null, whatever the type says.
 */
const kept = () => page.stored('crownlogic.game') as Kept;
const shows = (words: string) => expect(page.texts().join('\n')).toContain(words);
/** In the middle of a cell of the board of five rows, in a window of 1920 × 1080. */
const tap = (cell: number) =>
  page.tap(348 + 164 * ((cell % 5) + 0.5), 106 + 164 * (Math.floor(cell / 5) + 0.5));

it('is solved by hand, keeps the best time, and goes on to the next level', async () => {
  page = await open({ 'crownlogic.game': left(marked(...CROWNS.slice(0, 4))), 'crownlogic.best': { 5: 60 } });
  shows('0:42');
  shows('Best 5×5: 1:00');
  // The cursor begins in the middle: two down, one to the right.
  page.press('ArrowDown', 'ArrowDown', 'ArrowRight', 'Enter');
  expect(kept().marks[23]).toBe(1);
  // A held key must not go on to the crown: the mark stays at 1 until a new press.
  page.down('Enter', true);
  expect(kept().marks[23]).toBe(1);
  page.press('Enter');
  expect([kept(), page.stored('crownlogic.level'), page.stored('crownlogic.best')]).toEqual([
    null,
    2,
    { 5: 42 },
  ]);
  // This press comes straight after the win, while presses are still ignored, so the banner can
  // appear.
  page.press('Enter');
  page.runUntil('New best 5×5 time!');
  shows('no hints');
  page.run(0.5);
  page.press('Enter');
  shows('Level 2');
  expect([kept().level, kept().time < 1, page.messages.at(-1)?.value]).toEqual([2, true, 1]);
});

it('marks crowns that touch, and takes everything back step by step', async () => {
  page = await open({ 'crownlogic.game': left() });
  // The first tap crosses a cell out and the second sets a crown. Cells 6 and 12 are row 1, column
  // 1 and row 2, column 2, so they touch at a corner.
  for (const cell of [6, 6, 12, 12]) tap(cell);
  expect(kept().marks).toEqual(marked(6, 12));
  // Both are wrong: the first one goes. Then the second, and only then come crowns.
  const hint = () => page.tap(1400, 810);
  hint();
  expect([kept().marks[6], kept().marks[12], kept().hints]).toEqual([1, 2, 1]);
  hint();
  // With both wrong crowns gone, this hint picks the answer whose region has the fewest empty
  // cells: cell 5, the only one of region 1.
  hint();
  const crown = kept().marks.indexOf(2);
  expect(CROWNS).toContain(crown);
  hint();
  const crossed = kept().marks;
  expect(crossed.filter((mark) => mark === 2)).toHaveLength(1);
  expect(CROWNS.every((cell) => crossed[cell] !== 1)).toBe(true);
  // A hint is one step however many cells it crossed out, so one undo leaves just the two crosses
  // from the mended crowns.
  page.press('u');
  expect(kept().marks.filter((mark) => mark === 1)).toHaveLength(2);
  // Seven steps are left, four taps and three hints; the eighth press finds nothing to take back.
  page.press('u', 'u', 'u', 'u', 'u', 'u', 'u', 'u');
  expect(kept().marks).toEqual(EMPTY);
  // A new beginning keeps the clock and the hints.
  tap(0);
  page.press('r');
  expect([kept().marks, kept().hints, kept().time > 42]).toEqual([EMPTY, 4, true]);
  // Five crowns with at most four rounds of crossing out between them need nine hints; the other
  // taps fall into the time when presses are ignored.
  for (let turn = 0; turn < 12; turn += 1) hint();
  page.runUntil('SOLVED!');
});

it.each([
  ['nothing', undefined],
  ['a game of another level', left(EMPTY, { level: 7 })],
  ['marks of another size', left([0, 1, 2])],
  ['a puzzle with a region too many', left(EMPTY, { P: { ...P, reg: P.reg.map(() => 5) } })],
  ['a clock that stands nowhere', left(EMPTY, { time: 'x' })],
  ['no game at all', 3],
])('begins anew with %s in its storage', async (_, game) => {
  page = await open({ 'crownlogic.game': game, 'crownlogic.best': [null] });
  shows('Hints used: 0');
  expect(kept()).toMatchObject({ level: 1, marks: EMPTY, time: 0, hints: 0 });
  expect(kept().P).not.toEqual(P);
});

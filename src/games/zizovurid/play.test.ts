/*
 * Plays the whole game through its page: a saved game goes into storage, keys are pressed, and the
 * result is read from the words on screen, the stored save and the messages sent out. Seeded
 * chance makes each run the same, and the page is closed after every test. The saved games lack
 * only a few known cells, so a handful of keys reaches a win or a loss. The last cases store
 * broken values and expect a plain start.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';
import { makePuzzle } from './maker.ts';
import type { SavedGame } from './saved.ts';

let page: GamePage;
afterEach(() => page.close());

const open = (stored: Record<string, unknown> = {}) => openGame('zizovurid', { stored, random: rng(5) });
const shows = (words: string) => expect(page.texts().join('\n')).toContain(words);
const kept = () => page.stored('zizovurid.save') as SavedGame;

/** A game whose grid lacks only these cells. */
function almost(...missing: number[]): SavedGame {
  const { sol } = makePuzzle(81, rng(2));
  const isMissing = (_: number, i: number) => !missing.includes(i);
  return {
    d: 1,
    s: sol.join(''),
    g: sol.map((digit, i) => (missing.includes(i) ? 0 : digit)).join(''),
    v: sol.map((digit, i) => Number(isMissing(digit, i))).join(''),
    h: '0'.repeat(81),
    m: 0,
    n: 3,
    t: 247,
    c: missing[0]!,
  };
}
const answer = ({ s }: SavedGame, i: number) => s[i]!;
/**
 * The next digit, with 9 going round to 1: 4 gives 5, and 9 gives 9 % 9 + 1 = 1. The result
 * differs from the digit passed in, so it is wrong for that cell.
 */
const another = (digit: string) => String((Number(digit) % 9) + 1);

it('takes up the game that was left, and is solved with the ring, a digit key and a hint', async () => {
  const game = almost(40, 41, 42);
  page = await open({ 'zizovurid.save': game, 'zizovurid.best': { medium: 300 } });
  // 78 of 81 cells are filled, which is 96.3 %. The 247 seconds in the save show below as 04:07.
  shows('96% done');
  page.press('Enter');
  shows('04:07');
  // The ring opens on 1 and goes both ways round.
  page.press('Enter');
  // Entry 0 of the ring puts a 1, so the digit d lies d − 1 steps to the right.
  const steps = Number(answer(game, 40)) - 1;
  page.press(...Array.from({ length: steps }, () => 'ArrowRight'), 'Enter');
  expect(kept().g[40]).toBe(answer(game, 40));
  page.press('ArrowRight', answer(game, 41));
  page.press('ArrowRight', 'Enter');
  // The ring now opens on the digit just put, so the way to the hint depends on it. Eleven turns
  // are once round, which ends the loop even if the word never shows.
  for (let turn = 0; turn < 11 && !page.texts().includes('Hint'); turn += 1) page.press('ArrowLeft');
  page.press('Enter');
  page.runUntil('🎉 New best time on Medium!');
  expect(page.texts().join('\n')).toMatch(/0 mistakes .* 1 hint$/m);
  expect([kept(), page.stored('zizovurid.wins')]).toEqual([null, 1]);
  expect(page.messages.at(-1)).toEqual({ ririrIrez: 'record', id: 'zizovurid', value: 1 });
});

it('counts a wrong digit once, and is over after the third', async () => {
  const game = almost(0, 1);
  page = await open({ 'zizovurid.save': game });
  const wrong = another(answer(game, 0));
  page.press('Enter');
  // The ring opens; what the keyboard repeats puts nothing.
  page.down('Enter');
  for (let turn = 0; turn < 3; turn += 1) page.down('Enter', true);
  page.up('Enter');
  expect(kept().g[0]).toBe('0');
  // The same wrong digit twice in a row costs one mistake. After the cell is cleared, it costs
  // another.
  page.press(wrong, wrong);
  expect([kept().m, kept().g[0]]).toEqual([1, wrong]);
  page.press('0', wrong);
  expect(kept().m).toBe(2);
  // Nothing changes a cell that is right.
  page.press('ArrowRight', answer(game, 1), another(answer(game, 1)), '0');
  expect([kept().m, kept().g[1]]).toEqual([2, answer(game, 1)]);
  page.press('ArrowLeft', '0', wrong);
  page.runUntil('Out of tries');
  // Of the two open cells, cell 1 was answered and cell 0 still holds a wrong digit.
  shows('You got 1 of 2 squares right');
  page.run(1);
  page.press('ArrowLeft');
  expect(page.texts()).not.toContain('Continue');
});

it.each([
  ['nothing', undefined],
  ['a game with half a grid', { ...almost(3), g: '123' }],
  ['a game with four mistakes', { ...almost(3), m: 4 }],
  ['no game at all', 'x'],
])('opens with %s in its storage', async (_, save) => {
  // The difficulty 9 lies past the end of the table and is cut to the last place, 2. A list has no
  // times under the names of the difficulties, so each best time reads as 0.
  page = await open({ 'zizovurid.save': save, 'zizovurid.diff': 9, 'zizovurid.best': [1] });
  shows('For the masters');
  expect(page.texts()).not.toContain('Continue');
  page.press('Enter');
  shows('Hard');
  expect(kept().d).toBe(2);
});

/*
 * Plays the game through a page, with keys, time and stored values given by the tests and the
 * words on the screen read back. Each test opens its own page with a seeded chance, so that the
 * pieces don't differ from run to run, and the page is closed after it.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';

let page: GamePage;
afterEach(() => page.close());

const open = async (stored: Record<string, unknown> = {}) => {
  page = await openGame('blockdrop', { stored, random: rng(3) });
};
const shows = (words: string) => page.texts().join('\n').includes(words);

it('goes from the menu to the end and on to the next game, and keeps the best score', async () => {
  await open({ 'blockdrop.best': 5 });
  expect(shows('👑 Best 5')).toBe(true);
  page.press('Enter');
  page.down('Enter');
  for (let drops = 0; drops < 12; drops += 1) {
    page.run(0.05);
    // What a keyboard repeats drops nothing.
    page.down('Enter', true);
  }
  expect(shows('Topped out!')).toBe(false);
  page.up('Enter');
  for (let drops = 0; drops < 12; drops += 1) page.press('Enter');
  page.down('Enter');
  page.run(1.2);
  expect(shows('🎉 New best score!')).toBe(true);
  // This Enter and the repeat after it must leave the result on the screen; the press half a
  // second later starts the next game.
  page.press('Enter');
  expect(shows('Topped out!')).toBe(true);
  page.down('Enter', true);
  page.run(0.5);
  expect(shows('Topped out!')).toBe(true);
  page.press('Enter');
  expect(shows('Topped out!')).toBe(false);

  const best = page.stored('blockdrop.best');
  expect(best).toBeGreaterThan(100);
  const records = page.messages.map(({ value }) => value);
  // The first record is the 5 read from the store at the start, and the last is the new best, the
  // same as was stored.
  expect([records[0], records.at(-1)]).toEqual([5, best]);
});

it('stands still while it is hidden, until a key that does nothing else', async () => {
  await open();
  page.press('Enter');
  // Still held when the page is hidden, and not let go by the test.
  page.down('ArrowDown');
  page.run(0.1);
  page.hide(true);
  page.run(30);
  page.hide(false);
  page.run(0.1);
  expect(shows('Paused')).toBe(true);
  const before = page.texts().filter((words) => words.startsWith('👑'));
  page.press('ArrowUp');
  expect(shows('Paused')).toBe(false);
  expect(page.texts().filter((words) => words.startsWith('👑'))).toEqual(before);
});

it.each([['x'], [-3], [1.5], [null], [{ best: 3 }]])('opens with %j for its best score', async (best) => {
  await open({ 'blockdrop.best': best });
  expect(shows('Stack the jewels, clear the lines')).toBe(true);
});

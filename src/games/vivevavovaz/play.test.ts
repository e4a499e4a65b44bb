/*
 * Plays the game through a page, as a player would: keys go in, time is run on by the test, and
 * the painted words tell which screen is up. One test drives from the menu to a crash and on to
 * the next run, the other hides the page and pauses. Each opens its own page, which is closed
 * after it.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';

let page: GamePage;
afterEach(() => page.close());
const words = () => page.texts().join('\n');

/** With this chance all traffic keeps to the left lane. */
const LEFT = () => 0.99;

it('changes one lane for each press and for a key that is held, and keeps the best of a run that ends', async () => {
  page = await openGame('vivevavovaz', { random: LEFT, stored: { 'vivevavovaz.best': '40' } });
  expect(words()).toContain('👑 Best 40');
  page.press('Enter');
  page.run(2.4);
  page.press('ArrowRight');
  // A remote that repeats a key as new presses and never tells of its release.
  page.down('ArrowLeft');
  page.run(0.1);
  page.down('ArrowLeft');
  page.runUntil('⚡ 2', 12);
  page.down('ArrowLeft', true);
  page.runUntil('CRASHED!', 8);
  expect(words()).toContain('New best score!');
  const best = Number(page.stored('vivevavovaz.best'));
  expect(best).toBeGreaterThan(300);
  expect(page.messages.map(({ value }) => value)).toEqual([40, best]);
  // Whoever still steers starts nothing by mistake.
  page.press('Enter');
  expect(words()).toContain('CRASHED!');
  // The results appear 1.5 seconds after the crash, but a new run is allowed only after 2.2. These
  // 0.8 seconds cover the gap.
  page.run(0.8);
  page.press('Enter');
  expect(words()).toContain('▼ pause');
});

it('pauses when it is out of sight, also in the countdown, and goes straight on', async () => {
  page = await openGame('vivevavovaz', { random: LEFT, stored: { 'vivevavovaz.best': 'x' } });
  expect(words()).toContain('No record yet');
  page.hide(true);
  page.hide(false);
  page.press('Enter');
  page.run(1);
  page.hide(true);
  page.hide(false);
  page.run(3);
  expect(words()).toContain('Paused');
  page.press('ArrowLeft');
  expect(words()).toContain('Paused');
  page.press('r');
  page.run(0.3);
  // The pause began in the countdown, and going on skips what was left of it.
  expect(words()).toContain('GO!');
  page.resize(700, 1200);
  page.run(0.5);
  page.press('r');
  expect(words()).toContain('▼ pause');
});

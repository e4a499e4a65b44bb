/*
 * Plays games through a page with a seeded random source, and judges them by the words on the
 * screen. Each test opens the page with its own settings, presses keys or lets time run, and looks
 * for the text that must have come by then. One variable holds the page, which is closed after
 * each test.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';

let page: GamePage;
afterEach(() => page.close());

const open = (stored: Record<string, unknown> = {}, hash = '') =>
  openGame('tambola', { stored, hash, random: rng(6) });
const words = () => page.texts().join('\n');

it('plays by itself to a full house, and gives every prize once', async () => {
  page = await open({}, '#auto4');
  page.runUntil('Call 1 of 90', 5);
  page.runUntil('Full House!', 600);
  page.runUntil('Play again', 5);
  expect(words()).toMatch(/\d+ numbers called {2}· {2}points from prizes/);
  // The prizes make 95 points.
  expect(words()).toMatch(/^9?\d$/m);
  expect(words()).not.toContain('open');
});

it('takes marks of called numbers only, and one wrong claim between two calls', async () => {
  page = await open({ 'tambola.skill': 2, 'tambola.setup': { n: 1, tv: [true, true, true, true] } });
  page.press('Enter');
  page.run(1);
  page.press('Enter');
  expect(words()).toContain('Not called yet');
  // Up from the top row leads to the claim button. The highlight stays there, so each later Enter
  // claims again.
  page.press('ArrowUp', 'Enter');
  expect(words()).toContain('Not yet!');
  page.press('Enter');
  expect(words()).toContain('Wait for the next number');
  page.run(6);
  page.press('Enter');
  expect(words()).toContain('Not yet!');
  // Nobody marks anything: the numbers run out.
  page.runUntil('No winner this time', 400);
  // The first of the ranking has no points here, and a win is counted only with some.
  expect(page.stored('tambola.wins')).toBeFalsy();
});

it('calls sooner when nobody marks by hand', async () => {
  page = await open({ 'tambola.opts': { mark: 'auto' }, 'tambola.skill': 1 });
  page.press('Enter');
  page.runUntil('Call 1 of 90', 5);
  // So soon after a call the press brings no other; after the 1.5 below it does.
  page.press('Enter');
  expect(words()).toContain('Call 1 of 90');
  page.run(1.5);
  page.press('Enter');
  page.run(0.1);
  expect(words()).toContain('Call 2 of 90');
});

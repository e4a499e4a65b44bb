/*
 * Opens the real game page with a seeded random source, drives it by key presses and simulated
 * time, and judges it by the texts it draws and the values it stores. `page` is shared by the
 * tests, so each one opens its own before anything else, and `afterEach` closes it again.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';

let page: GamePage;
afterEach(() => page.close());

const open = (stored: Record<string, unknown> = {}, hash = '') =>
  openGame('dicefive', { stored, hash, random: rng(5) });
const shows = (words: string) => expect(page.texts().join('\n')).toContain(words);

it('is played alone to the end by keys, and keeps the best score', async () => {
  page = await open({ 'dicefive.setup': { n: 1, tv: [true, true, true, true] }, 'dicefive.best': 12 });
  shows('👑 Best: 12');
  page.press('Enter');
  shows('Round 1 of 13  ·  aim high!');
  for (let round = 1; round <= 13; round += 1) {
    page.runUntil('Press OK to roll the dice');
    page.run(0.6);
    // A box can't be filled before the first throw.
    page.press('ArrowDown', 'Enter');
    page.runUntil('Tip: ');
    // To the best box; a box without points asks first.
    page.press('ArrowDown', 'Enter', 'Enter');
    page.run(0.5);
  }
  page.runUntil(' points!');
  const best = Number(/(\d+) points!/.exec(page.texts().join('\n'))![1]);
  shows(`New best score: ${best}!`);
  expect(page.stored('dicefive.best')).toBe(best);
  expect(page.messages).toContainEqual(expect.objectContaining({ id: 'dicefive', value: best }));
});

it('asks before a box gets no points, and keeps dice only between throws', async () => {
  page = await open({ 'dicefive.skill': 1 });
  page.press('Enter');
  page.run(0.7);
  // No die can be kept before the first throw.
  page.press('ArrowRight', 'Enter');
  expect(page.texts()).not.toContain('HELD');
  page.press('ArrowLeft', 'Enter');
  page.runUntil('OK holds a die');
  page.press('ArrowRight', 'Enter');
  shows('HELD');
  page.press('ArrowDown');
  for (let box = 0; box < 13 && !page.texts().some((words) => words.startsWith('0 points')); box += 1) {
    page.press('ArrowDown');
    // Eleven steps down come first, as OK on a box that has points would score it at once instead
    // of asking.
    if (box === 10) page.press('Enter');
  }
  shows('0 points here?  OK again to confirm');
  // Any step of the highlight withdraws the question, so the next OK on a box without points has
  // to ask anew.
  page.press('ArrowUp');
  expect(page.texts()).not.toContain('0 points here?  OK again to confirm');
});

it('plays by itself, with as many seats as its address says', async () => {
  page = await open({}, '#auto3');
  page.run(1);
  shows('TV 3');
  page.runUntil('Play again', 200);
  // After the end the game must go on by itself, so the button has to be gone again.
  page.run(3);
  expect(page.texts()).not.toContain('Play again');
  // Scores of TV players count as 0 for the best score, so a game without people stores nothing.
  expect(page.stored('dicefive.best')).toBeNull();
});

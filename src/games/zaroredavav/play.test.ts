/*
 * Plays the game on a test page, by its keys and the words it shows. The random is seeded, so each
 * run is the same. The tests follow what the page stores and reports as the best, and how pausing
 * and the ending answer to keys.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';

let page: GamePage | undefined;
afterEach(() => page?.close());

const words = () => page!.texts().join('\n');

it('plays itself behind the menu without a record, also over a damaged best', async () => {
  page = await openGame('zaroredavav', { stored: { 'zaroredavav.best': 'x' }, random: rng(3) });
  page.run(8);
  expect(words()).toContain('👑 Best 0');
  // The damaged value reads as 0, yet it stays stored as it was, since the menu's game scores
  // nothing.
  expect([page.stored('zaroredavav.best'), page.messages]).toEqual(['x', []]);
});

it('is played with held keys, waits while nobody looks, and ends in a choice', async () => {
  page = await openGame('zaroredavav', { random: rng(5) });
  page.down('Enter');
  page.run(4);
  const best = page.stored('zaroredavav.best') as number;
  expect(best).toBeGreaterThan(0);
  expect(page.messages.at(-1)).toEqual({ ririrIrez: 'record', id: 'zaroredavav', value: best });
  page.up('Enter');
  page.hide(true);
  page.hide(false);
  // Coming back into view doesn't go on with the game; it takes a key.
  page.run(0.2);
  expect(words()).toContain('Paused');
  page.press('ArrowUp');
  expect(words()).not.toContain('Paused');
  page.runUntil('Game over', 90);
  // An Enter right at the end must not choose anything yet. Half a second later the choice answers
  // to the arrows.
  page.press('Enter');
  expect(words()).toContain('Game over');
  page.run(0.5);
  page.press('ArrowLeft');
  expect(words()).toContain('OK  Play');
});

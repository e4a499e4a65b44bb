/*
 * Plays the whole game through its page, with key presses, simulated time and the words on the
 * screen. A seeded random source is handed to the page, and the page is closed after each test.
 * One test plays to the end with OK alone, the other follows the cover between two people.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';

let page: GamePage;
afterEach(() => page.close());

const open = (stored: Record<string, unknown> = {}, hash = '') =>
  openGame('dominoes', { stored, hash, random: rng(8) });
const words = () => page.texts().join('\n');

it('is played to the end against the computer, by OK alone', async () => {
  page = await open({ 'dominoes.wins': 4 });
  expect(words()).toContain('👑 Wins: 4');
  page.press('Enter');
  for (let press = 0; press < 900 && !words().includes('Play again'); press += 1) {
    page.run(0.5);
    page.press('Enter');
  }
  expect(words()).toMatch(/First to 50 points {2}· {2}\d+ rounds?/);
  const hasWon = words().includes('You win!');
  // The count began at 4, and only a person's win adds to it.
  expect(page.stored('dominoes.wins')).toBe(hasWon ? 5 : 4);
});

it('never shows a hand while the remote is passed on, nor to who holds OK', async () => {
  page = await open({ 'dominoes.setup': { n: 2, tv: [false, false, true, true] } });
  page.press('Enter');
  expect(words()).toContain('Pass the remote to Player');
  expect(words()).not.toContain('Boneyard');
  // Forty repeats of a held key, over two seconds, must not lift the cover; it takes a release and
  // a new press.
  for (let repeat = 0; repeat < 40; repeat += 1) {
    page.run(0.05);
    page.down('Enter', true);
  }
  expect(words()).toContain('Pass the remote to Player');
  page.up('Enter');
  page.press('Enter');
  page.run(2);
  expect(words()).toContain('You start');
  // The hand stays hidden from the moment in which the tile has landed.
  page.press('Enter');
  for (let frame = 0; frame < 60; frame += 1) {
    page.run(1 / 60);
    if (words().includes('Pass the remote')) break;
    expect(words()).not.toMatch(/Player \d's turn/);
  }
  expect(words()).toContain('Pass the remote to Player');
});

/*
 * Plays Dots & Boxes through the page that openGame gives and judges it by the words found there.
 * `open` sets the storage, the hash and a seeded chance, and `shows` looks for words among all the
 * texts. Each test leaves its page in `page`, which is closed after it.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';

let page: GamePage;
afterEach(() => page.close());

const open = (stored: Record<string, unknown> = {}, hash = '') =>
  openGame('dotsboxes', { stored, hash, random: rng(3) });
const shows = (words: string) => expect(page.texts().join('\n')).toContain(words);

it('gives the turn to and fro, and takes keys only from the person whose turn it is', async () => {
  page = await open();
  // Held since the page was chosen: it begins nothing.
  page.down('Enter', true);
  shows('How many players?');
  page.press('Enter');
  shows('Your turn!');
  // The banner has to be read first.
  page.press('Enter');
  shows('16 boxes left');
  page.run(1);
  page.press('Enter');
  page.run(0.3);
  shows('Blue (TV) plays');
  // Keys pressed during the TV's turn must draw nothing; three seconds later the hint for a
  // person's turn has to be back.
  page.press('Enter', 'ArrowUp', 'Enter');
  page.run(3);
  shows('Arrows move  ·  OK draws');
  expect(page.texts()).not.toContain('Game over');
});

it('plays by itself, game after game, and leaves what was chosen alone', async () => {
  const setup = { n: 3, tv: [false, false, true, true] };
  page = await open({ 'dotsboxes.setup': setup, 'dotsboxes.wins': 2 }, '#AUTO');
  page.runUntil('Play again');
  // The automatic game has come to its end here, yet neither the two wins nor the chosen seats may
  // have changed.
  expect([page.stored('dotsboxes.setup'), page.stored('dotsboxes.wins')]).toEqual([setup, 2]);
  page.run(3);
  expect(page.texts().join()).not.toContain('Play again');
});

it.each([
  ['nothing', {}, ['4 × 4 boxes  ·  a relaxed TV  ·  free boxes glow', '🙂 Person', '📺 TV']],
  ['nonsense', { 'dotsboxes.setup': 'x', 'dotsboxes.skill': [1], 'dotsboxes.wins': {} }, ['👑 Wins: 0']],
  [
    'too much',
    { 'dotsboxes.setup': { n: 7 }, 'dotsboxes.skill': 9 },
    ['Orange', '6 × 6 boxes  ·  a careful TV'],
  ],
])('opens with %s in its storage', async (_, stored, words) => {
  page = await open(stored);
  for (const word of words) shows(word);
});

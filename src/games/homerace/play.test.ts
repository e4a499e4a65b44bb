/*
 * Plays the game from outside: once by driving a match directly to its end for one to four people,
 * and once through keys and the words on the page. Seeded chance makes each run repeatable. Each
 * test opens its own page, which is closed after it.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';
import { layOut } from './layout.ts';
import { HOME } from './rules.ts';

let page: GamePage;
afterEach(() => page.close());

const words = () => page.texts().join('\n');

it.each([1, 2, 3, 4])('plays whole games of %i people and ranks all four colours', async (people) => {
  page = await openGame('homerace', { random: rng(people) });
  const { openMatch } = await import('./match.ts');
  const { place } = await import('./effects.ts');
  place(layOut(1920, 1080));
  let isOver = false;
  const play = openMatch(rng(10 + people), () => {
    isOver = true;
  });
  const { match } = play;
  play.start(people);
  // The limit turns a match that never ends into a failed check, not a hang.
  for (let step = 0; step < 200_000 && !isOver; step += 1) {
    play.update(0.1);
    if (!play.isPerson(match.turn)) continue;
    // Both calls come in every phase, so the match has to bear one that doesn't fit.
    play.roll();
    play.move(match.at);
  }
  expect([...match.ranks].sort()).toEqual([0, 1, 2, 3]);
  const home = match.ranks.map((colour) => match.board[colour]!.every((progress) => progress === HOME));
  expect(home[0]).toBe(true);
  // The game goes on for as long as a person still has somebody to race.
  const peopleLeft = match.ranks.filter((colour, rank) => colour < people && !home[rank]).length;
  expect(peopleLeft && home.filter((isHome) => !isHome).length > 1).toBeFalsy();
});

it('rolls by itself for who does nothing, and clamps what was stored', async () => {
  page = await openGame('homerace', {
    stored: { 'homerace.humans': 9, 'homerace.wins': 2 },
    random: rng(2),
  });
  expect(words()).toContain('★ Wins: 2');
  page.press('Enter');
  // One person alone would read "Your turn".
  expect(words()).toContain("Player 1's turn");
  page.run(19);
  expect(words()).toContain('Press OK to roll');
  // Rolling by itself has to start between 19 and 20.3.
  page.run(1.3);
  expect(words()).not.toContain('Press OK to roll');
});

/*
 * Tests the match in two ways: by itself, with stub announcements and a seeded chance, and through
 * the whole page with keys and the words it paints. The helper `match` opens a page, builds a
 * match beside it and collects each call of `ended`, so a test can step time by hand and see who
 * won. The page is shared by the helpers and closed after each test.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';
import type { Player } from '../shared/seats/seats.ts';

let page: GamePage;
afterEach(() => page.close());

const words = () => page.texts().join('\n');

const player = (seat: number, tv: boolean): Player => ({ seat, tv, name: `${seat}`, colour: '#fff' });

/** A match without its page: turns begin at once. */
async function match(players: readonly Player[], skill: number, mode: number, seed: number) {
  // The page comes first, since openMatch takes its sounds from the global Kit.
  page = await openGame('zarozove');
  const { openMatch } = await import('./match.ts');
  const ends: { winners: number[]; byRounds: boolean }[] = [];
  const play = openMatch({
    sports: { state: 'play', isAnnouncing: false, announce: (_, __, then) => then() },
    random: rng(seed),
    say() {},
    sparks() {},
    ended: (winners, byRounds) =>
      void ends.push({ winners: winners.map((one) => one.player.seat), byRounds }),
  });
  play.start(players, skill, mode);
  return { play, ends };
}

it.each([
  ['101', 0, 0],
  ['301 with a double at the end', 2, 0],
  ['round the clock', 1, 1],
])('lets the computer play whole matches of %s', async (_, skill, mode) => {
  const { play, ends } = await match([player(0, true), player(1, true)], skill, mode, 3 + skill);
  // At most 4000 seconds of play, so a match that never ends fails the next line instead of
  // hanging.
  for (let step = 0; step < 200_000 && !ends.length; step += 1) play.update(0.02);
  expect(ends).toHaveLength(1);
  const [first, second] = play.ranking();
  expect(ends[0]!.winners).toContain(first!.player.seat);
  // Makes lower better in both games. A finished clock stands at 22, hence −22 below.
  const value = (one: typeof first) => (mode ? -one!.next : one!.rem);
  expect(value(first)).toBeLessThanOrEqual(value(second));
  if (!ends[0]!.byRounds) expect(value(first)).toBe(mode ? -22 : 0);
});

it('ends a turn with a bust and gives its points back', async () => {
  const { play, ends } = await match([player(0, false), player(1, false)], 0, 0, 1);
  const [seat] = play.match.seats;
  const throwAt = (x: number, y: number) => {
    // Puts a dart straight into the air, past aiming and tremble, so it lands exactly at the given
    // millimetres.
    Object.assign(play.match, { flight: { x, y, t: 0 }, phase: 'fly', phaseT: 0 });
    while (play.match.flight) play.update(0.1);
  };
  // 103 mm above the middle is the treble 20: 101 − 60 = 41.
  throwAt(0, -103);
  expect([seat!.rem, play.match.turnMsg]).toEqual([41, undefined]);
  // The bull's 50 is more than 41, so the turn's points come back.
  throwAt(0, 0);
  expect([seat!.rem, play.match.turnMsg?.text]).toEqual([101, 'BUST!']);
  while (play.match.cur === 0) play.update(0.05);
  expect([seat!.hist, ends]).toEqual([[['T20', 'BULL']], []]);
});

it('takes a throw by OK alone, and keeps what was chosen', async () => {
  // The stored wins are no number on purpose: the page must show 0.
  page = await openGame('zarozove', { stored: { 'zarozove.wins': 'many' }, random: () => 0.5 });
  expect(words()).toContain('🎯 Wins: 0');
  // Two people, no TV, around the clock.
  page.press('ArrowRight', 'ArrowDown', 'ArrowLeft', 'ArrowDown', 'ArrowDown', 'ArrowRight', 'Enter');
  expect([page.stored('zarozove.setup'), page.stored('zarozove.mode')]).toEqual([{ people: 2, tv: 0 }, 1]);
  page.run(0.4);
  expect(words()).toContain("Player 1's turn!");
  page.press('Enter');
  // Longer than the 0.15 s for which a new line ignores the key.
  page.run(0.2);
  page.press('Enter');
  page.run(0.2);
  page.press('Enter');
  page.run(0.5);
  // The hand's tremble decides the bed, so each possible outcome for target 1 is accepted.
  expect(words()).toMatch(/need 1|Miss!|Hit 1!/);
});

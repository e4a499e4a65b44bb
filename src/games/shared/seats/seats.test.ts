/*
 * Checks how stored setups are clamped into a playable party, and how seats are named. Each test
 * calls load first, which opens a page with its own storage and sets the page that afterEach
 * closes.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../../test/gamepage.ts';
import type * as Seats from './seats.ts';

let page: GamePage;
afterEach(() => page.close());

async function load(setup?: unknown): Promise<typeof Seats> {
  let found: typeof Seats | undefined;
  page = await openGame('seats', { stored: setup === undefined ? {} : { 'golf.setup': setup } }, async () => {
    found = await import('./seats.ts');
  });
  return found!;
}

// In the last case the lower bound for tvs is 2 - 1, so 0 becomes 1.
it.each([
  ['nothing', undefined, 1, [1, 1]],
  ['more than four', { people: 4, tv: 3 }, 1, [4, 0]],
  ['nobody', { people: 0, tv: 2 }, 1, [1, 2]],
  ['nonsense', 'golf', 1, [1, 0]],
  ['one person where two must play', { people: 1, tv: 0 }, 2, [1, 1]],
])('takes %s for a party that can play', async (_, setup, least, expected) => {
  const { openParty } = await load(setup);
  const party = openParty('golf', least);
  expect([party.people, party.tvs]).toEqual(expected);
  // Who joins takes the place of a computer player, and nobody leaves the last seat.
  party.setPeople(9);
  expect(party.seats()).toEqual([false, false, false, false]);
  // Order matters: four people leave no room, so setTvs(1) stays at 0; setPeople(0) then goes from
  // 4 to 1.
  expect([party.setTvs(1), party.setPeople(0), party.people]).toEqual([false, true, 1]);
});

it('calls the only person "You", and counts the others', async () => {
  const { seated } = await load();
  const names = (...tvs: boolean[]) => seated(tvs, []).map(({ name }) => name);
  expect(names(true, false, true)).toEqual(['TV 1', 'You', 'TV 2']);
  // People are numbered by seat, computers among themselves, hence Player 3 without a Player 2.
  expect(names(false, true, false)).toEqual(['Player 1', 'TV 1', 'Player 3']);
});

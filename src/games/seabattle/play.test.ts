/*
 * Plays whole games through the page, with key presses and passing time, and judges them by the
 * words on the screen. Each test opens its own page into the shared `page`, which is closed after
 * it. The seeded random numbers make the ships and shots repeat from run to run, so a change in
 * how often chance is asked can alter a game.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';

let page: GamePage;
afterEach(() => page.close());

const open = (stored: Record<string, unknown> = {}, hash = '') =>
  openGame('seabattle', { stored, hash, random: rng(12) });
const words = () => page.texts().join('\n');

it('places by hand: a fleet must be complete, and no ship may cross another', async () => {
  page = await open({ 'seabattle.skill': 1 });
  page.press('Enter');
  expect(words()).toContain('Arrows move  ·  OK places the ship');
  // The second ship would lie on the first.
  page.press('Enter', 'Enter');
  expect(words()).toContain('That spot is taken');
  // Four ships now lie in rows 0 to 3, all from column 0, and the ship of 2 is left.
  page.press('ArrowDown', 'Enter', 'ArrowDown', 'Enter', 'ArrowDown', 'Enter');
  // Past the edge to the buttons, and up to the last one.
  for (let step = 0; step < 9; step += 1) page.press('ArrowRight');
  // That ship stops at column 8, so the ninth press to the right reached Rotate, and going up from
  // there wraps round to Ready.
  page.press('ArrowUp', 'Enter');
  expect(words()).toContain('Place every ship first (or choose Auto-place)');
  // Back on the sea, the last ship goes into row 4. Placing it moves the highlight to Ready, so
  // the second OK begins the battle.
  page.press('ArrowLeft', 'ArrowDown', 'Enter', 'Enter');
  expect(words()).toContain('Your turn - fire!');
  page.run(1);
  page.press('Enter');
  page.run(0.7);
  expect(words()).toMatch(/Splash|Hit!/);
});

it('hides both fleets while the remote is passed on', async () => {
  page = await open({ 'seabattle.setup': { h: [true, true] } });
  page.press('Enter');
  for (const player of ['Player 1', 'Player 2']) {
    expect(words()).toContain(`Pass the remote to ${player}`);
    // The title of the panel stands for the whole placing screen, which must not be drawn behind
    // the cover.
    expect(words()).not.toContain('Your ships');
    page.run(0.5);
    page.press('Enter');
    expect(words()).toContain(`${player}: place your fleet`);
    // Places all ships by itself, then says that it is ready.
    page.press('Enter', 'Enter');
  }
  expect(words()).toContain('Everyone else, look away from the screen!');
  page.run(0.5);
  page.press('Enter');
  expect(words()).toContain("Player 2's waters");
});

it('begins its choice of players with the TV, and says what that means', async () => {
  page = await open();
  expect(words()).toContain('One person against the TV');
  page.press('ArrowUp', 'ArrowUp');
  expect(words()).toContain('OK switches Person / TV');
  // Either arrow leads to the other seat.
  page.press('ArrowRight', 'ArrowRight', 'Enter', 'ArrowDown');
  // Two steps end on the second seat again. OK makes its TV a person, and leaving the row brings
  // back the tip about the players.
  expect(words()).toContain('Two people: pass the remote between turns');
});

it('does one thing for one press, however long it is held', async () => {
  page = await open();
  page.press('Enter');
  page.down('Enter');
  // Auto-place moves the highlight to Ready, so a repeat taken for a new press would send the
  // fleet off.
  for (let repeat = 0; repeat < 5; repeat += 1) page.down('Enter', true);
  page.run(0.1);
  expect(words()).toContain('Ships placed! Press OK on Ready');
  page.up('Enter');
  page.press('Enter');
  expect(words()).not.toContain('Ships placed!');
  page.run(1.5);
  expect(words()).toContain('Arrows aim  ·  OK fires');
});

it('plays by itself, game after game, and counts no win', async () => {
  page = await open({ 'seabattle.wins': 3 }, '#auto');
  page.runUntil('The TV wins', 120);
  expect(words()).toMatch(/\d+ shots · \d+ hits · \d+%/);
  // The results count their three seconds at the speed of automatic play, so this is long enough
  // for the next game to begin.
  page.run(1.5);
  expect(words()).not.toContain('The TV wins');
  expect(page.stored('seabattle.wins')).toBe(3);
});

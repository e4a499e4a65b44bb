/*
 * Plays the game in a test page: keys and stepped time go in, and the texts on the canvas and the
 * stored values are what is checked. Each test opens its own page into the shared variable, which
 * the hook closes again. Seeded chance makes the two played tests repeatable.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';

let page: GamePage;
afterEach(() => page.close());

const words = () => page.texts().join('\n');
const TWO_PEOPLE = { 'crazyeights.setup': { n: 2, h: [true, true] } };

it('never shows a hand before the remote was passed on, not for a frame', async () => {
  page = await openGame('crazyeights', { stored: TWO_PEOPLE, random: rng(5) });
  page.press('Enter');
  for (let turn = 0; turn < 8; turn += 1) {
    for (let frame = 0; !words().includes('Pass the remote to'); frame += 1) {
      // At a sixtieth of a second per frame this is about 15 seconds; a turn that hangs then fails
      // with its texts instead of looping for ever.
      if (frame > 900) throw new Error(`No cover came: ${words()}`);
      // A held key must not open the cover of the next player. Whoever goes again needs a press of their own.
      page.down('Enter', frame % 30 > 0);
      page.run(1 / 60);
    }
    // The name must be read while the cover still shows it, to compare it with the hand that
    // opens.
    const next = /Pass the remote to (Player \d)/.exec(words())?.[1];
    page.run(0.6);
    expect(words()).not.toContain("'s cards");
    page.press('Enter');
    page.run(0.1);
    expect(words()).toContain(`${next}'s cards`);
    // Whatever can be played is under the highlight; otherwise a card is drawn, and the turn may pass.
    page.press('Enter');
  }
});

it('plays game after game by itself, and nobody’s win is counted', async () => {
  page = await openGame('crazyeights', { hash: '#auto', random: rng(8) });
  for (let game = 0; game < 2; game += 1) {
    page.runUntil('Play again', 300);
    expect(words()).toContain('Out!');
    page.run(2);
  }
  expect(page.stored('crazyeights.wins')).toBeNull();
});

// The first seat name that is missing tells the count: without "Seat 3" there are two seats.
it.each([
  ['nothing', undefined, ['🙂 Person', '📺 TV'], 'Seat 3'],
  ['only computer players', { n: 3, h: [false, false, false] }, ['🙂 Person', 'Seat 3'], 'Seat 4'],
  ['too few seats', { n: 3, h: [true] }, ['🙂 Person', '📺 TV'], 'Seat 4'],
  ['nonsense', [7], ['🙂 Person'], 'Seat 3'],
])('opens with %s in its storage', async (_, setup, there, missing) => {
  page = await openGame('crazyeights', { stored: setup ? { 'crazyeights.setup': setup } : {} });
  for (const word of there) expect(words()).toContain(word);
  expect(words()).not.toContain(missing);
});

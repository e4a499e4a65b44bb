/*
 * Plays the game through its page, with keys and running time, and judges it by what it stores and
 * writes on the screen. Most cases start from a small stored row built by `game`, with the first
 * tiles in the tray, so that a few key presses reach a win or a loss. The last cases store broken
 * games and expect a fresh deal.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';

let page: GamePage;
afterEach(() => page.close());

type Saved = { level: number; alive: number[]; tray: { icon: number }[]; boosts: object } | null;
const saved = () => page.stored('dozoreru.game') as Saved;

/** A row of tiles with these pictures, the first ones already in the tray. */
function game(icons: number[], inTray = 0) {
  const tray = icons.slice(0, inTray).map((icon, tile) => ({ icon, tile }));
  const P = icons.map((_, tile) => ({ x: 2 * tile, y: 0, z: 0 }));
  // A tile in the tray is off the heap, so its flag is 0; a stored game must agree on this.
  const alive = icons.map((_, tile) => (tile < inTray ? 0 : 1));
  const boosts = { undo: 3, shuffle: 2, hint: 3 };
  return { level: 4, P, icons, alive, tray, boosts };
}
const open = (stored: unknown) =>
  openGame('dozoreru', { stored: { 'dozoreru.game': stored, 'dozoreru.level': 4 }, random: rng(3) });

it('clears the last three, keeps the next level, and deals it after a look at the panel', async () => {
  page = await open(game([2, 2, 2], 2));
  page.press('u');
  // No pick has been made yet, so undo has nothing to take back and must not cost one.
  expect(saved()).toMatchObject({ tray: [{}, {}], boosts: { undo: 3 } });
  page.press('Enter');
  expect([saved(), page.stored('dozoreru.level')]).toEqual([null, 5]);
  expect(page.messages).toContainEqual(expect.objectContaining({ id: 'dozoreru', value: 4 }));
  page.runUntil('Heap cleared!', 2);
  // The panel takes no key until it has been up for 0.4 s.
  page.run(1);
  page.press('Enter');
  expect(saved()).toMatchObject({ level: 5, tray: [] });
});

it('offers one rescue when the tray is full, and then only the whole level again', async () => {
  const icons = [0, 1, 2, 3, 4, 5, 6];
  // One that was kept without its boosts has all of them.
  page = await open({ ...game([...icons, ...icons, ...icons], 6), boosts: undefined });
  const lose = () => {
    // Six different pictures lie in the tray at first, so whichever tile comes next fills it
    // without completing three.
    while (saved()!.tray.length < 7) page.press('Enter', 'ArrowRight');
  };
  lose();
  expect(saved()!.boosts).toEqual({ undo: 3, shuffle: 2, hint: 3 });
  page.runUntil('Put the last 3 tiles back', 2);
  page.run(0.5);
  page.press('Enter');
  expect(saved()!.tray.length).toBeLessThan(7);
  lose();
  page.runUntil('No rescue left', 2);
  page.run(0.5);
  // The rescue is spent, so the arrow cannot turn to it, and Enter starts the level again.
  page.press('ArrowLeft', 'Enter');
  expect(saved()).toMatchObject({ tray: [], rescueUsed: false });
  expect(saved()!.alive).not.toContain(0);
});

const whole = game([0, 0, 0, 1, 1, 1], 2);
it.each([
  ['without its places', { ...whole, P: undefined }],
  ['with a picture that there is not', { ...whole, icons: [0, 0, 0, 1, 1, 14] }],
  ['with two tiles of a set', { ...whole, alive: [0, 0, 0, 1, 1, 1] }],
  ['with a tile in the tray and on the heap', { ...whole, alive: [1, 0, 1, 1, 1, 1] }],
])('deals anew when it finds a game %s', async (_, stored) => {
  page = await open(stored);
  // The stored row has six tiles, while level 4 aims at 36, so a count above 20 proves a new heap.
  expect(saved()!.alive.length).toBeGreaterThan(20);
});

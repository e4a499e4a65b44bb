/*
 * Plays the whole game through a page, with key presses on one side and stored values, texts and
 * messages on the other. Each test stores a game before it opens the page, mostly one with just
 * four tiles left, so that a few presses reach a win or a dead end. The number of tiles left is
 * read from the saved game, which makes every such check a check of saving too.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';

let page: GamePage;
afterEach(() => page.close());

type Saved = { level: number; alive: number[]; faces: number[] } | null;
const saved = () => page.stored('derararuzez.game') as Saved;
/**
 * Undefined when no game is stored, as after a win.
 */
const left = () => saved()?.alive.filter(Boolean).length;

/** Two pairs are left: one side by side at the top, one on the highest layer. */
const start = Array.from({ length: 36 }, (_, tile) => tile >> 1);
/**
 * Tiles 0, 1, 34 and 35 stay, with faces 0 and 17.
 */
const alive = start.map((_, tile) => (tile < 2 || tile > 33 ? 1 : 0));
const game = { level: 1, start, faces: start, alive };
const open = (stored: Record<string, unknown>) => openGame('derararuzez', { stored, random: rng(3) });

it('takes pairs with the remote, keeps the next level, and goes on after a look at the panel', async () => {
  page = await open({ 'derararuzez.game': game });
  page.press('Enter', 'ArrowRight', 'Enter');
  expect(left()).toBe(2);
  page.press('u');
  expect(left()).toBe(4);
  const pair = ['ArrowLeft', 'Enter', 'ArrowRight', 'Enter'];
  page.press(...pair, ...pair);
  expect([saved(), page.stored('derararuzez.level')]).toEqual([null, 2]);
  expect(page.messages).toContainEqual(expect.objectContaining({ id: 'derararuzez', value: 1 }));
  // The panel comes 0.5 s after the win and can be left 0.9 s later. After one second Enter still
  // does nothing; after two it goes on.
  page.run(1);
  page.press('Enter');
  expect(page.texts()).toContain('Table cleared!');
  page.run(1);
  page.press('Enter');
  // Level 2 is dealt in full, with 40 tiles.
  expect([saved()?.level, left()]).toEqual([2, 40]);
  page.runUntil('Stone Bridge', 1);
});

it('refuses a tile that is held down, and leads to Shuffle when no pair is left', async () => {
  // The last but one pair leaves a tile under another one.
  const faces = start.map((face, tile) => (tile === 34 || tile === 28 ? 1 : face));
  // Faces 0 and 1 are left, twice each, but tile 34 lies on its own twin, 28.
  const stack = start.map((_, tile) => (tile < 2 || tile === 34 || tile === 28 ? 1 : 0));
  page = await open({ 'derararuzez.game': { ...game, faces, alive: stack } });
  page.press('Enter', 'ArrowUp', 'Enter', 'ArrowRight', 'Enter');
  page.runUntil('No matching free pair left', 1);
  // Longer than the 0.6 s after which the highlight moves to Shuffle, so Enter presses that
  // button.
  page.run(1);
  page.press('Enter');
  page.runUntil('Stepped back a little and shuffled', 1);
  expect(left()).toBe(4);
});

// Each stored game breaks one rule: two flags for 36 tiles, a face above the highest, 36, a single
// tile of face 0, or a level other than the stored one.
it.each([
  ['with too few flags', { ...game, alive: [1, 1] }],
  ['with a face that there is not', { ...game, faces: start.map(() => 37) }],
  ['with a tile that has no twin', { ...game, alive: alive.with(0, 0) }],
  ['of another level', { ...game, level: 2 }],
])('deals anew when it finds a game %s', async (_, stored) => {
  page = await open({ 'derararuzez.game': stored, 'derararuzez.level': 1 });
  expect(left()).toBe(36);
});

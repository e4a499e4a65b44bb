/*
 * Plays the game through a page and judges it by what it stores, shows and sends. Stored entries
 * are put in before the page opens, so a merge or a full jar is only seconds away. Each test has
 * to put its own page in the shared variable, which is closed after it.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';

let page: GamePage;
afterEach(() => page.close());

const words = () => page.texts().join('\n');
const saved = () => page.stored('mergedrop.game') as { score: number; bodies: unknown[] } | null;
const open = (stored: Record<string, unknown> = {}) => openGame('mergedrop', { stored, random: rng(4) });
const game = { score: 40, cur: 0, next: 1, biggest: 4, dropX: 220, bodies: [[0, 100, 543]] };

it('drops once for each press, merges, and stores what is in the jar', async () => {
  page = await open({ 'mergedrop.game': game, 'mergedrop.best': 42 });
  // The dropper is ready only after 0.45 s. Twelve nudges of 10 then take it from 220 to 100.
  page.run(0.6);
  // To the left, over the one that is there; a held OK drops no second one.
  for (let press = 0; press < 12; press += 1) page.press('ArrowLeft');
  page.down('Enter');
  page.down('Enter', true);
  expect(saved()!.bodies).toHaveLength(2);
  page.runUntil('New best!', 3);
  // The merge brings 2 * 3 points, and 46 beats 42. A merge alone does not store the jar, so this
  // waits for the regular save, which comes after two seconds.
  page.run(2.5);
  expect(saved()).toMatchObject({ score: 46, bodies: [[1, expect.any(Number), expect.any(Number)]] });
  expect(page.messages).toContainEqual(expect.objectContaining({ id: 'mergedrop', value: 46 }));
});

it('ends when the pile stays over the line, and begins anew with OK', async () => {
  const bodies = [
    [10, 110, 450],
    [9, 330, 460],
    [10, 110, 230],
    [8, 340, 270],
    [7, 250, 130],
    [6, 110, 60],
  ];
  // Two Suns would vanish: one of them is a size smaller.
  bodies[2]![0] = 9;
  page = await open({ 'mergedrop.game': { ...game, bodies } });
  // The top ball reaches 60 - 64 = -4, over the line at 70. It counts after 1.2 s and may stay for
  // 2 more.
  page.runUntil('The jar is full!', 12);
  expect(saved()).toBeNull();
  // Too early: the panel takes a press only 1.4 s after the end.
  page.press('Enter');
  expect(saved()).toBeNull();
  page.run(1.5);
  page.press('Enter');
  expect(saved()).toMatchObject({ score: 0, bodies: [] });
});

it.each([
  ['a size that there is not', { ...game, bodies: [[11, 1, 1]] }],
  ['a place that is no number', { ...game, bodies: [[1, null, 1]] }],
  ['half a game', { bodies: [] }],
])('begins anew when it finds %s', async (_, stored) => {
  page = await open({ 'mergedrop.game': stored, 'mergedrop.best': 'x' });
  expect(saved()).toMatchObject({ score: 0, bodies: [] });
  page.press('r');
  expect(words()).toContain('OK again to restart');
});

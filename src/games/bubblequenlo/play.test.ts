/*
 * Checks the game in two ways. Some tests open the whole page, press keys, let time run and then
 * read the words drawn, the stored values and the messages sent. The others open a page too but
 * drive a round of their own, calling update by hand with a fixed lane. Random numbers are seeded
 * throughout, so a failure can be repeated. The long test at the end aims with the same trace,
 * restOf and groupOf that the grid offers, and plays whole levels to their end.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';
import { groupOf, loose, marbles, restOf, trace } from './grid.ts';
import { layOut } from './lane.ts';

let page: GamePage;
afterEach(() => page.close());

const words = () => page.texts().join('\n');
const open = (stored: Record<string, unknown> = {}) => openGame('bubblequenlo', { stored, random: rng(4) });

it('pauses with Back while playing, and leaves with it from home', async () => {
  // The boosters hold a text and lack a fourth entry, so the page also has to get through a
  // damaged store.
  page = await open({ 'bubblequenlo.level': 3, 'bubblequenlo.streak': 2, 'bubblequenlo.boost': [1, 0, 'x'] });
  // Just longer than the splash, which lasts 2.2 seconds.
  page.run(2.3);
  expect(words()).toContain('▶  Level 3');
  page.press('Enter');
  // Level 3 takes the third picture.
  expect(words()).toContain('Flower');
  // The boosters' bar closes first.
  page.press('ArrowDown');
  expect(words()).toContain('Matches any colour  ·  OK to use');
  page.press('Escape');
  expect(words()).not.toContain('OK to use');
  page.press('Escape');
  // The level's words still float, but under the card, and not into the home screen.
  expect(words()).toMatch(/stars\n.*Paused/s);
  // One down from Resume is Restart level, which costs the streak.
  page.press('ArrowDown', 'Enter');
  expect([page.stored('bubblequenlo.streak'), words().includes('Paused')]).toEqual([0, false]);
  page.press('Backspace', 'ArrowUp', 'Enter');
  expect(words()).toContain('▶  Level 3');
  expect(words()).not.toContain('stars');
  // Until here each Back was used up inside the game. Only the one pressed at home may tell the
  // outside.
  expect(page.messages).toEqual([]);
  page.press('Escape');
  expect(page.messages).toHaveLength(1);
});

it('uses a booster up when it is shot, and no marble with it', async () => {
  page = await open();
  page.run(2.3);
  page.press('Enter', '2');
  expect(words()).toContain('BOMB');
  page.press('Enter');
  page.run(1);
  expect(page.stored('bubblequenlo.boost')).toEqual([3, 2, 3, 3]);
  // Level 1 starts with 24 shots, so the bomb has cost none of them.
  expect(words()).toMatch(/^24$/m);
});

it('leads every marble of a very large drop to a basket, also those that wait close by', async () => {
  page = await open();
  const { openRound } = await import('./round.ts');
  const lane = layOut(1920, 1080, 7.2);
  const kept = { level: 1, streak: 0, best: 0, boosters: [0, 0, 0, 0], rewards: 0 };
  const { round, update } = openRound({ random: rng(1), kept, lane: () => lane, ended() {} });
  // All twenty start at one spot and differ only in age, from 0 down to −1.9.
  for (let marble = 0; marble < 20; marble += 1)
    round.rolling.push({ x: 6, y: lane.depth, vx: 0, vy: 2, kind: 0, star: false, age: -0.1 * marble });
  for (let step = 0; step < 200; step += 1) update(0.02, true);
  expect(round.baskets.map(({ count }) => count)).toEqual([20, 0, 0]);
});

/** Plays a level with the largest group that each marble can make. Answers whether it was won. */
async function playLevel(level: number): Promise<boolean> {
  page = await open();
  const { openRound } = await import('./round.ts');
  const lane = layOut(1920, 1080, 7.2);
  const kept = { level, streak: 0, best: 0, boosters: [0, 0, 0, 0], rewards: 0 };
  let won: boolean | undefined;
  const play = openRound({
    random: rng(level),
    kept,
    lane: () => lane,
    ended(isWon) {
      won = isWon;
    },
  });
  const { round } = play;
  // The shot's own cell counts in the group, though it is still empty. Three marbles with a star
  // are worth 30 + 50 = 80 and beat seven without, at 70. A smaller group is worth less than 3,
  // and of equal ones the cell nearer to the far end wins, since a row takes off only a hundredth.
  const worthOf = (angle: number): number => {
    const { points } = trace(round.grid, { x: 6.5, y: lane.depth }, angle, false);
    const cell = restOf(round.grid, points.at(-1)!);
    if (!cell) return 0;
    const [kind] = round.queue;
    const group = groupOf(round.grid, cell, (marble) => marble.kind === kind);
    const stars = group.filter(({ row, column }) => round.grid[row]![column]?.star).length;
    return group.length >= 3 ? 10 * group.length + 50 * stars : group.length - cell.row / 100;
  };
  while (won === undefined) {
    // Waits until the last marble has landed and the next has moved up, then gives the rest up to
    // 1.8 seconds to settle.
    while ((round.flying || Math.abs(round.swapped) > 0) && won === undefined) play.update(0.02, true);
    for (let step = 0; step < 60 && won === undefined; step += 1) play.update(0.03, true);
    if (won !== undefined) break;
    const angles = Array.from({ length: 60 }, (_, step) => -1.2 + 0.04 * step);
    // Equal worth keeps the earlier angle, which is the one farther left.
    round.angle = angles.reduce((best, angle) => (worthOf(angle) > worthOf(best) ? angle : best));
    play.fire();
    // Whatever has lost its hold must be off the grid by now.
    expect(loose(round.grid)).toEqual([]);
  }
  // Holds in both directions: a lost level must have stars still caught and marbles still on the
  // lane.
  expect(won).toBe(round.freed >= round.stars || ![...marbles(round.grid)].length);
  return won;
}

it('can be won by whoever aims at the largest group, also when it gets harder', async () => {
  // The level stands beside the answer so that a failure names it.
  for (const level of [1, 2, 5, 12]) expect([level, await playLevel(level)]).toEqual([level, true]);
});

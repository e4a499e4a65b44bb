/*
 * Four checks of the bowling game, from bare physics up to a game played by remote. The first test
 * throws balls with no page open and looks at the path and the pins that fall. Two others open a
 * page, load the match and drive it by hand with `update`, in place of a frame loop. They give it
 * a fixed seed and an `announce` that goes on at once, so a run repeats exactly and waits for no
 * banner. The remaining test presses keys on the page and reads the words it shows.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';
import type { Player } from '../shared/seats/seats.ts';
import { ballAt, isStanding, launch, type Noises, pathOf, rackPins, stepPhysics } from './physics.ts';
import { totalOf } from './rules.ts';

let page: GamePage | undefined;
// The physics test opens no page, so there may be nothing to close.
afterEach(() => page?.close());

const words = () => page!.texts().join('\n');
const player = (seat: number, tv: boolean): Player => ({ seat, tv, name: `${seat}`, colour: '#fff' });
const SILENT: Noises = { bumper() {}, pit() {}, clatter() {} };

/**
 * Throws one ball at a full rack and counts the pins that no longer stand.
 */
function thrown(angle: number, power: number, spin = 0, startX = 0, bumpers = false) {
  const [ball, pins] = [ballAt(startX), rackPins()];
  launch(ball, angle, power, spin);
  // 600 steps of 1/60 second give ball and pins ten seconds.
  for (let step = 0; step < 600; step += 1) stepPhysics(ball, pins, 1 / 60, bumpers, SILENT);
  return { ball, down: pins.filter((pin) => !isStanding(pin)).length };
}

it('rolls straight, hooks with its spin, and falls into the gutter where no bumper stands', () => {
  const at = (spin: number, angle = 0, bumpers = false) =>
    pathOf({ startX: 0, angle, power: 0.7, spin }, bumpers);
  expect(at(0).x).toBe(0);
  expect(at(3).x).toBeGreaterThan(0.1);
  // Opposite spins must give mirrored paths, so neither side is favoured.
  expect(at(-3).x).toBeCloseTo(-at(3).x, 6);
  // The sign of `gutter` tells the side: 1 for a positive angle, -1 for a negative one, 0 if the
  // ball stays on the lane.
  expect([at(0, 3).gutter, at(0, -3).gutter, at(0, 3, true).gutter]).toEqual([1, -1, 0]);
  expect(thrown(3, 0.7).down).toBe(0);
  // Off the lane's middle it takes many; the same throw always takes the same.
  const [first, again] = [thrown(0.2, 0.7), thrown(0.2, 0.7)];
  expect(first.down).toBeGreaterThanOrEqual(6);
  expect(again.down).toBe(first.down);
});

it('lets the computer play whole games, the better the stronger it is', async () => {
  page = await openGame('duzavuzarod');
  const { openMatch } = await import('./match.ts');
  const totals = [0, 1, 2].map((skill) => {
    let isOver = false;
    const play = openMatch({
      sports: { state: 'play', isAnnouncing: false, announce: (_, __, then) => then() },
      random: rng(7),
      ended() {
        isOver = true;
      },
    });
    play.start([player(0, true), player(1, true)], skill);
    // At most 60,000 steps of 1/30 second, which is 2,000 seconds of play. A match that hangs
    // leaves the loop with `isOver` false and fails below.
    for (let step = 0; step < 60_000 && !isOver; step += 1) play.update(1 / 30);
    const { seats } = play.match;
    expect([isOver, seats.map(({ frames }) => frames.length)]).toEqual([true, [10, 10]]);
    // Both seats are played by the computer at one skill, so their mean evens out some of the
    // luck.
    return seats.reduce((sum, { frames }) => sum + totalOf(frames), 0) / 2;
  });
  expect(totals[0]).toBeGreaterThan(60);
  expect(totals[2]).toBeGreaterThan(totals[0]!);
  // A person must be able to win.
  expect(totals[2]).toBeLessThan(260);
});

it('is played with the remote: stand, spin, aim, power', async () => {
  page = await openGame('duzavuzarod', {
    stored: { 'duzavuzarod.setup': { people: 1, tv: 0 }, 'duzavuzarod.best': 'x' },
    random: () => 0.5,
  });
  // The stored best is 'x', which is no number and must count as 0.
  expect(words()).toContain('🎳 Best: 0');
  page.press('Enter');
  page.run(0.5);
  page.press('Enter');
  page.run(0.1);
  expect(words()).toContain('OK aim');
  page.press('ArrowUp', 'ArrowUp');
  expect(words()).toContain('Hook right ▶ 2');
  // Two presses down take back the two steps of hook before Enter goes on.
  page.press('ArrowDown', 'ArrowDown', 'Enter');
  // A press that is still held locks nothing.
  page.down('Enter', true);
  page.run(0.2);
  expect(words()).toContain('lock the swinging arrow');
  page.press('Enter');
  page.run(0.9);
  page.press('Enter');
  page.runUntil('Ball 2', 12);
  expect(words()).toMatch(/Frame 1 · Ball 2|STRIKE!/);
});

it('fells the same pins at every frame rate', async () => {
  page = await openGame('duzavuzarod');
  const { openMatch } = await import('./match.ts');
  const ends = [30, 60, 144].map((rate) => {
    const play = openMatch({
      sports: { state: 'play', isAnnouncing: false, announce: (_, __, then) => then() },
      random: rng(7),
      ended() {},
    });
    const wait = (seconds: number) => {
      // The waits come out as whole frames at each rate: 1.5 seconds are 45, 90 or 216 updates,
      // and 0.5 seconds are 15, 30 or 72. So the keys fall at the same moment of play.
      for (let frame = 0; frame < Math.round(seconds * rate); frame += 1) play.update(1 / rate);
    };
    play.start([player(0, false)], 1);
    play.key('ok', false);
    wait(1.5);
    play.key('ok', false);
    wait(0.5);
    play.key('ok', false);
    while (play.match.phase === 'roll') play.update(1 / rate);
    // Three decimals of each pin's x are compared as text, which leaves room for tiny rounding
    // differences.
    return [play.match.seats[0]!.frames, ...play.match.pins.map(({ x }) => x.toFixed(3))];
  });
  expect([ends[1], ends[2]]).toEqual([ends[0], ends[0]]);
});

/*
 * Tests the rules on their own and the whole game in a page. The first tests build levels and move
 * single balls with stepBall, with contacts that do nothing. The others open the game, press keys,
 * let time run and read the words shown, the stored best and the messages sent. They pass a seeded
 * chance, so that each run plays alike.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';
import { type Ball, type Brick, buildLevel, type Contacts, speedFor, stepBall } from './rules.ts';

let page: GamePage | undefined;
// Closes the page even when a test fails; the tests of the rules open none.
afterEach(() => page?.close());

const words = () => page!.texts().join('\n');
/**
 * A brick that answers false says that the level goes on.
 */
const QUIET: Contacts = { wall() {}, brick: () => false, paddle() {} };

it.each([
  [1, 1, '222222222222'],
  [9, 1, '232232232232'],
  [9, 2, '211211211211'],
  [17, 1, '322322322322'],
  [17, 2, '113113113113'],
])('builds level %i with row %i as %s', (level, row, expected) => {
  // Rows are 40 apart from y 92, so row 1 lies at 132. Each digit expected is the hp of one brick,
  // from left to right.
  const bricks = buildLevel(level, 0).filter(({ y }) => y === 92 + 40 * row);
  expect(bricks.map(({ hp }) => hp).join('')).toBe(expected);
  expect([speedFor(1), speedFor(8), speedFor(11), speedFor(30)]).toEqual([540, 764, 860, 860]);
});

const ball = (x: number, y: number, dx: number, dy: number): Ball => ({
  x,
  y,
  dx,
  dy,
  s: 600,
  stuck: false,
  trail: [],
});
const far = { x: 0, vx: 0, w: 176 };

it('bounces off walls, bricks and the paddle, and never flies too flat', () => {
  const corner = ball(12, 12, -0.8, -0.6);
  stepBall(corner, 6, [], far, QUIET);
  expect([corner.dx, corner.dy, corner.x, corner.y]).toEqual([0.8, 0.6, 11, 11]);
  const [brick] = buildLevel(1, 0) as [Brick];
  const beside = ball(brick.x - 12, brick.y + 17, 1, 0);
  stepBall(beside, 6, [brick], far, QUIET);
  // A level flight is tipped to dy 0.3, and dx shrinks to 0.954 so that the direction keeps length
  // 1.
  expect([beside.dx, beside.dy]).toEqual([expect.closeTo(-0.954), 0.3]);
  const off = (x: number, vx = 0) => {
    const one = ball(x, 638, 0, 1);
    stepBall(one, 6, [], { x: 600, vx, w: 176 }, QUIET);
    return Math.round((Math.atan2(one.dx, -one.dy) * 180) / Math.PI);
  };
  // Degrees from straight up: the middle sends the ball back at 0, the ends at 62, a paddle moving
  // at 720 adds 10, and at 710 the ball misses and falls on.
  expect([off(600), off(688), off(512), off(600, 720), off(710)]).toEqual([0, 62, -62, 10, 180]);
  // Already below the paddle's top, a ball isn't thrown back up.
  const sunk = ball(600, 660, 0, 1);
  stepBall(sunk, 6, [], { x: 600, vx: 0, w: 176 }, QUIET);
  expect(sunk.dy).toBe(1);
});

it('plays itself behind the menu without a sound, a record or an end', async () => {
  // A stored value that isn't a number counts as 0 and must still be there untouched afterwards.
  page = await openGame('zudirozove', { stored: { 'zudirozove.best': 'x' }, random: rng(3) });
  page.run(20);
  expect(words()).toContain('👑 Best 0');
  expect([page.stored('zudirozove.best'), page.messages]).toEqual(['x', []]);
});

it('keeps the best at once, and ends after three balls', async () => {
  page = await openGame('zudirozove', { random: rng(5) });
  page.press('Enter');
  page.run(0.5);
  // The first Enter left the menu, this one launches the ball.
  page.press('Enter');
  page.runUntil('balls left', 20);
  const best = page.stored('zudirozove.best') as number;
  expect(best).toBeGreaterThan(0);
  expect(page.messages.at(-1)).toEqual({ ririrIrez: 'record', id: 'zudirozove', value: best });
  // Out of sight it waits, until somebody wants it to go on.
  page.hide(true);
  page.hide(false);
  page.run(0.2);
  expect(words()).toContain('Paused');
  page.press('Enter');
  // One ball is gone already: losing the second announces the last, losing the third ends the
  // game.
  for (let ball = 0; ball < 2; ball += 1) {
    page.runUntil('OK launch', 5);
    page.run(0.4);
    page.press('Enter');
    page.runUntil(ball ? 'Game over' : 'Last ball!', 30);
  }
  page.press('Enter');
  page.run(1);
  page.press('Enter');
  page.run(0.1);
  expect(words()).toContain('Level 1');
});

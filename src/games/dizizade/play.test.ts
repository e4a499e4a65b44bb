/*
 * Checks the rules of the court with bare numbers, and then the whole game in an opened page. The
 * first tests call the functions of the rules directly and need no page. The last two drive the
 * game by key presses and stretches of running time, and read the texts on the screen, the stored
 * values and the messages. They use a seeded chance to be repeatable, and the page they open is
 * closed after each test.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';
import { aiStep, type Ball, bounce, CX, LEVELS, openMind, predictY, stepBall } from './rules.ts';

let page: GamePage | undefined;
afterEach(() => page?.close());

const words = () => page!.texts().join('\n');
const ball = (x: number, y: number, vx: number, vy: number): Ball => ({
  x,
  y,
  vx,
  vy,
  speed: Math.hypot(vx, vy),
  live: true,
});

it('knows where the ball arrives, walls on the way included', () => {
  // 0.73 s of flight would lead to 118; folded back at the lower wall, at 88.1, that is 58.2.
  expect(predictY(ball(80, 45, 100, 100), 153)).toBeCloseTo(58.2);
  // A ball flying away never gets to the line, so its present height is the answer.
  expect(predictY(ball(80, 45, -100, 100), 153)).toBe(45);
  const flying = ball(80, 30, 90, -160);
  const there = predictY(flying, 140);
  // Steps the ball itself over the same way. `stepBall` puts it back on the wall at each touch
  // instead of mirroring the overshoot, hence the tolerance of 1 below.
  while (flying.x < 140) stepBall(flying, { py: 45, pv: 0, cy: 0, cv: 0 }, 1 / 500, { wall() {}, hit() {} });
  expect(Math.abs(flying.y - there)).toBeLessThan(1);
});

// At the end of the paddle, `vy` is 0.75 of the speed, which is 48.6 degrees. The moving paddle
// would add more, but the cap of 0.8 stops it at 53.1.
it.each([
  ['its middle', 45, 0, 0],
  ['its end', 54.5, 0, 48.6],
  ['its end while it moves', 54.5, 196, 53.1],
])('sends a ball from %s of the paddle at its angle', (_, y, paddleV, expected) => {
  const hit = ball(10, y, -208, 0);
  bounce(hit, 45, 1, paddleV);
  expect((Math.atan2(hit.vy, hit.vx) * 180) / Math.PI).toBeCloseTo(expected, 0);
  expect([hit.speed, Math.hypot(hit.vx, hit.vy)]).toEqual([215, expect.closeTo(215)]);
});

it.each([
  ['reaches a fast ball from the middle', 45, true],
  ['is beaten by a fast ball to the far corner', 14, false],
])('%s at Hard', (_, from, isReturned) => {
  const hard = LEVELS[2]!;
  const flying = ball(11, 45, 196, 45);
  const paddles = { py: 45, pv: 0, cy: from, cv: 0 };
  const mind = openMind();
  // Ends when the ball is sent back or has got past the paddle.
  while (flying.vx > 0 && flying.x < CX + 5) {
    [paddles.cy, paddles.cv] = aiStep(mind, paddles.cy, 1, hard, flying, 1 / 60, 0);
    stepBall(flying, paddles, 1 / 60, { wall() {}, hit() {} });
  }
  expect(flying.vx < 0).toBe(isReturned);
});

it('plays a whole match, keeps the win and offers another', async () => {
  page = await openGame('dizizade', {
    hash: '#autoplay',
    stored: { 'dizizade.wins': { easy: 'x', hard: 2 }, 'dizizade.level': 0 },
    random: rng(2),
  });
  // The unreadable count for Easy is taken as 0, so the 2 from Hard are all there is.
  expect(words()).toContain('🏆 2 wins in all');
  page.press('Enter');
  page.runUntil('You win!', 400);
  expect([page.stored('dizizade.wins'), page.messages.at(-1)]).toEqual([
    { easy: 1, normal: 0, hard: 2 },
    { ririrIrez: 'record', id: 'dizizade', value: 3 },
  ]);
  // Too soon after the end, so this press must do nothing.
  page.press('ArrowLeft');
  page.run(1.3);
  // Still held from the last rally.
  page.down('ArrowUp', true);
  page.run(0.1);
  expect(words()).toContain('You win!');
  page.press('ArrowLeft');
  page.run(0.1);
  expect(words()).toContain('how good is the TV');
});

it('waits while nobody looks, and serves anew afterwards', async () => {
  page = await openGame('dizizade', { random: rng(2) });
  page.press('ArrowRight', 'Enter');
  page.run(1);
  page.hide(true);
  page.hide(false);
  page.run(3);
  expect(words()).toContain('Paused');
  expect(page.stored('dizizade.level')).toBe(2);
  page.press('Enter');
  // 1.2 s is still within the full wait of 1.6 s, which shows that it began again; 0.6 s more goes
  // past it.
  page.run(1.2);
  expect(words()).toContain('OK serves');
  page.run(0.6);
  expect(words()).not.toContain('OK serves');
});

/*
 * Checks the carrom game at three depths. The first tests call the physics functions directly on a
 * few bodies, the next plays the whole page through key presses and reads the words and messages
 * it gives out, and the last two open a match with silent effects and step it by hand. Chance
 * comes from a fixed function or a seeded generator where it bears on the result, so exact figures
 * can be expected. An opened page sits in a shared variable and is closed after each test.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';
import { advance, body, type Events, freeSpot, layCoins, trace } from './physics.ts';

let page: GamePage | undefined;
afterEach(() => page?.close());

/**
 * The tests read `on` to learn what has fallen, so `sink` has to clear it here.
 */
const SILENT: Events = {
  click() {},
  sink(piece) {
    piece.on = false;
  },
};
const words = () => page!.texts().join('\n');

it('slides as far as the board lets it, and falls at the corners', () => {
  const far = (speed: number) => {
    const piece = body(50, 50, 9);
    let [way, seconds] = [0, 0];
    piece.vx = speed;
    while (piece.vx && seconds < 9) {
      // Put back in the middle before each step, the piece stays clear of the cushions, and `way`
      // adds up the bare steps.
      piece.x = 50;
      advance([piece], 1 / 60, SILENT);
      way += piece.x - 50;
      seconds += 1 / 60;
    }
    return [way, seconds];
  };
  // The second argument is a number of decimals, not a tolerance: -0.5 allows about 1.6 either
  // way, 0 allows 0.5 and 1 allows 0.05.
  expect(far(270)).toEqual([expect.closeTo(254, -0.5), expect.closeTo(2.7, 0)]);
  expect(far(22)).toEqual([expect.closeTo(5.3, 0), expect.closeTo(0.53, 1)]);
  const corner = Object.assign(body(20, 2.3, 0), { vx: -60 });
  for (let step = 0; step < 60 && corner.on; step += 1) advance([corner], 1 / 60, SILENT);
  expect(corner.on).toBe(false);
});

it('keeps what a hit gives and takes, and never lets two pieces overlap for long', () => {
  const coins = layCoins(() => 0);
  const striker = Object.assign(body(50, 85, 9), { vy: -270 });
  const all = [striker, ...coins];
  for (let step = 0; step < 400; step += 1)
    advance(
      all.filter(({ on }) => on),
      1 / 60,
      SILENT,
    );
  const left = all.filter(({ on }) => on);
  for (const [at, one] of left.entries()) {
    const isIn = [one.x, one.y].every((at) => at > 2.2 && at < 97.8);
    expect([Math.hypot(one.vx, one.vy), isIn]).toEqual([0, true]);
    // Slicing from the next index compares each pair once and no piece with itself.
    for (const other of left.slice(at + 1))
      expect(Math.hypot(one.x - other.x, one.y - other.y)).toBeGreaterThan(one.r + other.r - 0.2);
  }
});

it('sees what a shot meets first, and finds room for a coin that goes back', () => {
  const coins = layCoins(() => 0);
  const met = trace(coins, { x: 50, y: 85 }, { x: 0, y: -1 }, 3.1);
  expect([met.far, met.coin === coins[2]]).toEqual([expect.closeTo(24.502, 2), true]);
  // The middle of the piece stops one radius short of the edge: 100 - 3.1 - 50 = 46.9.
  expect(trace([], { x: 50, y: 85 }, { x: 1, y: 0 }, 3.1)).toEqual({
    far: expect.closeTo(46.9, 5),
    axis: 'x',
  });
  expect(freeSpot([body(50, 50, 2)], 50, 50)).toEqual({ x: expect.closeTo(54.8, 5), y: 50 });
});

it('counts shots, returns a coin after a foul, and keeps the fewest shots', async () => {
  page = await openGame('vevivaviv', { hash: '#autotest', random: rng(1) });
  // play.ts puts this on the window only under the #autotest hash given above.
  const { clearAllBut } = (globalThis as unknown as { __carrom: { clearAllBut(n: number): void } }).__carrom;
  expect(words()).toContain('clear the board to set one');
  page.press('Enter');
  page.run(0.5);
  clearAllBut(0);
  page.run(0.1);
  expect(words()).toContain('POCKETED  9/9');
  page.press('Enter');
  page.run(0.1);
  page.press('Enter');
  page.runUntil('Board cleared!', 6);
  expect(words()).toContain('🎉 New best!');
  expect([page.stored('vevivaviv.best'), page.messages.at(-1)]).toEqual([
    1,
    { ririrIrez: 'record', id: 'vevivaviv', value: 1 },
  ]);
  page.press('Enter');
  page.run(2);
  page.press('Enter');
  page.run(0.1);
  expect(words()).toContain('POCKETED  0/9');
});

it('gives a coin back when the striker falls', async () => {
  page = await openGame('vevivaviv');
  const { openMatch } = await import('./match.ts');
  // Answers any property with a function that does nothing, so the effects need not be listed.
  const silent = new Proxy({}, { get: () => () => {} }) as Parameters<typeof openMatch>[0]['effects'];
  const play = openMatch({ random: rng(4), effects: silent, cleared() {} });
  const { match } = play;
  play.start();
  // Only the queen is left, out of the way; a black coin fell last.
  play.clearAllBut(1);
  match.striker.x = 22;
  play.aimAt({ x: 4.3, y: 4.3 });
  play.shoot(1);
  for (let step = 0; step < 600 && !play.isReady(); step += 1) play.update(1 / 60);
  const back = match.coins.filter(({ on }) => on);
  // Eight of the nine coins lay in the tray; the foul takes one back out, which leaves 7.
  expect([match.shots, match.tray.length, match.striker.y]).toEqual([1, 7, 85]);
  expect(back.map(({ kind }) => kind)).toEqual([2, 1]);
  expect(Math.hypot(back[1]!.x - 50, back[1]!.y - 50)).toBeCloseTo(4.8);
});

it('breaks the ring the same way at every frame rate', async () => {
  page = await openGame('vevivaviv');
  const { openMatch } = await import('./match.ts');
  const silent = new Proxy({}, { get: () => () => {} }) as Parameters<typeof openMatch>[0]['effects'];
  const ends = [30, 60, 144].map((rate) => {
    const play = openMatch({ random: rng(4), effects: silent, cleared() {} });
    play.start();
    play.shoot(0.9);
    while (!play.isReady()) play.update(1 / rate);
    return play.match.coins.map(({ x, y }) => [x, y]);
  });
  // Compared without closeTo: the coins must end on identical positions, so the frame length may
  // not leak into the physics.
  expect([ends[1], ends[2]]).toEqual([ends[0], ends[0]]);
});

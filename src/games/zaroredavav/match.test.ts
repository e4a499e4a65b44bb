/*
 * Plays matches without a page: a seeded random, a steering hand made of plain functions and a
 * list of the effects' names stand in for the display. Each test opens its own match, lets time
 * pass in fixed steps and then looks at the game's state, at what was called out and at the best
 * score. Some tests write straight into the game to reach a rare moment quickly. The builders of
 * aliens and shields are also tested by themselves.
 */
import { expect, it, vi } from 'vitest';
import { rng } from '../base/chance.ts';
import { clamp, ease, lerp } from '../base/numbers.ts';
import type { Effects } from './effects.ts';
import { openMatch } from './match.ts';
import { buildAliens, type Game, SHIP_Y } from './rules.ts';
import { buildShields, crashShield, hitShield } from './shields.ts';

// Pausing and resuming a match call `Kit.sfx`, a global of the page. The imports run before this
// line, so a module that read `Kit` while loading would not find this one.
vi.stubGlobal('Kit', { clamp, ease, lerp, sfx: { move() {}, pick() {} } });

/** A game with a hand of its own, and what was called out in it. */
function open(seed: number, { stored = 0, hand = {} } = {}) {
  const heard: string[] = [];
  // Whatever effect is asked for, the proxy answers with a function that notes its name; the
  // arguments are dropped.
  const effects = new Proxy({} as Effects, { get: (_, name: string) => () => heard.push(name) });
  const best = {
    count: stored,
    set(score: number) {
      best.count = score;
    },
  };
  // The hand does nothing unless a test replaces some of its functions, as `hand` is spread last.
  const still = { pointerX: () => undefined, way: () => 0 as const, fires: () => false, ...hand };
  const match = openMatch({ random: rng(seed), effects, best, hand: still });
  match.toMenu();
  match.start();
  // Time is turned into a whole number of updates: 3 seconds at 1/60 are 180 of them.
  const run = (seconds: number, dt = 1 / 60) => {
    for (let step = Math.round(seconds / dt); step > 0; step -= 1) match.update(dt);
  };
  return { ...match, best, heard, run };
}

const flying = ({ aliens }: Game) => aliens.filter(({ alive }) => alive);

// Each row holds the wave, its number of aliens, and the kinds and points of the first column from
// the top. Wave 4 has 9 columns by 5 rows, so 45, and its fifth row starts again with kind 0. Wave
// 10 brings a mothership: 8 by 2 aliens, beginning with kind 1.
it.each([
  [3, 32, '0123', [40, 30, 20, 10]],
  [4, 45, '01230', [50, 40, 30, 20, 10]],
  [7, 50, '01230', [50, 40, 30, 20, 10]],
  [10, 16, '12', [20, 10]],
])('brings the aliens of wave %i', (wave, count, kinds, points) => {
  const aliens = buildAliens(wave);
  const first = aliens.filter(({ c }) => c === 0);
  expect([aliens.length, first.map(({ type }) => type).join(''), first.map(({ pts }) => pts)]).toEqual([
    count,
    kinds,
    points,
  ]);
});

it('stops shots at its shields however fast they fly, and lets aliens break through', () => {
  const bunkers = buildShields();
  const solid = () => bunkers[0]!.cells.reduce((sum, cell) => sum + cell, 0);
  expect(solid()).toBe(82);
  const never = () => 1;
  // From below into the arch, from above onto the roof, and beside the shield.
  expect(hitShield(bunkers, 20, [95, 60], 1, never)?.y).toBeCloseTo(72 + 4.5 * 1.15);
  // The span runs from where a shot was to where it is, so the order of its ends tells up from
  // down. The 35 units here are far more than a shot flies in one step of the match. Falling, it
  // meets the top row of cells; rising, it met the fifth.
  expect(hitShield(bunkers, 20, [60, 95], 1.8, never)?.y).toBeCloseTo(72 + 0.5 * 1.15);
  expect(hitShield(bunkers, 40, [95, 60], 1, never)).toBeUndefined();
  // The two hits took two cells, from 82 to 80, and the miss beside the shield took none.
  expect(solid()).toBe(80);
  crashShield(bunkers, 20, 76);
  expect(hitShield(bunkers, 20, [95, 60], 1, never)).toBeUndefined();
  expect(solid()).toBeLessThan(50);
});

it('is as hard on a slow display as on a fast one', () => {
  // The match cuts an update of 1/30 into four steps and leaves one of 1/144 whole.
  const [slow, fast] = [1 / 30, 1 / 144].map((dt) => {
    const game = open(1, { hand: { fires: () => true, way: () => 1 as const } });
    game.run(0.5, dt);
    // Read after half a second, when the ship, at 88 units a second at most, can't have come from
    // the middle to the edge. At the edge both runs would agree whatever the steps were.
    const { x } = game.game.ship;
    game.run(5, dt);
    return { x, shots: game.heard.filter((effect) => effect === 'shot').length, fy: game.game.fy };
  });
  expect(slow!.x).toBeCloseTo(fast!.x, 0);
  expect(Math.abs(slow!.shots - fast!.shots)).toBeLessThan(3);
  expect(slow!.fy).toBeCloseTo(fast!.fy, 1);
});

it('goes on wave after wave, past the mothership', () => {
  let game: Game | undefined;
  // Aims at the mothership if there is one, otherwise at the lowest living alien. `game` is filled
  // in only after `open` has returned, so the function must cope without it.
  const aim = () => {
    const target = game && (game.boss ?? flying(game).sort((a, b) => b.y - a.y)[0]);
    return target?.x;
  };
  const play = open(4, { hand: { pointerX: aim, fires: () => true } });
  game = play.game;
  const bosses = new Set<number>();
  // The limit of 600 seconds ends the loop even if a wave can't be won. Lives are filled up every
  // second, so that bombs don't end the game first.
  for (let second = 0; second < 600 && game.wave < 7; second += 1) {
    game.lives = 3;
    play.run(1, 0.05);
    if (game.boss) bosses.add(game.wave);
  }
  expect([game.wave, [...bosses]]).toEqual([7, [5]]);
  // The mothership of wave 5 has 30 + 3 × 5 = 45 hits in it, and none count once it is breaking
  // up.
  expect(play.heard.filter((effect) => effect === 'bossHit')).toHaveLength(45);
  expect(play.heard).toContain('caught');
  expect(play.best.count).toBe(game.score);
  // The best was 0 before this game, so passing it isn't called out.
  expect(play.heard).not.toContain('newBest');
});

it('loses a ship to an alien, and still wins the wave when that was the last one', () => {
  const play = open(2, { stored: 5 });
  const { game } = play;
  // Three seconds take the game past the 2.3 of the announcement and into play.
  play.run(3);
  for (const alien of game.aliens) alien.alive = alien === game.aliens[0];
  const dive = () =>
    Object.assign(game.aliens[0]!, { mode: 'dive', t: 0.6, bx: game.ship.x, x: game.ship.x, y: SHIP_Y - 2 });
  // While the ship is protected, the alien flies through it and both stay. The same dive without
  // protection then costs both.
  game.ship.inv = 1;
  dive();
  play.run(0.05);
  expect([game.lives, flying(game).length]).toEqual([3, 1]);
  game.ship.inv = 0;
  dive();
  play.run(0.05);
  // The alien comes from the top row, worth 40, and counts double in a dive: 80. The bonus for
  // wave 1 adds 25.
  expect([game.lives, game.state, game.score]).toEqual([2, 'clear', 80 + 25]);
  expect(play.heard.filter((effect) => effect === 'newBest')).toHaveLength(1);
  // Long enough for both the 1.9 seconds of celebration and the 1.4 until the next ship.
  play.run(2);
  expect([game.wave, game.ship.dead <= 0]).toEqual([2, true]);
});

it('ends when the aliens land, whatever ships are left', () => {
  const { game, run } = open(3);
  run(3);
  // Puts the formation far down at once instead of waiting for it to creep there.
  game.fy = 40;
  run(0.1);
  expect([game.state, game.overReason, game.lives]).toEqual(['dying', 'They landed!', 0]);
  run(2);
  expect(game.state).toBe('over');
});

/*
 * Runs the arena's rules without any drawing, on numbers from a seed, so that each run repeats
 * exactly. A fresh arena is started before each test; a test then sets up enemies, powers or
 * timers by hand, moves time on in frames of 0.05 seconds and looks at the arena's state and at
 * what the watcher was told. Two tests play whole runs, one steered by a simple player and one
 * standing still. The last needs no frames and checks what is kept between runs.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import type { GameStore } from '../three/store.ts';
import { type Arena, arenaScore, damageBoss, dropGem, makeArena, startArena, type Watcher } from './arena.ts';
import { choosePower, placeEnemy, stepArena } from './rules.ts';
import { openSaved } from './saved.ts';
import { BRUTE, GRUNT, POWER_KEYS, POWERS, type PowerKey } from './tables.ts';

const STILL = { x: 0, y: 0 };
const CAPACITY = 480;
/** How often each thing was told, and how the run ended. */
let heard: Record<string, number> = {};
let ends: boolean[] = [];
const told = new Map<string, () => void>();
/**
 * Answers to whatever name the rules call, so new events need no change here. Each counter is made
 * once and looks up `heard` only when called, so it goes on working after `heard` is replaced.
 * Ends are kept apart because their argument matters.
 */
const watcher = new Proxy({} as Watcher, {
  get(_, what: string) {
    if (what === 'ended') return (won: boolean) => ends.push(won);
    if (!told.has(what)) {
      told.set(what, () => {
        heard[what] = (heard[what] ?? 0) + 1;
      });
    }
    return told.get(what);
  },
});

let arena: Arena;
const start = (seed = 1) => {
  arena = makeArena(CAPACITY, rng(seed), watcher);
  startArena(arena);
};
beforeEach(() => {
  [heard, ends] = [{}, []];
  start();
});

/** Nobody comes by chance in it. */
function step(seconds = 0.05, steering = STILL): void {
  // Subtracting 0.05 again and again leaves a tiny rest; the bound keeps it from becoming one more
  // frame.
  for (let left = seconds; left > 0.001; left -= 0.05) {
    // Set before each frame, so that the time for the next enemy never comes.
    arena.spawnIn = 9;
    stepArena(arena, Math.min(left, 0.05), steering);
  }
}
const alive = () => arena.enemies.alive.reduce((sum, one) => sum + one, 0);

/** Keeps away from enemies, goes after the nearest gem, and takes weapons first. */
function play(): void {
  const liked: PowerKey[] = ['multi', 'dmg', 'rate', 'blades', 'nova', 'pierce', 'zap'];
  // Powers not in the list go last; the -1 of `indexOf` would put them first.
  const rank = (key: PowerKey) => (liked.includes(key) ? liked.indexOf(key) : 9);
  const { enemies, gems, boss, grid } = arena;
  const way = { x: 0, y: 0 };
  // Adds a pull towards a point, or a push away if `by` is negative. The arena's z is the
  // steering's y.
  const go = (x: number, z: number, by: number) => {
    way.x += (x - arena.x) * by;
    way.y += (z - arena.z) * by;
  };
  const farTo = (x: number, z: number) => Math.sqrt((x - arena.x) ** 2 + (z - arena.z) ** 2) || 1;
  while (arena.state !== 'over') {
    // Sorts a copy, so the arena's own offer keeps its order. An empty offer gives undefined.
    const [best] = [...arena.offer].sort((a, b) => rank(a) - rank(b));
    if (best) choosePower(arena, best);
    Object.assign(way, { x: 0, y: 0 });
    // A weak pull to the middle, against being driven into a corner.
    go(0, 0, 0.02);
    // `near` fills `found` and returns how many slots count; what lies behind them is left over
    // from earlier calls.
    for (const slot of grid.found.subarray(0, grid.near(arena.x, arena.z, 8))) {
      // The way to the enemy has length `far`, so dividing by its cube leaves a push of 6 / far²:
      // 1.5 at a distance of 2, but 0.375 at 4.
      go(enemies.x[slot]!, enemies.z[slot]!, -6 / farTo(enemies.x[slot]!, enemies.z[slot]!) ** 3);
    }
    if (boss.alive && farTo(boss.x, boss.z) < 11) go(boss.x, boss.z, -40 / farTo(boss.x, boss.z) ** 3);
    // Starts at 20, so gems farther away do not tempt.
    let [nearest, least] = [-1, 20];
    for (let gem = 0; gem < gems.alive.length; gem += 1) {
      const far = gems.alive[gem] ? farTo(gems.x[gem]!, gems.z[gem]!) : 99;
      if (far < least) [nearest, least] = [gem, far];
    }
    // Divided by the distance, the pull is 0.5 however far the gem is.
    if (nearest >= 0) go(gems.x[nearest]!, gems.z[nearest]!, 0.5 / least);
    const length = Math.hypot(way.x, way.y) || 1;
    stepArena(arena, 0.05, { x: way.x / length, y: way.y / length });
  }
}

describe('a run', () => {
  it('is won by whoever stays alive for ten minutes', () => {
    start(3);
    play();
    expect(ends).toEqual([true]);
    expect(arena.clock).toBeCloseTo(600, 0);
    // 10 for each kill, 2 for each of the 600 seconds, and 2000 with the win.
    expect(arenaScore(arena)).toBe(10 * arena.kills + 1200 + 2000);
    expect(arena.level).toBeGreaterThan(15);
    expect(heard.bossCame).toBeGreaterThan(0);
  });

  it('is lost by whoever stands still, and then nothing moves', () => {
    while (arena.state === 'play' || arena.state === 'level') {
      // Without a choice the run would stay in 'level' and this loop would not end.
      if (arena.offer[0]) choosePower(arena, arena.offer[0]);
      stepArena(arena, 0.05, STILL);
    }
    expect([arena.health, ends]).toEqual([0, [false]]);
    const { clock, enemies } = arena;
    // A copy, because the rules change the array in place.
    const before = [...enemies.x];
    stepArena(arena, 0.05, { x: 1, y: 0 });
    expect([arena.clock, [...enemies.x]]).toEqual([clock, before]);
  });
});

it('finds all who stand near a point, by where they stood when the frame began', () => {
  const random = rng(3);
  for (let one = 0; one < 300; one += 1) placeEnemy(arena, GRUNT, 92 * random() - 46, 92 * random() - 46);
  // Dead before the grid is built, so it must not be found.
  arena.enemies.alive[7] = 0;
  const { x, z } = arena.enemies;
  arena.grid.build();
  for (const [atX, atZ, radius] of [
    [0, 0, 5],
    [46, -46, 3],
    [-20.5, 31, 1.2],
    [60, 60, 30],
  ] as const) {
    const found = arena.grid.found.subarray(0, arena.grid.near(atX, atZ, radius));
    const near = [...x.keys()].filter(
      (slot) => slot < 300 && slot !== 7 && Math.hypot(x[slot]! - atX, z[slot]! - atZ) < radius,
    );
    // The grid gives whole cells, so it may find some beyond the radius, but must not miss any
    // within it. The last point lies outside the grid and tests that cells are held to its edge.
    expect([...found]).toEqual(expect.arrayContaining(near));
    expect(new Set(found).size).toBe(found.length);
  }
});

it('shoots at the nearest, a boss too, and not at what is far away', () => {
  // Lets the first wait for a shot pass, so that only the distance of 19 can explain the silence.
  step(1);
  placeEnemy(arena, BRUTE, 0, 19);
  step();
  expect(heard.volley).toBeUndefined();
  arena.powers.multi = 2;
  placeEnemy(arena, BRUTE, 12, 0);
  step();
  const shots = [...arena.bullets.life.keys()].filter((bullet) => arena.bullets.life[bullet]! > 0);
  expect([heard.volley, shots.length]).toEqual([1, 3]);
  // `multi` 2 gives three shots, and the middle one flies straight at the enemy.
  expect(arena.bullets.vx[shots[1]!]).toBeCloseTo(24);
  expect(arena.fireIn).toBeCloseTo(0.55);
  Object.assign(arena.boss, { alive: true, hp: 400, x: 0, z: -9 });
  arena.fireIn = 0;
  step();
  // The first volley took bullets 0 to 2, so 4 is the middle one of the second. It flies to the
  // boss, 9 away, and not to the enemy at about 12.
  expect(arena.bullets.vz[4]).toBeCloseTo(-24);
});

it.each([
  ['a shot that pierces', { pierce: 1 }, 1.5, 0, 2 * 3],
  ['a blast', { nova: 1, dmg: 1 }, 4, 9, 2 * 2.5 * 3.9],
  ['a ring of blades', { blades: 6 }, 3.2, 9, 2 * 4.5],
] as const)('hurts two with %s', (_, powers, far, fireIn, damage) => {
  Object.assign(arena.powers, powers);
  // A wait of 9 outlasts the test, so in the last two cases no shot adds to the damage.
  Object.assign(arena, { fireIn });
  for (const x of [far, far + 0.3]) placeEnemy(arena, BRUTE, x, 0);
  // Comes after the placing, with enough health that neither dies and the loss can be read off.
  arena.enemies.hp.fill(100);
  step(0.3);
  expect(200 - arena.enemies.hp[0]! - arena.enemies.hp[1]!).toBeCloseTo(damage);
});

it('brings the bosses one after another, and gems for each', () => {
  arena.clock = 400;
  step(0.1);
  expect([arena.boss.n, arena.boss.max, heard.bossCame]).toEqual([1, 400, 1]);
  damageBoss(arena, 400);
  // The boss is already dead: a second blow must not count another kill or drop more gems.
  damageBoss(arena, 400);
  expect([arena.kills, arena.gems.alive.reduce((sum, one) => sum + one, 0)]).toEqual([25, 30]);
  // The second boss's time has also passed by 400, so it comes in the next frame.
  step();
  expect([arena.boss.n, arena.boss.max, arena.boss.alive]).toEqual([2, 800, true]);
});

it('opens one choice a frame, of powers that can still grow, and none when there are none', () => {
  for (let gem = 0; gem < 7; gem += 1) dropGem(arena, 0, 0, 3);
  for (const key of POWER_KEYS) arena.powers[key] = POWERS[key].max;
  arena.powers.heart -= 1;
  arena.powers.zap -= 1;
  arena.health = 3;
  step();
  // Seven gems of 3 make 21; the first level takes 5 and leaves 16. That would pay for the next 12
  // too, but a second choice has to wait.
  expect([arena.state, arena.level, arena.xp, arena.need]).toEqual(['level', 2, 16, 12]);
  expect([...arena.offer].sort()).toEqual(['heart', 'zap']);
  step(1);
  // Time stands still during a choice, so the level is still 2. A power already at its maximum is
  // refused.
  expect([arena.level, choosePower(arena, 'dmg'), choosePower(arena, 'heart')]).toEqual([2, false, true]);
  expect([arena.health, arena.maxHealth]).toEqual([125, 125]);
  step();
  expect([arena.level, arena.offer]).toEqual([3, ['zap']]);
  choosePower(arena, 'zap');
  arena.xp = 99;
  step();
  // Every power is at its maximum now: the level still rises, but play goes on without a choice.
  expect([arena.state, arena.level]).toEqual(['play', 4]);
});

it('holds enemies on a leash, apart from each other, and no more than there is room for', () => {
  placeEnemy(arena, GRUNT, 46, 0);
  arena.x = -46;
  step();
  // They were 92 apart; one frame brings the enemy to about 26 from the player.
  expect(arena.enemies.x[0]).toBeCloseTo(-20, 0);
  for (let one = 0; one < 600; one += 1) placeEnemy(arena, BRUTE, 10, 10);
  expect(alive()).toBe(CAPACITY);
  start();
  for (const x of [15, 15.1]) placeEnemy(arena, BRUTE, x, 0);
  // No shot may kill or disturb the two while they push each other apart.
  arena.fireIn = 99;
  step(1.5);
  const { x, z } = arena.enemies;
  expect(Math.hypot(x[0]! - x[1]!, z[0]! - z[1]!)).toBeGreaterThan(1.3);
});

it('keeps the best score and the longest time, each by itself', () => {
  const kept: Record<string, unknown> = { best: 500, bestTime: 'long' };
  const store: GameStore = {
    get: <Value>(name: string, fallback: Value) => (kept[name] ?? fallback) as Value,
    set: (name, value) => void Object.assign(kept, { [name]: value }),
  };
  const saved = openSaved(store);
  // A kept value of the wrong kind counts as 0.
  expect(saved.bestTime).toBe(0);
  // 10 * 10 + 2 * 90.5 = 281 is below 500, so it is no best score, though its time is kept. The
  // next run scores 700 + 120 = 820, and its shorter time must not replace 90.5.
  expect(saved.keep({ ...arena, clock: 90.5, kills: 10 })).toBe(false);
  expect(saved.keep({ ...arena, clock: 60, kills: 70 })).toBe(true);
  expect(kept).toEqual({ best: 820, bestTime: 90.5 });
});

/*
 * Checks the jar's physics without a page: balls are set by hand in the jar's units, the world is
 * stepped, and the joins and the balls left over are compared. Seeds are fixed, so a pile falls
 * the same way in every run. The clock is the step count over 120; a test that steps in several
 * goes can pass the count to go on from.
 */
import { expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import { JAR_H, JAR_W, openWorld, SIZES, type World } from './physics.ts';
import { anyPiece } from './pieces.ts';

const run = (world: World, steps: number, from = 0) => {
  const joined = [];
  for (let step = 0; step < steps; step += 1) joined.push(...world.step((from + step) / 120));
  return joined;
};

it('joins equal ones that are almost touching, and no others', () => {
  const world = openWorld(rng(1));
  world.add(0, 100, JAR_H - 17);
  world.add(0, 135, JAR_H - 17);
  world.add(1, 300, JAR_H - 23);
  world.add(2, 354, JAR_H - 30);
  // The first two are 35 apart and join from 17 + 17 + 1.5 = 35.5 on. The others are near enough
  // too, 54 against 54.5, but differ in level.
  const [joined] = run(world, 1);
  expect(joined).toMatchObject({ level: 0, x: expect.closeTo(117.5), made: { level: 1, grown: 0 } });
  // It hops, and is smaller until it has grown.
  expect(joined!.made!.vy).toBeLessThanOrEqual(-60);
  // Growing takes 0.16 s, or 20 steps, so the radius is full by now. A joined ball is added anew
  // and so comes last.
  run(world, 30);
  expect(world.balls.map(({ level, r }) => [level, r])).toEqual([
    [1, 23],
    [2, 30],
    [1, 23],
  ]);
});

it('leaves the third of three for later, and nothing of two Suns', () => {
  const world = openWorld(rng(1));
  for (const x of [100, 134, 168]) world.add(0, x, JAR_H - 17);
  expect(run(world, 1)).toHaveLength(1);
  expect(world.balls).toHaveLength(2);
  world.clear();
  for (const x of [110, 330]) world.add(10, x, JAR_H - 110);
  const [joined] = run(world, 1);
  expect([joined!.made, world.balls.length]).toEqual([undefined, 0]);
});

it('lets a pile come to rest inside the jar, and stay so', () => {
  const world = openWorld(rng(3));
  const random = rng(6);
  for (let drop = 0; drop < 40; drop += 1) {
    const level = anyPiece(random);
    world.add(level, SIZES[level]! + random() * (JAR_W - 2 * SIZES[level]!), -60, 120);
    run(world, 60, 60 * drop);
  }
  run(world, 1200, 2400);
  const before = world.balls.map(({ x, y }) => [x, y]);
  for (const { x, y, r } of world.balls) {
    expect(x >= r - 1 && x <= JAR_W - r + 1 && y <= JAR_H - r + 1).toBe(true);
  }
  // Balls are compared by their place in the list, which holds only while nothing merges.
  run(world, 600, 3600);
  for (const [place, { x, y }] of world.balls.entries()) {
    expect(Math.hypot(x - before[place]![0]!, y - before[place]![1]!)).toBeLessThan(1);
  }
});

/*
 * Plays the rules without any drawing, by stepping a real world at a fixed frame length and
 * listing what it tells. The helpers open a run, or put the player over a chosen kind of platform,
 * and the tests then change the world's fields directly to reach a situation at once. Expected
 * times and heights follow from the constants in the rules, so a change there may call for new
 * numbers here. The long test searches for a way through all stages with seeded chance, going on
 * from copies of the world that worked.
 */
import { describe, expect, it } from 'vitest';
import { type Random, rng } from '../base/chance.ts';
import type { Box, Collider } from './ground.ts';
import {
  type Happening,
  newWorld,
  placeAtStage,
  requestJump,
  type Steer,
  startRun,
  stepWorld,
  topBelow,
  type World,
} from './rules.ts';
import { STAGES, stageOf } from './stages.ts';

/**
 * At this length stepWorld takes exactly one step per frame, so a test can count single steps.
 */
const DT = 1 / 60;

/** A run from that stage on, with what it tells. */
function open(first = 1, reached = 1, bestTime = 0) {
  const world = newWorld(reached, bestTime);
  const told: Happening[] = [];
  const tell = (what: Happening) => void told.push(what);
  const run = (seconds: number, steer: Partial<Steer> = {}, dt = DT) => {
    for (let frame = 0; frame < Math.round(seconds / dt); frame += 1) {
      stepWorld(world, dt, { x: 0, z: 0, ...steer }, tell);
    }
  };
  startRun(world, tell, first);
  // The player starts slightly above the ground. This lets them land, and the list is then emptied
  // of the start and the landing. It must stay the same array, as `tell` holds on to it.
  run(0.1);
  told.length = 0;
  return { world, told, tell, run };
}

/** The player stands, or hangs, over the first platform of that kind. */
function over(type: Box['type'], up = 0.01) {
  const stage = 1 + STAGES.findIndex(({ plats }) => plats.some((plat) => plat.type === type));
  const game = open(stage);
  const box = game.world.colliders.find((on) => on.kind === 'box' && on.type === type) as Box;
  // Without support or coyote time the player counts as being in the air, so the next contact is a
  // true landing, which is what sets off pads and crumbling.
  Object.assign(game.world, { x: box.x, y: box.y + up, z: box.z, vy: 0, support: undefined, coyote: 0 });
  return { ...game, box };
}

describe('the stages', () => {
  it('are the same on every machine', () => {
    const plats = STAGES.flatMap((stage) => stage.plats);
    const count = (type: string) => plats.filter((plat) => plat.type === type).length;
    // These numbers pin the stages down: any change in how they are made shows up here, even if
    // they stay playable.
    expect(['static', 'move', 'crumble', 'spin', 'bounce'].map(count)).toEqual([188, 102, 36, 26, 4]);
    const near = (...values: number[]) => values.map((value) => expect.closeTo(value, 2));
    const { x, y, z, w, d } = stageOf(1).plats[0] as Box;
    expect([x, y, z, w, d]).toEqual(near(2.3, -0.31, -6.85, 3.16, 2.88));
    expect(Object.values(stageOf(1).end)).toEqual(near(0.71, 0.39, -49.42));
    expect(Object.values(stageOf(30).end)).toEqual(near(-1.78, 105.66, -2609.96));
  });
});

describe('the player', () => {
  it('jumps from the ground for a moment after an edge, then in the air once', () => {
    // One moment lies within the 0.1 s in which a jump from an edge still counts, the other beyond
    // it.
    for (const [late, first] of [
      [0.05, 'jump'],
      [0.15, 'air jump'],
    ] as const) {
      const { world, told, run } = open();
      // Far to the side, where nothing bears the player.
      world.x = 30;
      run(late);
      for (let press = 0; press < 3; press += 1) {
        requestJump(world);
        // Longer than the 0.15 s for which a press is kept, so a press that cannot be used has
        // lapsed before the next.
        run(0.2);
      }
      expect(told).toEqual(first === 'jump' ? ['jump', 'air jump'] : ['air jump']);
    }
  });

  it('jumps on landing when the press came a moment before, and as high with few frames as with many', () => {
    // The first is split into three steps, the others are one step each, the last a shorter one.
    // Hence the small difference allowed below.
    const highest = [1 / 20, 1 / 60, 1 / 144].map((dt) => {
      const { world, told, run } = open();
      // With both jumps used up, the press can't take effect in the air. The ground comes after
      // about 0.11 s, while the press is still kept.
      Object.assign(world, { y: 0.6, vy: -4, support: undefined, coyote: 0, jumps: 2 });
      requestJump(world);
      let top = 0;
      for (let time = 0; time < 0.6; time += dt) {
        run(dt, {}, dt);
        top = Math.max(top, world.y);
      }
      expect(told).toEqual(['land', 'jump']);
      return top;
    });
    expect(Math.max(...highest) - Math.min(...highest)).toBeLessThan(0.12);
  });

  it('rides on what moves, up and down and sideways', () => {
    for (const axis of ['x', 'y'] as const) {
      const { world, box, run } = over('move');
      Object.assign(box, { axis, x: box.bx, y: box.by, amp: 3 });
      run(0.2);
      // Measured after landing: riding must keep this distance. The height must match exactly,
      // since landing copies it, while x is summed up and may be off by rounding.
      const off = world.x - box.x;
      for (let moment = 0; moment < 60; moment += 1) {
        run(0.1, {}, 0.05);
        expect(world.support).toBe(box);
        expect([world.x - box.x, world.y - box.y]).toEqual([expect.closeTo(off, 6), 0]);
      }
    }
  });

  it('is thrown up by a pad, again and again, with one jump left', () => {
    const { world, told, run } = over('bounce');
    // Thrown up at 19 against a gravity of 28, the player is back after about 1.36 s, so 3 s hold
    // three bounces and end in the air. The second press then finds no jump left.
    run(3);
    requestJump(world);
    run(0.1);
    requestJump(world);
    run(0.1);
    expect(told.filter((what) => typeof what === 'string')).toEqual([
      'bounce',
      'bounce',
      'bounce',
      'air jump',
    ]);
  });

  it('is dropped by what crumbles, which comes back by itself or with a fall', () => {
    const { world, box, told, run } = over('crumble');
    run(0.55);
    expect([box.live, world.support]).toEqual([true, box]);
    run(0.2);
    expect([box.live, world.support]).toEqual([false, undefined]);
    // High enough that even at the fastest fall, 30 a second, the player is nowhere near when the
    // platform comes back.
    world.y = 500;
    run(3.3);
    expect(box.live).toBe(true);
    Object.assign(world, { x: box.x, y: box.y + 0.01, z: box.z, vy: 0 });
    run(0.7);
    // Far below everything, so the next step counts as a fall, which restores the platform without
    // its usual wait.
    world.y = -500;
    run(DT);
    expect([box.live, world.falls, told.includes('fall')]).toEqual([true, 1, true]);
    expect([world.x, world.z]).toEqual([world.checkpoint.x, world.checkpoint.z]);
  });

  it('is knocked off by a bar at the feet, not by one below', () => {
    // The bar reaches up to 1.2 from the platform's top; one step of falling from 1.25 still
    // leaves the feet above that.
    for (const [up, knocked] of [
      [0.01, true],
      [1.25, false],
    ] as const) {
      const { world, box, told, run } = over('spin', up);
      // At turn 0 the bar lies along x, so standing 0.3 behind it means being pushed straight
      // along z at 10.
      Object.assign(box, { turn: 0, spd: 0.01 });
      world.z += 0.3;
      run(DT);
      expect(told.includes('knock')).toBe(knocked);
      if (knocked)
        expect([world.vx, world.vz, world.vy]).toEqual([expect.closeTo(0, 1), expect.closeTo(10), 7]);
    }
  });

  it('has a shadow on what is below, not beyond its edge', () => {
    const { world } = open();
    world.y = 5;
    expect(topBelow(world)).toBe(0);
    // The height is unchanged, so what rules the island out now is its edge.
    world.x = 4.05;
    expect(topBelow(world)).toBeUndefined();
  });
});

/**
 * Stages run towards −z. Of all that lies more than 0.5 further on, this picks the nearest.
 */
const nextOf = ({ colliders }: World, of: Collider) =>
  colliders.reduce<Collider | undefined>(
    (found, one) => (one.z < of.z - 0.5 && (!found || one.z > found.z) ? one : found),
    undefined,
  ) as Collider;

/** Waits, runs and jumps twice towards the next place, each as chance has it. Returns that place when it gets there. */
function hop(world: World, from: Collider, chance: Random): Collider | undefined {
  const to = nextOf(world, from);
  // Up to 1 s of waiting, a jump 0.2 to 5.2 before the edge, a second one once vy is below 0 to
  // −9, and an aim from 0.6 beyond the middle to 1.4 before it. Squaring favours short waits and
  // late jumps.
  const [wait, early, late, short] = [
    chance() ** 2,
    0.2 + 5 * chance() ** 2,
    -9 * chance(),
    2 * chance() - 0.6,
  ];
  const edge = from.z - (from.kind === 'box' ? from.d / 2 : from.r) + early;
  const way = (far: number) => Math.max(-1, Math.min(1, far));
  let thrown = false;
  const tell = (what: Happening) => {
    thrown ||= what === 'bounce';
  };
  for (let time = 0; time < 5 && !world.falls && !thrown && world.support !== to; time += DT) {
    const runs = time > wait;
    if (runs && (world.support ? world.z < edge : world.vy < late && world.jumps < 2)) requestJump(world);
    const steer = runs ? { x: way(to.x - world.x), z: way(to.z + short - world.z) } : { x: 0, z: 0 };
    stepWorld(world, DT, steer, tell);
  }
  // A pad throws the player off in the step in which it is touched and never becomes the support,
  // so a bounce counts as having arrived.
  return thrown || world.support === to ? to : undefined;
}

describe('a run', () => {
  it('can be won from the first island to the last', () => {
    // A fixed seed makes the search take the same course each time.
    const chance = rng(1);
    let { world } = open();
    const path = [{ world, on: world.start as Collider }];
    for (let tries = 0; world.state === 'play'; tries += 1) {
      // From a bad place one goes back a little.
      if (tries > 40) {
        // Drops the latest place, so the search goes on from the one before, whose moment may suit
        // better.
        path.pop();
        tries = 0;
      }
      // A failed try must not spoil the saved world. Copying both in one call keeps `on` the very
      // object that stands in the copied world, so it moves along with it.
      const trial = structuredClone(path.at(-1) as (typeof path)[0]);
      const on = hop(trial.world, trial.on, chance);
      if (!on) continue;
      world = trial.world;
      // Reaching a stage drops the one two before it and builds the next.
      expect(world.built.size).toBeLessThanOrEqual(3);
      path.push({ world, on });
      tries = 0;
    }
    const { stage, reached, bestTime, time } = world;
    expect([stage, reached, bestTime]).toEqual([30, 30, time]);
    expect(time).toBeGreaterThan(300);
  });

  it('keeps its time only when it began at the first island and was the fastest', () => {
    for (const [first, best, after] of [
      [1, 0, 600],
      [1, 700, 600],
      [1, 500, 500],
      [5, 0, 0],
    ] as const) {
      const { world, told, tell, run } = open(first, 7, best);
      placeAtStage(world, 30);
      // One frame short of 600 s and right at the last island, so the next step lands there at
      // 600. The further second shows that neither the end nor the time comes twice.
      Object.assign(world, { ...stageOf(30).end, time: 600 - DT });
      run(DT);
      run(1);
      expect([world.state, world.reached, world.bestTime]).toEqual(['over', 30, expect.closeTo(after)]);
      expect(told.filter((what) => what === 'finish')).toHaveLength(1);
      startRun(world, tell, 7);
      expect([world.stage, world.time, world.coins]).toEqual([7, 0, 0]);
    }
  });

  it('has its checkpoints at islands, and never goes back to an earlier one', () => {
    const { world, told, run } = open(3);
    const visit = (stage: number) => {
      // Clearing the support makes this a landing; one who already stands would not set off a
      // checkpoint.
      Object.assign(world, stageOf(stage).end, { vy: 0, support: undefined });
      run(0.1);
    };
    // The end of stage 3 leads to 4, that of 4 to 5. Going back to the first tells nothing, as 5
    // is already reached.
    for (const stage of [3, 4, 3]) visit(stage);
    expect(told.filter((what) => typeof what === 'object')).toEqual([{ checkpoint: 4 }, { checkpoint: 5 }]);
    expect([world.stage, world.reached, world.checkpoint.z]).toEqual([5, 5, stageOf(5).start.z]);
    expect([...world.built.keys()].sort()).toEqual([4, 5, 6]);
  });
});

/*
 * Drives the rules without a page or any drawing, by calling step() with frames of a fixed length.
 * The first test lets the car steer itself at three frame rates and compares the runs. The others
 * place vehicles by hand on an empty road and read the points, the meter and the phase afterwards.
 * Chance is fixed in step(), so the results there can be repeated.
 */
import { describe, expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import { begin, type Happenings, type Run, resetRun, steer, step, tryBoost, ZP } from './rules.ts';
import type { Vehicle } from './traffic.ts';

const SILENT: Happenings = {
  count() {},
  coin() {},
  nearMiss() {},
  smash() {},
  crash() {},
  boostEnds() {},
  full() {},
};

/** A run past its countdown on an empty road. */
function openRoad(): Run {
  const run = resetRun('ready', () => 0.5);
  begin(run);
  // The last row is said to lie a million units ahead, so no new traffic joins the vehicles a test
  // puts there.
  Object.assign(run, { speed: 38, lastRowZ: 1e6 });
  return run;
}
/**
 * `z` is the distance ahead of the player's place ZP, not the place on the road itself.
 */
const car = (lane: number, z: number, truck = false): Vehicle => ({
  lane,
  z: ZP + z,
  truck,
  pic: 0,
  len: truck ? 1.5 : 1,
  passed: false,
});
function drive(run: Run, seconds: number, on: Partial<Happenings> = {}, frames = 60): void {
  const world = { random: () => 0.5, on: { ...SILENT, ...on } };
  for (let frame = 0; frame < seconds * frames; frame += 1) step(run, 1 / frames, world);
}

it('always leaves a way through, and is as hard and as generous at any number of frames', () => {
  // Each rate gets its own rng(5) for step(), so the three runs draw from the same sequence and
  // differ through their frame length.
  const runs = [20, 60, 144].map((frames) => {
    const run = resetRun('ready', Math.random);
    begin(run);
    const world = { random: rng(5), on: SILENT, auto: true };
    for (let frame = 0; frame < 150 * frames; frame += 1) {
      step(run, 1 / frames, world);
      // Each row is in sight for longer than a second.
      if (frame % frames) continue;
      for (const [index, { safe }] of run.rows.entries()) {
        // The free lane may shift by one at most from row to row, so a single change is enough to
        // follow it. The first row has none before it and is compared with itself.
        expect(Math.abs(safe - (run.rows[index - 1]?.safe ?? safe))).toBeLessThanOrEqual(1);
      }
    }
    return run;
  });
  expect(runs.map(({ phase }) => phase)).toEqual(['play', 'play', 'play']);
  const [slow, , fast] = runs;
  expect(slow!.nears).toBeGreaterThan(100);
  expect(Math.abs(slow!.nears / fast!.nears - 1)).toBeLessThan(0.04);
  expect(Math.abs(slow!.score / fast!.score - 1)).toBeLessThan(0.04);
});

describe('what the car passes and touches', () => {
  it('chains close calls up to five, and counts none two lanes away', () => {
    const points: number[] = [];
    const run = openRoad();
    // The lanes alternate between 0 and 2, so the player in the middle lane passes each one
    // closely. The points rise by 100 for each link and stay at 500 from the fifth.
    run.cars = [10, 20, 30, 40, 50, 60].map((z, index) => car(index % 2 ? 2 : 0, z, index === 3));
    drive(run, 4, { nearMiss: (_, gained) => points.push(gained) });
    expect(points).toEqual([100, 200, 300, 400, 500, 500]);
    expect(run.meter).toBeCloseTo(0.72 + 0.08, 2);
    expect(steer(run, 1)).toBe(true);
    expect(steer(run, 1)).toBe(false);
    drive(run, 0.5);
    // The traffic moves too, so the car's place is reckoned from how far the player has gained on
    // it, and 10 more puts it just ahead. The player is in lane 2 by now, and lane 0 is too far
    // for a close call.
    run.cars = [car(0, run.pos - run.trafficPos + 10)];
    drive(run, 2);
    expect(run.nears).toBe(6);
  });

  it('smashes all it touches while a boost runs, and crashes into the next vehicle after it', () => {
    const run = openRoad();
    run.meter = 0.99;
    expect(tryBoost(run)).toBe('refused');
    run.meter = 1;
    expect(tryBoost(run)).toBe('boost');
    expect(tryBoost(run)).toBeUndefined();
    // Two overlapping vehicles in the player's lane, one beside it that earns no close call during
    // the boost, and one so far ahead that it is met only when the boost is over.
    run.cars = [car(1, 20), car(1, 20.2, true), car(0, 22), car(1, 240)];
    run.coins = [{ lane: 1, z: ZP + 30, got: false }];
    drive(run, 3);
    expect(run).toMatchObject({ phase: 'play', smashes: 2, nears: 0, coinsGot: 1, meter: 0 });
    drive(run, 6);
    expect(run).toMatchObject({ phase: 'crash', smashes: 2, boostT: 0 });
    expect(run.score).toBe(Math.round(run.score));
    expect(run.speed).toBeLessThan(10);
  });
});

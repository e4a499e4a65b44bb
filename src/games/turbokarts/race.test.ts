/*
 * Checks the race by running it without a screen, in steps of a sixtieth of a second. One helper
 * opens a whole race, seeded so that it can be repeated, and steps it through raceFrame; the other
 * puts the player's kart alone on the road and steps it through driveKart. Both gather what they
 * are told in lists for the tests to compare. Several tests set a kart's place or speed by hand
 * before a step, to hold one thing still and measure another.
 */
import { expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import { SAMPLES, sampleAt } from './course.ts';
import { type DrivingEvent, driveKart, lateralOffset, partKarts } from './driving.ts';
import {
  countText,
  type Happening,
  newRace,
  placeGrid,
  placeOf,
  playerOf,
  type Race,
  raceFrame,
  startRace,
} from './race.ts';
import { TRACKS } from './tracks.ts';

const DT = 1 / 60;
const KEYS = { steer: 0, drift: false, brake: false, auto: false };

function open(track = 0, seed = 1) {
  const told: Happening[] = [];
  const race = newRace(track, rng(seed), (what) => void told.push(what));
  // until is asked before each frame, so a run ends as soon as it comes true, or else after the
  // given seconds.
  const run = (seconds: number, keys: Partial<typeof KEYS> = {}, until = () => false) => {
    for (let frame = 0; frame < seconds / DT && !until(); frame += 1)
      raceFrame(race, DT, { ...KEYS, ...keys });
  };
  return { race, player: playerOf(race), told, run };
}

/** The player's kart alone on the middle of the road, with what it tells. */
function alone(idx = 30, spd = 20) {
  const { race, player } = open();
  const { x, z, tx, tz } = sampleAt(race.course, idx);
  // Turns the kart along the road; the minus signs are there because h = 0 faces negative z.
  Object.assign(player, { x, z, h: Math.atan2(-tx, -tz), idx, spd });
  race.boxes = [];
  const heard: DrivingEvent[] = [];
  const drive = (seconds: number, keys: Partial<typeof KEYS> = {}) => {
    for (let frame = 0; frame < Math.round(seconds / DT); frame += 1) {
      driveKart(race, player, DT, { ...KEYS, ...keys }, (_, what) => void heard.push(what));
    }
  };
  return { race, player, heard, drive };
}

it.each(TRACKS.map(({ name }, index) => [name, index] as const))(
  'a race on %s goes over three laps and ends for everyone',
  (_, track) => {
    const { race, player, told, run } = open(track, 7);
    startRace(race);
    expect(placeOf(race, player)).toBe(6);
    run(200, { auto: true }, () => race.state === 'over');
    const laps = told.filter((what) => typeof what === 'object' && 'lap' in what);
    // The end of the third lap is told as finish, not as a lap 4.
    expect(laps).toEqual([{ lap: 2 }, { lap: 3 }]);
    expect([player.lap, player.finished, player.time]).toEqual([3, true, race.time]);
    expect(race.time).toBeGreaterThan(60);
    expect(race.bestLap).toBeLessThan(race.time / 3);
    const place = placeOf(race, player);
    run(60, {}, () => race.karts.every(({ finished }) => finished));
    expect(race.karts.every(({ finished }) => finished)).toBe(true);
    // The others have driven on to the finish, and neither the player's place nor the race's time
    // may have changed by that.
    expect([placeOf(race, player), race.time]).toEqual([place, player.time]);
    expect(told.filter((what) => what === 'finish')).toHaveLength(1);
  },
);

it('counts down, and nobody moves before', () => {
  const { race, player, told, run } = open();
  startRace(race);
  race.wantsBoost = player.item = true;
  const texts = new Set<string>();
  const before = { x: player.x, z: player.z };
  // The Set keeps one of each text in the order they came, though the same text is read frame
  // after frame.
  run(10, {}, () => {
    texts.add(countText(race));
    return race.state === 'race';
  });
  expect([...texts]).toEqual(['', '3', '2', '1', 'GO!']);
  expect(told).toEqual(['count', 'count', 'count', 'go']);
  expect(player).toMatchObject(before);
  run(1);
  expect(countText(race)).toBe('');
});

it('a drift earns a boost by its length', () => {
  for (const [seconds, turbo, boost] of [
    [0.5, undefined, 0],
    [1, 'mini', 1],
    [2, 'super', 1.6],
  ] as const) {
    const { player, heard, drive } = alone();
    // Round and round in the middle of the road.
    const { x, z } = player;
    for (let time = 0; time < seconds; time += DT) {
      // Put back each frame, the kart turns without leaving the road or losing speed. The single
      // step after the loop lets go of the drift.
      Object.assign(player, { x, z, spd: 20 });
      drive(DT, { drift: true, steer: 1 });
    }
    drive(DT);
    expect(heard).toEqual(turbo ? [{ turbo }] : []);
    expect(player.boostT).toBeCloseTo(boost, 1);
  }
});

it('the road, its edge, the brake and the boost each have their speed', () => {
  const speedAt = (off: number, changes: object, keys = {}) => {
    const { race, player, drive } = alone();
    for (let second = 0; second < 10; second += DT) {
      const { x, z, nx, nz } = sampleAt(race.course, 30);
      // Set again every frame, so that a boost cannot run out and the kart keeps its distance from
      // the middle while its speed settles.
      Object.assign(player, { x: x + off * nx, z: z + off * nz, ...changes });
      drive(DT, keys);
    }
    return Math.round(10 * player.spd) / 10;
  };
  const boosted = { boostT: 1 };
  // At 6.8 from the middle the kart still has the road's speed, at 7.3 no longer. A boost brings
  // about 1.45 times either one: 27 becomes 39.1 and 13 becomes 18.9.
  expect([speedAt(0, {}), speedAt(6.8, boosted), speedAt(7.3, {}), speedAt(-8, boosted)]).toEqual([
    27, 39.1, 13, 18.9,
  ]);
  expect(speedAt(0, boosted, { brake: true })).toBe(8);
  expect(speedAt(0, { i: 1, skill: 0.9 })).toBe(24.3);
});

it('the wall holds a kart and takes a tenth of its speed', () => {
  const { race, player, drive } = alone();
  const { x, z, nx, nz } = sampleAt(race.course, 30);
  Object.assign(player, { x: x - 15 * nx, z: z - 15 * nz, spd: 10 });
  drive(DT);
  expect(lateralOffset(race.course, player)).toBeCloseTo(-13, 5);
  // The kart gains 2.7 / 60 = 0.045 first and is slowed afterwards: 10.045 × 0.9 = 9.0405.
  expect(player.spd).toBeCloseTo((10 + 3 * 0.9 * DT) * 0.9, 5);
});

it('a lap counts back when one drives back over the line', () => {
  const { player, heard, drive } = alone(SAMPLES - 3);
  drive(0.5);
  expect([player.lap, player.prog < 40]).toEqual([0, true]);
  player.h += Math.PI;
  drive(1);
  expect(player.lap).toBe(-1);
  player.h += Math.PI;
  drive(1);
  expect([player.lap, heard]).toEqual([0, ['line', 'line']]);
});

it('a box gives one boost, used when asked for, and comes back', () => {
  const { race, player, told, run } = open();
  startRace(race);
  run(4);
  const stand = (at: { x: number; z: number }) =>
    Object.assign(player, { x: at.x, z: at.z, idx: 154, spd: 0 });
  const [left, middle] = race.boxes as [Race['boxes'][0], Race['boxes'][0]];
  for (const box of [left, middle]) {
    stand(box);
    run(DT);
  }
  // Both boxes are taken, as their timers show, yet the second adds nothing to the boost already
  // held.
  expect([left.t > 3.9, middle.t > 3.9, player.item]).toEqual([true, true, true]);
  expect(told.filter((what) => what === 'item')).toHaveLength(1);
  race.wantsBoost = true;
  run(DT);
  expect([player.item, player.boostT, told.includes('boost')]).toEqual([false, expect.closeTo(1.8, 1), true]);
  // Moves all karts off the boxes, so that none is standing on one while its timer runs down.
  for (const kart of race.karts) Object.assign(kart, { x: 0, z: 0, idx: 0 });
  run(4);
  expect(left.t).toBeLessThanOrEqual(0);
  // Without one to use, the wish is not kept for later.
  race.wantsBoost = true;
  run(DT);
  expect(race.wantsBoost).toBe(false);
});

it('karts that touch are moved apart, but not from the very same spot', () => {
  const { race } = open();
  placeGrid(race);
  const [a, b] = race.karts as [Race['karts'][0], Race['karts'][0]];
  Object.assign(a, { x: 500, z: 0 });
  Object.assign(b, { x: 501, z: 0 });
  expect(partKarts(race.karts)).toBe(true);
  // Each is pushed 0.6 outwards, from 1 apart to 2.2.
  expect([a.x, b.x]).toEqual([499.4, 501.6]);
  // With no distance between them there is no direction to push in, so nothing is moved.
  b.x = a.x;
  expect(partKarts(race.karts)).toBe(false);
});

/*
 * Checks the rules on small levels built by hand, then the generator on seeded ones. The hand-made
 * levels mostly use cars that face the edge, so that only stops and queue decide what happens.
 * `drive` changes the state it is given, so the order of calls within a test matters, and `replay`
 * has to reach the same state from the bare list of moves.
 */
import { expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import { generate, playable } from './levels.ts';
import {
  cellsOf,
  drive,
  isFree,
  isStuck,
  isWon,
  type Level,
  occupancy,
  replay,
  seatsOf,
  startState,
  type Vehicle,
  wayOut,
} from './rules.ts';

const vehicle = (len: 2 | 3, dir: Vehicle['dir'], r: number, c: number, color = 0): Vehicle => ({
  len,
  dir,
  r,
  c,
  color,
});
/** Cars that all look out of the car park, so that each can leave. */
const rowOf = (colours: readonly number[], queue: readonly number[]): Level => ({
  rows: colours.length,
  cols: 2,
  vs: colours.map((color, r) => vehicle(2, 'left', r, 0, color)),
  queue,
});
/**
 * As many people as a car has seats.
 */
const four = (colour: number) => [colour, colour, colour, colour];

it('tells how far a vehicle gets and who stands in its way', () => {
  const vs = [vehicle(3, 'up', 2, 4), vehicle(2, 'right', 3, 1), vehicle(2, 'left', 0, 0)];
  const level: Level = { rows: 5, cols: 6, vs, queue: [0] };
  const grid = occupancy(
    level,
    vs.map(() => true),
  );
  expect(cellsOf(vs[0]!)).toEqual([
    [2, 4],
    [3, 4],
    [4, 4],
  ]);
  // The bus has rows 1 and 0 ahead of it, then the edge. The car in row 3 passes columns 2 and 3
  // and meets the bus in column 4. The last one already stands at the edge.
  expect([0, 1, 2].map((v) => wayOut(level, grid, v))).toEqual([
    { clear: true, free: 2, blocker: -1 },
    { clear: false, free: 2, blocker: 0 },
    { clear: true, free: 0, blocker: -1 },
  ]);
});

it('lets people get on in the order of the queue, the vehicle that came first filling up first', () => {
  const level = rowOf([0, 0, 1, 2], [0, 0, 1, 0, 0, 0, 0, 0, 0, 1, 1, 1, ...four(2)]);
  const state = startState(level);
  drive(level, state, 3);
  expect(state.qi).toBe(0);
  drive(level, state, 1);
  drive(level, state, 0);
  // Vehicle 1 takes the first two people. The third has colour 1, which no stop serves yet, so
  // vehicle 0 gets nobody although its colour comes later.
  expect([state.left[1], state.left[0], state.qi]).toEqual([2, 4, 2]);
  // Vehicle 2 takes the one person who held up the queue, and the rest follows in this single
  // call: 1 fills up before 0, which drove later, then 2, then 3.
  const events = drive(level, state, 2);
  expect(events.filter(({ type }) => type === 'leave')).toEqual(
    [1, 0, 2, 3].map((v) => ({ type: 'leave', v })),
  );
  expect([isWon(level, state), state.stops]).toEqual([true, [-1, -1, -1, -1, -1]]);
  expect(replay(level, [3, 1, 0, 2])).toEqual(state);
});

it('is stuck with five stops held, but not when the fifth vehicle fills up at once', () => {
  const colours = [1, 1, 1, 1, 1, 0];
  const level = rowOf(colours, [...four(0), ...colours.slice(1).flatMap(() => four(1))]);
  expect(isStuck(level, replay(level, [0, 1, 2, 3])!)).toBe(false);
  expect(isStuck(level, replay(level, [0, 1, 2, 3, 4])!)).toBe(true);
  // The fifth vehicle has the colour of the first four people, so it fills up and gives its stop
  // back within the same move.
  expect(isStuck(level, replay(level, [0, 1, 2, 3, 5])!)).toBe(false);
  // No move is accepted once the level is stuck, nor one for a vehicle that has already left.
  expect(replay(level, [0, 1, 2, 3, 4, 5])).toBeUndefined();
  expect(replay(level, [0, 0])).toBeUndefined();
});

it.each([
  [1, 6, 5, 2, 6],
  [4, 7, 6, 4, 9],
  [11, 8, 6, 6, 16],
  [300, 8, 6, 6, 16],
])('makes level %i winnable, with a seat for everybody', (number, cols, rows, colours, vehicles) => {
  for (let seed = 0; seed < 12; seed += 1) {
    const level = generate(number, rng(seed));
    const { vs, queue } = level;
    expect([level.cols, level.rows, vs.length]).toEqual([cols, rows, vehicles]);
    expect(new Set(vs.map(({ color }) => color)).size).toBe(colours);
    const cells = vs.flatMap(cellsOf).map(([r, c]) => `${r} ${c}`);
    expect(new Set(cells).size).toBe(cells.length);
    const seats = vs.flatMap((one) => new Array<number>(seatsOf(one)).fill(one.color));
    // Sorted, because only the number of people of each colour has to match the seats, not their
    // order.
    expect([...queue].sort()).toEqual(seats.sort());
    expect(playable(level)).toBe(true);
    // The last one parked is the first that can leave.
    const state = startState(level);
    // Only `inLot` changes here, so this shows that the car park can be emptied, whatever the
    // stops and the queue would allow.
    for (const v of [...vs.keys()].reverse()) {
      expect(isFree(level, state, v)).toBe(true);
      state.inLot[v] = false;
    }
  }
});

/*
 * Checks the ball's physics and the courses against figures worked out beforehand. Some tests put
 * a ball down by hand and drive `stepBall` in tiny steps, others let `simulate` play a whole shot
 * and look at where it ends. The clock is passed in as a number, so the windmill and the gate can
 * be sampled at chosen moments.
 */
import { expect, it } from 'vitest';
import { gateY, HOLES, type Hole, inPoly, millBlocked, PAR_TOTAL } from './holes.ts';
import { type Ball, type Event, SKILLS, simulate, stepBall } from './physics.ts';
import { dist } from './planner.ts';

/**
 * Picked by position, so a change in the order of HOLES gives these names to other courses.
 */
const [FIRST, , , HILL, , MILL, GATE, ZIGZAG] = HOLES as [Hole, Hole, Hole, Hole, Hole, Hole, Hole, Hole];
const [BEGINNER, NORMAL, HARD] = SKILLS as [(typeof SKILLS)[0], (typeof SKILLS)[0], (typeof SKILLS)[0]];

/** A field without anything, and one of sand. */
const FLAT: Hole = {
  ...FIRST,
  poly: [
    [-99, -99],
    [99, -99],
    [99, 99],
    [-99, 99],
  ],
  segs: [],
  cup: [0, 90],
};
const SAND: Hole = { ...FLAT, sand: [[0, 0, 200, 200]] };

it.each([
  ['grass', FLAT, 34.6, 3.3],
  ['sand', SAND, 8.3, undefined],
])('rolls as far on %s as it should', (_, hole, far, seconds) => {
  const shot = simulate(hole, NORMAL, -20, 0, 0, 1, 0);
  expect(shot.x + 20).toBeCloseTo(far, 0);
  if (seconds) expect(shot.t).toBeCloseTo(seconds, 1);
});

const near = (hole: Hole, dx: number, vx = 0): Ball => ({
  x: hole.cup[0] + dx,
  y: hole.cup[1],
  vx,
  vy: 0,
  lipped: false,
});

it('draws a resting ball into the cup from near, and leaves it lying further away', () => {
  for (const [skill, reach] of [
    [BEGINNER, 0.99],
    [NORMAL, 0.46],
  ] as const) {
    // A resting ball moves only where the pull beats the grass's 4.2. For the beginner 10 * (1 - d
    // / 1.7) does so below 0.986, for the next skill 7 * (1 - d / 1.15) below 0.46.
    for (const [from, isDrawn] of [
      [reach - 0.03, true],
      [reach + 0.03, false],
    ] as const) {
      const ball = near(FIRST, -from);
      for (let step = 0; step < 400; step += 1) if (stepBall(ball, FIRST, skill, 0.005, 0)) break;
      expect([skill.meter, from, Math.abs(ball.x - FIRST.cup[0]) < from - 0.01]).toEqual([
        skill.meter,
        from,
        isDrawn,
      ]);
    }
  }
  const resting: Ball = { x: 15, y: 9, vx: 0, vy: 0, lipped: false };
  expect([stepBall(resting, HILL, HARD, 0.05, 0), resting.x]).toEqual([undefined, 15]);
});

it('drops a slow ball, and lets a fast one hop over the cup once', () => {
  const events: Event[] = [];
  expect(stepBall(near(FIRST, -0.4, 5), FIRST, HARD, 0.001, 0, events)).toBe('sunk');
  // At 20 it is above the sinking speed of 9. The hop leaves 0.8 of that, 16; a second hop would
  // add another event.
  const fast = near(FIRST, -0.4, 20);
  expect(stepBall(fast, FIRST, HARD, 0.001, 0, events)).toBeUndefined();
  stepBall(fast, FIRST, HARD, 0.001, 0, events);
  expect([events, Math.hypot(fast.vx, fast.vy) < 16.1]).toEqual([[{ k: 'lip' }], true]);
});

it('keeps every ball on its course, whatever is hit how hard', () => {
  for (const hole of HOLES)
    for (let turn = 0; turn < 40; turn += 1) {
      const { x, y } = simulate(hole, HARD, ...hole.tee, (turn * Math.PI) / 20, 1, turn / 7);
      expect([hole.name, turn, inPoly(hole.poly, x, y)]).toEqual([hole.name, turn, true]);
    }
});

it('moves the windmill and the gate as the clock says', () => {
  const closed = Array.from({ length: 1000 }, (_, at) => millBlocked(MILL.mill!, (4.6 * at) / 1000));
  expect(closed.filter(Boolean).length / 1000).toBeCloseTo(0.53, 1);
  // `at(-1)` is the last sample, so a spell that runs over the end of the round counts once.
  const spells = closed.filter((isClosed, at) => isClosed && !closed.at(at - 1));
  expect(spells).toHaveLength(4);
  const places = Array.from({ length: 100 }, (_, at) => gateY(GATE.gate!, (3.4 * at) / 100));
  expect([Math.min(...places), Math.max(...places)]).toEqual([expect.closeTo(8.1), expect.closeTo(9.9)]);
});

it('knows how far it is to the cup on foot', () => {
  expect(PAR_TOTAL).toBe(28);
  expect(dist(MILL, ...MILL.tee)).toBeCloseTo(27.4, 0);
  expect(dist(ZIGZAG, ...ZIGZAG.tee)).toBeCloseTo(32.1, 0);
  expect(HOLES.every((hole) => dist(hole, ...hole.tee) < 60)).toBe(true);
  // No way leads from this corner, so the answer is the fixed 60. The tees above must stay below
  // it.
  expect(dist(FIRST, 0, 0)).toBe(60);
});

/*
 * Checks the board's geometry and both games' rules as plain functions, without a page. Most cases
 * go round in a circle: spotOf gives the middle of a bed, scoreAt reads it back, and the hit goes
 * on to leftAfter or counts.
 */
import { expect, it } from 'vitest';
import { counts, leftAfter, ORDER, planCountDown, SKILLS, scoreAt, spotOf } from './rules.ts';

/**
 * Degrees run clockwise from the top, as ORDER does.
 */
const at = (r: number, degrees: number) => {
  const angle = (degrees * Math.PI) / 180;
  return scoreAt(r * Math.sin(angle), -r * Math.cos(angle)).label;
};

it('scores every bed, and the wires as they are called', () => {
  for (const n of ORDER) {
    const labels = (['S', 'D', 'T'] as const).map((ring) => {
      const { x, y } = spotOf(n, ring);
      return scoreAt(x, y).label;
    });
    expect(labels).toEqual([`${n}`, `D${n}`, `T${n}`]);
  }
  // A wire belongs to the bed inside it: 170 mm is still a double, 170.1 a miss.
  const wires = [scoreAt(6.35, 0), scoreAt(0, 15.9), scoreAt(170, 0), scoreAt(170.1, 0)];
  expect(wires.map(({ label }) => label)).toEqual(['BULL', '25', 'D6', 'Miss']);
  // The 20 reaches 9 degrees to either side of the top; there the 1 and the 5 begin.
  expect([at(50, 8.99), at(50, 9.01), at(50, 351.01), at(50, 350.9)]).toEqual(['20', '1', '20', '5']);
});

// Only strength 2 needs a double to finish. For 25 the spot is the dead centre whatever the ring,
// so it scores 50, and 25 left goes bust.
it.each([
  [1, 1, 'S', 1, 0],
  [25, 25, 'S', 1, undefined],
  [50, 25, 'B', 2, 0],
  [2, 2, 'S', 2, undefined],
  [2, 1, 'D', 2, 0],
  [3, 2, 'S', 2, undefined],
  [3, 2, 'S', 1, 1],
  [41, 1, 'S', 2, 40],
] as const)('with %i left, %i in ring %s at strength %i leaves %s', (rem, n, ring, skill, left) => {
  const { x, y } = spotOf(n, ring);
  expect(leftAfter(rem, scoreAt(x, y), SKILLS[skill]!.doubleOut)).toBe(left);
});

it('plans a way out of every score that ever comes up', () => {
  for (const skill of [0, 1, 2])
    for (let first = 2; first <= 301; first += 1) {
      let rem = first;
      for (let dart = 0; rem > 0 && dart < 20; dart += 1) {
        const { n, ring } = planCountDown(rem, skill);
        const { x, y } = spotOf(n, ring);
        // "25" asks for the middle, which scores the bull: a dart beside it is the one that is hoped for.
        const hit = rem === 25 && n === 25 ? scoreAt(10, 0) : scoreAt(x, y);
        // A bust becomes NaN, which ends the loop and can't equal the 0 expected below.
        rem = leftAfter(rem, hit, SKILLS[skill]!.doubleOut) ?? Number.NaN;
      }
      expect([skill, first, rem]).toEqual([skill, first, 0]);
    }
});

it('counts the bull round the clock only when it is wanted', () => {
  const [bull, outer, treble] = [scoreAt(0, 0), scoreAt(10, 0), scoreAt(spotOf(5, 'T').x, spotOf(5, 'T').y)];
  // The treble 5 counts as a 5, and either bull only at 21.
  expect([
    counts(5, bull),
    counts(5, treble),
    counts(6, treble),
    counts(21, outer),
    counts(21, treble),
  ]).toEqual([false, true, false, true, false]);
});

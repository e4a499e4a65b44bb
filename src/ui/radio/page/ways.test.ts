/*
 * Scores boxes around one of 50 by 50 at the origin, where a lower number makes the nearer choice.
 */
import { expect, it } from 'vitest';
import { distance } from './ways.ts';

const at = (left: number, top: number, width = 50, height = 50) => ({
  left,
  top,
  right: left + width,
  bottom: top + height,
});

it('prefers what stands in the same line, and sees nothing that is level', () => {
  const from = at(0, 0);
  // The centres lie 100 across and 40 down, and the heights overlap, so 100 + 40 × 0.3 = 112.
  expect(distance(from, at(100, 40), 'right')).toBe(112);
  expect(distance(from, at(60, 40, 50, 50), 'right')).toBeCloseTo(72);
  // Along the row, however far its next card; then to what stands beside; then to another row.
  const right = [
    distance(from, at(900, 0, 400), 'right'),
    distance(from, at(60, 0), 'right', false),
    distance(from, at(60, 60), 'right', false),
    distance(from, at(60, 60), 'right'),
  ];
  // These come to 1075, 100060, 100210 and 200210.
  expect(right).toEqual(right.toSorted((a, b) => a! - b!));
  // Without overlap the step aside weighs more: 60 + 60 × 2.5.
  expect(distance(from, at(60, 60), 'down')).toBe(210);
  expect(distance(from, at(0.5, 200), 'right')).toBeNull();
  expect(distance(from, at(100, 0), 'left')).toBeNull();
  expect(distance(from, at(10, -100), 'up')).toBe(103);
});

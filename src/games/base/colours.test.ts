/*
 * Pins down the colour mixing and the easing curves by worked values. Both are plain functions, so
 * nothing has to be set up or put back.
 */
import { expect, it } from 'vitest';
import { rgba, shade } from './colours.ts';
import { ease } from './numbers.ts';

// For '#ff8000' by -0.5, red 255 falls to 127.5 and rounds to 128, hex 80; green 128 falls to 64,
// hex 40.
it.each([
  ['#123456', 0, '#123456'],
  ['#fff', 0, '#ffffff'],
  ['#000', 0.5, '#808080'],
  ['#ff8000', -0.5, '#804000'],
  ['#abc', 1, '#ffffff'],
])('shades %s by %d to %s', (colour, amount, made) => {
  expect(shade(colour, amount)).toBe(made);
  expect(shade(shade(colour, amount), 0)).toBe(made);
});

it('makes both forms of a colour see-through', () => {
  expect([rgba('#f80', 0.5), rgba('#ff8800', 0.5)]).toEqual(['rgba(255,136,0,0.5)', 'rgba(255,136,0,0.5)']);
});

it('eases from exactly 0 to exactly 1, each curve in its own way', () => {
  const steps = Array.from({ length: 101 }, (_, step) => step / 100);
  for (const curve of Object.values(ease)) expect([curve(0), curve(1)]).toEqual([0, 1]);
  const highest = (curve: (t: number) => number) => Math.max(...steps.map(curve));
  expect([ease.out, ease.inOut].map(highest)).toEqual([1, 1]);
  expect(highest(ease.back)).toBeGreaterThan(1.05);
  // Counts how often neighbouring steps lie on different sides of 1, which is how often the curve
  // crosses it.
  expect(steps.filter((t) => ease.elastic(t) > 1 !== ease.elastic(t + 0.01) > 1).length).toBeGreaterThan(3);
  expect(ease.inOut(0.3) + ease.inOut(0.7)).toBeCloseTo(1);
});

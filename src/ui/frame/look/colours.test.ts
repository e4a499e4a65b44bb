/*
 * Feeds small made-up pictures to the picking of a colour, then checks the variables made from one
 * colour and those of the fixed looks.
 */
import { expect, it } from 'vitest';
import { type Colour, FIXED, type FixedName, fixedVars, fromColor, hsv, parseHex, pick } from './colours.ts';

/** A picture of so many pixels of each colour. */
const picture = (...parts: readonly [count: number, ...colour: Colour, alpha?: number][]) =>
  parts.flatMap(([count, red, green, blue, alpha = 255]) =>
    Array.from({ length: count }, () => [red, green, blue, alpha]).flat(),
  );

// Weights, saturation times value, add up by hue: the two blues weigh 3.9 and 4.7, each less than
// red's 7.5, but more together. The speck weighs 4, under 0.025 of 204 solid pixels, which is 5.1.
it.each([
  [
    'the strongest colour, not the commonest',
    picture([90, 255, 255, 255], [30, 60, 70, 90], [20, 200, 20, 30]),
    [200, 20, 30],
  ],
  ['shades of one hue together', picture([5, 0, 100, 200], [5, 0, 120, 240], [8, 240, 0, 0]), [0, 111, 222]],
  ['what can be seen', picture([50, 0, 200, 0, 100], [10, 0, 0, 200]), [0, 0, 200]],
  ['no speck', picture([200, 255, 255, 255], [4, 255, 0, 0]), undefined],
  ['no grey', picture([50, 120, 120, 120], [50, 0, 0, 0], [10, 90, 70, 80]), undefined],
  ['nothing where nothing is', [], undefined],
])('picks %s', (_, pixels, colour) => {
  expect(pick(pixels)).toEqual(colour);
});

it('makes every colour of the window from one', () => {
  const blue = fromColor([20, 60, 200]);
  expect(blue).toMatchObject({
    '--primary': '#2656ff',
    '--focus': '#7526ff',
    '--bg': '#0a0d17',
    '--text': '#f2f5ff',
    '--logo-turn': '225deg',
  });
  const saturation = (colour: Colour) => hsv(parseHex(fromColor(colour)['--primary'] ?? '')!).saturation;
  // The main saturation stays within 0.5 and 0.85: here 0.95 comes down, below 0.35 goes up.
  expect(saturation([255, 13, 13])).toBeCloseTo(0.85, 2);
  expect(saturation([200, 130, 130])).toBeCloseTo(0.5, 2);
});

it('has the same variables in every fixed look', () => {
  const names = Object.keys(fromColor([1, 2, 3])).sort();
  // Applying a look only sets variables, so one that a look lacked would keep its colour from the
  // look before.
  for (const look of Object.keys(FIXED) as FixedName[]) {
    expect(Object.keys(fixedVars(look)).sort()).toEqual(names);
  }
  expect(fixedVars('Ocean')).toMatchObject({ '--logo-turn': '188deg', '--accent-blue': '#005c6d' });
});

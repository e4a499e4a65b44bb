import { expect, it } from 'vitest';
import { rng, shuffle } from '../base/chance.ts';
import { armPlaces, nextPlace, type Place } from './places.ts';
import { deal, emptyLine, fitsAt, lay, type Tile } from './rules.ts';

const flat = (count: number) => Array.from({ length: count }, () => ({ near: 1, far: 2 }));
const box = ({ x, y, w, h, first, second }: Place) => [x, y, w, h, first, second];

it('turns at the edges of the table', () => {
  const right = armPlaces({ a: 1, b: 1 }, flat(10), 1);
  // Seven lie in the row, the eighth stands at its end, and the ninth lies under it, on its way back.
  expect(box(right[6]!)).toEqual([987 + 6 * 108, 426, 108, 54, 1, 2]);
  expect(box(right[7]!)).toEqual([1743, 426, 54, 108, 1, 2]);
  expect(box(right[8]!)).toEqual([1689, 534, 108, 54, 2, 1]);
  expect(box(right[9]!)).toEqual([1581, 534, 108, 54, 2, 1]);
  const left = armPlaces({ a: 1, b: 1 }, flat(10), 0);
  expect(box(left[0]!)).toEqual([825, 426, 108, 54, 2, 1]);
  expect(box(left[7]!)).toEqual([123, 372, 54, 108, 2, 1]);
  expect(box(left[8]!)).toEqual([123, 318, 108, 54, 1, 2]);
});

it('never lays one tile over another, nor off the table', () => {
  const random = rng(2);
  for (let game = 0; game < 60; game += 1) {
    const line = emptyLine();
    const rest: Tile[] = deal(2, random).boneyard.concat(deal(2, random).hands.flat());
    const places: Place[] = [];
    for (let end = 0 as 0 | 1, tile: Tile | undefined; ; end = end ? 0 : 1) {
      tile = shuffle(rest, random).find((other) => fitsAt(line, other, end));
      if (!tile || places.length === 28) break;
      rest.splice(rest.indexOf(tile), 1);
      places.push(nextPlace(line, tile, end));
      lay(line, tile, end);
    }
    for (const [index, one] of places.entries()) {
      expect(one.x >= 26 && one.x + one.w <= 1894 && one.y >= 104 && one.y + one.h <= 802).toBe(true);
      for (const other of places.slice(0, index)) {
        const isApart =
          one.x >= other.x + other.w ||
          other.x >= one.x + one.w ||
          one.y >= other.y + other.h ||
          other.y >= one.y + one.h;
        expect(isApart, JSON.stringify([one, other])).toBe(true);
      }
    }
  }
});

/*
 * Checks where the highlight goes among rectangles and which of them a point hits. Both parts
 * build their rectangles with one helper and compare indexes, so the order of the items in a list
 * matters.
 */
import { describe, expect, it } from 'vitest';
import { hit, nav, type Rect } from './input.ts';

const at = (x: number, y: number, off = false): Rect => ({ x, y, w: 100, h: 50, off });

describe('the highlight', () => {
  // Two rows; the middle of the upper one is off, and one item stands by itself below.
  const items = [
    at(0, 0),
    at(150, 0, true),
    at(300, 0),
    at(0, 100),
    at(150, 100),
    at(300, 100),
    at(140, 400),
  ];

  it.each([
    ['skips an item that is off', 0, 'right', 2],
    ['takes the nearest of the next row', 0, 'down', 3],
    ['counts what lies aside for more than what lies ahead', 4, 'down', 6],
    ['keeps the earlier of two that are equally near', 4, 'up', 0],
    ['stays where nothing follows', 2, 'up', 2],
    ['stays on any other word', 0, 'ok', 0],
    ['begins with the first item', 99, 'left', 0],
  ])('%s', (_, current, direction, next) => expect(nav(items, current, direction)).toBe(next));
});

it('hits the first item under the point, its edges included, but none that is off', () => {
  const items = [at(0, 0, true), at(50, 0), at(100, 0)];
  expect(hit(items, { x: 10, y: 10 })).toBe(-1);
  // At x = 150 the point lies on the second item's right edge (50 + 100) and inside the third, so
  // the earlier one wins.
  expect(hit(items, { x: 150, y: 50 })).toBe(1);
  expect(hit(items, { x: 151, y: 50 })).toBe(2);
});

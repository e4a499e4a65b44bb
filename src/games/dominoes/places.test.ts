/*
 * Checks the geometry of a laid line in two ways. The first test feeds fixed arms to linePlaces
 * and compares exact rectangles, both for a line that fits one row and for one that has to turn.
 * The second lays random games tile by tile, asking nextPlace for each spot before the tile is
 * laid. The stage size is shared by the tests, so it is set back to 1920 by 1080 after each of
 * them.
 */
import { afterEach, expect, it } from 'vitest';
import { rng, shuffle } from '../base/chance.ts';
import { fit } from '../shared/family/stage.ts';
import { layout, TALL_STAGE } from './layout.ts';
import { linePlaces, nextPlace, type Place } from './places.ts';
import { deal, type End, emptyLine, fitsAt, type Laid, lay, type Tile } from './rules.ts';

/**
 * Unequal halves make every tile count as a full long side. The touching values don't match, which
 * linePlaces doesn't check.
 */
const flat = (count: number): Laid[] => Array.from({ length: count }, () => ({ near: 1, far: 2 }));
const box = ({ x, y, w, h, first, second }: Place) => [x, y, w, h, first, second];
afterEach(() => fit(1920, 1080));

it('lies in one row, as large as it can, until it has to turn at the edges of the cloth', () => {
  const short = linePlaces({ first: { a: 1, b: 1 }, arms: [flat(1), flat(3)] });
  // With room for one more at each end; the whole of it stands in the middle.
  expect(short.arms[1][2]!.w).toBe(216);
  // Left edge less one tile, plus right edge with one more: the sum is the stage's width only if
  // both margins are equal.
  expect(short.arms[0][0]!.x - 216 + short.arms[1][2]!.x + 2 * 216).toBe(1920);
  const { arms } = linePlaces({ first: { a: 1, b: 1 }, arms: [flat(10), flat(10)] });
  // The arms count 11 each with the spare tile and the double 0.5, so 22.5 tiles of 108 would need
  // 2430 units.
  const [left, right] = arms;
  // Seven lie in the row, the eighth stands at its end, and the ninth lies under it, on its way back.
  expect(box(right[6]!)).toEqual([987 + 6 * 108, 459, 108, 54, 1, 2]);
  expect(box(right[7]!)).toEqual([1743, 459, 54, 108, 1, 2]);
  // Going back swaps the values, as the near half is now on the right. Its right edge, 1689 + 108,
  // is that of the corner tile, 1743 + 54.
  expect(box(right[8]!)).toEqual([1689, 567, 108, 54, 2, 1]);
  expect(box(left[0]!)).toEqual([825, 459, 108, 54, 2, 1]);
  // So does the other arm: above the row is the turn's banner.
  expect(box(left[7]!)).toEqual([123, 459, 54, 108, 1, 2]);
  expect(box(left[8]!)).toEqual([123, 567, 108, 54, 1, 2]);
});

it.each([
  ['a wide', 1920, 1080],
  ['a tall', 1080, 1920],
])('never lays one tile over another, nor off the cloth, in %s window', (_, W, H) => {
  fit(W, H, TALL_STAGE);
  const { cloth } = layout();
  const random = rng(2);
  for (let game = 0; game < 60; game += 1) {
    const line = emptyLine();
    const rest: Tile[] = deal(2, random).boneyard.concat(deal(2, random).hands.flat());
    // One arm may be much longer than the other.
    const share = random();
    for (;;) {
      const one = random() < share ? 0 : 1;
      const fitting = (end: End) => shuffle(rest, random).find((other) => fitsAt(line, other, end));
      const end = fitting(one) ? one : one ? 0 : 1;
      const tile = fitting(end);
      if (!tile) break;
      rest.splice(rest.indexOf(tile), 1);
      // Asked before lay, so that it has the same tile size as the places it is compared with.
      const next = nextPlace(line, tile, end);
      const { first, arms } = linePlaces(line);
      const places = [...(first ? [first] : []), ...arms.flat()];
      for (const one of [next, ...places]) {
        const isIn =
          one.x >= cloth.x &&
          one.x + one.w <= cloth.x + cloth.w &&
          one.y >= cloth.y &&
          one.y + one.h <= cloth.y + cloth.h;
        expect(isIn, JSON.stringify(one)).toBe(true);
      }
      for (const other of places) {
        // Neighbours share an edge, and rounding may push them over each other by a hair.
        const near = 0.01;
        const isApart =
          next.x >= other.x + other.w - near ||
          other.x >= next.x + next.w - near ||
          next.y >= other.y + other.h - near ||
          other.y >= next.y + next.h - near;
        expect(isApart, JSON.stringify([next, other])).toBe(true);
      }
      lay(line, tile, end);
    }
  }
});

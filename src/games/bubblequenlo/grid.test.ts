/*
 * Checks what buildLevel makes and what happens to a marble from its shot to its landing. The
 * grids are written as strings, which gridOf turns into marbles, and land then changes such a grid
 * in place, so the tests look both at what it returns and at what is left. Angles, colours and the
 * seed are fixed, so the results come out the same each time.
 */
import { expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import {
  BOMB,
  emptyRow,
  type Grid,
  groupOf,
  land,
  marbles,
  pointOf,
  RAINBOW,
  restOf,
  STONE,
  trace,
} from './grid.ts';
import { anyColour, buildLevel } from './levels.ts';

it.each([
  [1, 14, 4, 0, 4, 24, 'Heart'],
  [3, 16, 4, 2, 6, 26, 'Flower'],
  [10, 23, 7, 9, 12, 33, 'House'],
  [15, 24, 7, 10, 12, 32, 'Sun'],
  [18, 24, 7, 10, 12, 31, 'TV'],
])('builds level %i the same each time', (number, rows, colours, stones, stars, shots, name) => {
  const level = buildLevel(number);
  expect(buildLevel(number)).toEqual(level);
  const all = [...marbles(level.grid)];
  const starred = all.filter(({ marble }) => marble.star);
  expect(level).toMatchObject({ rows, stars, shots, name });
  expect([level.colours.length, starred.length]).toEqual([colours, stars]);
  expect(all.filter(({ marble }) => marble.kind === STONE).length).toBeLessThanOrEqual(stones);
  expect(starred.every(({ marble }) => marble.kind >= 0)).toBe(true);
  // Every cell is filled. Odd rows are one shorter than the 13 of the others: level 1 has 13 · 14
  // − 7 = 175 marbles.
  expect(all).toHaveLength(13 * rows - Math.floor(rows / 2));
});

/** Rows of digits and dots; "x" is a stone, "*" a star on a marble of colour 9. */
function gridOf(...rows: string[]): Grid {
  return Array.from({ length: 12 }, (_, row) =>
    emptyRow(row).map((_, column) => {
      // Rows that are short or not given are empty from there on; the width comes from emptyRow,
      // not from the string.
      const sign = rows[row]?.[column] ?? '.';
      if (sign === '.') return null;
      return { kind: sign === 'x' ? STONE : sign === '*' ? 9 : Number(sign), star: sign === '*' };
    }),
  );
}
const count = (grid: Grid) => [...marbles(grid)].length;

it('pops three alike, nearest first, and drops what hung from them', () => {
  // The marble lands under two of colour 1, which touch two more above: five in all. The star and
  // the stone hung from these and fall.
  const grid = gridOf('0011222333444', '.11.........', '..*x.........');
  const { popped, dropped, count: counted } = land(grid, { row: 2, column: 1 }, 1, 0);
  expect([popped.length, counted]).toEqual([5, 5]);
  expect(popped[0]).toMatchObject({ row: 2, column: 1, delay: 0 });
  expect(dropped.map(({ marble }) => marble.kind)).toEqual([9, STONE]);
});

it.each([
  ['only two alike', '0', 0, 2],
  ['a stone', 'x', STONE, 2],
])('leaves a marble where it finds %s', (_, row, __, left) => {
  const grid = gridOf(row);
  expect(land(grid, { row: 0, column: 1 }, 0, 0).popped).toEqual([]);
  expect(count(grid)).toBe(left);
});

it('blasts stones and stars, and counts the bomb itself for nothing', () => {
  const grid = gridOf('xx*0011223344');
  const { popped, count: counted } = land(grid, { row: 1, column: 1 }, BOMB, 0);
  expect([popped.length, counted]).toEqual([5, 4]);
});

it('lets a rainbow take every colour of which it finds two, or become one of them', () => {
  // The rainbow touches a pair of 0 and a pair of 1, and all five go. In the second grid the
  // single 2 is too few, so it turns into a 2, and the 5 given is not used.
  const grid = gridOf('0011');
  const { popped, count: counted } = land(grid, { row: 1, column: 1 }, RAINBOW, 5);
  expect([popped.length, counted, count(grid)]).toEqual([5, 4, 0]);
  const alone = gridOf('x2');
  land(alone, { row: 1, column: 0 }, RAINBOW, 5);
  expect(alone[1]![0]).toEqual({ kind: 2, star: false });
});

it('bounces off the rails, and comes to rest beside what it touches', () => {
  const grid = gridOf('0000000000000');
  const { points, touches } = trace(grid, { x: 6.5, y: 9 }, 1, false);
  // The one bounce is at 12.5, half a marble short of the rail at 13.
  expect(points.slice(1, -1).map(({ x }) => x)).toEqual([12.5]);
  expect(touches?.row).toBe(0);
  const cell = restOf(grid, points.at(-1)!)!;
  expect(cell.row).toBe(1);
  expect(Math.abs(pointOf(cell).x - points.at(-1)!.x)).toBeLessThan(0.6);
  // A rocket goes on to the far end.
  expect(trace(grid, { x: 6.5, y: 9 }, 0, true).points.at(-1)!.y).toBe(0.5);
});

it('hands out colours that are still there, rather those in front', () => {
  const grid = gridOf('1111111111111', '', '', '', '', '2');
  const random = rng(2);
  // The 2 in front counts four times against thirteen of colour 1, so about 4/17 of 600, or 141,
  // are expected.
  const drawn = Array.from({ length: 600 }, () => anyColour(grid, 7, random));
  const twos = drawn.filter((kind) => kind === 2).length;
  expect(new Set(drawn)).toEqual(new Set([1, 2]));
  // Four of seventeen.
  expect(twos).toBeGreaterThan(100);
  expect(twos).toBeLessThan(185);
  // With no marble to go by, the colour given is handed back.
  expect(anyColour(gridOf(), 7, random)).toBe(7);
  expect(groupOf(grid, { row: 0, column: 0 }, ({ kind }) => kind === 1)).toHaveLength(13);
});

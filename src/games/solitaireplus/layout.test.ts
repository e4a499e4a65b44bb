/*
 * Checks the board's geometry with worked numbers and the remote's cursor with key presses. The
 * geometry tests build a Layout from a board size and hand it to the functions that space, print,
 * place and drop cards. The cursor tests share one fixed table and one resting cursor, and compare
 * just the fields that matter to each case.
 */
import { expect, it } from 'vitest';
import { type Cursor, DOCK, HEAD, kbMove, kbTarget } from './cursor.ts';
import { TARGETS } from './deals.ts';
import { cardPos, colOffsets, dropPlace, measure, printOf } from './layout.ts';
import { cards, position } from './position.ts';

it('fits the cards to the board', () => {
  expect(measure(1200, 700)).toMatchObject({
    cw: 140,
    ch: 196,
    gap: 27.5,
    x0: 27.5,
    topY: 13.75,
    tabY: 237.75,
  });
  expect(measure(1050, 700)).toMatchObject({ cw: 140, gap: 8.75, x0: 8.75, topY: 6, tabY: 230 });
  // By its size this board would get cards 13 px wide, but the lower limit of 34 holds even where
  // seven of them no longer fit side by side.
  expect(measure(100, 90).cw).toBe(34);
});

it('squeezes a long column into the board, as far as its cards can still be told apart', () => {
  const layout = measure(1050, 700);
  const { ch, H, tabY } = layout;
  expect(colOffsets(layout, cards('2♠? 3♥ 2♣'))).toEqual({ down: 0.11 * ch, up: 0.26 * ch });
  const long = position({ tab: ['2♠? 3♠? 4♠? K♥ Q♠ J♥ 10♠ 9♥ 8♠ 7♥'] });
  // Three closed and seven open cards need about 370 px where 268 are free. The closed steps
  // shrink to 72 % and the open ones share what is left, so the last card ends on the 6 px margin.
  expect(cardPos(layout, long, { kind: 'tab', index: 0 }, 9).y + ch).toBeCloseTo(H - 6);
  // A board that ends one card below tabY leaves a room of -6 px, so both steps stop at their
  // lower limits and the column runs over the edge.
  const crammed = colOffsets({ ...layout, H: tabY + ch }, long.tab[0]!);
  expect(crammed.down / ch).toBeCloseTo(0.45 * 0.11);
  expect(crammed.up / ch).toBeCloseTo(0.12);
});

it('prints covered cards smaller in a squeezed column, and all others at full size', () => {
  const layout = measure(1050, 700);
  const sizes = (column: string) => cards(column).map((_, index) => printOf(layout, cards(column), index));
  expect(sizes('K♥ Q♠ J♥')).toEqual([1, 1, 1]);
  const long = sizes('2♠? 3♠? 4♠? K♥ Q♠ J♥ 10♠ 9♥ 8♠ 7♥ 6♠ 5♥');
  expect(long.at(-1)).toBe(1);
  expect(Math.max(...long.slice(0, -1))).toBeLessThan(0.9);
});

it('lays a dropped run on the pile that it covers most, of those that take it', () => {
  const layout = measure(1200, 700);
  const game = position({ tab: ['5♠', '6♥', '4♥', '6♦'] });
  const { colX, tabY, cw, gap } = layout;
  // At this height the run begins 28 px below the foot of the top row, so an index can only mean a
  // column.
  const drop = (x: number, y = tabY) => dropPlace(layout, game, cards('5♠'), { x, y }, TARGETS)?.index;
  // The 4♥ of column 2 is covered most but refuses the 5♠. Of column 1 the run covers a strip of
  // 14.5 px, of column 3 nothing.
  expect(drop(colX[2]! - 0.3 * cw)).toBe(1);
  expect(drop(colX[2]! + 0.3 * cw)).toBe(3);
  expect(drop(colX[5]! + gap)).toBeUndefined();
});

const game = position({ waste: '9♥', tab: ['2♠? 8♥ 7♠ 6♥', '3♠?', '', 'K♥', 'K♠', '5♥', '9♣'] });
const HOME: Cursor = { row: 1, col: 0, depth: -1, btn: 2 };

it.each([
  ['up the open cards and out of the column', HOME, 'up up up', { row: 0, col: 0 }],
  [
    'down again from card to card, and to "New game"',
    { ...HOME, depth: 1 },
    'down down down',
    { row: 2, btn: 2 },
  ],
  ['from an empty column to the buttons', { ...HOME, col: 2 }, 'down', { row: 2, btn: 2 }],
  ['round the columns', HOME, 'left left', { row: 1, col: 5, depth: -1 }],
  ['from the waste to the stock', { ...HOME, row: 0, col: 4 }, 'right', { row: 0, col: 6 }],
  ['and back', { ...HOME, row: 0, col: 6 }, 'left', { row: 0, col: 4 }],
  ['from the sixth column to the waste', { ...HOME, col: 5 }, 'up', { row: 0, col: 4 }],
  ['from the foundations to the day', { ...HOME, row: 0, col: 2 }, 'up', { row: -1, btn: 1 }],
  ['from the tick to the stock', { ...HOME, row: -1, btn: 2 }, 'down', { row: 0, col: 6 }],
  ['round the dock', { ...HOME, row: 2, btn: DOCK.length - 1 }, 'right', { row: 2, btn: 0 }],
  ['round the header', { ...HOME, row: -1, btn: 0 }, 'left up', { row: -1, btn: HEAD.length - 1 }],
  ['from "Hint" to the sixth column', { ...HOME, row: 2, btn: 3 }, 'up', { row: 1, col: 5 }],
] as const)('leads the remote %s', (_, from, keys, to) => {
  const across = (key: string) => Number(key === 'right') - Number(key === 'left');
  const down = (key: string) => Number(key === 'down') - Number(key === 'up');
  const end = keys.split(' ').reduce<Cursor>((at, key) => kbMove(game, at, across(key), down(key)), from);
  expect(end).toMatchObject(to);
});

it('keeps the cursor on open cards when its column changes', () => {
  // The open cards of column 0 have the indexes 1 to 3, so depth 0 is raised to 1 and depth 9
  // lowered to 3.
  expect([0, 2, 9].map((depth) => kbTarget(game, { ...HOME, depth }).index)).toEqual([1, 2, 3]);
  expect(kbTarget(game, { ...HOME, col: 2, depth: 3 }).index).toBe(-1);
});

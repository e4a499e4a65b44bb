import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';
import { layOut, middleOf } from './layout.ts';

let page: GamePage;
afterEach(() => page.close());

// The red one, to the left, points at the blue one, which points down and out.
const BOARD = {
  R: 5,
  C: 6,
  arrows: [
    {
      cells: [
        [2, 1],
        [2, 2],
      ],
      dir: 1,
      color: 0,
    },
    {
      cells: [
        [1, 4],
        [2, 4],
        [3, 4],
      ],
      dir: 2,
      color: 3,
    },
  ],
};
const GAME = { level: 5, board: BOARD, gone: [false, false], lives: 3, mistakes: 0, hints: 0 };

const open = (game: object = GAME, level: unknown = 5) =>
  openGame('arrowescape', {
    stored: { 'arrowescape.level': level, 'arrowescape.game': { ...GAME, ...game } },
    random: rng(2),
  });
const shows = (...words: string[]) => {
  for (const one of words) expect(page.texts().join('\n')).toContain(one);
};
const saved = () => page.stored('arrowescape.game') as typeof GAME;
const tap = (row: number, column: number) => {
  const { x, y } = middleOf(layOut(1920, 1080, BOARD), row, column);
  page.tap(x, y);
};

it('costs a heart for each arrow that is blocked, and gives the same board again', async () => {
  page = await open();
  expect(page.messages).toEqual([{ ririrIrez: 'record', id: 'arrowescape', value: 4 }]);
  // While it bumps, it takes no second press; a held key sends nothing.
  page.press('Enter', 'Enter');
  page.run(1);
  page.down('Enter', true);
  expect(saved()).toMatchObject({ lives: 2, mistakes: 1 });
  for (const lives of [1, 0]) {
    tap(2, 2);
    expect(saved().lives).toBe(lives);
    page.run(0.7);
  }
  page.press('Enter');
  expect(saved().lives).toBe(0);
  page.runUntil('Try again');
  const lost = saved();
  page.run(0.6);
  page.press('Enter');
  expect(saved()).toEqual(GAME);
  page.close();
  page = await open(lost);
  shows('2 left');
  expect(saved()).toEqual(GAME);
});

it('is won when all have left, and deals a larger board for the next level', async () => {
  page = await open({ mistakes: 1, lives: 2 });
  // The hint leads to the one that can leave; after it the other one has the highlight.
  page.press('u', 'Enter');
  shows('1 left');
  page.press('Enter');
  expect(page.messages.at(-1)).toMatchObject({ value: 5 });
  page.press('Enter');
  page.runUntil('BOARD CLEARED!');
  shows('1 bump  ·  1 hint', 'Next level');
  expect(page.stored('arrowescape.level')).toBe(5);
  page.run(0.5);
  page.press('Enter');
  expect(page.stored('arrowescape.level')).toBe(6);
  page.runUntil('LEVEL 6');
  shows('10 × 7 grid');
});

it('goes from arrow to arrow and to the buttons', async () => {
  page = await open({ gone: [true, false] });
  // One press leaves the arrow, whichever of its cells has the highlight.
  page.press('ArrowDown', 'Enter');
  expect(saved()).toEqual(GAME);
  page.press('ArrowLeft', 'Enter');
  expect(saved()).toMatchObject({ hints: 1 });
  // It is on the arrow that can leave now; the other one lies to its left.
  page.press('ArrowLeft', 'Enter');
  expect(saved()).toMatchObject({ mistakes: 1 });
});

it.each([
  ['a cell off the board', { board: { ...BOARD, R: 3 } }],
  ['two arrows on a cell', { board: { ...BOARD, arrows: [BOARD.arrows[0], BOARD.arrows[0]] } }],
  ['a list that is too short', { gone: [false] }],
  ['no board', { board: 7 }],
  ['another level', { level: 4 }],
  ['nothing left on its board', { gone: [true, true] }],
])('deals a new board when what it kept has %s', async (_, game) => {
  page = await open(game);
  shows('Level 5');
  expect(saved().board).toMatchObject({ R: 7, C: 9 });
});

it('starts at the first level when the one it kept is none', async () => {
  page = await open({}, 2.5);
  shows('Level 1');
  expect(page.messages).toEqual([]);
});

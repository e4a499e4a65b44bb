/*
 * Plays whole levels through a page, with keys and pointer, and checks the texts on it, its
 * messages and what it stores. The answer from puzzleFor tells which cells to drag over, and
 * layOut turns them into points, so the tests follow changes of boards and layout. Time passes
 * only as far as a test runs the page, which lets it look at moments before and after a panel
 * takes keys.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { puzzleFor } from './board.ts';
import { layOut, middleOf } from './layout.ts';

/**
 * Each test sets it, and the hook below closes it, also when an expectation fails.
 */
let page: GamePage;
afterEach(() => page.close());

const open = (stored: Record<string, unknown> = {}) => openGame('colorlink', { stored });
const shows = (...words: string[]) => {
  for (const one of words) expect(page.texts().join('\n')).toContain(one);
};
/**
 * The points hold only for a page of this size showing a board of N × N. One frame is run after
 * each event.
 */
const pointer = (type: 'down' | 'move' | 'up', cell: number, N = 5) => {
  const { x, y } = middleOf(layOut(1920, 1080, N), cell);
  page.pointer(type, x, y);
  page.run(1 / 60);
};
/**
 * The first cell gets a down and a move. That move changes nothing, since the pipe's head is
 * already there.
 */
const drag = (cells: readonly number[]) => {
  pointer('down', cells[0]!);
  for (const cell of cells) pointer('move', cell);
  pointer('up', cells.at(-1)!);
};
const ARROWS = { u: 'ArrowUp', d: 'ArrowDown', l: 'ArrowLeft', r: 'ArrowRight' } as const;
/**
 * Any sign that is not one of the four ways, such as #, presses Enter.
 */
const keys = (ways: string) =>
  page.press(...[...ways].map((way) => ARROWS[way as keyof typeof ARROWS] ?? 'Enter'));

it('is solved with the remote and the pointer, and goes on to the next level', async () => {
  page = await open();
  // Red, from its dot in the corner: along the edge, once too far down a column, and to its twin.
  keys('#rrdu');
  // Two steps right leave three cells, and undo takes one back: 2 of 25 are 8%. Three more right
  // and one down make 6, or 24%.
  page.press('u');
  shows('8%', 'Arrows lay the pipe');
  keys('rrrd');
  shows('1/5', '24%');
  const { sol } = puzzleFor(1);
  // Four of five pipes are laid now, and the restart below must clear them all.
  for (const pipe of sol.slice(1, 4)) drag(pipe);
  // The last one straight to its end: the pointer is faster than the pipe.
  page.press('r');
  shows('0/5');
  for (const pipe of sol) drag(pipe);
  expect(page.messages).toEqual([{ ririrIrez: 'record', id: 'colorlink', value: 1 }]);
  page.run(0.8);
  // Too early: the panel is ready 1 s after the win, so this press must leave it standing. The one
  // after another 0.3 s goes on.
  page.press('Enter');
  shows('Perfect!', 'Solved with no hints', 'Next: 5 × 5');
  page.run(0.3);
  page.press('Enter');
  shows('Level 2');
  expect([page.stored('colorlink.level'), page.stored('colorlink.game')]).toEqual([2, null]);
});

it('waits as it was left, and helps for a star', async () => {
  const { sol } = puzzleFor(25);
  const game = { level: 25, paths: sol.map((pipe, colour) => (colour ? pipe : [])), hints: 1 };
  page = await open({ 'colorlink.level': 25, 'colorlink.game': game });
  // Opening level 25 reports the 24 levels before it.
  expect(page.messages[0]).toMatchObject({ value: 24 });
  shows('4/5', '80%');
  // A pipe in hand is kept only once it is let go.
  pointer('down', sol[1]![1]!);
  expect(page.stored('colorlink.game')).toEqual(game);
  pointer('up', sol[1]![1]!);
  // Grabbing a pipe at its second cell cuts it there, so two cells are left.
  expect(page.stored('colorlink.game')).toMatchObject({ paths: { 1: sol[1]!.slice(0, 2) } });
  // Off the right edge stand the buttons.
  keys('rrrrru#');
  // The OK that asked for help is still held.
  page.down('Enter', true);
  page.run(0.1);
  // The cut left 3 of 5 whole and one hint made it 4. Had the held key counted as well, it would
  // be 5.
  shows('◀ back to the board', '4/5');
  keys('#');
  page.run(1.2);
  // One hint came with the stored game and two were asked for here.
  shows('Level complete!', '3 hints used', 'Next: a bigger 6 × 6 board!');
  const left = page.stored('colorlink.game');
  page.close();
  page = await open({ 'colorlink.level': 25, 'colorlink.game': left });
  shows('Level complete!');
  page.press('Enter');
  shows('Level 26', '6 × 6');
});

// Each row damages one stored value, and the game must still open, without the damaged part.
it.each([
  ['colorlink.level', 0, 'Level 1'],
  ['colorlink.level', 'x', 'Level 1'],
  ['colorlink.game', { level: 1, paths: [[0, 99]] }, '0/5'],
  ['colorlink.game', { level: 1, paths: 3, hints: 'x' }, '0/5'],
  ['colorlink.game', { level: 2, paths: [[0, 1], [], [], [], []], hints: 0 }, '0%'],
])('starts with a damaged %s', async (key, value, words) => {
  page = await open({ [key]: value });
  shows(words);
});

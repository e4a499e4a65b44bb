/*
 * Plays whole games through the page, by keys and pointer, and judges them by the words shown, the
 * storage and the messages sent. `open` starts the page from a stored game that is one move from a
 * burst, and `saved` reads back what the page keeps. A move is stored only when its turn is over,
 * so the page's clock has to run on before the result is looked at.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';
import { cellPlace, layOut, onPage } from './layout.ts';

let page: GamePage;
afterEach(() => page.close());

type Saved = { cells: number[][]; tray: (number[] | null)[]; score: number; level: number } | null;
const saved = () => page.stored('riravazu.game') as Saved;
const many = (colour: number, count: number) => new Array<number>(count).fill(colour);
const cells = Array.from({ length: 24 }, (_, cell) => (cell === 10 ? many(0, 8) : []));
/**
 * The first stack brings two discs of colour 0 to the eight in cell 10. Ten burst for 10 points,
 * 30 becomes 40, and that is `goalOf(1)`, so level 2 begins; it also beats the best score of 35.
 */
const game = { cells, tray: [[1, 0, 0], null, [2]], score: 30, level: 1 };
const open = (stored: object = {}, touch = false) =>
  openGame('riravazu', {
    stored: { 'riravazu.best': 35, 'riravazu.game': game, ...stored },
    random: rng(4),
    touch,
  });
const words = () => page.texts().join('\n');

it('sets a stack down, bursts ten, passes the best score and goes up a level', async () => {
  page = await open();
  expect(page.messages).toMatchObject([{ id: 'riravazu', value: 35 }]);
  page.press('Enter');
  expect(words()).toContain('OK sets it down');
  // Refused over another stack; Down off the board puts it back.
  page.press('ArrowRight', 'Enter', 'ArrowDown', 'ArrowDown', 'ArrowDown');
  expect([words().includes('pick a stack'), saved()]).toEqual([true, game]);
  page.press('Enter', 'ArrowUp', 'ArrowUp', 'ArrowLeft', 'Enter');
  page.run(0.6);
  // Until the turn is over, the game is kept as it was before.
  expect(saved()).toEqual(game);
  // Pressed in the middle of the turn, this must lift nothing: the third slot still has its stack
  // afterwards.
  page.press('Enter');
  page.run(2);
  expect(saved()).toMatchObject({ score: 40, level: 2, tray: [null, null, [2]] });
  expect(page.stored('riravazu.best')).toBe(40);
  expect(page.messages.at(-1)).toMatchObject({ id: 'riravazu', value: 40 });
});

it('ends with a full board, keeps no game, and plays again', async () => {
  // The tops are the cell numbers modulo 8, and cells that touch are at most 6 apart, so no two
  // match. The gap at 9 has the tops 4, 2 and 7 around it; a 6 set down there joins nothing and
  // fills the board.
  const full = cells.map((_, cell) => (cell === 9 ? [] : [cell % 2 ? 3 : 4, cell]).map((one) => one % 8));
  page = await open({ 'riravazu.game': { ...game, cells: full, tray: [[6, 7, 6], null, null], level: 6 } });
  page.press('Enter', 'Enter');
  page.runUntil('Board full!', 12);
  expect(saved()).toBeNull();
  page.press('Enter');
  expect(words()).toContain('Board full!');
  page.run(1);
  page.press('Enter');
  expect(saved()).toMatchObject({ score: 0, level: 1 });
});

it('lifts and sets down one stack with one press, however long that is', async () => {
  page = await open();
  const stacks = () => saved()?.tray.filter(Boolean).length;
  const before = stacks();
  // One press and then two seconds of repeats, 40 times 0.05, which is time enough for a turn to
  // end.
  const hold = () => {
    page.press('Enter');
    for (let repeat = 0; repeat < 40; repeat += 1) {
      page.down('Enter', true);
      page.run(0.05);
    }
  };
  hold();
  expect(stacks()).toBe(before);
  hold();
  expect(stacks()).toBe(before! - 1);
});

it('begins a new game with a second press, and never with a key held down', async () => {
  page = await open();
  page.press('r');
  for (let repeat = 0; repeat < 20; repeat += 1) page.down('r', true);
  page.run(0.1);
  expect([words().includes('OK again = sure'), saved()?.score]).toEqual([true, 30]);
  // Whoever goes on playing has answered.
  page.press('ArrowRight', 'r');
  expect(saved()?.score).toBe(30);
  page.press('r');
  expect(saved()?.score).toBe(0);
});

it('takes a stack that is dragged onto a cell, also after the window has changed', async () => {
  page = await open({}, true);
  page.resize(1200, 1920);
  page.run(0.1);
  const layout = layOut(1200, 1920);
  const slot = layout.slots[2]!;
  const cell = onPage(layout, cellPlace(23));
  page.pointer('down', slot.x, slot.y);
  page.pointer('move', cell.x, cell.y);
  page.pointer('up', cell.x, cell.y);
  // The stack is still dropping when the layout changes under it.
  page.resize(1920, 1080);
  page.run(1);
  expect([saved()?.cells[23], saved()?.tray[2]]).toEqual([[2], null]);
});

// Each of these fails one check in `readGame`: 24 cells, colours 0 to 7, an empty cell, a level.
it.each([
  ['with too few cells', { ...game, cells: [[0]] }],
  ['with a colour that there is not', { ...game, tray: [[9], null, null] }],
  ['without room', { ...game, cells: cells.map(() => [1]) }],
  ['without a level', { cells, tray: game.tray, score: 3 }],
])('begins anew when it finds a game %s', async (_, stored) => {
  page = await open({ 'riravazu.game': stored });
  expect(saved()).toMatchObject({ score: 0, level: 1 });
});

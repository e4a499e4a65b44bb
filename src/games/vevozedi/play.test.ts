/*
 * Plays the mine game end to end through a driven page: keys and pointer go in, painted texts,
 * stored values and sent messages come out. Time passes only as a test runs it, so holds, ripples
 * and result screens are reached by running the page for long enough. The tests share one page
 * variable, which is closed after each of them.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { rng } from '../base/chance.ts';
import { layOut } from './layout.ts';
import { LEVELS } from './rules.ts';

let page: GamePage;
afterEach(() => page.close());

const open = (stored: Record<string, unknown> = {}) => openGame('vevozedi', { stored, random: rng(7) });
const shows = (words: string) => expect(page.texts().join('\n')).toContain(words);
const [EASY] = LEVELS;
const { cs, bx, by } = layOut(1920, 1080, EASY!);
/**
 * The middle of a tile: with 10 columns, tile 69 is column 9 of row 6, so its point is 9.5 and 6.5
 * tiles from the corner of the field.
 */
const pointAt = (tile: number) =>
  [bx + ((tile % EASY!.cols) + 0.5) * cs, by + (Math.floor(tile / EASY!.cols) + 0.5) * cs] as const;
const tap = (tile: number) => page.tap(...pointAt(tile));

it('opens with a short OK, and plants a flag while OK is still held', async () => {
  page = await open();
  shows('Easy');
  page.press('Enter');
  shows('💣 10');
  page.down('Enter');
  page.run(0.3);
  shows('💣 10');
  // Together 0.5 s, past the 0.45 s that a hold needs; at 0.3 s no flag may stand yet.
  page.run(0.2);
  shows('💣 9');
  page.up('Enter');
  page.run(0.1);
  shows('💣 9');
  // An arrow means that the hold was none; a second press that the release of the first was lost.
  page.down('Enter');
  page.press('ArrowLeft');
  page.run(0.6);
  shows('💣 9');
  // The clock starts with the first opened tile, and flags open none.
  expect(page.texts()).not.toContain('⏱ 0:01');
  page.down('Enter');
  page.run(0.1);
  page.down('Enter');
  page.up('Enter');
  page.run(1.5);
  shows('⏱ 0:01');
});

it('is lost to a mine and won without one, and keeps the best time', async () => {
  page = await open({ 'vevozedi.best': { easy: 300, hard: 'x' }, 'vevozedi.wins': 4 });
  page.press('Enter');
  // Every tile in turn: sooner or later one of them is a mine.
  for (let tile = 0; tile < 70; tile += 1) tap(tile);
  page.runUntil('Boom!');
  page.press('Enter');
  shows('Boom!');
  page.run(1);
  page.press('Enter');
  shows('💣 10');
  expect(page.messages.at(-1)).toEqual({ ririrIrez: 'record', id: 'vevozedi', value: 4 });
  // The hook closes just the page held last, so the first one must go before it is replaced.
  page.close();

  // With this chance the mines lie in the first row, and the last tile opens all others.
  page = await openGame('vevozedi', { stored: { 'vevozedi.best': { easy: 300 } }, random: () => 0.999 });
  page.press('Enter');
  tap(69);
  shows('💣 0');
  page.runUntil('🎉 New best time!');
  // The win comes with the first dig, at 0 s played; that beats 300 and is stored as 1, since 0
  // stands for no best time.
  expect([page.stored('vevozedi.best'), page.stored('vevozedi.wins')]).toEqual([
    { easy: 1, medium: 0, hard: 0 },
    1,
  ]);
  page.run(1);
  page.press('ArrowLeft');
  shows('⏱ best 0:01');
});

it('tells nothing of closed tiles when the window changes', async () => {
  page = await openGame('vevozedi', { random: () => 0.999 });
  page.press('Enter');
  // The only two tiles that touch two mines.
  for (const tile of [10, 19]) {
    // Flagged tiles stay shut when the tap on 69 opens the rest, so the field isn't won and a
    // painted 2 would betray them.
    page.pointer('down', ...pointAt(tile));
    page.run(0.5);
    page.pointer('up', ...pointAt(tile));
  }
  tap(69);
  page.run(1);
  page.resize(1366, 768);
  page.run(1);
  expect(page.texts()).toContain('3');
  expect(page.texts()).not.toContain('2');
});

it.each([
  ['nothing', {}, ['Easy', 'not cleared yet', '🏆 Wins: 0']],
  ['nonsense', { 'vevozedi.wins': 'x', 'vevozedi.best': 3, 'vevozedi.level': [] }, ['🏆 Wins: 0']],
  ['too much', { 'vevozedi.level': 7, 'vevozedi.best': { hard: 75 } }, ['⏱ best 1:15']],
])('opens with %s in its storage', async (_, stored, words) => {
  page = await open(stored);
  for (const word of words) shows(word);
});

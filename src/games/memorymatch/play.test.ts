/*
 * Tests the memory game in two ways: the rules by direct calls, and whole levels on an opened page
 * that takes taps and keys. A fixed chance makes the deal known, and running the page's time on
 * lets cards turn, wait and close between the checks. The page sits in one shared variable, which
 * the helpers use and the hook closes after a test.
 */
import { afterEach, expect, it } from 'vitest';
import { type GamePage, openGame } from '../../../test/gamepage.ts';
import { cardXY, layOut } from './layout.ts';
import { deal, LEVELS, nextCard, pairsOf, starsFor } from './rules.ts';

let page: GamePage | undefined;
afterEach(() => page?.close());

const shows = (words: string) => expect(page!.texts().join('\n')).toContain(words);
const layout = layOut(1920, 1080, LEVELS[0]!);
const tap = (card: number) => {
  const { x, y } = cardXY(layout, card);
  page!.tap(x, y);
};

// For 6 pairs 1.6 × 6 = 9.6 rounds to 10, the last count with three stars, and 2.3 × 6 = 13.8 to
// 14, the last with two.
it('gives stars by moves, and deals each picture twice', () => {
  expect(
    [10, 11, 14, 15]
      .map((moves) => starsFor(moves, 6))
      .concat([24, 25, 35, 36].map((moves) => starsFor(moves, 15))),
  ).toEqual([3, 2, 2, 1, 3, 2, 2, 1]);
  const cards = deal(4, Math.random);
  expect(new Set(cards).size).toBe(pairsOf(4));
  for (const face of cards) expect(cards.filter((other) => other === face)).toHaveLength(2);
});

it('moves to the nearest card that isn’t found', () => {
  const isFound = (card: number) => card === 1 || card === 4;
  const go = (from: number, key: string) => nextCard(4, from, key, isFound, 12);
  // From 0 down, card 8 costs 2 and beats card 5, which costs 1 + 1.6 = 2.6 for being one column
  // aside.
  expect([go(0, 'right'), go(0, 'down'), go(0, 'left'), go(11, 'up')]).toEqual([2, 8, 0, 7]);
});

it('keeps pairs open, turns others back, and ends with what was earned', async () => {
  // With this chance the cards lie as they were chosen: each pair is six apart.
  page = await openGame('memorymatch', { random: () => 0.999 });
  shows('Fewer moves = more stars');
  page.press('Enter');
  // Too early to count: dealing 12 cards takes 12 × 0.035 + 0.5 = 0.92 s, and flip ignores taps
  // until then.
  tap(0);
  shows('0 of 6 pairs');
  page.run(1.5);
  tap(0);
  tap(1);
  page.run(0.1);
  shows('Moves 1');
  // The next card closes the two at once.
  tap(2);
  tap(8);
  page.run(0.5);
  shows('1 of 6 pairs');
  shows('Moves 2');
  for (const card of [0, 1, 3, 4, 5]) {
    tap(card);
    tap(card + 6);
    page.run(0.4);
  }
  page.runUntil('Level 1 clear!');
  shows('7 moves  ·  best combo ×6  ·  🎉 new record');
  // 100, 150 and so on, in a row.
  shows('1350');
  expect([page.stored('memorymatch.level'), page.stored('memorymatch.stars')]).toEqual([1, [3, 0, 0, 0, 0]]);
  page.press('Enter');
  shows('Level 1 clear!');
  page.run(1);
  page.press('Enter');
  shows('4×4  ·  0 of 8 pairs');
});

it.each([
  ['nonsense', { 'memorymatch.level': 'x', 'memorymatch.stars': [3] }, 'match in a row for a combo'],
  ['too much', { 'memorymatch.level': 7, 'memorymatch.stars': [9, 3, 3, 3, 3] }, '5 of 5 levels done'],
])('opens with %s in its storage', async (_, stored, words) => {
  page = await openGame('memorymatch', { stored });
  shows(words);
});

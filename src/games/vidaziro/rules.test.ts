/*
 * Holds the word tables to their limits and plays the deck and the turn by script, without screen
 * or clock. Each deck gets a seeded generator, so a failing run can be repeated. The turn tests
 * pass one deck to every press, because taking, skipping and undoing all move entries between that
 * deck and the turn.
 */
import { expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import { entriesOf, newTurn, openDeck, SKILLS, skipWord, takeWord, undoPress } from './rules.ts';
import { CATS } from './words.ts';

it('has words of the right length, none of them twice', () => {
  const easy = CATS.flatMap((cat) => cat.easy);
  const more = CATS.flatMap((cat) => cat.more);
  expect(easy.filter((word) => !/^[a-z]{1,13}$/.test(word))).toEqual([]);
  expect(more.filter((words) => words.length > 34 || words.split(' ').length > 7)).toEqual([]);
  expect(new Set([...easy, ...more]).size).toBe(easy.length + more.length);
  const sizes = CATS.map((cat) => [cat.easy.length, cat.more.length]);
  expect(sizes).toEqual([
    [38, 24],
    [34, 30],
    [34, 24],
    [29, 24],
    [39, 23],
    [38, 24],
    [31, 23],
    [29, 18],
    [20, 30],
  ]);
});

it('deals every word once before any comes again', () => {
  // Category 9 has 20 easy words, so 40 draws are exactly two full deals: the second half must
  // hold the same words as the first, in whatever order.
  const deck = openDeck(9, 0, rng(5));
  const dealt = Array.from({ length: 40 }, () => deck.next().w);
  expect(new Set(dealt.slice(0, 20)).size).toBe(20);
  expect(dealt.slice(20).sort()).toEqual(dealt.slice(0, 20).sort());
  expect(entriesOf(0, 0)).toHaveLength(292);
});

// G: got it, s: skip, u: undo. After each press the points.
it.each([
  ['Beginner', 0, 'Gsssss', [1, 1, 1, 1, 1, 1]],
  ['Normal', 1, 'GGssssss', [1, 2, 2, 2, 2, 1, 0, 0]],
  ['Normal, taking a paid skip back', 1, 'GssssuGss', [1, 1, 1, 1, 0, 1, 2, 1, 0]],
  ['Hard', 2, 'sGsuu', [0, 1, 0, 1, 0]],
] as const)('counts points and skips at %s', (_, skill, presses, points) => {
  const deck = openDeck(0, skill, rng(1));
  const turn = newTurn(deck);
  const counted = [...presses].map((press) => {
    if (press === 'G') takeWord(turn, deck);
    else if (press === 's') skipWord(turn, deck, SKILLS[skill]!);
    else undoPress(turn, deck);
    return turn.turnScore;
  });
  expect(counted).toEqual(points);
});

it('gives the words back in their order when presses are taken back', () => {
  const deck = openDeck(0, 1, rng(2));
  const turn = newTurn(deck);
  const first = turn.word;
  takeWord(turn, deck);
  const second = turn.word;
  skipWord(turn, deck, SKILLS[1]!);
  expect([undoPress(turn, deck), turn.word]).toEqual([true, second]);
  expect([undoPress(turn, deck), turn.word, turn.skipsUsed]).toEqual([true, first, 0]);
  expect(undoPress(turn, deck)).toBe(false);
  // Both undos pushed the word on the screen back onto the deck, the second word last. It
  // therefore lies on top and has to come again here.
  takeWord(turn, deck);
  expect(turn.word).toBe(second);
});

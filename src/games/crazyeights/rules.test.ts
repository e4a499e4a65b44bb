/*
 * Checks the rules as plain functions, without a page or a canvas. Short words such as "10♥"
 * become cards through two helpers, and the results are compared with whole expected values.
 * Chance is either seeded or a fixed number, so a failure can be repeated.
 */
import { describe, expect, it } from 'vitest';
import { chanceOf } from '../base/chance.ts';
import type { Card, Suit } from '../shared/table/deck.ts';
import { chooseCard, effectOf, fits, newDeck, ranking, starterOf } from './rules.ts';

/** "10♥ 8♠" */
const cards = (words: string): Card[] =>
  words.split(' ').map((word) => {
    // "10♥" starts with 1, which is no key here, so parseInt reads the number and stops at the
    // suit.
    const rank = { A: 1, J: 11, Q: 12, K: 13 }[word.charAt(0)] ?? Number.parseInt(word, 10);
    return { rank, suit: '♥♦♣♠'.indexOf(word.slice(-1)) as Suit };
  });
const card = (word: string) => cards(word)[0]!;

it.each([
  ['5♥', '9♥', true],
  ['5♥', '5♠', true],
  ['5♥', '6♠', false],
  ['8♠', '6♥', true],
])('%s on %s: %s', (played, top, can) => expect(fits(card(played), card(top))).toBe(can));

it('asks for the suit that an 8 named, not for its own', () => {
  // Suit 2 is ♣: the 5♣ follows it, the 5♠ matches neither suit nor rank, and the 8♥ goes on
  // anything.
  const top = { rank: 8, suit: 2 } as const;
  expect(cards('5♣ 5♠ 8♥').map((card) => fits(card, top))).toEqual([true, false, true]);
});

describe('what a card does', () => {
  // Going backwards from seat 0 of four, a jack skips seat 3 and leads to 2. Between two players,
  // two places further is the same seat again.
  it.each([
    ['2♥', 4, 1, 0, { next: 2, draws: 1, way: 1 }],
    ['2♥', 2, 1, 0, { next: 0, draws: 1, way: 1 }],
    ['J♥', 4, -1, 0, { next: 2, skipped: 3, way: -1 }],
    ['J♥', 2, 1, 1, { next: 1, skipped: 0, way: 1 }],
    ['A♥', 4, 1, 2, { next: 1, way: -1 }],
    ['A♥', 2, 1, 1, { next: 1, way: -1 }],
    ['K♥', 3, -1, 0, { next: 2, way: -1 }],
  ] as const)('%s among %d players', (played, players, way, seat, effect) => {
    expect(effectOf(card(played), seat, players, way)).toEqual(effect);
  });
});

it('begins with a card that does nothing, and loses none on the way', () => {
  for (let deal = 0; deal < 50; deal += 1) {
    const { card, deck } = starterOf(newDeck(chanceOf(`deal ${deal}`)));
    expect([1, 2, 8, 11]).not.toContain(card!.rank);
    // Ranks stay below 20, so each card has its own number, and 52 different ones mean that none
    // was lost or doubled.
    expect(new Set([...deck, card!].map(({ rank, suit }) => 20 * suit + rank)).size).toBe(52);
  }
});

describe('the computer', () => {
  // With chance 0 the luck in each value is 0, so only the fixed parts decide.
  const choose = (hand: string, top: string, skill: number, nextHolds = 5, chance = 0) =>
    chooseCard({ hand: cards(hand), top: card(top), skill, nextHolds, canDraw: true }, () => chance);
  // In the strike at skill 2, A♠ is worth 4 * 1 + 30 = 34 against 4 * 4 = 16 for 9♥. With four
  // cards left next door it is only 4 + 6 = 10, and 9♥ wins.
  it.each([
    ['keeps its 8s while something else fits', '8♥ 3♠', '9♠', 1, 5, '3♠'],
    ['plays an 8 when nothing else fits', '8♥ 3♦', '9♠', 2, 5, '8♥'],
    ['follows the suit that it has most of', '9♥ 9♦ 4♦ 5♦', '9♠', 1, 5, '9♦'],
    ['at its best it strikes at a player who is nearly out', 'A♠ 9♥ 4♥ 5♥ 6♥', '9♠', 2, 3, 'A♠'],
    ['but not at one with more cards', 'A♠ 9♥ 4♥ 5♥ 6♥', '9♠', 2, 4, '9♥'],
  ])('%s', (_, hand, top, skill, nextHolds, expected) => {
    expect(choose(hand, top, skill, nextHolds)).toEqual(card(expected));
  });
  it('draws now and then as a beginner, though it needn’t', () => {
    // 0.2 lies below the 0.25 at which a beginner draws; 0.3 does not, and picks the only card.
    expect([choose('9♥', '9♠', 0, 5, 0.2), choose('9♥', '9♠', 0, 5, 0.3)]).toEqual([undefined, card('9♥')]);
  });
});

it('ranks by the cards left, and equal hands by their seats', () => {
  expect(ranking([cards('5♥ 6♥'), cards('5♥'), cards('5♥ 7♥'), []])).toEqual([3, 1, 0, 2]);
});

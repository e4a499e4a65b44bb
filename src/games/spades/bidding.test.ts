/*
 * Checks the estimate of a hand's tricks and the bid that follows from it, always for seat 0 at
 * the hard level, where no misjudgement is added. The first table pins the sum, its reasons and
 * the bid while nobody has bid; the second varies the partner's bid to test nil and the limit of
 * thirteen.
 */
import { expect, it } from 'vitest';
import { estimate, suggestBid } from './bidding.ts';
import type { Hand } from './rules.ts';
import { cards, writtenHand } from './written.ts';

const LOW = '5♠ 2♠ 9♥ 6♥ 4♥ 3♥ J♦ 8♦ 7♦ 2♦ 10♣ 5♣ 3♣';

// In the last row seven hearts make the ace worth 0.6, the lone king adds 0.2 and trumping
// diamonds 0.5: 1.3 in all.
it.each([
  ['A♠ 7♠ 4♠ 2♠ A♥ K♥ 5♥ Q♦ 9♦ 3♦ 8♣ 6♣ 3♣', 2.9, 'A♥, K♥, 4 spades', 3],
  ['K♠ Q♠ 9♠ 8♠ 6♠ A♥ 10♥ 4♥ K♦ 5♦ 2♦ 9♣ 7♣', 4.5, 'A♥, K♦, 5 spades', 5],
  ['A♠ K♠ 10♠ 8♠ 6♠ 3♠ A♥ Q♥ 9♥ 4♥ 7♦ 5♦ 2♦', 6.8, 'A♥, 6 spades, no clubs', 7],
  // A long suit is soon trumped, a lone king falls, a single spade can only trump once.
  ['A♥ K♥ Q♥ 9♥ 8♥ 7♥ 6♥ K♦ 5♠ 9♣ 8♣ 7♣ 6♣', 1.3, 'A♥, 1 spade', 1],
])('%s is good for %d tricks', (own, t, why, bid) => {
  const found = estimate(cards(own));
  expect(found.t).toBeCloseTo(t, 9);
  expect(found.why.join(', ')).toBe(why);
  const hand = writtenHand({ own, bids: [null, null, null, null] });
  expect(suggestBid(hand, 0, 'hard', Math.random)).toEqual({
    bid,
    why: `You hold about ${t.toFixed(1)} sure tricks (${why}).`,
  });
});

it.each([
  ['low cards are for nil', LOW, null, 0],
  ['also beside a good partner', LOW, 3, 0],
  ['but not beside a weak one', LOW, 2, 1],
  ['nor beside a nil, which must be covered', LOW, 0, 2],
  ['a high spade is too much', LOW.replace('5♠', 'J♠'), null, 1],
  ['so is a queen with only one low card below her', 'Q♣ 10♣ 3♣ 5♠ 2♠ 9♥ 6♥ 4♥ 3♥ J♦ 8♦ 7♦ 2♦', null, 1],
  ['together not more than thirteen', 'K♠ Q♠ 9♠ 8♠ 6♠ A♥ 10♥ 4♥ K♦ 5♦ 2♦ 9♣ 7♣', 10, 3],
])('bids: %s', (_, own, partner, bid) => {
  // Seat 2 is the partner of seat 0.
  const bids: Hand['bids'] = [null, null, partner, null];
  expect(suggestBid(writtenHand({ own, bids }), 0, 'hard', Math.random).bid).toBe(bid);
});

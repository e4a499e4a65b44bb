// How many tricks a hand is good for, and what to bid on it, in words that the viewer can follow.
import type { Random } from '../base/chance.ts';
import { type Card, SNAME, SUITS, type Suit, SYM } from './cards.ts';
import type { Hand } from './rules.ts';
import { type Difficulty, partnerOf, type Seat } from './seats.ts';

const [JACK, QUEEN, KING, ACE] = [11, 12, 13, 14] as const;
const SIDE_SUITS = ['h', 'd', 'c'] as const;

/** Each suit's cards, the highest first. */
const bySuit = (hand: readonly Card[]): Record<Suit, Card[]> =>
  Object.fromEntries(
    SUITS.map((suit) => [suit, hand.filter(({ s }) => s === suit).sort((a, b) => b.r - a.r)]),
  ) as Record<Suit, Card[]>;

export interface Estimate {
  /** Tricks that the hand should take. */
  t: number;
  why: string[];
}

/** What a spade is worth, beside so many others: alone, a high one may fall to a higher one. */
const SPADES: Readonly<Record<number, readonly [least: number, worth: number, alone: number]>> = {
  [ACE]: [1, 1, 1],
  [KING]: [2, 1, 0.6],
  [QUEEN]: [3, 0.9, 0.4],
  [JACK]: [4, 0.6, 0.2],
};
const LONG_SPADES = { above: 4, each: 0.9 };

function spadeValue(spades: readonly Card[]): number {
  const count = spades.length;
  const high = spades.reduce((sum, { r }) => {
    const [least, worth, alone] = SPADES[r] ?? [0, 0, 0];
    return sum + (count >= least ? worth : alone);
  }, 0);
  return high + LONG_SPADES.each * Math.max(0, count - LONG_SPADES.above);
}

export function estimate(hand: readonly Card[]): Estimate {
  const suits = bySuit(hand);
  const why: string[] = [];
  let t = 0;
  for (const suit of SIDE_SUITS) {
    const count = suits[suit].length;
    const has = (rank: number) => suits[suit].some(({ r }) => r === rank);
    if (has(ACE)) {
      t += count >= 7 ? 0.6 : 1;
      why.push(`A${SYM[suit]}`);
    }
    if (has(KING) && count <= 6) {
      t += count < 2 ? 0.2 : has(ACE) ? 0.9 : 0.7;
      if (count >= 2) why.push(`K${SYM[suit]}`);
    }
    if (has(QUEEN) && count >= 3 && count <= 5 && (has(ACE) || has(KING))) t += 0.4;
  }

  const count = suits.s.length;
  const worth = spadeValue(suits.s);
  t += worth;
  if (count) why.push(`${count} spade${count > 1 ? 's' : ''}`);

  // Small spades take tricks in suits that the hand hasn't got.
  let spare = Math.max(0, count - Math.round(worth));
  for (const suit of SIDE_SUITS) {
    if (spare < 1) break;
    if (!suits[suit].length) {
      t += 0.8 * Math.min(2, spare);
      spare -= 2;
      why.push(`no ${SNAME[suit]}`);
    } else if (suits[suit].length === 1) {
      t += 0.5;
      spare -= 1;
    }
  }
  return { t, why };
}

/** Whether the hand can hope to take no trick at all. */
function canNil(hand: readonly Card[]): boolean {
  const suits = bySuit(hand);
  if (suits.s.length > 3 || suits.s.some(({ r }) => r >= JACK)) return false;
  const isSafe = SIDE_SUITS.every((suit) => {
    const [highest] = suits[suit];
    if (!highest || highest.r < QUEEN) return true;
    return highest.r < ACE && suits[suit].filter(({ r }) => r <= 7).length >= 2;
  });
  return isSafe && estimate(hand).t < 2;
}

export interface Suggestion {
  bid: number;
  why: string;
}

const MOST = 13;
/** An easy player misjudges its hand by up to so many tricks. */
const MISJUDGED = 0.7;

export function suggestBid(h: Hand, p: Seat, diff: Difficulty, random: Random): Suggestion {
  const hand = h.hands[p];
  const partner = h.bids[partnerOf(p)];
  if (partner !== 0 && (partner === null || partner >= 3) && canNil(hand)) {
    return {
      bid: 0,
      why: 'Your cards are low with no high spades. Try nil: win no tricks for 100 points.',
    };
  }
  const { t, why } = estimate(hand);
  const misjudged = diff === 'easy' && p !== 0 ? MISJUDGED * (2 * random() - 1) : 0;
  let bid = Math.min(MOST, Math.max(1, Math.round(t + misjudged)));
  if (partner) bid = Math.max(1, Math.min(bid, MOST - partner));
  if (partner === 0) bid = Math.min(MOST, bid + 1);
  const reasons = why.length ? ` (${why.join(', ')})` : '';
  const cover = partner === 0 ? ' Your partner bid nil, so take one more to cover them.' : '';
  return { bid, why: `You hold about ${t.toFixed(1)} sure tricks${reasons}.${cover}` };
}

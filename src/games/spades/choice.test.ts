/*
 * Tests the choice of cards in two ways. A table of written situations asks seat 0 for a card and
 * compares both the card and the reason given for it. After that, whole hands are dealt, bid and
 * played between two strengths, and the stronger side must come out ahead in points over many
 * deals. Those hands run through the real rules, so they also catch a choice that isn't legal.
 */
import { expect, it } from 'vitest';
import { type Random, rng } from '../base/chance.ts';
import { suggestBid } from './bidding.ts';
import { RN, SYM } from './cards.ts';
import { choose } from './choice.ts';
import { bid, deal, isPlayedOut, legal, playCard, scoreTeam, takeTrick } from './rules.ts';
import { type Difficulty, type Match, type Seat, teamOf } from './seats.ts';
import { type Written, writtenHand } from './written.ts';

/**
 * Bids and tricks are listed by seat. Seat 0 is the one asked, seat 2 its partner, and seats 1 and
 * 3 are the opponents.
 */
const NIL: Written['bids'] = [0, 3, 3, 3];
const PARTNER_NIL: Written['bids'] = [3, 3, 0, 3];
const LEFT_NIL: Written['bids'] = [3, 0, 3, 3];
const RIGHT_NIL: Written['bids'] = [3, 3, 3, 0];
/**
 * Seats 0 and 2 have six tricks together, as many as their bids of 3 + 3 in LEFT_NIL ask for, so
 * nothing is missing any more.
 */
const MADE: Written['tricks'] = [3, 0, 3, 0];

const HIGH = 'highest left in that suit. Cash it.';
const COVER = 'Cover your nil partner: win this trick for them.';
const SAFE = 'Your partner is winning this trick. Play low.';
const DUCK = 'Your team already made its bid. Duck this trick to avoid bags.';
const HOPELESS = "You can't win this trick, so throw your lowest card.";

/** One situation a line: what is held, what lies there, and what is played for which reason. */
const CASES: readonly (readonly [why: string, play: string, at: Written])[] = [
  ['This is the only card you can play.', '4♥', { own: '4♥ K♠', trick: '9♥' }],

  ['You bid nil, so lead your lowest card.', '3♣', { own: '3♣ 4♥ 2♠', bids: NIL }],
  [
    'You bid nil: get rid of your highest card that still loses this trick.',
    '9♥',
    { own: 'K♥ 9♥ 3♥', trick: 'Q♥', bids: NIL },
  ],
  [
    'You bid nil: get rid of your highest card that still loses this trick.',
    '2♠',
    { own: 'A♦ 4♠ 2♠', trick: '5♥ 3♠', bids: NIL },
  ],
  ['You must win this one. Use your highest card.', 'K♥', { own: 'K♥ 9♥', trick: '2♥ 3♥ 4♥', bids: NIL }],
  ['Play low and hope someone plays higher.', '9♥', { own: 'K♥ 9♥', trick: '2♥', bids: NIL }],

  [
    'Your partner bid nil. Lead a sure winner so they can play under it.',
    'A♥',
    { own: 'A♣ A♥ 3♥ A♠', bids: PARTNER_NIL },
  ],
  [
    'Your partner bid nil. Lead a sure winner so they can play under it.',
    'A♠',
    { own: 'A♠ 5♥ 3♠', bids: PARTNER_NIL },
  ],
  ['Lead high to help your nil partner.', 'K♥', { own: 'K♥ 9♦ Q♠', bids: PARTNER_NIL }],
  ['An opponent bid nil. Lead low to make them win a trick.', '3♦', { own: 'A♥ 4♥ 3♦ 2♠', bids: LEFT_NIL }],
  [`Your ace of hearts is the ${HIGH}`, 'A♥', { own: 'A♦ A♥ K♥ 2♣' }],
  [`Your king of hearts is the ${HIGH}`, 'K♥', { own: 'K♥ 5♦ A♠', played: 'A♥' }],
  ['Lead your top spade to pull out their spades.', 'A♠', { own: 'A♠ 5♠ 3♠ 7♥' }],
  ['Lead low from your longest suit and save your winners.', '7♥', { own: 'A♠ 5♠ 7♥ 9♥ 3♦' }],
  ['Your team already has its bid. Lead low to avoid bags.', '8♦', { own: 'A♥ Q♥ 9♦ 8♦ 2♣', tricks: MADE }],

  ['Their nil bidder is winning. Stay under them.', '9♥', { own: 'K♥ 9♥ 4♥', trick: '10♥', bids: RIGHT_NIL }],
  [COVER, 'K♥', { own: 'K♥ 9♥ 4♥', trick: '7♥', bids: PARTNER_NIL }],
  [COVER, '10♥', { own: 'K♥ 10♥ 4♥', trick: '5♥ 9♥ 3♥', bids: PARTNER_NIL }],
  [
    'Your nil partner is safe on this trick. Play low.',
    '4♥',
    { own: 'K♥ 4♥', trick: '9♥ 5♥ 3♥', bids: PARTNER_NIL },
  ],
  [SAFE, '4♥', { own: 'K♥ 4♥', trick: '5♥ 9♥ 3♥' }],
  [SAFE, '4♥', { own: 'K♥ 4♥', trick: 'A♥ 3♥' }],
  [SAFE, '3♣', { own: '9♦ 8♦ 3♣ A♠', trick: 'A♥ 3♥' }],
  [DUCK, '9♥', { own: 'K♥ 9♥ 4♥', trick: '10♥', tricks: MADE }],
  [DUCK, 'K♦', { own: 'K♦ 4♣ 2♠', trick: '10♥', tricks: MADE }],
  ['You have to win this one. Use your smallest card.', 'Q♥', { own: 'K♥ Q♥', trick: '10♥', tricks: MADE }],
  // An opponent's nil is worth more than a bag.
  [
    'You play last: win with the smallest card that is enough.',
    'Q♥',
    { own: 'K♥ Q♥ 2♥', trick: '4♥ 3♥ 10♥', bids: LEFT_NIL, tricks: MADE },
  ],
  [
    'You play last: win with the smallest card that is enough.',
    '10♥',
    { own: 'A♥ 10♥ 4♥', trick: '5♥ 3♥ 9♥' },
  ],
  [
    'Your card is the highest one left in this suit. Take the trick.',
    'Q♥',
    { own: 'A♥ K♥ Q♥ 4♥', trick: '9♥' },
  ],
  ['You play second: keep your high cards and play low.', '4♥', { own: 'K♥ 4♥', trick: '9♥' }],
  ['Third to play: go high to beat the last player.', 'K♥', { own: 'K♥ J♥ 4♥', trick: '9♥ 3♥' }],
  ['You have no hearts. Trump it with a small spade.', '3♠', { own: '3♠ 8♠ A♣', trick: '9♥' }],
  [HOPELESS, '4♥', { own: '9♥ 4♥', trick: 'K♥' }],
  [HOPELESS, '3♣', { own: '9♦ 2♦ 3♣', trick: 'K♥' }],
];

it.each(CASES)('%s %s', (why, play, at) => {
  // At the hard level the share of careless moves is 0, and 0 < 0 is false, so even a random
  // number of 0 leaves the decision to the rules.
  const { c, why: reason } = choose(writtenHand(at), 0, 'hard', () => 0);
  // The reason shows which rule has answered, so the right card from the wrong rule fails too.
  expect([reason, `${RN(c.r)}${SYM[c.s]}`]).toEqual([why, play]);
});

/** Points that the first team wins more than the other in a hand between two strengths. */
function playHand(strengths: readonly [Difficulty, Difficulty], dealer: Seat, random: Random): number {
  const h = deal(dealer, random);
  // Partners share a team and therefore a strength.
  const strengthOf = (p: Seat) => strengths[teamOf(p)];
  // An easy player in seat 0 bids without misjudging, since suggestBid spares that seat; only its
  // play is weaker.
  while (h.phase === 'bid') bid(h, suggestBid(h, h.turn, strengthOf(h.turn), random).bid);
  while (!isPlayedOut(h)) {
    const { c } = choose(h, h.turn, strengthOf(h.turn), random);
    // This compares objects, not ids: choose must return the very card that the hand holds, not a
    // copy of it.
    if (!legal(h, h.turn).includes(c)) throw new Error(`${c.id} was played against the rules`);
    playCard(h, c);
    // The fourth card doesn't clear the table by itself; the trick has to be taken before the next
    // choice, which would otherwise see four cards lying there.
    if (h.trick.length === 4) takeTrick(h);
  }
  expect(h.tricks.reduce((sum, count) => sum + count)).toBe(13);
  // Only these two fields are filled in, and new for every hand, so no bags carry over from one
  // hand to the next.
  const m = { bags: [0, 0], special: false } as unknown as Match;
  return scoreTeam(m, h, 0).pts - scoreTeam(m, h, 1).pts;
}

it.each([
  ['hard', 'normal'],
  ['normal', 'easy'],
] as const)('%s wins against %s', (stronger, weaker) => {
  // The fixed seed repeats the same deals in every run, so the result doesn't change by chance.
  const random = rng(24);
  let ahead = 0;
  for (let hand = 0; hand < 3000; hand += 1) {
    // Over 3000 hands each seat deals 750 times.
    const dealer = (hand % 4) as Seat;
    // Each deal twice, with the strengths in each other's seats.
    const seed = Math.floor(2 ** 32 * random());
    // Both results are seen from the first team, where the weaker side sits the second time, hence
    // the minus: +40 and then -30 make 70 for the stronger side. Each call needs its own generator
    // from the same seed, or the cards would differ and good hands would no longer even out.
    ahead +=
      playHand([stronger, weaker], dealer, rng(seed)) - playHand([weaker, stronger], dealer, rng(seed));
  }
  expect(ahead).toBeGreaterThan(0);
});

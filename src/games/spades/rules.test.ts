/*
 * Checks the rules of play and scoring on small hands written as text, mostly in tables of cases
 * that share one assertion. The hands go through writtenHand, and cards are compared by their ids,
 * a suit letter followed by a rank. Scoring is tested for team 0, seats 0 and 2, with the expected
 * points, bags carried on and lines of text side by side. No state passes from one case to the
 * next.
 */
import { expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import { deal, type Hand, legal, scoreTeam, winnerOf, winning } from './rules.ts';
import type { Match } from './seats.ts';
import { writtenHand } from './written.ts';

const names = (found: { id: string }[]) => found.map(({ id }) => id).join(' ');

// Dealer 3 is followed by seat 0, which shows that the seats wrap round. The set of ids proves
// that no card is dealt twice.
it('deals thirteen cards to each, the first bidder after the dealer', () => {
  const { hands, turn, leader } = deal(3, rng(1));
  expect(hands.map(({ length }) => length)).toEqual([13, 13, 13, 13]);
  expect(new Set(hands.flat().map(({ id }) => id)).size).toBe(52);
  expect([turn, leader]).toEqual([0, 0]);
});

it.each([
  ['no spade is led before one was played', { own: '9♠ 5♥ 2♦', broken: false }, 'h5 d2'],
  ['unless there is nothing else', { own: '9♠ 4♠', broken: false }, 's4 s9'],
  ['then any card is led', { own: '9♠ 5♥' }, 's9 h5'],
  ['the suit is followed', { own: '9♠ 5♥ 2♥', trick: 'K♥ 3♠', broken: false }, 'h2 h5'],
  ['who has none of it plays anything', { own: '9♠ 2♦', trick: 'K♥', broken: false }, 's9 d2'],
])('%s', (_, written, allowed) => {
  expect(names(legal(writtenHand(written), 0))).toBe(allowed);
});

it.each([
  ['5♥ A♦ 9♥', 'h9'],
  ['5♥ 2♠ A♥', 's2'],
  ['5♥ 2♠ 3♠', 's3'],
])('%s is taken by %s', (trick, winner) => {
  expect(winning(writtenHand({ own: '', trick }).trick).card.id).toBe(winner);
});

/**
 * scoreTeam reads only bags and special from the match, so the cast stands in for the rest. A rule
 * that reads more of it needs more fields here.
 */
const score = (bids: Hand['bids'], tricks: Hand['tricks'], bags = 0) => {
  const m = { bags: [bags, 0], special: false } as unknown as Match;
  const { pts, newBags, lines, made, set, nilMade } = scoreTeam(m, writtenHand({ own: '', bids, tricks }), 0);
  return { pts, newBags, lines, flags: [made, set, nilMade] };
};

// Bids and tricks are in seat order. In the tenth bag's case 8 + 5 = 13 bags cost 100 and leave 3:
// 50 + 5 − 100 = −45. In the last, 9 + 12 = 21 bags cost 200 and leave 1.
it.each([
  [
    'a bid made',
    [3, 1, 2, 1],
    [4, 4, 3, 2],
    0,
    52,
    2,
    ['Made bid 5 with 7: +50, 2 bags +2'],
    [true, false, 0],
  ],
  [
    'a bid missed brings no bags',
    [3, 1, 4, 1],
    [4, 5, 2, 2],
    8,
    -70,
    8,
    ['Missed bid 7 (took 6): −70'],
    [false, true, 0],
  ],
  [
    "a nil bidder's tricks are bags and don't help",
    [4, 1, 0, 1],
    [4, 4, 2, 3],
    0,
    -60,
    2,
    ['Made bid 4 with 4: +40', "Riduvu's nil broken: −100"],
    [true, false, 0],
  ],
  [
    'two nils are two bets',
    [0, 6, 0, 4],
    [0, 6, 1, 6],
    0,
    0,
    1,
    ["You's nil made: +100", "Riduvu's nil broken: −100"],
    [false, false, 1],
  ],
  [
    'the tenth bag costs',
    [3, 1, 2, 1],
    [6, 2, 4, 1],
    8,
    -45,
    3,
    ['Made bid 5 with 10: +50, 5 bags +5', '10 bags reached: −100'],
    [true, false, 0],
  ],
  [
    'so does the twentieth',
    [1, 0, 0, 0],
    [1, 0, 12, 0],
    9,
    -290,
    1,
    ['Made bid 1 with 1: +10', "Riduvu's nil broken: −100", '10 bags reached: −200'],
    [true, false, 0],
  ],
] as const)('scores: %s', (_, bids, tricks, bags, pts, newBags, lines, flags) => {
  expect(score([...bids], [...tricks], bags)).toEqual({ pts, newBags, lines, flags });
});

// A tie at or above the target goes on. With both teams below −200, team 0 wins, because the other
// team's score is looked at first.
it.each([
  [[499, 480], undefined],
  [[510, 500], 0],
  [[500, 520], 1],
  [[510, 510], undefined],
  [[-200, 100], 1],
  [[520, -210], 0],
  [[-210, -230], 0],
] as const)('%j ends a match to 500 for team %s', ([us, them], winner) => {
  expect(winnerOf({ scores: [us, them], target: 500 })).toBe(winner);
});

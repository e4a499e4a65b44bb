/*
 * Tests the rules of a round on small hands, then lets the computer play whole rounds against
 * itself. The small cases spell their tiles as digit pairs and check dealing, leading, laying and
 * scoring apart from each other. The long one runs the order that a round needs: deal, find the
 * leader, choose, lay, and draw or pass when nothing fits. The random source starts from a fixed
 * number in each test.
 */
import { expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import {
  deal,
  type End,
  emptyLine,
  endValue,
  fits,
  fitsAt,
  lay,
  leaderOf,
  outcomeOf,
  sortHand,
  type Tile,
} from './rules.ts';
import { chooseMove } from './tv.ts';

/**
 * '56 46' becomes { a: 5, b: 6 } and { a: 4, b: 6 }. The smaller digit must come first, since a
 * tile's a is never more than its b.
 */
const tiles = (words: string): Tile[] =>
  words.split(' ').map((word) => ({ a: Number(word[0]), b: Number(word[1]) }));

it.each([
  [2, 7, 14],
  [3, 5, 13],
  [4, 5, 8],
])('deals to %i players', (players, each, left) => {
  const { hands, boneyard } = deal(players, rng(players));
  expect([hands.map(({ length }) => length), boneyard.length]).toEqual([Array(players).fill(each), left]);
  // Tiles are objects, which a Set would tell apart even with equal values, so they are compared
  // as text. A size of 28 proves that no tile was lost or dealt twice.
  expect(new Set([...hands.flat(), ...boneyard].map(({ a, b }) => `${a}${b}`)).size).toBe(28);
});

it('lets the highest double lead, or the heaviest tile', () => {
  expect(leaderOf([tiles('56 46'), tiles('11 03')])).toBe(1);
  // Without doubles, 36 and 45 tie at 9 dots, and the earlier seat leads.
  expect(leaderOf([tiles('12'), tiles('36 01'), tiles('45')])).toBe(1);
});

it('opens the line with a value at each end', () => {
  const line = emptyLine();
  const [first, right, left] = tiles('25 55 12') as [Tile, Tile, Tile];
  lay(line, first, 1);
  expect([endValue(line, 0), endValue(line, 1)]).toEqual([2, 5]);
  lay(line, right, 1);
  lay(line, left, 0);
  // 12 matched the left 2 with its b, so its 1 is open now; the double 55 left the right end at 5.
  expect([endValue(line, 0), endValue(line, 1), fits(line, tiles('24')[0]!)]).toEqual([1, 5, false]);
});

it.each([
  ['goes out', ['00', '56 12', '01'], 0, { winner: 0, points: 15 }],
  ['is the lightest when nobody can move', ['12', '56', '66'], undefined, { winner: 0, points: 23 }],
  ['ties for the lightest hand', ['12', '03', '66'], undefined, { points: 0 }],
])('scores when somebody %s', (_, hands, out, expected) => {
  const { totals, ...outcome } = outcomeOf(hands.map(tiles), out);
  expect(outcome).toEqual(expected);
  expect(totals).toHaveLength(3);
});

it('leaves an end to which somebody had no answer, at its hardest', () => {
  const line = emptyLine();
  lay(line, tiles('34')[0]!, 0);
  const hand = tiles('36 45');
  // The ends are 3 and 4. Either move is worth 9 dots plus 3 for the other tile still fitting, and
  // a tie keeps the first. A known lack of 5 lifts 45 to 18 against 12.
  expect(chooseMove(2, line, hand, [new Set()], rng(1))?.tile).toBe(hand[0]);
  expect(chooseMove(2, line, hand, [new Set([5])], rng(1))?.tile).toBe(hand[1]);
});

/** The seat that wins a round between two strengths. */
function playRound(skills: readonly number[], random: () => number): number | undefined {
  const { hands, boneyard } = deal(2, random);
  const line = emptyLine();
  const lacks = [new Set<number>(), new Set<number>()];
  for (let seat = leaderOf(hands), passes = 0; passes < 2; seat = 1 - seat) {
    const hand = hands[seat]!;
    let move = chooseMove(skills[seat]!, line, hand, [lacks[1 - seat]!], random);
    while (!move && boneyard.length) {
      // Both ends are noted before the draw. The line can't be empty here, because any tile would
      // have fitted, so endValue has a first tile to read.
      for (const end of [0, 1] as End[]) lacks[seat]!.add(endValue(line, end));
      hand.push(boneyard.pop()!);
      sortHand(hand);
      move = chooseMove(skills[seat]!, line, hand, [lacks[1 - seat]!], random);
    }
    // Only passes in a row count: two of them mean that neither seat can move, and the loop ends.
    passes = move ? 0 : passes + 1;
    if (!move) continue;
    expect(fitsAt(line, move.tile, move.end)).toBe(true);
    lay(line, move.tile, move.end);
    // Found by identity, so chooseMove has to return the very object from the hand.
    hand.splice(hand.indexOf(move.tile), 1);
    if (!hand.length) return seat;
  }
  return outcomeOf(hands).winner;
}

it('plays better the stronger it is called', () => {
  const random = rng(11);
  const wins = (strong: number, weak: number) => {
    let won = 0;
    for (let game = 0; game < 3000; game += 1) {
      const seat = game % 2;
      const winner = playRound(seat ? [weak, strong] : [strong, weak], random);
      // A net count: a loss takes one off and a tied round changes nothing. The stronger side
      // switches seats each game, so that no seat favours it.
      if (winner !== undefined) won += winner === seat ? 1 : -1;
    }
    return won;
  };
  for (const [strong, weak] of [
    [1, 0],
    [2, 1],
  ] as const)
    expect(wins(strong, weak)).toBeGreaterThan(100);
});

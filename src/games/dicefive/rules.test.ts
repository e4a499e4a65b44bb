/*
 * Checks the scoring of single throws, the bonus at its limit and the choices of the computer
 * player, first on fixed dice and then over whole games. `playAlone` joins the two modules as a
 * real turn does: throw, choose what to keep, throw the rest, fill one box. Seeded generators make
 * every run repeat the same throws.
 */
import { expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import { BOXES, bonusOf, emptyCard, openBoxes, scoresOf, totalOf } from './rules.ts';
import { ALL_DICE, bestBox, keepAlike, tvBox, tvHolds } from './tv.ts';

const boxOf = (name: string) => BOXES.findIndex((box) => box.name === name);

it.each([
  [[3, 3, 3, 3, 3], { Threes: 15, 'Four of a kind': 15, 'Full house': 0, 'Five of a kind': 50, Chance: 15 }],
  [[2, 2, 3, 3, 3], { 'Full house': 25, 'Three of a kind': 13, 'Four of a kind': 0 }],
  [[1, 2, 3, 4, 6], { 'Small straight': 30, 'Large straight': 0, Fives: 0 }],
  [[1, 3, 4, 5, 6], { 'Small straight': 30, 'Large straight': 0 }],
  [[6, 2, 4, 3, 5], { 'Small straight': 30, 'Large straight': 40 }],
  [[1, 2, 4, 5, 6], { 'Small straight': 0, Chance: 18 }],
])('scores %j', (dice, expected) => {
  const scores = scoresOf(dice);
  for (const [name, score] of Object.entries(expected))
    expect([name, scores[boxOf(name)]]).toEqual([name, score]);
});

it('gives the bonus from 63 on', () => {
  const card = emptyCard();
  // Three of each number make 3 + 6 + 9 + 12 + 15 + 18 = 63, just enough, so the total is 63 + 35
  // = 98. One point less leaves 62 and no bonus.
  card.splice(0, 6, 3, 6, 9, 12, 15, 18);
  expect([bonusOf(card), totalOf(card)]).toEqual([35, 98]);
  card[0] = 2;
  expect([bonusOf(card), totalOf(card)]).toEqual([0, 62]);
});

it('chooses boxes and dice as its strength says', () => {
  const card = emptyCard();
  // A small straight gives 30 against a usual 17, so it is worth 13; Ones give 2 against 2.1.
  expect(bestBox(card, [1, 1, 2, 3, 4])).toBe(boxOf('Small straight'));
  expect(tvHolds(2, card, [6, 6, 6, 6, 6], 2, rng(1))).toBe(ALL_DICE);
  // The pairs are equally large, so the fives win; they lie at places 2 and 3, which are bits 2
  // and 3.
  expect([keepAlike([2, 2, 5, 5, 1]), keepAlike([1, 2, 3, 4, 6])]).toEqual([0b01100, 0]);
  const last = emptyCard().fill(0);
  last[boxOf('Five of a kind')] = last[boxOf('Large straight')] = null;
  // Both open boxes would get 0, and among equals the earlier one stays.
  expect(tvBox(0, last, [1, 1, 2, 2, 3], rng(1))).toBe(boxOf('Large straight'));
});

/** A whole game of one player. */
function playAlone(skill: number, random: () => number): number {
  const card = emptyCard();
  while (openBoxes(card).length) {
    const dice = [0, 0, 0, 0, 0];
    let keep = 0;
    for (let left = 2; left >= 0 && keep !== ALL_DICE; left -= 1) {
      // `keep` starts at 0, so the first pass throws all five dice.
      for (const die of dice.keys()) if (!(keep & (1 << die))) dice[die] = 1 + Math.floor(6 * random());
      keep = tvHolds(skill, card, dice, left, random);
    }
    const box = tvBox(skill, card, dice, random);
    card[box] = scoresOf(dice)[box]!;
  }
  return totalOf(card);
}

it('plays better the stronger it is called', () => {
  // All games draw from this one generator in turn, so another number of games or another order
  // changes every mean after it.
  const random = rng(7);
  const mean = (skill: number, games: number) =>
    Array.from({ length: games }, () => playAlone(skill, random)).reduce((a, b) => a + b) / games;
  const [beginner, normal, hard] = [mean(0, 200), mean(1, 60), mean(2, 30)];
  expect(normal).toBeGreaterThan(beginner + 20);
  expect(hard).toBeGreaterThan(normal);
});

// How the computer plays a turn, and the hints that beginners get from the same valuation.
import type { Random } from '../base/chance.ts';
import { type Card, DICE, ENOUGH, openBoxes, scoresOf, UPPER, upperOf } from './rules.ts';

/** What each box usually brings. */
const USUAL = [2.1, 5.2, 8.4, 11.6, 14.6, 17.6, 15, 7, 14, 17, 11, 7, 22] as const;
const TAKEN = -1e9;

/** Which dice to keep, one bit for each. */
export const ALL_DICE = 2 ** DICE - 1;

/** How good a box is for this score, against what it usually brings. */
function worthOf(card: Card, upper: number, box: number, score: number): number {
  if (card[box] !== null) return TAKEN;
  let value = score - USUAL[box]!;
  if (box >= UPPER) return value;
  if (score >= 3 * (box + 1)) value += 3;
  if (upper < ENOUGH && upper + score >= ENOUGH) value += 20;
  return value;
}

const scores: number[] = [];

function best(card: Card, upper: number, dice: readonly number[]) {
  scoresOf(dice, scores);
  let [box, value] = [0, Number.NEGATIVE_INFINITY];
  for (let other = 0; other < scores.length; other += 1) {
    const worth = worthOf(card, upper, other, scores[other]!);
    if (worth > value) [box, value] = [other, worth];
  }
  return { box, value };
}

export const bestBox = (card: Card, dice: readonly number[]): number => best(card, upperOf(card), dice).box;

interface Care {
  /** How many throws it imagines for each set of dice that it could keep. */
  samples: number;
  /** How far its judgement is off, from lowest to highest. */
  noise: number;
}
export const HINT: Care = { samples: 40, noise: 0 };
const NORMAL: Care = { samples: 30, noise: 5 };
const SHARP: Care = { samples: 160, noise: 0 };
/** A throw more is worth something by itself. */
const ANOTHER_THROW = 2.5;

/** The dice to keep: what comes out best when the others are thrown once more. */
export function planHolds(
  card: Card,
  dice: readonly number[],
  rollsLeft: number,
  { samples, noise }: Care,
  random: Random,
): number {
  const upper = upperOf(card);
  let plan = ALL_DICE;
  let highest = best(card, upper, dice).value;
  const thrown = [...dice];
  for (let keep = 0; keep < ALL_DICE; keep += 1) {
    let sum = 0;
    for (let sample = 0; sample < samples; sample += 1) {
      for (let die = 0; die < DICE; die += 1) {
        thrown[die] = keep & (1 << die) ? dice[die]! : 1 + Math.floor(6 * random());
      }
      sum += best(card, upper, thrown).value;
    }
    const value = sum / samples + (rollsLeft >= 2 ? ANOTHER_THROW : 0) + noise * (random() - 0.5);
    if (value > highest) [plan, highest] = [keep, value];
  }
  return plan;
}

/** Keeps the largest group, the higher one of two as large; nothing when no two are alike. */
export function keepAlike(dice: readonly number[]): number {
  const countOf = (value: number) => dice.filter((other) => other === value).length;
  const most = [6, 5, 4, 3, 2, 1].reduce((a, b) => (countOf(b) > countOf(a) ? b : a));
  if (countOf(most) < 2) return 0;
  return dice.reduce((keep, value, die) => (value === most ? keep | (1 << die) : keep), 0);
}

export function tvHolds(
  skill: number,
  card: Card,
  dice: readonly number[],
  rollsLeft: number,
  random: Random,
): number {
  if (!rollsLeft) return ALL_DICE;
  if (skill) return planHolds(card, dice, rollsLeft, skill === 1 ? NORMAL : SHARP, random);
  return rollsLeft < 2 && random() < 0.3 ? ALL_DICE : keepAlike(dice);
}

export function tvBox(skill: number, card: Card, dice: readonly number[], random: Random): number {
  if (skill) return bestBox(card, dice);
  const all = scoresOf(dice);
  const open = openBoxes(card);
  const good = open.filter((box) => all[box]! > 0);
  if (!good.length || random() < 0.65) return open.reduce((a, b) => (all[b]! > all[a]! ? b : a));
  return good[Math.floor(random() * good.length)]!;
}

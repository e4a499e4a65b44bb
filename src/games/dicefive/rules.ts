// The thirteen boxes of a score card and what five dice are worth in each.

interface Box {
  name: string;
  /** On the card, where the name is too long. */
  short?: string;
  hint?: string;
}

export const BOXES: readonly Box[] = [
  { name: 'Ones' },
  { name: 'Twos' },
  { name: 'Threes' },
  { name: 'Fours' },
  { name: 'Fives' },
  { name: 'Sixes' },
  { name: 'Three of a kind', short: '3 of a kind', hint: 'sum' },
  { name: 'Four of a kind', short: '4 of a kind', hint: 'sum' },
  { name: 'Full house', hint: '25' },
  { name: 'Small straight', hint: '30' },
  { name: 'Large straight', hint: '40' },
  { name: 'Five of a kind', hint: '50' },
  { name: 'Chance', hint: 'sum' },
];
export const [LARGE_STRAIGHT, FIVE_ALIKE] = [10, 11] as const;
/** The boxes for one number each come first. */
export const UPPER = 6;
export const ENOUGH = 63;
export const BONUS = 35;
export const ROUNDS = BOXES.length;
export const DICE = 5;

/** Null is an empty box. */
export type Card = (number | null)[];
export const emptyCard = (): Card => BOXES.map(() => null);

const counts = new Uint8Array(7);

/** What the dice are worth in each box. They are written into `into` when it is given. */
export function scoresOf(dice: readonly number[], into: number[] = []): number[] {
  counts.fill(0);
  let sum = 0;
  for (const value of dice) {
    counts[value]! += 1;
    sum += value;
  }
  let most = 0;
  let hasPair = false;
  let longest = 0;
  let run = 0;
  for (let value = 1; value <= UPPER; value += 1) {
    const count = counts[value]!;
    into[value - 1] = value * count;
    if (count > most) most = count;
    if (count === 2) hasPair = true;
    run = count ? run + 1 : 0;
    if (run > longest) longest = run;
  }
  into[6] = most >= 3 ? sum : 0;
  into[7] = most >= 4 ? sum : 0;
  into[8] = most === 3 && hasPair ? 25 : 0;
  into[9] = longest >= 4 ? 30 : 0;
  into[10] = longest >= 5 ? 40 : 0;
  into[11] = most === 5 ? 50 : 0;
  into[12] = sum;
  return into;
}

export function upperOf(card: Card): number {
  let sum = 0;
  for (let box = 0; box < UPPER; box += 1) sum += card[box] ?? 0;
  return sum;
}

export const bonusOf = (card: Card): number => (upperOf(card) >= ENOUGH ? BONUS : 0);

export const totalOf = (card: Card): number =>
  card.reduce<number>((sum, score) => sum + (score ?? 0), bonusOf(card));

export const openBoxes = (card: Card): number[] => [...card.keys()].filter((box) => card[box] === null);

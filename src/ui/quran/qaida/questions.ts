// The quiz of a lesson: which cards a question offers, and how many stars the answers earn.
import { firstOfEach } from '../../frame/util.ts';
import type { Card, Lesson } from './lessons.ts';

export const QUIZ_LENGTH = 10;
const WRONG_OPTIONS = 3;

/** From 0 up to but not including 1. */
type Chance = () => number;

export interface Question {
  answer: Card;
  options: readonly Card[];
}

/** Cards that look the same are one. */
export const quizPool = ({ items }: Lesson): Card[] => firstOfEach(items, ({ text }) => text);

function shuffled<Item>(items: readonly Item[], chance: Chance): Item[] {
  const mixed = [...items];
  for (let place = mixed.length - 1; place > 0; place -= 1) {
    const other = Math.floor(chance() * (place + 1));
    [mixed[place], mixed[other]] = [mixed[other]!, mixed[place]!];
  }
  return mixed;
}

/** Never the same card twice in a row, and never two options that sound the same. */
export function newQuestion(pool: readonly Card[], previous?: Card, chance: Chance = Math.random): Question {
  const fresh = pool.filter((card) => card !== previous);
  const answer = fresh[Math.floor(chance() * fresh.length)]!;
  const others = shuffled(
    pool.filter((card) => card !== answer && card.say !== answer.say),
    chance,
  );
  return { answer, options: shuffled([...others.slice(0, WRONG_OPTIONS), answer], chance) };
}

export function stars(wrongPicks: number): number {
  if (wrongPicks <= 1) return 3;
  return wrongPicks <= 4 ? 2 : 1;
}

// The answers that the assistant was taught, and which of them fits a question.

export interface TaughtAnswer {
  /** The question it answers. */
  q: string;
  /** More words that point to it. */
  keys: readonly string[];
  a: string;
  /** An address to offer with it; may be empty. */
  link: string;
}

interface Match {
  answer: TaughtAnswer;
  /** The part of the question's words that the answer knows, from 0 to 1. */
  score: number;
}

/** So sure an answer is given at once. */
const CONFIDENT = 0.7;
const HALF_SURE = 0.5;
/** Shorter words are the same only when they are equal. */
const SHORTEST_STEM = 4;

/** Words that say nothing of what is asked: English, the program's own, and Urdu in Latin letters. */
const STOP_WORDS = new Set(
  (
    'how what why where when which who can could is are does do will i me my you your the a an to in on of for ' +
    'and or it this that with use using please show video videos tutorial teach browser parlune kaise kya hai ko ' +
    'ka ki ke mein se karo karte karen kar hain aur get there here app want need'
  ).split(' '),
);

/** The words of a text that count, each once. */
export function words(text: string): string[] {
  const all = text
    .toLowerCase()
    .replace(/[?!.,،۔؟]/g, ' ')
    .split(/\s+/);
  return [...new Set(all)].filter((word) => word.length > 1 && !STOP_WORDS.has(word));
}

const textOf = (value: unknown) => String(value ?? '');

/** Reads a file of answers; none when it is no such file. */
export function parseAnswers(o: unknown): TaughtAnswer[] {
  const { answers } = Object(o) as { answers?: unknown };
  if (!Array.isArray(answers)) return [];
  return answers
    .map((entry) => Object(entry) as Record<string, unknown>)
    .filter(({ a }) => textOf(a).trim())
    .map(({ q, keys, a, link }) => ({
      q: textOf(q),
      keys: Array.isArray(keys) ? keys.map(textOf) : [],
      a: textOf(a),
      link: textOf(link),
    }));
}

function isSame(word: string, other: string): boolean {
  if (word === other) return true;
  const isLong = Math.min(word.length, other.length) >= SHORTEST_STEM;
  return isLong && (word.startsWith(other) || other.startsWith(word));
}

/** The answer that knows most of the question's words; the earlier one when two know as many. */
export function best(text: string, answers: readonly TaughtAnswer[]): Match | null {
  const asked = words(text);
  let found: Match | null = null;
  for (const answer of answers) {
    const known = [...words(answer.q), ...answer.keys.map((key) => key.toLowerCase())];
    const hits = asked.filter((word) => known.some((other) => isSame(word, other))).length;
    const score = hits / asked.length;
    if (hits && score > (found?.score ?? 0)) found = { answer, score };
  }
  return found;
}

export const confident = (match: Match | null): match is Match => (match?.score ?? 0) >= CONFIDENT;

/** What to say when nobody knows better. */
export function answer(text: string, answers: readonly TaughtAnswer[]): TaughtAnswer | null {
  const match = best(text, answers);
  return match && match.score >= HALF_SURE ? match.answer : null;
}

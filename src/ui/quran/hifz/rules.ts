// How a passage is learned by heart and kept: what is heard how often, on which days it comes up again, and how
// much of the Quran is known. Days are counted from 1 January 1970, on the local calendar.
import { DAY } from '../../frame/util.ts';
import type { HifzItem } from '../state.ts';

export function today(now: number = Date.now()): number {
  const date = new Date(now);
  return Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / DAY;
}

/** One passage is kept once. */
export const hifzKey = ({ surah, from, to }: Pick<HifzItem, 'surah' | 'from' | 'to'>) =>
  `${surah}:${from}-${to}`;

/** The days between two revisions of an old passage, by its level. */
export const INTERVALS = [1, 2, 4, 7, 14, 21, 30] as const;
export const interval = (level: number): number =>
  INTERVALS[Math.min(Math.max(level, 0), INTERVALS.length - 1)]!;

/** Today's lesson, that of the week before, and all that is older. */
export const GROUPS = ['Sabaq', 'Sabqi', 'Manzil'] as const;
export type Group = (typeof GROUPS)[number];
const WEEK = 7;

export function group({ learnedOn }: HifzItem, day: number): Group {
  const age = day - learnedOn;
  if (age === 0) return 'Sabaq';
  return age > 0 && age <= WEEK ? 'Sabqi' : 'Manzil';
}

export function isDue(item: HifzItem, day: number): boolean {
  if (item.lastReview >= day) return false;
  if (group(item, day) !== 'Manzil' || item.weak) return true;
  return day - item.lastReview >= interval(item.level ?? 0);
}

/** The passage after a revision. */
export function reviewed(item: HifzItem, day: number, good: boolean): HifzItem {
  const level = item.level ?? 0;
  return { ...item, lastReview: day, level: good ? level + 1 : Math.max(0, level - 2), weak: !good };
}

/** A passage learned today; learned once more, it begins anew. */
export function withLearned(
  hifz: readonly HifzItem[],
  passage: Pick<HifzItem, 'surah' | 'from' | 'to'>,
  day: number,
): HifzItem[] {
  const { surah, from, to } = passage;
  const item = { surah, from, to, learnedOn: day, lastReview: day, level: 0, weak: false };
  return [...hifz.filter((other) => hifzKey(other) !== hifzKey(item)), item];
}

export interface PlanStep {
  surah: number;
  ayah: number;
  round: number;
  rounds: number;
}

interface Lesson {
  surah: number;
  from: number;
  to: number;
  perAyah: number;
  wholeTimes: number;
}

/** What is heard: each ayah several times, then the whole passage. */
export function plan({ surah, from, to, perAyah, wholeTimes }: Lesson): PlanStep[] {
  if (!(from >= 1 && from <= to)) throw new Error(`bad range ${from}-${to}`);
  const ayahs = Array.from({ length: to - from + 1 }, (_, place) => from + place);
  const rounds = (count: number) => Array.from({ length: count }, (_, place) => place + 1);
  const each = ayahs.flatMap((ayah) =>
    rounds(perAyah).map((round) => ({ surah, ayah, round, rounds: perAyah })),
  );
  // One ayah is the whole passage already.
  const whole = rounds(to > from ? wholeTimes : 0).flatMap((round) =>
    ayahs.map((ayah) => ({ surah, ayah, round, rounds: wholeTimes })),
  );
  return [...each, ...whole];
}

/** Surah and ayah with which each of the thirty parts begins. */
export const JUZ_STARTS: readonly (readonly [surah: number, ayah: number])[] = [
  [1, 1],
  [2, 142],
  [2, 253],
  [3, 93],
  [4, 24],
  [4, 148],
  [5, 82],
  [6, 111],
  [7, 88],
  [8, 41],
  [9, 93],
  [11, 6],
  [12, 53],
  [15, 1],
  [17, 1],
  [18, 75],
  [21, 1],
  [23, 1],
  [25, 21],
  [27, 56],
  [29, 46],
  [33, 31],
  [36, 28],
  [39, 32],
  [41, 47],
  [46, 1],
  [51, 31],
  [58, 1],
  [67, 1],
  [78, 1],
];

export const juzOf = (surah: number, ayah: number): number =>
  JUZ_STARTS.findLastIndex(([first, from]) => first < surah || (first === surah && from <= ayah)) + 1;

/** For each of the thirty parts the share of its ayahs that are known, from 0 to 1. */
export function juzProgress(hifz: readonly HifzItem[], ayahCounts: readonly number[]): number[] {
  const totals = JUZ_STARTS.map(() => 0);
  const known = JUZ_STARTS.map(() => 0);
  for (const [place, count] of ayahCounts.entries()) {
    const surah = place + 1;
    const passages = hifz.filter((item) => item.surah === surah);
    for (let ayah = 1; ayah <= count; ayah += 1) {
      const juz = juzOf(surah, ayah) - 1;
      totals[juz]! += 1;
      if (passages.some(({ from, to }) => from <= ayah && ayah <= to)) known[juz]! += 1;
    }
  }
  return totals.map((total, juz) => (total ? known[juz]! / total : 0));
}

/** How a share of a part is coloured. */
const COLOURS = { begun: [62, 107, 91], complete: [67, 160, 71] } as const;

export function juzColour(share: number): string {
  const parts = COLOURS.begun.map((start, place) =>
    Math.round(start + (COLOURS.complete[place]! - start) * share),
  );
  return `rgb(${parts.join(' ')})`;
}

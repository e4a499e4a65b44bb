// Days by their calendar date, and the book of the days that a player finished.
import { store } from './host.ts';

export const MONTHS = [
  'January',
  'February',
  'March',
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
] as const;

const DAY = /^\d{4}-\d\d-\d\d$/;
const two = (number: number) => String(number).padStart(2, '0');

/** "YYYY-MM-DD" of the local calendar: such keys compare in date order as plain text. */
export const dayKey = (date: Date): string =>
  `${String(date.getFullYear()).padStart(4, '0')}-${two(date.getMonth() + 1)}-${two(date.getDate())}`;
export const today = (): string => dayKey(new Date());

export const prettyDay = (key: string): string =>
  `${(MONTHS[Number(key.slice(5, 7)) - 1] ?? '').slice(0, 3)} ${Number(key.slice(8))}`;

export const monthLength = (year: number, month: number): number => new Date(year, month + 1, 0).getDate();

export interface Book<Info = unknown> {
  done(day: string): boolean;
  /** What was recorded for the day. */
  info(day: string): Info | undefined;
  /** True when this day completes its month. A day that is done already stays as it was. */
  mark(day: string, info?: Info): boolean;
  monthFull(year: number, month: number): boolean;
  /** The months played in full, "YYYY-MM", oldest first. */
  trophies(): string[];
  /** Days in a row up to today, or up to yesterday while today is not done. */
  streak(): number;
  count(): number;
}

/** The book of a game's daily puzzles. A game makes one and keeps it. */
export const book = <Info = unknown>(id: string): Book<Info> =>
  bookOf(store.get(`${id}.daily`, null), (days) => store.set(`${id}.daily`, days));

/** The same over days that are kept elsewhere. */
export function bookOf<Info = unknown>(
  kept: Readonly<Record<string, Info>> | null,
  keep: (days: Readonly<Record<string, Info>>) => void,
): Book<Info> {
  const days = Object.fromEntries(Object.entries(kept ?? {}).filter(([day]) => DAY.test(day)));
  const done = (day: string) => Boolean(days[day]);

  function monthFull(year: number, month: number): boolean {
    const start = dayKey(new Date(year, month, 1)).slice(0, 8);
    return Array.from({ length: monthLength(year, month) }, (_, day) => start + two(day + 1)).every(done);
  }

  return {
    done,
    info: (day) => days[day],
    mark(day, info = 1 as Info) {
      if (done(day)) return false;
      days[day] = info;
      keep(days);
      return monthFull(Number(day.slice(0, 4)), Number(day.slice(5, 7)) - 1);
    },
    monthFull,
    trophies: () =>
      [
        ...new Set(
          Object.keys(days)
            .filter(done)
            .map((day) => day.slice(0, 7)),
        ),
      ]
        .sort()
        .filter((month) => monthFull(Number(month.slice(0, 4)), Number(month.slice(5)) - 1)),
    streak() {
      // Noon, so that no change of the clock skips or repeats a day.
      const day = new Date();
      day.setHours(12, 0, 0, 0);
      if (!done(dayKey(day))) day.setDate(day.getDate() - 1);
      let length = 0;
      for (; done(dayKey(day)); day.setDate(day.getDate() - 1)) length += 1;
      return length;
    },
    count: () => Object.keys(days).length,
  };
}

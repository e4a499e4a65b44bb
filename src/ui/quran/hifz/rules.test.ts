/*
 * Checks the rules of learning by heart on plain numbers of days, without a screen or a real
 * clock. Most cases start from one passage learned on day 100, and a small simulation carries it
 * from revision to revision, feeding each result into the next. The calendar is tried in several
 * time zones, and the shares of the thirty parts are counted on the real text.
 */
import { readFileSync } from 'node:fs';
import { afterEach, expect, it, vi } from 'vitest';
import type { HifzItem } from '../state.ts';
import { group, isDue, juzOf, juzProgress, plan, reviewed, today, withLearned } from './rules.ts';

const DAY_1 = 100;
const [learned] = withLearned([], { surah: 2, from: 1, to: 5 }, DAY_1) as [HifzItem];

/** The days on which a passage comes up, when each revision goes like this. */
function daysDue(item: HifzItem, until: number, isGood: (day: number) => boolean): number[] {
  const days: number[] = [];
  let kept = item;
  for (let day = DAY_1; day <= DAY_1 + until; day += 1) {
    // Days on which nothing is due leave the item untouched, so the gaps in the result come from
    // isDue alone.
    if (!isDue(kept, day)) continue;
    days.push(day - DAY_1);
    kept = reviewed(kept, day, isGood(day - DAY_1));
  }
  return days;
}

// Without this the zone of one case would still hold in the next.
afterEach(() => vi.unstubAllEnvs());

it.each([
  ['Asia/Karachi', 23],
  ['America/Toronto', 0],
  ['Pacific/Kiritimati', 1],
  ['Pacific/Pago_Pago', 23],
])('counts days on the calendar of %s, at %i o’clock too', (zone, hour) => {
  vi.stubEnv('TZ', zone);
  const at = (day: number) => today(new Date(2026, 2, day, hour, 30).getTime());
  // Clocks change in this week in some of them.
  expect([at(7), at(8), at(9)]).toEqual([20_519, 20_520, 20_521]);
});

it('brings a passage up daily for a week, then at widening intervals', () => {
  // Seven good days lift the level to 7, beyond the last interval, so 30 days follow: 7, 37, 67.
  // In the second run three weak answers lower it from 7 to 1; the good one on day 40 makes it 2,
  // hence 4 days to 44, then 7 to 51.
  expect(daysDue(learned, 75, () => true)).toEqual([1, 2, 3, 4, 5, 6, 7, 37, 67]);
  // Forgotten on the 37th day: every day from then on, until it goes well again.
  expect(daysDue(learned, 62, (day) => day < 37 || day > 39)).toEqual([
    1, 2, 3, 4, 5, 6, 7, 37, 38, 39, 40, 44, 51,
  ]);
  expect([0, 1, 7, 8, -1].map((age) => group(learned, DAY_1 + age))).toEqual([
    'Sabaq',
    'Sabqi',
    'Sabqi',
    'Manzil',
    'Manzil',
  ]);
});

it('begins a passage anew that is learned once more, and keeps one that overlaps', () => {
  const kept = withLearned([reviewed(learned, 101, true)], { surah: 2, from: 3, to: 9 }, 101);
  // The passage still says learned on day 100, but withLearned takes just its surah and range from
  // it; the old entry goes and the new one is put at the end.
  const again = withLearned(kept, learned, 102);
  expect(again.map(({ from, level, learnedOn }) => [from, level, learnedOn])).toEqual([
    [3, 0, 101],
    [1, 0, 102],
  ]);
});

it('plays each ayah several times, then all together', () => {
  const heard = (from: number, to: number, perAyah: number, wholeTimes: number) =>
    plan({ surah: 1, from, to, perAyah, wholeTimes }).map(
      (step) => `${step.ayah} ${step.round}/${step.rounds}`,
    );
  expect(heard(1, 2, 2, 1)).toEqual(['1 1/2', '1 2/2', '2 1/2', '2 2/2', '1 1/1', '2 1/1']);
  expect(heard(4, 4, 2, 3)).toEqual(['4 1/2', '4 2/2']);
  expect(() => heard(3, 2, 1, 1)).toThrow('bad range 3-2');
});

it('knows the part of each ayah, and how much of it is known', () => {
  expect([juzOf(1, 1), juzOf(2, 141), juzOf(2, 142), juzOf(10, 1), juzOf(77, 50), juzOf(114, 6)]).toEqual([
    1, 1, 2, 11, 29, 30,
  ]);
  const text = JSON.parse(readFileSync(new URL('../data/quran.json', import.meta.url), 'utf8'));
  const counts = text.surahs.map(({ ayahs }: { ayahs: string[] }) => ayahs.length);
  const item = (surah: number, from: number, to: number) => ({ ...learned, surah, from, to });
  // Ayahs 90 to 100 lie in two passages and count once. The second part has 111 ayahs, 2:142 to
  // 2:252, of which the first is known.
  const progress = juzProgress([item(1, 1, 7), item(2, 1, 100), item(2, 90, 142)], counts);
  expect(progress.slice(0, 3)).toEqual([1, 1 / 111, 0]);
  expect(progress).toHaveLength(30);
});

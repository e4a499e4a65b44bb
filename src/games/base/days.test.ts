/*
 * Runs the book of finished days on a Map in place of the browser's storage and on a halted clock.
 * Both are set anew before each test, so no day leaks into the next one.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { storageOf } from '../../../test/storage.ts';
import { book, prettyDay, today } from './days.ts';

const kept = new Map<string, string>();
beforeEach(() => {
  kept.clear();
  vi.stubGlobal('localStorage', storageOf(kept));
  // Months count from 0, so 1 is February. At 23:30, a key taken from UTC would already name the
  // 21st in zones west of Greenwich.
  vi.useFakeTimers({ now: new Date(2027, 1, 20, 23, 30) });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const february = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, day) => `2027-02-${String(from + day).padStart(2, '0')}`);

it('names days by the local calendar', () => {
  expect(today()).toBe('2027-02-20');
  expect(prettyDay('2027-12-01')).toBe('Dec 1');
});

it('gives a trophy with the last missing day of a month, once, and keeps it', () => {
  const mine = book('mine');
  expect(february(2, 28).map((day) => mine.mark(day))).not.toContain(true);
  expect(mine.trophies()).toEqual([]);
  expect(mine.mark('2027-02-01', { score: 7 })).toBe(true);
  expect(mine.mark('2027-02-01', { score: 9 })).toBe(false);
  // A second book under the same id has only the storage to read from, so this shows that the days
  // were saved, with the first score.
  const later = book('mine');
  expect([later.info('2027-02-01'), later.trophies(), later.count()]).toEqual([
    { score: 7 },
    ['2027-02'],
    28,
  ]);
});

// Today is the 20th: with the 18th as the last day, neither today nor yesterday is done, so the
// run is 0.
it.each([
  ['counts a run up to today', february(18, 20), 3],
  ['keeps the run while today is not played yet', february(18, 19), 2],
  ['loses it with a day left out', february(15, 18), 0],
  ['goes on over the end of a month', ['2027-01-30', '2027-01-31', ...february(1, 20)], 22],
])('%s', (_, days, streak) => {
  const mine = book('mine');
  for (const day of days) mine.mark(day);
  expect(mine.streak()).toBe(streak);
});

// Text that parses but holds no keys shaped like days must count as empty, just as unreadable text
// does.
it.each(['null', '[1]', '7', '{"x":1}', 'not JSON'])('starts empty when it finds %s', (text) => {
  kept.set('mine.daily', text);
  const mine = book('mine');
  expect([mine.count(), mine.trophies()]).toEqual([0, []]);
  expect([mine.mark('2027-02-20'), mine.done('2027-02-20')]).toEqual([false, true]);
});

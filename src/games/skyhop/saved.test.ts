/*
 * Checks records, purchases and damaged data through openSaved, with a plain object in place of
 * the real store. What is saved lands in that object, so each test can compare it whole. The
 * climbs are made directly at a given height with four gems, with no frames played.
 */
import { afterEach, expect, it, vi } from 'vitest';
import type { GameStore } from '../three/store.ts';
import { newClimb } from './rules.ts';
import { dailySeed, openSaved } from './saved.ts';

const keep = (kept: Record<string, unknown>) => {
  const store: GameStore = {
    get: <Value>(name: string, fallback: Value) => (kept[name] ?? fallback) as Value,
    set: (name, value) => void Object.assign(kept, { [name]: value }),
  };
  return openSaved(store);
};
const climbTo = (height: number, daily = false) => Object.assign(newClimb(1, daily), { height, gems: 4 });

afterEach(() => vi.useRealTimers());

it('keeps a better height only, and the daily one apart from it, by universal time', () => {
  vi.useFakeTimers({ now: Date.UTC(2027, 0, 15, 23, 59) });
  const kept: Record<string, unknown> = { best: 57 };
  const saved = keep(kept);
  // Heights count in whole metres: 57.9 becomes 57, which only equals the kept 57 and is no
  // record. An equal daily height is none either.
  const words = [
    saved.keepRecord(climbTo(57.9)),
    saved.keepRecord(climbTo(58)),
    saved.keepRecord(climbTo(30, true)),
    saved.keepRecord(climbTo(30, true)),
  ];
  expect(words).toEqual([undefined, 'NEW BEST!', 'NEW BEST TODAY!', undefined]);
  // One minute on, the same opened save must drop yesterday's 30, since the day is looked up at
  // each call.
  vi.setSystemTime(Date.UTC(2027, 0, 16));
  expect([saved.todaysBest, saved.keepRecord(climbTo(9, true))]).toEqual([0, 'NEW BEST TODAY!']);
  expect(kept).toEqual({ best: 58, dailyDate: '2027-01-16', dailyBest: 9 });
  expect(dailySeed('2027-01-16')).toBe(20270117);
});

it('sells what the gems pay for, once', () => {
  const kept: Record<string, unknown> = { gems: 58 };
  const saved = keep(kept);
  expect(saved.choose('skin', 'sky')).toBe(2);
  expect([saved.skin.id, kept]).toEqual(['lime', { gems: 58 }]);
  // 58 gems and the climb's 4 make 62, and the price of 60 leaves 2. Wearing sky again costs
  // nothing.
  saved.bank(climbTo(1));
  expect([saved.choose('skin', 'sky'), saved.choose('skin', 'lime'), saved.choose('skin', 'sky')]).toEqual([
    'bought',
    'worn',
    'worn',
  ]);
  expect(kept).toEqual({ gems: 2, owned: ['lime', 'none', 'sky'], skin: 'sky' });
});

it('starts with damaged values as with none', () => {
  const saved = keep({ best: 'x', gems: -5, owned: 7, skin: 'gone', hat: null });
  expect([saved.best, saved.gems, saved.skin.id, saved.hat.id, saved.owns('lime')]).toEqual([
    0,
    0,
    'lime',
    'none',
    true,
  ]);
});

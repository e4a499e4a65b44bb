/*
 * Checks how a profile grows through goals, hands and matches, and how it is read back from
 * storage. A test writes a partial profile into the map, opens it, and compares points, tiers and
 * news with worked amounts. The clock is fixed because both the goals of the day and the key of
 * the season depend on the date.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { storageOf } from '../../../test/storage.ts';
import { levelInfo, openProgress, type Progress, tierOf } from './progress.ts';
import type { Result } from './rules.ts';

const kept = new Map<string, string>();
/**
 * `clearAllMocks` does not empty this list, so a test that expects its exact content relies on no
 * earlier one having sent a message.
 */
const messages: unknown[] = [];
const news = { levelUp: vi.fn(), goalDone: vi.fn() };

function openWith(profile: object): Progress {
  kept.set('spades.profile', JSON.stringify(profile));
  return openProgress(news);
}

/**
 * Only the fields that matter to progress; the cast hides that the others are absent.
 */
const result = (more: Partial<Result>) => ({ made: false, set: false, nilMade: 0, ...more }) as Result;

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2025, 0, 1, 12) });
  // The parent is another object than the window, and what is posted to it is collected.
  vi.stubGlobal('window', { parent: { postMessage: (message: unknown) => messages.push(message) } });
  vi.stubGlobal('localStorage', storageOf(kept));
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.clearAllMocks();
  kept.clear();
});

it('draws three goals a day, the same for everyone', () => {
  const progress = openWith({});
  expect(progress.todayGoals().map(({ id }) => id)).toEqual(['cut', 'nil', 'set']);
  progress.goal('cut', 4);
  // Not among today's goals, so it earns nothing: the experience below is the 35 of `cut` alone.
  progress.goal('tricks', 15);
  // Opened again from storage, which shows that progress is kept at once.
  expect(openProgress(news).todayGoals()[0]).toMatchObject({ have: 4, done: false });
  // 4 and 3 pass the 5 that are needed; the further one must not reward the goal again.
  progress.goal('cut', 3);
  progress.goal('cut');
  expect(news.goalDone.mock.calls).toEqual([['Goal done: Trump 5 tricks with a spade  +35 XP']]);
  expect(progress.profile.xp).toBe(35);
  // The day changes while the page stays open, and the goals start from nothing.
  vi.setSystemTime(new Date(2025, 0, 2));
  expect(progress.todayGoals().every(({ have, done }) => !have && !done)).toBe(true);
});

it('counts a finished hand', () => {
  const progress = openWith({ season: { '2025-01': 250 } });
  progress.endHand(result({ made: true, nilMade: 2 }), result({ set: true }));
  expect(progress.seasonPts()).toBe(320);
  // The goal of a nil is done once.
  expect(progress.profile).toMatchObject({ hands: 1, nilsMade: 2, xp: 58 });
  // 250 and the 70 of this hand make 320, which is Silver, while the 280 in the next test is still
  // below it.
  expect(tierOf(progress.seasonPts()).name).toBe('Silver');
});

it('rewards a match and reports the wins', () => {
  // The day is written as the fixed clock gives it, so this list is kept and `win` is among the
  // goals.
  const goals = {
    day: 'Wed Jan 01 2025',
    list: ['win', 'cut', 'nil'].map((id) => ({ id, have: 0, done: false })),
  };
  const progress = openWith({ xp: 90, wins: 4, goals, season: { '2025-01': 280 } });
  expect(progress.endMatch(0, false)).toEqual({
    won: true,
    xp: 80,
    pts: 100,
    promoted: 'Silver',
    levelUp: 2,
  });
  expect(news.levelUp.mock.calls).toEqual([[2]]);
  // 90 and the 80 of the match make 170; the other 60 come from the goal `win`, which the result
  // does not include.
  expect(progress.profile).toMatchObject({ xp: 230, wins: 5, losses: 0 });
  expect(messages).toEqual([{ ririrIrez: 'record', id: 'spades', value: 5 }]);
  expect(progress.endMatch(1, true)).toMatchObject({ won: false, xp: 25, pts: 25, promoted: undefined });
});

it('keeps what is whole of a damaged profile', () => {
  // Each field is judged by itself: the bad ones fall back to their defaults, while `wins` and
  // `four` survive beside them.
  const { profile } = openWith({
    xp: -3,
    wins: 7,
    season: [],
    goals: { day: 1 },
    settings: { target: 300, four: false },
  });
  expect(profile).toMatchObject({ xp: 0, wins: 7, season: {}, goals: null });
  expect(profile.settings).toEqual({
    target: 500,
    diff: 'normal',
    speed: 'normal',
    sound: true,
    four: false,
  });
});

// Level 1 takes 100 points and each further one 50 more: 100 + 150 + 200 + 250 + 300 = 1000, so
// 1000 is the very start of level 6.
it.each([
  [99, 1, 99],
  [100, 2, 0],
  [1000, 6, 0],
])('%d points of experience are level %d', (xp, level, have) => {
  expect(levelInfo(xp)).toEqual({ level, have, needed: 50 * level + 50 });
});

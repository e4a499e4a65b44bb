/*
 * Checks that progress kept in a stubbed localStorage is read back by a fresh openSaved, that
 * damaged values fall back, and how seconds are written out.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { storageOf } from '../../../test/storage.ts';
import { formatTime } from './hud.ts';
import { openSaved } from './saved.ts';

const KEY = 'parlune3d.skyislands';
const kept = new Map<string, string>();
vi.stubGlobal('localStorage', storageOf(kept));
beforeEach(() => kept.clear());

it('takes back what it kept, and nothing that is damaged', () => {
  openSaved().keep(7, 803.25);
  expect(openSaved()).toMatchObject({ reached: 7, bestTime: 803.25 });
  expect(JSON.parse(kept.get(KEY) ?? '')).toEqual({ reached: 7, bestTime: 803.25 });
  for (const [reached, bestTime] of [
    [31, -4],
    ['x', 'y'],
    [2.5, null],
  ]) {
    // 31 lies past the last stage, 2.5 is not whole, and 'y' turns into NaN.
    kept.set(KEY, JSON.stringify({ reached, bestTime }));
    expect(openSaved()).toMatchObject({ reached: 1, bestTime: 0 });
  }
});

it('writes times that a clock could show', () => {
  // 59.96 has to carry into the minute, not show 60 seconds.
  expect([0, 9.94, 59.96, 754.3].map(formatTime)).toEqual(['00:00.0', '00:09.9', '01:00.0', '12:34.3']);
});

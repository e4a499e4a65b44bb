/*
 * Runs the store of results against a localStorage kept in a Map, with calls that build on one
 * another, then checks how times and places are written.
 */
import { expect, it, vi } from 'vitest';
import { storageOf } from '../../../test/storage.ts';
import { formatRaceTime, ordinal } from './hud.ts';
import { openSaved } from './saved.ts';

const KEY = 'parlune3d.turbokarts';
const kept = new Map<string, string>();
vi.stubGlobal('localStorage', storageOf(kept));

it('keeps the fastest race of each track and counts wins; what is damaged counts as missing', () => {
  // None of the three can be used: track 9 is outside the list, 'fast' is no number and -3 is no
  // count, so each reads as 0.
  kept.set(KEY, JSON.stringify({ track: 9, best0: 'fast', wins: -3 }));
  const saved = openSaved();
  expect([saved.track(), saved.bestOf(0)]).toEqual([0, 0]);
  expect([
    saved.finish(0, 90, 2),
    saved.finish(0, 90, 1),
    saved.finish(0, 89.5, 1),
    saved.finish(2, 120, 6),
  ]).toEqual([
    { isBest: true, wins: 0 },
    { isBest: false, wins: 1 },
    { isBest: true, wins: 2 },
    { isBest: true, wins: 2 },
  ]);
  saved.choose(2);
  expect(JSON.parse(kept.get(KEY) ?? '')).toEqual({ track: 2, best0: 89.5, best2: 120, wins: 2 });
});

it('writes times and places', () => {
  expect([0, 83.456, 59.996, 605].map(formatRaceTime)).toEqual(['0:00.00', '1:23.46', '1:00.00', '10:05.00']);
  expect([1, 2, 3, 4, 6].map(ordinal)).toEqual(['st', 'nd', 'rd', 'th', 'th']);
});

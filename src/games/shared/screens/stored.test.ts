/*
 * Hands readStored values through a stubbed Kit store, so no real storage is needed. One whole
 * game is varied part by part, and each variant must either come back or give null.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { flag, list, nullable, oneOf, optional, readStored, record, table, text, whole } from './stored.ts';

afterEach(() => vi.unstubAllGlobals());

const isGame = record({
  level: whole(1),
  grid: list(list(whole(-1, 7), 2), 1),
  mode: oneOf('classic', 'daily'),
  stars: table(whole(1, 3)),
  gems: nullable(list(text)),
  day: optional(text),
  over: flag,
});
const saved = { level: 3, grid: [[-1, 7]], mode: 'daily', stars: { 1: 3 }, gems: null, over: false };

it.each([
  ['a whole game', {}, true],
  ['a game with more in it', { day: '2027-01-01', extra: 1 }, true],
  ['a part missing', { level: undefined }, false],
  ['a number out of its range', { grid: [[0, 8]] }, false],
  ['a fraction', { level: 1.5 }, false],
  ['a row too short', { grid: [[0]] }, false],
  ['another word', { mode: 'endless' }, false],
  ['a table with something else in it', { stars: { 1: 'three' } }, false],
  ['a list in place of a table', { stars: [3] }, false],
])('%s', (_, change, isWhole) => {
  // The change is spread last, so `level: undefined` overwrites the 3 and whole(1) refuses it.
  vi.stubGlobal('Kit', { store: { get: () => ({ ...saved, ...change }) } });
  expect(readStored('game', isGame) !== null).toBe(isWhole);
});

it('gives the fallback for anything that is no game', () => {
  vi.stubGlobal('Kit', { store: { get: () => 'nonsense' } });
  // This stub ignores the fallback handed to `get`, so the 0 comes from readStored itself, once
  // whole(0) has refused the text.
  expect([readStored('best', whole(0), 0), readStored('game', isGame)]).toEqual([0, null]);
});

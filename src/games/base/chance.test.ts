/*
 * Pins exact results of the seeded functions, since a changed number would change all that is
 * dealt from a seed.
 */
import { expect, it } from 'vitest';
import { chanceOf, hash, nextRandom, rng, shuffle } from './chance.ts';

// The published values of these functions: other machines and other versions count on them.
it('names the same numbers on every machine', () => {
  expect(['', 'a', 'foobar'].map(hash)).toEqual([0x811c9dc5, 0xe40c292c, 0xbf9cf968]);
  expect([rng(0)(), rng(1)()]).toEqual([0.26642920868471265, 0.6270739405881613]);
  const state = { seed: 1 };
  for (let draw = 0; draw < 10_000; draw += 1) nextRandom(state);
  expect(state.seed).toBe(1043618065);
});

it('shuffles from the last place down, with one number for each place', () => {
  // Places 3, 2 and 1 draw in turn: 0 swaps a with d, then 0.99 and 0.5 pick places 2 and 1
  // themselves.
  const drawn = [0, 0.99, 0.5];
  expect(shuffle(['a', 'b', 'c', 'd'], () => drawn.shift() ?? Number.NaN)).toEqual(['d', 'b', 'c', 'a']);
  expect(drawn).toEqual([]);
  const deal = () => shuffle([1, 2, 3, 4, 5, 6, 7, 8], chanceOf('cp-level-1'));
  expect(deal()).toEqual(deal());
});

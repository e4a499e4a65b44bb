import { expect, it } from 'vitest';
import { start, step } from './giveway.ts';

it('makes room for the picture with the sound, and gives it back after calm', () => {
  const state = start();
  const look = (dropped: number | undefined, held = 0, isWaiting = false) =>
    step(state, { dropped, isWaiting, held });
  // The first count says nothing about now.
  expect(look(100)).toBeUndefined();
  expect(look(104)).toBeUndefined();
  expect(look(109)).toBe('pause');
  expect(look(109, 1, true)).toBe('pause');
  const looks = Array.from({ length: 6 }, () => look(109, 2));
  expect([looks.indexOf('resume'), looks.filter(Boolean).length]).toEqual([4, 1]);
  // While nothing shows, nothing is learnt, and the next count starts anew.
  expect(look(undefined, 1)).toBeUndefined();
  expect(look(500, 1)).toBeUndefined();
});

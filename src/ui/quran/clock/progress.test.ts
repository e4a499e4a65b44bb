/*
 * Checks that the share stays within 0 and 1, and that a limit belongs to the next colour.
 */
import { expect, it } from 'vitest';
import { progress } from './progress.ts';

it.each([
  [-5, 0, '#43A047'],
  [49, 0.49, '#43A047'],
  [50, 0.5, '#FFA726'],
  [80, 0.8, '#E53935'],
  [130, 1, '#E53935'],
])('after %i of 100 minutes', (now, share, colour) => {
  expect(progress(0, 100, now)).toEqual({ share, colour });
  // An empty stretch counts as 1 long, so nothing is divided by zero.
  expect(progress(0, 0, now).share).toBe(now < 0 ? 0 : 1);
});

/*
 * Drives think with fake timers and a clock that only the search moves, 5 ms a step. So a slice's
 * length depends on the steps taken, not on the machine's speed.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { think } from './thinking.ts';

let worked: number;
beforeEach(() => {
  worked = 0;
  vi.useFakeTimers();
  vi.spyOn(performance, 'now').mockImplementation(() => worked);
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** Each step takes 5 ms. */
function* search(steps: number) {
  for (let step = 0; step < steps; step += 1) {
    worked += 5;
    yield;
  }
  return 'done';
}

it('gives the game its turn between the slices, and answers once', () => {
  const answers: string[] = [];
  think(search(10), (answer) => answers.push(answer));
  vi.advanceTimersByTime(30);
  // The first slice starts at 30 ms and stops once 12 ms are used up: after 5, 10, 15.
  expect([worked, answers]).toEqual([15, []]);
  vi.advanceTimersByTime(100);
  expect([worked, answers]).toEqual([50, ['done']]);
});

it('never answers once it is cancelled', () => {
  const answers: string[] = [];
  const cancel = think(search(10), (answer) => answers.push(answer));
  vi.advanceTimersByTime(30);
  cancel();
  vi.advanceTimersByTime(1000);
  expect([worked, answers]).toEqual([15, []]);
});

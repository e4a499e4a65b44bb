/*
 * Presses both ways on a fake clock and checks the running count.
 */
import { expect, it, vi } from 'vitest';
import { oncePerPress } from './mediakeys.ts';

it('counts a press once that comes by both ways, and every one that comes by the same', () => {
  vi.useFakeTimers();
  let count = 0;
  const press = oncePerPress(() => {
    count += 1;
  });
  const counts = (['key', 'action', 'key', 'action', 'action', 'action'] as const).map((way, step) => {
    // The fifth press comes 500 ms after the last counted one, past the 300 that join two ways.
    vi.advanceTimersByTime(step === 4 ? 400 : 100);
    press[way]();
    return count;
  });
  expect(counts).toEqual([1, 1, 2, 2, 3, 4]);
  vi.useRealTimers();
});

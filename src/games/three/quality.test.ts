/*
 * Feeds steady frame rates to the quality watcher and notes quality and pixel ratio after each
 * stretch; time left over from one stretch counts in the next.
 */
import { expect, it } from 'vitest';
import { watchQuality } from './quality.ts';

/** What is drawn after each stretch of four seconds at so many frames a second. */
function after(rates: readonly number[], ...[first]: Parameters<typeof watchQuality>) {
  const watch = watchQuality(first);
  return rates.map((rate) => {
    for (let frame = 0; frame < 4 * rate; frame += 1) watch.frame(1 / rate);
    // With at most 1,000,000 pixels, √(1,000,000 / (1920 × 1080)) is about 0.69, shown as 0.7.
    return `${watch.quality} ×${watch.ratio(1920, 1080, 3).toFixed(1)}`;
  });
}

// 45 lies between the limits 40 and 50: no step down, but no end of watching either, as 55 brings.
it.each([
  [
    'falls step by step where frames come too slowly',
    'card',
    [30, 30, 30, 30, 30, 30],
    ['1 ×1.0', '0 ×1.0', '0 ×0.7', '0 ×0.5', '0 ×0.5', '0 ×0.5'],
  ],
  [
    'keeps what a quick machine has, whatever comes later',
    'card',
    [55, 20, 20],
    ['2 ×2.0', '2 ×2.0', '2 ×2.0'],
  ],
  ['goes on watching in between', 'card', [45, 45, 30], ['2 ×2.0', '2 ×2.0', '1 ×1.0']],
  ['begins lower on a TV', 'tv', [30], ['0 ×1.0']],
] as const)('%s', (_, first, rates, steps) => {
  expect(after(rates, first)).toEqual(steps);
});

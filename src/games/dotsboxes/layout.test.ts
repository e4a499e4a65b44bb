/*
 * Lays out the board in wide and tall windows, for three sizes and two to four players, and checks
 * that everything lies inside the window and nothing touches.
 */
import { expect, it } from 'vitest';
import { placeBoard } from './layout.ts';

it.each([
  [1920, 1080],
  [1440, 1080],
  [1300, 1080],
  [960, 540],
  [2560, 1080],
  [1080, 1080],
  [1080, 1920],
  [390, 844],
])('keeps the paper, the cards and the note apart in a window of %i × %i', (W, H) => {
  for (const size of [4, 5, 6]) {
    for (const players of [2, 3, 4]) {
      const { paper, cards, note } = placeBoard(W, H, size, players);
      const all = [paper, ...cards, note];
      for (const [place, { x, y, w, h }] of all.entries()) {
        expect(Math.min(x, y, W - x - w, H - y - h)).toBeGreaterThanOrEqual(0);
        for (const other of all.slice(place + 1)) {
          // One positive gap on any of the four sides parts two rectangles; touching gives 0 and
          // fails.
          const apart = Math.max(
            other.x - x - w,
            x - other.x - other.w,
            other.y - y - h,
            y - other.y - other.h,
          );
          expect(apart).toBeGreaterThan(0);
        }
      }
    }
  }
});

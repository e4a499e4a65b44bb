// Where the lines are on the board.
import type { Point } from '../kit/input.ts';
import type { Places } from '../shared/seats/places.ts';
import { placeOf } from './rules.ts';

/** In cells from the first dot. */
export function middleOf(size: number, line: number): Point {
  const { across, row, column } = placeOf(size, line);
  return { x: column + (across ? 0.5 : 0), y: row + (across ? 0 : 0.5) };
}

const REACH = 0.42;

/** The line that a tap means, or −1. */
export function lineUnder({ size, cell, x, y }: Places, p: Point): number {
  const [across, down] = [(p.x - x) / cell, (p.y - y) / cell];
  let [best, least] = [-1, REACH];
  for (let line = 0; line < 2 * size * (size + 1); line += 1) {
    const middle = middleOf(size, line);
    const far = Math.hypot(middle.x - across, middle.y - down);
    if (far >= least) continue;
    [best, least] = [line, far];
  }
  return best;
}

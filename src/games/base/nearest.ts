// The highlight's way among places on the canvas.

interface Point {
  x: number;
  y: number;
}

const AWAY: Readonly<Record<string, readonly [x: number, y: number]>> = {
  left: [-1, 0],
  right: [1, 0],
  up: [0, -1],
  down: [0, 1],
};

/**
 * The place that is nearest that way, or the same one when there is none. What lies aside counts so many times; what
 * lies no farther than `beyond` that way doesn't count.
 */
export function nearest(
  places: readonly Point[],
  current: number,
  direction: string,
  sideWeight: number | ((place: number) => number),
  isOff: (place: number) => boolean = () => false,
  beyond = 1,
): number {
  const from = places[current]!;
  const [dx, dy] = AWAY[direction] ?? [0, 0];
  let best = current;
  let least = Number.POSITIVE_INFINITY;
  for (const [place, { x, y }] of places.entries()) {
    const ahead = (x - from.x) * dx + (y - from.y) * dy;
    const aside = Math.abs((x - from.x) * dy) + Math.abs((y - from.y) * dx);
    const far = ahead + (typeof sideWeight === 'number' ? sideWeight : sideWeight(place)) * aside;
    if (ahead <= beyond || far >= least || isOff(place)) continue;
    best = place;
    least = far;
  }
  return best;
}

// The ways that vehicles take, and how one stands on its way.
import type { Point } from '../kit/input.ts';
import { homeOf, type Layout } from './layout.ts';
import type { Vehicle } from './rules.ts';

const CORNER_STEPS = 7;

/** Corners as a vehicle takes them, not sharper than that radius. */
export function rounded(path: readonly Point[], r: number): Point[] {
  return path.flatMap((at, place) => {
    const [from, to] = [path[place - 1], path[place + 1]];
    if (!from || !to) return [at];
    const [before, after] = [Math.hypot(at.x - from.x, at.y - from.y), Math.hypot(to.x - at.x, to.y - at.y)];
    const turn = Math.atan2(to.y - at.y, to.x - at.x) - Math.atan2(at.y - from.y, at.x - from.x);
    const reach = Math.min(r, before / 2, after / 2);
    if (Math.cos(turn) > 0.85 || reach < 1) return [at];
    const mix = (a: number, b: number, c: number, k: number) =>
      (1 - k) ** 2 * a + 2 * k * (1 - k) * b + k * k * c;
    const [x0, y0] = [at.x + ((from.x - at.x) * reach) / before, at.y + ((from.y - at.y) * reach) / before];
    const [x1, y1] = [at.x + ((to.x - at.x) * reach) / after, at.y + ((to.y - at.y) * reach) / after];
    return Array.from({ length: CORNER_STEPS + 1 }, (_, step) => {
      const k = step / CORNER_STEPS;
      return { x: mix(x0, at.x, x1, k), y: mix(y0, at.y, y1, k) };
    });
  });
}

/** From its place out of the car park, and along the road to the lane. */
export function exitPath(layout: Layout, vehicle: Vehicle): Point[] {
  const { ring, laneY } = layout;
  const { x, y } = homeOf(layout, vehicle);
  const { dir } = vehicle;
  if (dir === 'up')
    return [
      { x, y },
      { x, y: laneY },
    ];
  const side =
    dir === 'left' || (dir === 'down' && x - ring.left < ring.right - x - 1e-6) ? ring.left : ring.right;
  const corner = dir === 'down' ? [{ x, y: ring.bottom }] : [];
  return [{ x, y }, ...corner, { x: side, y: corner[0]?.y ?? y }, { x: side, y: laneY }];
}

/** So far along the path from a place on it, or back when the distance is below 0; beyond its ends straight on. */
function along(path: readonly Point[], seg: number, from: Point, distance: number): Point {
  const points = distance < 0 ? path.slice(0, seg + 1).reverse() : path.slice(seg + 1);
  let [before, at, left] = [from, from, Math.abs(distance)];
  for (const to of points) {
    const far = Math.hypot(to.x - at.x, to.y - at.y);
    if (!far) continue;
    if (far >= left)
      return { x: at.x + ((to.x - at.x) * left) / far, y: at.y + ((to.y - at.y) * left) / far };
    left -= far;
    [before, at] = [at, to];
  }
  const long = Math.hypot(at.x - before.x, at.y - before.y);
  if (!long) return at;
  return { x: at.x + ((at.x - before.x) * left) / long, y: at.y + ((at.y - before.y) * left) / long };
}

/** The way that it looks with both its axles on the path, each so far from its middle. */
export function headingOn(path: readonly Point[], seg: number, from: Point, axle: number): number {
  const [front, rear] = [along(path, seg, from, axle), along(path, seg, from, -axle)];
  return Math.atan2(front.y - rear.y, front.x - rear.x);
}

export function lengthFrom(path: readonly Point[], seg: number, from: Point): number {
  let [at, sum] = [from, 0];
  for (const to of path.slice(seg + 1)) {
    sum += Math.hypot(to.x - at.x, to.y - at.y);
    at = to;
  }
  return sum;
}

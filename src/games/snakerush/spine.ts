// The snake's middle line. It runs along the cells that the snake has passed, so that it glides round corners, and out at
// one edge and in at the other where there are no walls. All measures are cells.
import type { Point } from '../kit/input.ts';
import type { Run } from './rules.ts';

type Context = CanvasRenderingContext2D;
/** How a snake lies on its board. */
export type Lying = Readonly<Pick<Run, 'body' | 'prev' | 'cols' | 'rows'>>;

/** Samples of the middle line for each cell. */
export const FINE = 6;
/** How far round a corner the line is bent. */
const BEND = 0.5;
/** The light on its back ends over so many cells, and so far before the tail's end: there it would lie beside it. */
const TAIL = 2.5;
const UNLIT = 0.5;
/** Each point is the middle of these near it, by their shares. */
const ROUND = [
  [-1, 0.1],
  [-0.5, 0.25],
  [0, 0.3],
  [0.5, 0.25],
  [1, 0.1],
] as const;

export interface Spine extends Point {
  /** To the snake's left, of length 1. */
  nx: number;
  ny: number;
  /** Half of the width. */
  half: number;
  /** Cells to the tail's end. */
  left: number;
  /** False on a straight stretch, where the edge needs no point. */
  isBend: boolean;
}

/** From one cell to its neighbour, also over an edge. */
function between(from: number, to: number, size: number): number {
  const step = to - from;
  return Math.abs(step) > 1 ? step - Math.sign(step) * size : step;
}

/** The corners of the middle line from the head on. Over an edge it goes on beyond the board. */
function track({ body, prev, cols, rows }: Lying, p: number): Point[] {
  const corners: Point[] = [{ ...body[0]! }];
  const cells = prev.length === body.length ? [...body, prev.at(-1)!] : body;
  for (const [place, cell] of cells.entries()) {
    if (!place) continue;
    const [last, before] = [corners[place - 1]!, cells[place - 1]!];
    corners.push({
      x: last.x + between(before.x, cell.x, cols),
      y: last.y + between(before.y, cell.y, rows),
    });
  }
  const glide = (from: Point, to: Point) => ({ x: Kit.lerp(from.x, to.x, p), y: Kit.lerp(from.y, to.y, p) });
  const tail = corners.length - 1;
  const [head, end] = [glide(corners[1]!, corners[0]!), glide(corners[tail]!, corners[tail - 1]!)];
  corners[0] = head;
  if (cells !== body) corners[tail] = end;
  return corners;
}

/** A point of the middle line, so many cells from the head: corners are one cell apart, but for the ends. */
function along(corners: readonly Point[], far: number, first: number): Point {
  const past = far - first;
  const place = past < 0 ? 0 : Math.min(corners.length - 2, 1 + Math.floor(past));
  const [a, b] = [corners[place]!, corners[place + 1]!];
  const long = Math.abs(a.x - b.x) + Math.abs(a.y - b.y);
  const k = long ? Math.min(1, (place ? past - place + 1 : far) / long) : 0;
  return { x: a.x + (b.x - a.x) * k, y: a.y + (b.y - a.y) * k };
}

/** `p` is how far the snake has glided to its present cells, from 0 to 1. */
export function spineOf(run: Lying, p: number): Spine[] {
  const corners = track(run, p);
  const count = run.body.length;
  // While it grows, its tail stands still and its head has some way to go.
  const long = corners.length > count ? count - 1 : count - 2 + p;
  const spine: Spine[] = [];
  // The last one is the tail's very end, or it would look cut off.
  for (let sample = 0; sample < long * FINE + 1; sample += 1) {
    const far = Math.min(long, sample / FINE);
    const bend = Math.min(BEND, far);
    let [x, y] = [0, 0];
    for (const [off, share] of ROUND) {
      const near = along(corners, far + off * bend, p);
      x += share * near.x;
      y += share * near.y;
    }
    const taper = 1 - 0.35 * Math.min(1, far / Math.max(8, count));
    // The tail ends in a point.
    const half = 0.45 * taper * Math.sqrt(Math.min(1, (long - far + 0.02) / 0.9));
    spine.push({ x, y, nx: 0, ny: 0, half, left: long - far, isBend: false });
  }
  for (const [place, point] of spine.entries()) {
    const [a, b] = [spine[Math.max(0, place - 1)]!, spine[Math.min(spine.length - 1, place + 1)]!];
    const length = Math.hypot(a.x - b.x, a.y - b.y) || 1;
    point.nx = (b.y - a.y) / length;
    point.ny = (a.x - b.x) / length;
    const isLevel = Math.abs(point.nx * point.ny) < 0.001;
    point.isBend = !isLevel || point.left < TAIL || !place;
  }
  return spine;
}

/** A point of the body's edge, to the left (1) or to the right (−1). */
const edge = ({ x, y, nx, ny, half }: Spine, side: number, wide: number) =>
  [x + side * nx * half * wide, y + side * ny * half * wide] as const;

/** The whole body, `wide` times as wide, as a path. One that ends early narrows towards the tail. */
export function trace(c: Context, bends: readonly Spine[], wide: number, endsEarly: boolean): void {
  const widths = bends.map(
    ({ left }) => (endsEarly ? Kit.clamp((left - UNLIT) / (TAIL - UNLIT), 0, 1) ** 0.7 : 1) * wide,
  );
  c.beginPath();
  for (const [place, point] of bends.entries()) c.lineTo(...edge(point, 1, widths[place]!));
  for (let place = bends.length - 1; place >= 0; place -= 1) {
    c.lineTo(...edge(bends[place]!, -1, widths[place]!));
  }
  c.closePath();
}

/** A ring round the body: its ends bulge, as they do round what is round itself. */
export function traceRing(c: Context, spine: readonly Spine[], from: number, to: number): void {
  const wide = 0.9;
  const bulge = ({ x, y, nx, ny, half }: Spine) => [x - 0.7 * half * ny, y + 0.7 * half * nx] as const;
  const [first, last] = [spine[from]!, spine[to]!];
  const bends = spine.slice(from + 1, to).filter(({ isBend }) => isBend);
  c.moveTo(...edge(first, 1, wide));
  for (const point of bends) c.lineTo(...edge(point, 1, wide));
  c.lineTo(...edge(last, 1, wide));
  c.quadraticCurveTo(...bulge(last), ...edge(last, -1, wide));
  for (const point of bends.reverse()) c.lineTo(...edge(point, -1, wide));
  c.lineTo(...edge(first, -1, wide));
  c.quadraticCurveTo(...bulge(first), ...edge(first, 1, wide));
}

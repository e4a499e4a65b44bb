// The board, 100 units wide and high with y downwards, and how its pieces slide, bounce and fall. The order of all
// that happens in a step is part of the game: the same shot always ends the same way.
import type { Point } from '../kit/input.ts';

export const B = 100;
export const COIN_R = 2.3;
export const STRIKER_R = 3.1;
const [COIN_M, STRIKER_M] = [1, 1.6] as const;
export const POCKET_R = 3.9;
const CAPTURE = 3.5;
export const BASE_Y = 85;
export const BASE_MIN = 22;
export const BASE_MAX = 78;
const [DECEL, DAMP] = [34, 0.7] as const;
const [E_COIN, E_WALL] = [0.93, 0.72] as const;

export const POCKETS: readonly Point[] = [
  { x: 4.3, y: 4.3 },
  { x: 95.7, y: 4.3 },
  { x: 4.3, y: 95.7 },
  { x: 95.7, y: 95.7 },
];

/** White, black, the queen, and the striker. */
export type Kind = 0 | 1 | 2 | 9;

export interface Piece extends Point {
  vx: number;
  vy: number;
  r: number;
  m: number;
  kind: Kind;
  /** How far its face has turned. */
  rot: number;
  /** On the board. */
  on: boolean;
  /** When it came back to the board. */
  born: number;
}

export const body = (x: number, y: number, kind: Kind, rot = 0): Piece => ({
  x,
  y,
  vx: 0,
  vy: 0,
  r: kind === 9 ? STRIKER_R : COIN_R,
  m: kind === 9 ? STRIKER_M : COIN_M,
  kind,
  rot,
  on: true,
  born: -9,
});

/** The queen in the middle of a ring of eight that nearly touch. */
export function layCoins(random: () => number): Piece[] {
  const far = COIN_R / Math.sin(Math.PI / 8) + 0.08;
  const ring = Array.from({ length: 8 }, (_, i) => {
    const angle = (i * Math.PI) / 4 + Math.PI / 8;
    const kind = i % 2 ? 1 : 0;
    return body(50 + far * Math.cos(angle), 50 + far * Math.sin(angle), kind, 6 * random());
  });
  return [body(50, 50, 2, 6 * random()), ...ring];
}

/** What a step tells of. */
export interface Events {
  sink(piece: Piece, pocket: Point): void;
  /** Two pieces, or a piece and a cushion, at that speed. */
  click(speed: number, isWall: boolean): void;
}

function move(piece: Piece, h: number): void {
  const speed = Math.hypot(piece.vx, piece.vy);
  if (!speed) return;
  const slower = (speed - DECEL * h) * (1 - DAMP * h);
  const now = slower < 0.4 ? 0 : slower;
  piece.vx *= now / speed;
  piece.vy *= now / speed;
  piece.x += piece.vx * h;
  piece.y += piece.vy * h;
  piece.rot += ((now * h) / piece.r) * 0.6;
}

function meetCushions(piece: Piece, { click }: Events): void {
  const { r } = piece;
  if (piece.x < r || piece.x > B - r) {
    const isLeft = piece.x < r;
    piece.x = isLeft ? r : B - r;
    if (isLeft ? piece.vx < 0 : piece.vx > 0) {
      click(Math.abs(piece.vx), true);
      piece.vx *= -E_WALL;
      piece.vy *= 0.97;
    }
  }
  if (piece.y < r || piece.y > B - r) {
    const isTop = piece.y < r;
    piece.y = isTop ? r : B - r;
    if (isTop ? piece.vy < 0 : piece.vy > 0) {
      click(Math.abs(piece.vy), true);
      piece.vy *= -E_WALL;
      piece.vx *= 0.97;
    }
  }
}

function meet(first: Piece, second: Piece, { click }: Events): void {
  const [dx, dy] = [second.x - first.x, second.y - first.y];
  const reach = first.r + second.r;
  if (Math.abs(dx) > reach || Math.abs(dy) > reach) return;
  const d = Math.hypot(dx, dy);
  if (d >= reach || d <= 1e-6) return;
  const [nx, ny] = [dx / d, dy / d];
  const [one, two] = [1 / first.m, 1 / second.m];
  const closing = (first.vx - second.vx) * nx + (first.vy - second.vy) * ny;
  if (closing > 0) {
    const push = ((1 + E_COIN) * closing) / (one + two);
    first.vx -= push * one * nx;
    first.vy -= push * one * ny;
    second.vx += push * two * nx;
    second.vy += push * two * ny;
    click(closing, false);
  }
  const apart = (reach - d) / (one + two);
  first.x -= apart * one * nx;
  first.y -= apart * one * ny;
  second.x += apart * two * nx;
  second.y += apart * two * ny;
}

/** `pieces` are those on the board, the striker first. */
export function physics(pieces: readonly Piece[], h: number, events: Events): void {
  for (const piece of pieces) {
    move(piece, h);
    const pocket = POCKETS.find(({ x, y }) => Math.hypot(piece.x - x, piece.y - y) < CAPTURE);
    if (pocket) events.sink(piece, pocket);
    else meetCushions(piece, events);
  }
  for (let first = 0; first < pieces.length; first += 1)
    for (let second = first + 1; second < pieces.length; second += 1)
      if (pieces[first]!.on && pieces[second]!.on) meet(pieces[first]!, pieces[second]!, events);
}

/** A frame's time, in steps so small that nothing passes through anything. */
export function advance(pieces: readonly Piece[], dt: number, events: Events): void {
  const fastest = Math.max(0, ...pieces.map(({ vx, vy }) => Math.abs(vx) + Math.abs(vy)));
  const steps = Math.min(40, Math.max(1, Math.ceil((fastest * dt) / 0.6)));
  for (let step = 0; step < steps; step += 1)
    physics(
      pieces.filter(({ on }) => on),
      dt / steps,
      events,
    );
}

/** Near that point, where a coin has room. */
export function freeSpot(coins: readonly Piece[], x: number, y: number): Point {
  const isFree = (at: Point) =>
    coins.every((coin) => !coin.on || Math.hypot(coin.x - at.x, coin.y - at.y) > 2 * COIN_R + 0.1);
  for (let ring = 0; ring < 30; ring += 1) {
    const count = Math.max(1, 8 * ring);
    for (let i = 0; i < count; i += 1) {
      const angle = (2 * Math.PI * i) / count;
      const at = { x: x + 1.2 * ring * Math.cos(angle), y: y + 1.2 * ring * Math.sin(angle) };
      if (isFree(at)) return at;
    }
  }
  return { x, y };
}

// ---- What lies ahead of a disc that slides straight on ----

function rayCircle(from: Point, way: Point, { x, y }: Point, reach: number): number {
  const [fx, fy] = [from.x - x, from.y - y];
  const b = fx * way.x + fy * way.y;
  const under = b * b - (fx * fx + fy * fy - reach * reach);
  if (under < 0) return -1;
  const far = -b - Math.sqrt(under);
  return far > 0.01 ? far : -1;
}

export type Met = { far: number; coin: Piece } | { far: number; coin?: undefined; axis: 'x' | 'y' };

export function trace(coins: readonly Piece[], from: Point, way: Point, r: number): Met {
  const wallOn = (axis: 'x' | 'y') =>
    way[axis] ? ((way[axis] > 0 ? B - r : r) - from[axis]) / way[axis] : Number.POSITIVE_INFINITY;
  const [x, y] = [wallOn('x'), wallOn('y')];
  let met: Met = x <= y ? { far: Math.max(0, x), axis: 'x' } : { far: Math.max(0, y), axis: 'y' };
  for (const coin of coins) {
    if (!coin.on) continue;
    const far = rayCircle(from, way, coin, r + coin.r);
    if (far > 0 && far < met.far) met = { far, coin };
  }
  return met;
}

// The lane as it is seen from its near end, and where everything in front of it stands.
import type { Point } from '../kit/input.ts';
import { WIDE } from './grid.ts';

/** How far the player stands in front of the nearest marbles, and how fast things grow smaller. */
export const GAP = 7.2;
const FOCUS = 15;
/** A marble on the screen, in lane units. */
export const RADIUS = 0.53;

export interface Lane {
  W: number;
  H: number;
  wide: boolean;
  /** Of the lane's middle, of the player's line, and of the far end. */
  cx: number;
  base: number;
  top: number;
  /** Page pixels for a unit where the player stands. */
  unit: number;
  /** Where the player stands, in lane units; it follows the marbles. */
  depth: number;
  horizon: number;
  shooter: Point & { r: number };
  basket: number;
  booster: number;
}

const scaleAt = (ahead: number) => FOCUS / (FOCUS + Math.max(-0.7 * FOCUS, ahead));

/** Keeps the far end where it is on the screen. */
export function look(lane: Lane, depth: number): void {
  const far = scaleAt(depth);
  lane.depth = depth;
  lane.horizon = (lane.top - lane.base * far) / (1 - far);
}

export function layOut(W: number, H: number, depth: number): Lane {
  const wide = W > 1.05 * H;
  const front = wide ? Math.min(0.44 * W, 0.66 * H) : 0.9 * W;
  const base = (wide ? 0.84 : 0.79) * H;
  const lane = {
    W,
    H,
    wide,
    cx: W / 2,
    base,
    top: (wide ? 0.08 : 0.12) * H,
    unit: front / (WIDE * scaleAt(GAP)),
    depth,
    horizon: 0,
    shooter: { x: W / 2, y: base, r: Math.min(0.075 * front, 0.055 * H) },
    basket: wide ? Math.min(0.15 * front, 0.12 * H) : Math.min(0.105 * W, 70),
    booster: wide ? Math.min(0.105 * H, 0.065 * W) : Math.min(0.17 * W, 0.085 * H),
  };
  look(lane, depth);
  return lane;
}

/** On the screen, with how large things are there: 1 where the player stands. */
export function onScreen(lane: Lane, { x, y }: Point): Point & { scale: number } {
  const scale = scaleAt(lane.depth - y);
  return {
    x: lane.cx + (x - WIDE / 2) * lane.unit * scale,
    y: lane.horizon + (lane.base - lane.horizon) * scale,
    scale,
  };
}

export function onLane(lane: Lane, { x, y }: Point): Point {
  const scale = Math.min(3, Math.max(0.05, (y - lane.horizon) / (lane.base - lane.horizon)));
  return {
    x: (x - lane.cx) / (lane.unit * scale) + WIDE / 2,
    y: lane.depth - (FOCUS / scale - FOCUS),
  };
}

/** The middle of a basket, at the player's right. */
export function basketAt({ W, wide, base, shooter, basket: w }: Lane, index: number): Point {
  const gap = 0.12 * w;
  const left = Math.min(shooter.x + shooter.r * (wide ? 2.6 : 2.3), W - 3 * w - 2 * gap - 6);
  return { x: left + index * (w + gap) + w / 2, y: base + 0.5 * shooter.r };
}

/** A booster's button: a column at the right edge, in a tall window a row at the foot. */
export function boosterAt({ W, H, wide, booster: s }: Lane, index: number): Point {
  return wide
    ? { x: W - 0.95 * s, y: 0.24 * H + 1.35 * s * index }
    : { x: (W / 5) * (index + 0.75), y: H - 0.62 * s };
}

// The jar in the middle, with panels at both sides of it or, in a tall window, above it.
import type { Point, Rect } from '../kit/input.ts';
import { canvasScale } from '../shared/paint/scale.ts';
import { JAR_H, JAR_W } from './physics.ts';

/** Room over the jar for the dropper, in the jar's units, and the height of its rail. */
const TOP = 124;
export const RAIL = -106;

export interface Layout {
  W: number;
  H: number;
  wide: boolean;
  /** Page pixels for a unit, and the jar's inner corner. */
  S: number;
  x: number;
  y: number;
  score: Rect;
  next: Rect;
  button: Rect;
  font: number;
}

export function layOut(W: number, H: number): Layout {
  const wide = W / H > 1.1;
  const world = JAR_H + TOP;
  const S = wide
    ? Math.min((0.83 * H) / world, (0.42 * W) / JAR_W)
    : Math.min((0.66 * H) / world, (0.9 * W) / JAR_W);
  const x = (W - JAR_W * S) / 2;
  const k = canvasScale(W, H);
  const high = Math.max(44, Math.min(0.075 * H, 58 * k));
  const font = Math.max(18, Math.min(0.032 * H, 32 * k));
  if (wide) {
    const y = 0.055 * H + TOP * S;
    const w = Math.min(x - 0.06 * W, 300 * k);
    const top = y - 0.4 * TOP * S;
    const left = x - 0.03 * W - w;
    return {
      W,
      H,
      wide,
      S,
      x,
      y,
      font,
      score: { x: left, y: top, w, h: 0.3 * H },
      next: { x: x + JAR_W * S + 0.03 * W, y: top, w, h: 0.24 * H },
      button: { x: left, y: y + JAR_H * S - high, w, h: high },
    };
  }
  // What is left over goes above and below.
  const spare = Math.max(0, (H - 0.2 * H - (world + 14) * S - high - 30) / 2);
  const y = 0.17 * H + spare + TOP * S;
  const panel = { y: 0.02 * H + spare, w: 0.44 * W, h: 0.13 * H };
  return {
    W,
    H,
    wide,
    S,
    x,
    y,
    font,
    score: { ...panel, x: 0.04 * W },
    next: { ...panel, x: 0.52 * W },
    button: { x: W / 2 - 140 * k, y: y + (JAR_H + 14) * S + 16, w: 280 * k, h: high },
  };
}

export const onPage = ({ x, y, S }: Layout, at: Point): Point => ({ x: x + at.x * S, y: y + at.y * S });

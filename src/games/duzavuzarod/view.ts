// The hall in perspective: where a point of the lane lies on the screen, from two places of the camera.
import { CORNER_FOOT, cornerLeft } from '../base/corner.ts';
import type { Point } from '../kit/input.ts';
import { PIT_Z } from './physics.ts';

type Context = CanvasRenderingContext2D;

export interface Layout {
  W: number;
  H: number;
  /** Units: of what lies over the lane, and of the score sheet. */
  u: number;
  s: number;
  /** The sheet's first row, the way from row to row, and its height. */
  head: number;
  pitch: number;
  top: number;
  cx: number;
  /** The horizon, the focal length in pixels, and the camera's height in metres. */
  hy: number;
  f: number;
  high: number;
  /** How much larger all is than in a hall 896 pixels high. */
  k: number;
}

/** What the hall was drawn for, in pixels: its height, the horizon over its upper edge, the focal length. */
const [HALL, HORIZON, FOCAL] = [896, -72, 2600] as const;
const CAM_H = 1.55;
/** The two places of the camera in metres past the foul line as drawn, and the focal length as a share. */
export const CAMERAS = { behind: { z: -4.9, zoom: 1 }, near: { z: 1.35, zoom: 0.786 } } as const;
export type Place = keyof typeof CAMERAS;
/** Nearer to the camera nothing is drawn. */
const [NEAREST, CUT] = [0.08, 0.25] as const;
/** The lane at the foul line is at most such a share of the window's width. */
const WIDEST = 0.52;
const LANE = 1.066;

/** `seats` is 0 without a score sheet. */
export function layOut(W: number, H: number, seats: number): Layout {
  const isTall = W < 1.1 * H;
  const s = Math.min(W / 32, H / 18);
  const u = isTall ? Math.min(W / 19, H / 30) : s;
  const pitch = (seats > 2 ? 0.95 : 1.15) * s * (isTall ? 1.7 : 1);
  // The first row begins under the corner's button, where there is one.
  const head = Math.max(0.65 * s, cornerLeft() > 10 ? CORNER_FOOT : 0);
  const top = seats ? head + 0.16 * s + seats * pitch : 0;
  const k = (H - top) / HALL;
  const f = Math.min(FOCAL * k, (WIDEST * W * -CAMERAS.behind.z) / LANE);
  // In a narrow window the camera stands higher, so that the lane still fills the height.
  const high = (CAM_H * FOCAL * k) / f;
  return { W, H, u, s, head, pitch, top, cx: W / 2, hy: top + HORIZON * k, f, high, k };
}

/** A hall seen by a camera. */
export interface View {
  layout: Layout;
  /** As in `CAMERAS`. */
  z: number;
  zoom: number;
}

/** The lane is drawn shorter than it is, up to the pins: so they are large enough to be looked at. */
const [SHORT, TO] = [0.36, 18] as const;
export const drawn = (z: number): number => (z <= 0 ? z : z < TO ? SHORT * z : SHORT * TO + z - TO);

/** A point of the lane y metres high, with the pixels to a metre there; none behind the camera. */
export function proj(
  { layout: { cx, hy, f, high }, z: from, zoom }: View,
  x: number,
  y: number,
  z: number,
): (Point & { s: number }) | undefined {
  const d = drawn(z) - from;
  if (d < NEAREST) return undefined;
  const s = (f * zoom) / d;
  return { x: cx + x * s, y: hy + (high - y) * s, s };
}

type Fill = string | ((near: Point, far: Point) => CanvasGradient);
/** From one place to another. */
export type Span = readonly [from: number, to: number];

/** How near a thing may come to the camera: `z` is where it would begin. */
function cut({ z: camera }: View, z: number): number {
  const nearest = camera + CUT;
  if (drawn(z) >= nearest) return z;
  return nearest > 0 ? nearest / SHORT : nearest;
}

/** Four sides: the near edge from `near[0]` to `near[1]` in metres across, and the far one; each at its own height. */
export function quad(
  c: Context,
  view: View,
  [x0, x1]: Span,
  [z0, z1]: Span,
  y: number | Span,
  fill: Fill,
): void {
  const from = cut(view, z0);
  if (from >= z1) return;
  const [y0, y1] = typeof y === 'number' ? [y, y] : y;
  const corners = [
    proj(view, x0, y0, from),
    proj(view, x1, y1, from),
    proj(view, x1, y1, z1),
    proj(view, x0, y0, z1),
  ];
  const [near, , , far] = corners;
  if (!near || !far) return;
  c.beginPath();
  for (const corner of corners) if (corner) c.lineTo(corner.x, corner.y);
  c.fillStyle = typeof fill === 'string' ? fill : fill(near, far);
  c.fill();
}

/** Adds a line along the floor to the path. */
export function line3(c: Context, view: View, x: number, z0: number, z1: number, y = 0): void {
  const from = cut(view, z0);
  const near = from < z1 && proj(view, x, y, from);
  const far = proj(view, x, y, z1);
  if (!near || !far) return;
  c.moveTo(near.x, near.y);
  c.lineTo(far.x, far.y);
}

/** Where the wall over the pins ends, in metres over the floor. */
const WALL_FOOT = 0.66;

/** How far down the wall reaches on the screen. */
export const wallFoot = (view: View): number => proj(view, 0, WALL_FOOT, PIT_Z + 0.6)!.y;

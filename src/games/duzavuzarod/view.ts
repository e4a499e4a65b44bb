// The hall in perspective: where a point of the lane lies on the screen.
import type { Point } from '../kit/input.ts';

type Context = CanvasRenderingContext2D;

export interface Layout {
  W: number;
  H: number;
  /** Units: of what lies over the lane, and of the score sheet. */
  u: number;
  s: number;
  /** The sheet's rows, and its height. */
  pitch: number;
  top: number;
  cx: number;
  /** The horizon, and the focal length in pixels. */
  hy: number;
  f: number;
}

const CAM_H = 1.25;
/** Nearer to the camera nothing is drawn. */
const [NEAREST, CUT] = [0.08, 0.25] as const;
/** The floor so far ahead meets the lower edge. */
const AHEAD = 3.05;

/** `seats` is 0 without a score sheet. */
export function layOut(W: number, H: number, seats: number): Layout {
  const isTall = W < 1.1 * H;
  const s = Math.min(W / 32, H / 18);
  const u = isTall ? Math.min(W / 19, H / 30) : s;
  const pitch = (seats > 2 ? 0.95 : 1.15) * s * (isTall ? 1.7 : 1);
  const top = seats ? 0.85 * s + seats * pitch : 0;
  const hy = top + 0.1 * (H - top);
  const f = Math.min(((H - hy) * AHEAD) / CAM_H, (0.62 * W * AHEAD) / 1.066);
  return { W, H, u, s, pitch, top, cx: W / 2, hy, f };
}

export interface Camera {
  x: number;
  z: number;
}

/** A lane seen by a camera. */
export interface View {
  layout: Layout;
  cam: Camera;
}

/** A point of the lane y metres high, with the pixels to a metre there; none behind the camera. */
export function proj(
  { layout, cam }: View,
  x: number,
  y: number,
  z: number,
): (Point & { s: number }) | undefined {
  const d = z - cam.z;
  if (d < NEAREST) return undefined;
  const s = layout.f / d;
  return { x: layout.cx + (x - cam.x) * s, y: layout.hy + (CAM_H - y) * s, s };
}

type Fill = string | ((near: Point, far: Point) => CanvasGradient);

/** A flat rectangle of the floor. */
export function quad(
  c: Context,
  view: View,
  [x0, x1]: readonly [number, number],
  [z0, z1]: readonly [number, number],
  y: number,
  fill: Fill,
): void {
  const from = Math.max(z0, view.cam.z + CUT);
  if (from >= z1) return;
  const near = proj(view, x0, y, from);
  const far = proj(view, x0, y, z1);
  if (!near || !far) return;
  c.beginPath();
  c.moveTo(near.x, near.y);
  c.lineTo(near.x + (x1 - x0) * near.s, near.y);
  c.lineTo(far.x + (x1 - x0) * far.s, far.y);
  c.lineTo(far.x, far.y);
  c.fillStyle = typeof fill === 'string' ? fill : fill(near, far);
  c.fill();
}

/** Adds a line along the floor to the path. */
export function line3(c: Context, view: View, x: number, z0: number, z1: number, y = 0): void {
  const from = Math.max(z0, view.cam.z + CUT);
  const near = from < z1 && proj(view, x, y, from);
  const far = proj(view, x, y, z1);
  if (!near || !far) return;
  c.moveTo(near.x, near.y);
  c.lineTo(far.x, far.y);
}

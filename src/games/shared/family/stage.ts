// A table of 1920 × 1080 units, fitted whole into the window: what stands on it is laid out once for all windows. A game
// may lay it out a second time, for windows that are taller than wide.

import { zoomed } from '../../base/pictures.ts';
import type { FloatOptions } from '../../kit/effects.ts';
import type { Point, Rect } from '../../kit/input.ts';

type Context = CanvasRenderingContext2D;

const VW = 1920;
const VH = 1080;
const SMALLEST = 0.05;

export interface Size {
  readonly w: number;
  readonly h: number;
}
const WIDE: Size = { w: VW, h: VH };
let now = WIDE;
/** The size of the stage in this window. */
export const stage = (): Size => now;

/** Page pixels to a unit, and the stage's corner on the page. */
const place = { scale: 1, x: 0, y: 0 };

/** `tall` is the stage for windows that are taller than wide. */
export function fit(W: number, H: number, tall = WIDE): void {
  now = W < H ? tall : WIDE;
  const { w, h } = now;
  const scale = Math.max(SMALLEST, Math.min(W / w, H / h) || 1);
  Object.assign(place, { scale, x: (W - w * scale) / 2, y: (H - h * scale) / 2 });
}

/** All that the window shows, in units: more than the stage where that leaves room. */
export function inSight(W: number, H: number): Rect {
  const { scale, x, y } = place;
  return { x: -x / scale, y: -y / scale, w: W / scale, h: H / scale };
}

/** Page pixels to a unit. */
export const stageScale = (): number => place.scale;

export const toStage = ({ x, y }: Point): Point => ({
  x: (x - place.x) / place.scale,
  y: (y - place.y) / place.scale,
});

export const toPage = ({ x, y }: Point): Point => ({
  x: place.x + x * place.scale,
  y: place.y + y * place.scale,
});

/** `draw` works in units, and so do the pictures that it asks for. */
export function onStage(c: Context, draw: () => void): void {
  c.save();
  c.translate(place.x, place.y);
  c.scale(place.scale, place.scale);
  zoomed(place.scale, draw);
  c.restore();
}

/** A burst of shards at a place of the stage. */
export function burst(at: Point, colour: string, n = 14, speed = 1): void {
  const { x, y } = toPage(at);
  Kit.burst(x, y, colour, n, speed * place.scale * 1.4);
}

/** A text that pops up at a place of the stage. */
export function float(words: string, at: Point, { size = 48, ...options }: FloatOptions = {}): void {
  const { x, y } = toPage(at);
  Kit.float(words, x, y, { ...options, size: size * place.scale });
}

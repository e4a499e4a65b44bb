// The cast's measures. All of it is drawn in units of its own: an old telly's case is 200 of them high, a remote
// control's 300, and either is 340 from the feet to the top.

import type { Rect } from '../../kit/input.ts';

type Context = CanvasRenderingContext2D;

export const TALL = 340;

export interface Build {
  /** The case, its middle at x = 0 and its lower edge at y = 0. */
  case: Rect & { r: number };
  screen: Rect & { r: number };
  /** The middle between the eyes, and how much larger than a remote control's the face is. */
  face: { x: number; y: number; scale: number };
  /** Where the arms begin, to both sides of the middle. */
  shoulder: { x: number; y: number };
  /** How far below the case the feet stand, and how far from the middle. */
  feet: { x: number; y: number };
}

const TELLY: Build = {
  case: { x: -124, y: -200, w: 248, h: 200, r: 40 },
  screen: { x: -109, y: -185, w: 178, h: 158, r: 34 },
  face: { x: -20, y: -108, scale: 1.3 },
  shoulder: { x: 116, y: -60 },
  feet: { x: 82, y: 48 },
};

const REMOTE: Build = {
  case: { x: -75, y: -300, w: 150, h: 300, r: 46 },
  screen: { x: -61, y: -280, w: 122, h: 112, r: 30 },
  face: { x: 0, y: -225, scale: 1 },
  shoulder: { x: 62, y: -128 },
  feet: { x: 42, y: 42 },
};

export const buildOf = (tv: boolean): Build => (tv ? TELLY : REMOTE);

/** How large the case of a figure of that size is, in page pixels. */
export function caseSize(tv: boolean, size: number): { w: number; h: number } {
  const { w, h } = buildOf(tv).case;
  return { w: (w * size) / TALL, h: (h * size) / TALL };
}

/** Begins a path: an ellipse. */
export function oval(c: Context, x: number, y: number, rx: number, ry: number, turn = 0): void {
  c.beginPath();
  c.ellipse(x, y, Math.max(0, rx), Math.max(0, ry), turn, 0, 2 * Math.PI);
}

// Where the road lies on the screen: the layout for each size, and the way from the road to page pixels.
import { ZP } from './rules.ts';

/** What is nearer or farther than this is not drawn. */
export const ZNEAR = 1.3;
export const ZFAR = 165;
/** The whole picture shakes: what covers the canvas reaches so far over its edges. */
export const OVERHANG = 24;

/** Page pixels. */
export const view = {
  W: 0,
  H: 0,
  /** The width of the largest frame of 16 : 9 that fits. */
  S: 0,
  /** The horizon. */
  HY: 0,
  /** The focal length: a length at the distance z is F / z times as many pixels. */
  F: 0,
  /** The camera's height over the road, in the road's units. */
  CAMH: 0,
  /** The unit of every text and panel. */
  u: 40,
};

export function layOut(W: number, H: number): void {
  const S = Math.min(W, (H * 16) / 9);
  const HY = 0.42 * H;
  Object.assign(view, {
    W,
    H,
    S,
    HY,
    F: 0.375 * S * ZP,
    CAMH: (0.87 * H - HY) / (0.375 * S),
    u: Math.min(H / 18, W / 26),
  });
}

/** From where the road is seen, and how it bends. */
export interface Eye {
  camX: number;
  curve: number;
}

const curveAt = (curve: number, zr: number) => 0.0022 * curve * Math.max(0, zr - ZP) ** 2;

/** A point of the road at x, so far ahead of the camera. */
export const sxAt = ({ camX, curve }: Eye, x: number, zr: number): number =>
  view.W / 2 + ((x - camX + curveAt(curve, zr)) * view.F) / zr;

export const syAt = (zr: number): number => view.HY + (view.CAMH * view.F) / zr;

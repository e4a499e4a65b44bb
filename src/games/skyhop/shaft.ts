// The shaft that winds upward, as functions of the height. One unit is a metre; 0 is the ground at its foot.
import { clamp } from '../base/numbers.ts';

export type Side = -1 | 1;

/** Up to here the shaft is straight. */
const FOOT = 12;

export const centreX = (y: number): number =>
  y < FOOT ? 0 : 1.6 * Math.sin(0.045 * (y - FOOT)) + 0.45 * Math.sin(0.13 * (y - FOOT));

export const halfGap = (y: number): number =>
  y < FOOT ? 3.4 : clamp(3.4 + 0.7 * Math.sin(0.09 * y + 1) - Math.min(0.5, 0.0012 * y), 2.5, 4.2);

/** The face of the left wall (−1) or the right one. */
export const wallX = (side: Side, y: number): number => centreX(y) + side * halfGap(y);

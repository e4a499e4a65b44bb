// What a press on the screen hits: each drawing tells it anew, so that it is always what was seen last.
import type { Point, Rect } from '../kit/input.ts';

interface Target extends Rect {
  act(): void;
}

/** The last one drawn lies on top. */
const targets: Target[] = [];

export const clearTaps = (): void => void targets.splice(0);
export const tapTarget = (rect: Rect, act: () => void): void => void targets.unshift({ ...rect, act });
export const tap = (p: Point): void => targets[Kit.hit(targets, p)]?.act();

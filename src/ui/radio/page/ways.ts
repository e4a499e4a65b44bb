// Which way leads from one control to another.
import type { Direction } from '../../frame/nav.ts';

/** How much a step aside counts: within the same row or column, and past it. */
const [IN_LINE, ASIDE] = [0.3, 2.5];

export interface Box {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/**
 * Left and Right go along a row to its end, however wide its cards are; then to what stands beside, then elsewhere. Up
 * and Down leave an area at its end only.
 */
const [BESIDE, OTHER_ROW] = [100_000, 200_000];

export const isAcross = (direction: Direction) => direction === 'left' || direction === 'right';

/** How far it is from A to B, a detour counting more; null when B doesn't lie that way. */
export function distance(a: Box, b: Box, direction: Direction, isSameArea = true): number | null {
  const across = (b.left + b.right - a.left - a.right) / 2;
  const down = (b.top + b.bottom - a.top - a.bottom) / 2;
  const isSideways = isAcross(direction);
  const main = (isSideways ? across : down) * (direction === 'left' || direction === 'up' ? -1 : 1);
  if (main < 1) return null;
  const inLine = isSideways ? b.top < a.bottom && b.bottom > a.top : b.left < a.right && b.right > a.left;
  const detour = Math.abs(isSideways ? down : across) * (inLine ? IN_LINE : ASIDE);
  if (!isSameArea) return main + detour + BESIDE;
  return main + detour + (isSideways && !inLine ? OTHER_ROW : 0);
}

// What the page runs on, found out once when it loads.
import { drawsByProcessor } from '../base/processor.ts';

const bridge = globalThis.VizezOzure;

const isTv = (): boolean => {
  try {
    return Boolean(bridge?.isTv?.());
  } catch {
    return false;
  }
};

/** A remote is the only input. */
export const TV = isTv();
export const TOUCH = !TV && matchMedia('(pointer: coarse)').matches;

/**
 * True where the processor draws in place of a graphics card. Then every shape and every pixel counts, and a game leaves
 * out what costs much and shows little. "#full" behind the page's address denies it, to see the whole picture anywhere.
 */
export const FRUGAL = drawsByProcessor();

/** How many segments a round shape gets: as many as asked, or less than half of them, but never fewer than the least. */
export const detail = (segments: number, least = 3): number =>
  FRUGAL ? Math.max(least, Math.round(0.45 * segments)) : segments;

// Chance with a seed: the same numbers in the same order on every machine, so that a game's level, or a channel that
// the stand-in makes up, can be named by its seed.

/** A number in [0, 1), as from `Math.random`. */
export type Random = () => number;

/** 32-bit FNV-1a of a text: the seed that a puzzle is named by. */
export function hash(text: string): number {
  let value = 2166136261;
  for (let index = 0; index < text.length; index += 1) {
    value = Math.imul(value ^ text.charCodeAt(index), 16777619);
  }
  return value >>> 0;
}

/** Mulberry32. */
export function rng(seed: number): Random {
  let state = seed >>> 0;
  return () => {
    state = (state + 0x6d2b79f5) >>> 0;
    let t = Math.imul(state ^ (state >>> 15), state | 1);
    t = (t + Math.imul(t ^ (t >>> 7), t | 61)) ^ t;
    return ((t ^ (t >>> 14)) >>> 0) / 4294967296;
  };
}

/** The generator that a text such as "bb-level-7" names. */
export const chanceOf = (text: string): Random => rng(hash(text));

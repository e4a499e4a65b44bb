// Chance with a seed: the same numbers in the same order on every machine, so that a level can be named by its seed.
// The order in which a game draws its numbers belongs to its levels: one draw more changes them all.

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

/** Park and Miller's generator, for what is named by a seed of it: the next number. The seed moves on. */
export function nextRandom(state: { seed: number }): number {
  state.seed = (state.seed * 16807) % 2147483647;
  return state.seed / 2147483647;
}

/** The generator that a text such as "bb-level-7" names. */
export const chanceOf = (text: string): Random => rng(hash(text));

/** Fisher–Yates from the last place down, in place. */
export function shuffle<Item>(items: Item[], random: Random): Item[] {
  for (let last = items.length - 1; last > 0; last -= 1) {
    const other = Math.floor(random() * (last + 1));
    [items[last], items[other]] = [items[other] as Item, items[last] as Item];
  }
  return items;
}

/** A number between −1 and 1, most often near 0: how far a hand misses. */
export const bell = (random: Random): number => (random() + random() + random() - 1.5) / 1.5;

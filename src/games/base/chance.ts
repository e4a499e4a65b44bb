// Chance with a seed, as all levels and deals are made by it.
// The order in which a game draws its numbers belongs to its levels: one draw more changes them all.
import type { Random } from '../../chance.ts';

export { chanceOf, hash, type Random, rng } from '../../chance.ts';

/** Park and Miller's generator, for what is named by a seed of it: the next number. The seed moves on. */
export function nextRandom(state: { seed: number }): number {
  state.seed = (state.seed * 16807) % 2147483647;
  return state.seed / 2147483647;
}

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

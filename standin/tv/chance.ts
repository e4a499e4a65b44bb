// Chance that falls the same way at every start: what the stand-in makes up stays as it is.
import { chanceOf as randomOf } from '../../src/chance.ts';

export interface Chance {
  /** A whole number below the given one. */
  below(limit: number): number;
  pick<Item>(items: readonly Item[]): Item;
  /** True in so many of a hundred cases. */
  percent(share: number): boolean;
}

export function chanceOf(seed: string): Chance {
  const next = randomOf(seed);
  const below = (limit: number) => Math.floor(next() * limit);
  return {
    below,
    pick: (items) => items[below(items.length)]!,
    percent: (share) => next() * 100 < share,
  };
}

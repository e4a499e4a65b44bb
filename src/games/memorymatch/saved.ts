// What Dirudu Zazod keeps: how many levels are done, and the best stars of each.
import { LEVELS } from './rules.ts';

export const ID = 'memorymatch';

const whole = (value: unknown, most: number) => Math.floor(Kit.clamp(Number(value) || 0, 0, most));

export interface Kept {
  /** Levels done. */
  best: number;
  stars: number[];
}

export function readSaved(): Kept {
  const stars = Kit.store.get<unknown>(`${ID}.stars`, null);
  return {
    best: whole(Kit.store.get<unknown>(`${ID}.level`, 0), LEVELS.length),
    stars: LEVELS.map((_, level) =>
      Array.isArray(stars) && stars.length === LEVELS.length ? whole(stars[level], 3) : 0,
    ),
  };
}

/** The last level that can be played. */
export const unlocked = ({ best }: Kept): number => Math.min(best, LEVELS.length - 1);

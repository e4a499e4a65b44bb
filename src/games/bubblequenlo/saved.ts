// The level to play, the wins in a row, the best score, and the boosters in stock.
import { list, readStored, toWhole, whole } from '../shared/screens/stored.ts';

export const ID = 'bubblequenlo';

export interface Kept {
  level: number;
  streak: number;
  best: number;
  boosters: number[];
  /** Boosters that baskets have given so far. */
  rewards: number;
}

const numberAt = (name: string, fallback: number): number =>
  Math.max(fallback, toWhole(Kit.store.get<unknown>(`${ID}.${name}`, fallback)));

export const readKept = (): Kept => ({
  level: numberAt('level', 1),
  streak: numberAt('streak', 0),
  best: numberAt('best', 0),
  boosters: [...readStored(`${ID}.boost`, list(whole(0), 4), [3, 3, 3, 3])],
  rewards: numberAt('reward', 0),
});

export function save({ level, streak, best, boosters, rewards }: Kept): void {
  const values = { level, streak, best, boost: boosters, reward: rewards };
  for (const [name, value] of Object.entries(values)) Kit.store.set(`${ID}.${name}`, value);
}

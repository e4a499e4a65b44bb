// Games won on this machine: counted, stored, and told to whoever shows the game.
import { toWhole } from '../stored.ts';

export interface Wins {
  readonly count: number;
  add(): void;
}

export function openWins(id: string): Wins {
  let count = Math.max(0, toWhole(Kit.store.get<unknown>(`${id}.wins`, 0)));
  return {
    get count() {
      return count;
    },
    add() {
      count += 1;
      Kit.store.set(`${id}.wins`, count);
      Kit.record(id, count);
    },
  };
}

// What has been reached on this machine, a number: stored, and told to whoever shows the game.
import { toWhole } from '../screens/stored.ts';

interface Reached {
  readonly count: number;
  set(count: number): void;
}

export function openReached(id: string, name: string): Reached {
  let count = Math.max(0, toWhole(Kit.store.get<unknown>(`${id}.${name}`, 0)));
  return {
    get count() {
      return count;
    },
    set(reached) {
      count = reached;
      Kit.store.set(`${id}.${name}`, count);
      Kit.record(id, count);
    },
  };
}

export interface Wins {
  readonly count: number;
  add(): void;
}

/** Games won. */
export function openWins(id: string): Wins {
  const reached = openReached(id, 'wins');
  return {
    get count() {
      return reached.count;
    },
    add: () => reached.set(reached.count + 1),
  };
}

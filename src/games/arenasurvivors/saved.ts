// What stays from one run to the next: the best score and the longest time.
import { toWhole } from '../shared/screens/stored.ts';
import { type GameStore, gameStore, sendRecord } from '../three/store.ts';
import { type Arena, arenaScore } from './arena.ts';

const ID = 'arenasurvivors';

export interface Saved {
  readonly best: number;
  /** Seconds. */
  readonly bestTime: number;
  /** A run has ended: true for a new best score. */
  keep(arena: Arena): boolean;
}

export function openSaved(store: GameStore = gameStore(ID)): Saved {
  let best = Math.max(0, toWhole(store.get('best', 0)));
  const longest = store.get<unknown>('bestTime', 0);
  let bestTime = typeof longest === 'number' && longest > 0 ? longest : 0;
  return {
    get best() {
      return best;
    },
    get bestTime() {
      return bestTime;
    },
    keep(arena) {
      if (arena.clock > bestTime) {
        bestTime = arena.clock;
        store.set('bestTime', bestTime);
      }
      const score = arenaScore(arena);
      if (score <= best) return false;
      best = score;
      store.set('best', best);
      sendRecord(ID, best);
      return true;
    },
  };
}

// What is kept of a player: how far they came, and their fastest way from the first island to the last.
import { whole } from '../shared/screens/stored.ts';
import { gameStore, sendRecord } from '../three/store.ts';
import { LAST_STAGE } from './stages.ts';

const ID = 'skyislands';
const isStage = whole(1, LAST_STAGE);

export interface Saved {
  /** The highest stage reached. */
  readonly reached: number;
  /** Seconds; 0 without one. */
  readonly bestTime: number;
  keep(reached: number, bestTime: number): void;
}

export function openSaved(): Saved {
  const kept = gameStore(ID);
  const reached = kept.get<unknown>('reached', 1);
  const time = Number(kept.get<unknown>('bestTime', 0));
  const saved = {
    reached: isStage(reached) ? reached : 1,
    bestTime: Number.isFinite(time) && time > 0 ? time : 0,
  };
  return Object.assign(saved, {
    keep(reached: number, bestTime: number) {
      if (reached > saved.reached) kept.set('reached', reached);
      if (bestTime !== saved.bestTime) kept.set('bestTime', bestTime);
      Object.assign(saved, { reached, bestTime });
      sendRecord(ID, reached);
    },
  });
}

// What stays from one run to the next: records, the adventure's levels and their stars, and the days that were won.

import type { Book } from '../base/days.ts';
import { toWhole } from '../shared/screens/stored.ts';
import { dailyBook, type GameStore, gameStore, sendRecord } from '../three/store.ts';
import type { Battle } from './battle.ts';
import { stars } from './rules.ts';

export const ID = 'nebulastrike';

export interface Saved {
  /** Of the classic run, and of arcade. */
  readonly best: number;
  readonly arcBest: number;
  /** The highest level that may be played. */
  readonly level: number;
  readonly book: Book<{ score: number }>;
  /** Keeps what a finished run brought. `best` is a new record, `trophy` a month that is full now. */
  keep(battle: Battle): 'best' | 'trophy' | undefined;
}

export function openSaved(store: GameStore = gameStore(ID)): Saved {
  const kept = {
    best: Math.max(0, toWhole(store.get('best', 0))),
    arcBest: Math.max(0, toWhole(store.get('arcBest', 0))),
    adv: Math.max(1, toWhole(store.get('adv', 1))),
  };
  const earned = store.get<unknown>('stars', {});
  const starsOf: Record<string, number> =
    typeof earned === 'object' && earned && !Array.isArray(earned) ? { ...earned } : {};
  const book = dailyBook(store);

  function raise(key: keyof typeof kept, value: number): boolean {
    if (value <= kept[key]) return false;
    kept[key] = value;
    store.set(key, value);
    return true;
  }

  return {
    get best() {
      return kept.best;
    },
    get arcBest() {
      return kept.arcBest;
    },
    get level() {
      return kept.adv;
    },
    book,
    keep(battle) {
      const { mode, level, day, score, state } = battle;
      if (mode === 'classic') {
        if (!raise('best', score)) return undefined;
        sendRecord(ID, score);
        return 'best';
      }
      if (mode === 'arcade') return raise('arcBest', score) ? 'best' : undefined;
      if (state !== 'won') return undefined;
      if (mode === 'daily') return book.mark(day, { score }) ? 'trophy' : undefined;
      starsOf[level] = Math.max(toWhole(starsOf[level]), stars(battle));
      store.set('stars', starsOf);
      raise('adv', level + 1);
      return undefined;
    },
  };
}

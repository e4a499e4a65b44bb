// What stays from one game to the next: the best score, the level to play, and the days won.

import type { Book } from '../base/days.ts';
import { toWhole } from '../shared/screens/stored.ts';
import { dailyBook, type GameStore, gameStore, sendRecord } from '../three/store.ts';
import type { Game, Mode } from './rules.ts';

const ID = 'crystalblast';

export interface Saved {
  readonly best: number;
  /** The Adventure level to play next. */
  readonly level: number;
  readonly days: Book<{ score: number }>;
  /** A Classic game has ended: true for a new best score. */
  keepBest(score: number): boolean;
  /** A level or a day is won: true when that completes a month. */
  keepWin(mode: Mode, game: Game): boolean;
}

export function openSaved(store: GameStore = gameStore(ID)): Saved {
  let best = Math.max(0, toWhole(store.get('best', 0)));
  let level = Math.max(1, toWhole(store.get('adv', 1)));
  const days = dailyBook(store);
  return {
    get best() {
      return best;
    },
    get level() {
      return level;
    },
    days,
    keepBest(score) {
      if (score <= best) return false;
      best = score;
      store.set('best', best);
      sendRecord(ID, best);
      return true;
    },
    keepWin(mode, { score }) {
      if (mode.kind === 'daily') return days.mark(mode.day, { score });
      if (mode.kind === 'adv' && mode.level >= level) {
        level = mode.level + 1;
        store.set('adv', level);
      }
      return false;
    },
  };
}

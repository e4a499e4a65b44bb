// What stays from one run to the next: the record, the coins in the bank, and the boards that they bought.
import { toWhole } from '../shared/screens/stored.ts';
import { type GameStore, gameStore, sendRecord } from '../three/store.ts';
import { BOARDS, type Board } from './boards.ts';

export const ID = 'neonrush';

export interface Saved {
  readonly best: number;
  readonly bank: number;
  /** The board that is ridden. */
  readonly board: Board;
  owns(index: number): boolean;
  /** Banks the coins of a run, and keeps its score if that is a record: then true. */
  end(score: number, coins: number): boolean;
  /** The board at the shop's cursor is bought if need be and possible; else the cursor moves on. What it has come to. */
  press(cursor: number): { cursor: number; bought: boolean };
}

export function openSaved(store: GameStore = gameStore(ID)): Saved {
  const natural = (key: string) => Math.max(0, toWhole(store.get<unknown>(key, 0)));
  const listed = store.get<unknown>('owned', []);
  const owned = new Set([0, ...(Array.isArray(listed) ? listed : []).filter((index) => index in BOARDS)]);
  const kept = { best: natural('best'), bank: natural('bank'), board: natural('board') };
  if (!owned.has(kept.board)) kept.board = 0;
  function keep(key: keyof typeof kept, value: number): void {
    kept[key] = value;
    store.set(key, value);
  }

  return {
    get best() {
      return kept.best;
    },
    get bank() {
      return kept.bank;
    },
    get board() {
      return BOARDS[kept.board] as Board;
    },
    owns: (index) => owned.has(index),
    end(score, coins) {
      keep('bank', kept.bank + coins);
      if (score <= kept.best) return false;
      keep('best', score);
      sendRecord(ID, score);
      return true;
    },
    press(cursor) {
      const { cost } = BOARDS[cursor] as Board;
      const bought = !owned.has(cursor) && kept.bank >= cost;
      if (bought) {
        keep('bank', kept.bank - cost);
        store.set('owned', [...owned.add(cursor)]);
      }
      const now = bought ? cursor : (cursor + 1) % BOARDS.length;
      if (owned.has(now)) keep('board', now);
      return { cursor: now, bought };
    },
  };
}

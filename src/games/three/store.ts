// What a 3D game keeps, and what it tells a host of the maker's own apps.
import { type Book, bookOf } from '../base/days.ts';
import { store } from '../base/host.ts';

export { sendRecord } from '../shared/page/kept.ts';

/** All of a game's kept values are fields of one object. The games screen reads its field `best`. */
export interface GameStore {
  get<Value>(key: string, fallback: Value): Value;
  set(key: string, value: unknown): void;
}

export function gameStore(id: string): GameStore {
  const key = `parlune3d.${id}`;
  const all = (): Record<string, unknown> => {
    const kept = store.get<unknown>(key, null);
    return typeof kept === 'object' && kept !== null && !Array.isArray(kept) ? { ...kept } : {};
  };
  return {
    get: <Value>(name: string, fallback: Value) => (all()[name] ?? fallback) as Value,
    set: (name, value) => store.set(key, { ...all(), [name]: value }),
  };
}

/** The days on which a game's daily puzzle was won, with the score of the first win: the field `daily`. */
export const dailyBook = (store: GameStore): Book<{ score: number }> =>
  bookOf(store.get('daily', {}), (days) => store.set('daily', days));

// What stays from one climb to the next: records, gems, and what Dez wears.
import { type GameStore, gameStore, sendRecord } from '../three/store.ts';
import { type Climb, metres } from './rules.ts';

export const ID = 'skyhop';

export interface Skin {
  id: string;
  name: string;
  color: string;
  price: number;
  metal?: boolean;
}

export interface Hat {
  id: string;
  name: string;
  price: number;
  icon: string;
}

/** The first skin and the first hat are there from the start. */
export const SKINS: readonly Skin[] = [
  { id: 'lime', name: 'Lime', color: '#7dff6a', price: 0 },
  { id: 'sky', name: 'Sky', color: '#4ad8ff', price: 60 },
  { id: 'sunny', name: 'Sunny', color: '#ffc23a', price: 120 },
  { id: 'berry', name: 'Berry', color: '#ff5fa8', price: 200 },
  { id: 'grape', name: 'Grape', color: '#a66bff', price: 320 },
  { id: 'gold', name: 'Gold', color: '#ffd447', price: 600, metal: true },
];

export const HATS: readonly Hat[] = [
  { id: 'none', name: 'No hat', price: 0, icon: '◯' },
  { id: 'party', name: 'Party hat', price: 250, icon: '🎉' },
  { id: 'crown', name: 'Crown', price: 500, icon: '👑' },
];

export type Kind = 'skin' | 'hat';

/** Universal time, so that all players get the same shaft on the same day. */
export const dayKey = (): string => new Date().toISOString().slice(0, 10);

export const dailySeed = (day: string): number => (Number(day.replaceAll('-', '')) % 2147483646) + 1;

export interface Saved {
  readonly best: number;
  readonly gems: number;
  readonly todaysBest: number;
  readonly skin: Skin;
  readonly hat: Hat;
  owns(id: string): boolean;
  /** Adds a climb's gems to those kept. */
  bank(climb: Climb): void;
  /** Keeps the climb's height if it is a record; the words for it then. */
  keepRecord(climb: Climb): string | undefined;
  /** Buys it if need be and wears it. What happened, or how many gems are missing. */
  choose(kind: Kind, id: string): 'worn' | 'bought' | number;
}

const whole = (value: unknown): number =>
  Number.isSafeInteger(value) && Number(value) > 0 ? Number(value) : 0;

export function openSaved(store: GameStore = gameStore(ID)): Saved {
  let best = whole(store.get('best', 0));
  let gems = whole(store.get('gems', 0));
  const kept = store.get<unknown>('owned', []);
  const owned = new Set(['lime', 'none', ...(Array.isArray(kept) ? kept : [])]);
  const worn = { skin: store.get('skin', 'lime'), hat: store.get('hat', 'none') };
  const todaysBest = () => (store.get('dailyDate', '') === dayKey() ? whole(store.get('dailyBest', 0)) : 0);
  const keep = (name: string, value: unknown) => store.set(name, value);
  function setGems(count: number): void {
    gems = count;
    keep('gems', gems);
  }

  return {
    get best() {
      return best;
    },
    get gems() {
      return gems;
    },
    get todaysBest() {
      return todaysBest();
    },
    get skin() {
      return SKINS.find(({ id }) => id === worn.skin) ?? (SKINS[0] as Skin);
    },
    get hat() {
      return HATS.find(({ id }) => id === worn.hat) ?? (HATS[0] as Hat);
    },
    owns: (id) => owned.has(id),
    bank(climb) {
      if (climb.gems) setGems(gems + climb.gems);
      climb.gems = 0;
    },
    keepRecord(climb) {
      const height = metres(climb);
      if (climb.daily) {
        if (height <= todaysBest()) return undefined;
        keep('dailyDate', dayKey());
        keep('dailyBest', height);
        return 'NEW BEST TODAY!';
      }
      if (height <= best) return undefined;
      best = height;
      keep('best', best);
      sendRecord(ID, best);
      return 'NEW BEST!';
    },
    choose(kind, id) {
      const isNew = !owned.has(id);
      if (isNew) {
        const { price } = [...SKINS, ...HATS].find((item) => item.id === id) as Skin | Hat;
        if (gems < price) return price - gems;
        setGems(gems - price);
        keep('owned', [...owned.add(id)]);
      }
      worn[kind] = id;
      keep(kind, id);
      return isNew ? 'bought' : 'worn';
    },
  };
}

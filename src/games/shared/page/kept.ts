// What a game of page elements keeps in the page's storage, under raw keys such as "spades.match".
import { store } from '../../base/host.ts';
import { type Check, table } from '../screens/stored.ts';

/** The kept value if it is whole, else the fallback: ../screens/stored.ts has the checks. */
export function readKept<Value>(key: string, check: Check<Value>, fallback: Value): Value;
export function readKept<Value>(key: string, check: Check<Value>, fallback: null): Value | null;
export function readKept<Value>(key: string, check: Check<Value>, fallback: Value | null): Value | null {
  const value = store.get<unknown>(key, null);
  return check(value) ? value : fallback;
}

type Checks<Parts> = { readonly [Name in keyof Parts]: Check<Parts[Name]> };

/** Names with values of any kind. */
export const isTable = table((value): value is unknown => true);

/** Each part for itself: one that is missing or damaged gets its default, and the others stay. */
export function wholeParts<Parts extends object>(
  value: unknown,
  checks: Checks<Parts>,
  defaults: Parts,
): Parts {
  const kept = isTable(value) ? value : {};
  const found = Object.entries(checks).filter(([name, check]) => (check as Check<unknown>)(kept[name]));
  return { ...defaults, ...Object.fromEntries(found.map(([name]) => [name, kept[name]])) };
}

export const readParts = <Parts extends object>(key: string, checks: Checks<Parts>, defaults: Parts): Parts =>
  wholeParts(store.get<unknown>(key, null), checks, defaults);

export const keep: (key: string, value: unknown) => void = store.set;

export function forget(key: string): void {
  try {
    localStorage.removeItem(key);
  } catch {
    // Then nothing was kept, either.
  }
}

/** Where there is no such host, nothing is sent: the games screen looks into what the game keeps. */
export function sendRecord(id: string, value: number): void {
  try {
    globalThis.VizezOzure?.record(id, Math.round(value));
  } catch {
    // The host's own trouble.
  }
}

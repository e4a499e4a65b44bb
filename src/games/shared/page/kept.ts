// What a game of page elements keeps in the page's storage, under raw keys such as "spades.match".
import { store } from '../../kit/host.ts';
import type { Check } from '../stored.ts';

/** The kept value if it is whole, else the fallback: ../stored.ts has the checks. */
export function readKept<Value>(key: string, check: Check<Value>, fallback: Value): Value;
export function readKept<Value>(key: string, check: Check<Value>, fallback: null): Value | null;
export function readKept<Value>(key: string, check: Check<Value>, fallback: Value | null): Value | null {
  const value = store.get<unknown>(key, null);
  return check(value) ? value : fallback;
}

export const keep: (key: string, value: unknown) => void = store.set;

/** Where there is no such host, nothing is sent: the games screen looks into what the game keeps. */
export function sendRecord(id: string, value: number): void {
  try {
    globalThis.VizezOzure?.record(id, Math.round(value));
  } catch {
    // The host's own trouble.
  }
}

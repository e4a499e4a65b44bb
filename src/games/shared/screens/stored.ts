// Takes back what a game has stored, if it is whole. Anything else counts as nothing stored: a damaged value must
// never keep a page from starting. A game says once what its value looks like:
//
//      const isGame = record({ score: whole(0), grid: list(list(whole(-1, 7), 8), 8), day: optional(text) });
//      const game = readStored('mygame.game', isGame);   // typed, or null

export type Check<Value> = (value: unknown) => value is Value;
type Checked<Of> = Of extends Check<infer Value> ? Value : never;

/** A whole number from the lowest to the highest, both included. */
export const whole =
  (lowest = Number.MIN_SAFE_INTEGER, highest = Number.MAX_SAFE_INTEGER): Check<number> =>
  (value): value is number =>
    Number.isSafeInteger(value) && Number(value) >= lowest && Number(value) <= highest;

/** For a part that is put right after reading. */
export const anything: Check<unknown> = (_): _ is unknown => true;

export const flag: Check<boolean> = (value) => typeof value === 'boolean';
export const text: Check<string> = (value) => typeof value === 'string';

export const oneOf =
  <const Value>(...values: readonly Value[]): Check<Value> =>
  (value): value is Value =>
    values.includes(value as Value);

export const nullable =
  <Value>(check: Check<Value>): Check<Value | null> =>
  (value): value is Value | null =>
    value === null || check(value);

/** In a record: the part may be missing. */
export const optional =
  <Value>(check: Check<Value>): Check<Value | undefined> =>
  (value): value is Value | undefined =>
    value === undefined || check(value);

/** A list of any length, or of exactly that length. */
export const list =
  <Value>(check: Check<Value>, length?: number): Check<Value[]> =>
  (value): value is Value[] =>
    Array.isArray(value) && (length === undefined || value.length === length) && value.every(check);

const isObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** All the parts named; further ones are left alone. */
export const record =
  <Parts extends Record<string, Check<unknown>>>(
    parts: Parts,
  ): Check<{ [Name in keyof Parts]: Checked<Parts[Name]> }> =>
  (value): value is { [Name in keyof Parts]: Checked<Parts[Name]> } =>
    isObject(value) && Object.entries(parts).every(([name, check]) => check(value[name]));

/** Any names, each with a value of that kind. */
export const table =
  <Value>(check: Check<Value>): Check<Record<string, Value>> =>
  (value): value is Record<string, Value> =>
    isObject(value) && Object.values(value).every(check);

export function readStored<Value>(key: string, check: Check<Value>): Value | null;
export function readStored<Value>(key: string, check: Check<Value>, fallback: Value): Value;
export function readStored<Value>(key: string, check: Check<Value>, fallback: Value | null = null) {
  const value = Kit.store.get<unknown>(key, fallback);
  return check(value) ? value : fallback;
}

/** The whole part of what is a number, also of one in a text; 0 for anything else. */
export const toWhole = (value: unknown): number => {
  const number = typeof value === 'string' || typeof value === 'number' ? Math.trunc(Number(value)) : 0;
  return Number.isSafeInteger(number) ? number : 0;
};

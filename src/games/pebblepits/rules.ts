// Six pits and a store for each of two seats: a pit's pebbles are sown one by one into those that follow, and whoever
// gathers more in the store wins.

/**
 * Positions run against the clock: the first seat's pits from the left (0 to 5) and its store (6), then the second
 * seat's pits from the right (7 to 12) and its store at the left end (13).
 */
export type Pits = readonly number[];

export const COLUMNS = 6;
export const STORE = [6, 13] as const;
const PLACES = 14;
const EACH = 4;

export const firstPits = (): Pits =>
  Array.from({ length: PLACES }, (_, place) => (place === STORE[0] || place === STORE[1] ? 0 : EACH));

/** The seat whose pit or store it is. */
export const ownerOf = (i: number): number => (i <= STORE[0] ? 0 : 1);
export const isStore = (i: number): boolean => i === STORE[0] || i === STORE[1];
export const ownPit = (p: number, i: number): boolean => !isStore(i) && ownerOf(i) === p;
/** Columns count from the left, for both seats. */
export const pitOf = (p: number, column: number): number => (p ? 12 - column : column);
export const columnOf = (i: number): number => (i > STORE[0] ? 12 - i : i);
const opposite = (i: number) => 12 - i;

/** The seat's pits that hold pebbles, from the left. */
export function movesOf(a: Pits, p: number): number[] {
  const moves: number[] = [];
  for (let column = 0; column < COLUMNS; column += 1) if (a[pitOf(p, column)]) moves.push(pitOf(p, column));
  return moves;
}

/** How many pebbles lie in the seat's six pits. */
export function inPits(a: Pits, p: number): number {
  const first = p ? 7 : 0;
  let count = 0;
  for (let pit = first; pit < first + COLUMNS; pit += 1) count += a[pit]!;
  return count;
}

const after = (i: number, p: number) => {
  const next = (i + 1) % PLACES;
  return next === STORE[1 - p] ? (next + 1) % PLACES : next;
};

/** Where the last pebble of a pit would land. */
export function landsIn(a: Pits, i: number, p: number): number {
  let at = i;
  for (let left = a[i]!; left > 0; left -= 1) at = after(at, p);
  return at;
}

export interface SowResult {
  b: Pits;
  /** Every position that got a pebble, in order. */
  path: number[];
  last: number;
  /** The same seat moves again. */
  extra: boolean;
  /** How many pebbles were taken from the last pit and the one opposite. */
  cap?: { pit: number; opp: number; n: number };
  end: boolean;
}

/** The positions after the seat has sown that pit; `a` stays as it was. */
export function sow(a: Pits, pit: number, p: number): SowResult {
  const b = a.slice();
  const path: number[] = [];
  const store = STORE[p]!;
  let last = pit;
  b[pit] = 0;
  for (let left = a[pit]!; left > 0; left -= 1) {
    last = after(last, p);
    b[last]! += 1;
    path.push(last);
  }
  const result: SowResult = { b, path, last, extra: last === store, end: false };
  const opp = opposite(last);
  if (ownPit(p, last) && b[last] === 1 && b[opp]) {
    const n = b[opp]! + 1;
    result.cap = { pit: last, opp, n };
    b[last] = b[opp] = 0;
    b[store]! += n;
  }
  const left = [inPits(b, 0), inPits(b, 1)] as const;
  if (left[0] && left[1]) return result;
  // Each side keeps what lies in its pits.
  const stores = [b[STORE[0]]! + left[0], b[STORE[1]]! + left[1]] as const;
  b.fill(0);
  [b[STORE[0]], b[STORE[1]]] = stores;
  return Object.assign(result, { extra: false, end: true });
}

// What Zizovu Rid keeps: puzzles solved, best times, the difficulty chosen last, and the game that was left.
import { type Check, readStored, record, whole } from '../shared/screens/stored.ts';
import { CELLS, DIFFS, type Difficulty } from './maker.ts';

export const ID = 'zizovurid';
export const MAX_MISTAKES = 3;
export const HINTS = 3;

/** A character for each cell. */
const cells =
  (characters: RegExp): Check<string> =>
  (value): value is string =>
    typeof value === 'string' && value.length === CELLS && characters.test(value);

/** A game as it is kept. */
const isGame = record({
  /** Its place in the table of difficulties. */
  d: whole(0, DIFFS.length - 1),
  /** The answer, and what stands in the grid. */
  s: cells(/^[1-9]+$/),
  g: cells(/^[0-9]+$/),
  /** "1" for the cells that were given, and those that hints have filled. */
  v: cells(/^[01]+$/),
  h: cells(/^[01]+$/),
  /** Mistakes made, hints left, seconds played. */
  m: whole(0, MAX_MISTAKES - 1),
  n: whole(0, HINTS),
  t: whole(0),
  /** The cursor. */
  c: whole(),
});
export type SavedGame = NonNullable<ReturnType<typeof readGame>>;
const readGame = () => readStored(`${ID}.save`, isGame);

/** Whole seconds; 0 for none. */
export type BestTimes = Record<Difficulty['id'], number>;

export function readSaved() {
  const isCount = whole(0);
  const best = Object(Kit.store.get<unknown>(`${ID}.best`, null)) as Partial<BestTimes>;
  return {
    wins: readStored(`${ID}.wins`, isCount, 0),
    bestTimes: Object.fromEntries(DIFFS.map(({ id }) => [id, isCount(best[id]) ? best[id] : 0])) as BestTimes,
    diffIx: Math.min(readStored(`${ID}.diff`, isCount, 0), DIFFS.length - 1),
    game: readGame(),
  };
}

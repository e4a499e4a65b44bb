// What Zizovu Rid keeps: puzzles solved, best times, the difficulty chosen last, and the game that was left.
import { DIFFS, type Difficulty, type Grid } from './maker.ts';

export const ID = 'zizovurid';
export const MAX_MISTAKES = 3;
export const HINTS = 3;

export interface Puzzle {
  /** The answer. */
  sol: Grid;
  grid: Grid;
}

/** A game as it is kept. The texts have a character for each cell. */
export interface SavedGame {
  /** Its place in the table of difficulties. */
  d: number;
  /** The answer, and what stands in the grid. */
  s: string;
  g: string;
  /** "1" for the cells that were given, and those that hints have filled. */
  v: string;
  h: string;
  /** Mistakes made, hints left, seconds played. */
  m: number;
  n: number;
  t: number;
  /** The cursor. */
  c: number;
}

/** Whole seconds; 0 for none. */
export type BestTimes = Record<Difficulty['id'], number>;

const isWhole = (value: unknown, least: number, most: number): value is number =>
  Number.isInteger(value) && (value as number) >= least && (value as number) <= most;

const wholeNumber = (value: unknown) => (isWhole(value, 0, Number.MAX_SAFE_INTEGER) ? value : 0);

/** The game, when it is whole: one that is damaged was never kept. */
export function readGame(kept: unknown): SavedGame | null {
  const game = Object(kept) as SavedGame;
  const { d, s, g, v, h, m, n, t, c } = game;
  const areTexts =
    /^[1-9]{81}$/.test(String(s)) &&
    /^[0-9]{81}$/.test(String(g)) &&
    [v, h].every((flags) => /^[01]{81}$/.test(String(flags)));
  const areNumbers =
    isWhole(d, 0, DIFFS.length - 1) &&
    isWhole(m, 0, MAX_MISTAKES - 1) &&
    isWhole(n, 0, HINTS) &&
    isWhole(t, 0, Number.MAX_SAFE_INTEGER) &&
    typeof c === 'number';
  return areTexts && areNumbers ? game : null;
}

export function readSaved() {
  const best = Object(Kit.store.get<unknown>(`${ID}.best`, null)) as Partial<BestTimes>;
  return {
    wins: wholeNumber(Kit.store.get<unknown>(`${ID}.wins`, 0)),
    bestTimes: Object.fromEntries(DIFFS.map(({ id }) => [id, wholeNumber(best[id])])) as BestTimes,
    diffIx: Math.min(wholeNumber(Kit.store.get<unknown>(`${ID}.diff`, 0)), DIFFS.length - 1),
    game: readGame(Kit.store.get<unknown>(`${ID}.save`, null)),
  };
}

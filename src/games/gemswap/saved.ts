// The level reached, its game in the middle, and the stars of all levels.
import { list, oneOf, readStored, record, table, toWhole, whole } from '../shared/screens/stored.ts';
import { levelOf } from './levels.ts';
import { N, RAINBOW, type Special } from './rules.ts';

export const ID = 'gemswap';
const [LEVEL, GAME, STARS] = [`${ID}.level`, `${ID}.game`, `${ID}.stars`] as const;

/**
 * Kind and special must agree: [-1, 'rainbow'] passes, while [-1, null] and [2, 'rainbow'] fail.
 */
const isStone = (value: unknown): value is [kind: number, special: Special] => {
  if (!Array.isArray(value) || value.length !== 2) return false;
  const [kind, special] = value;
  const isKind = whole(RAINBOW, 5)(kind);
  return isKind && (kind === RAINBOW ? special === 'rainbow' : oneOf(null, 'h', 'v', 'bomb')(special));
};
const isGame = record({
  level: whole(1),
  score: whole(0),
  movesLeft: whole(1),
  prog: list(whole(0)),
  cursor: record({ r: whole(), c: whole() }),
  cells: list(list(isStone, N), N),
});
/**
 * Taken from the guard itself, so the type can't drift from what is checked on reading.
 */
export type SavedGame = typeof isGame extends (value: unknown) => value is infer Game ? Game : never;

export const readLevel = (): number => Math.max(1, toWhole(Kit.store.get<unknown>(LEVEL, 1)));
export const saveLevel = (level: number): void => Kit.store.set(LEVEL, level);

/** Only that of this level, and only when it fits its goals. */
export function readGame(level: number): SavedGame | null {
  const game = readStored(GAME, isGame);
  // Progress is matched to goals by position, so a list of another length can't be used and the
  // level starts without a saved game.
  return game?.level === level && game.prog.length === levelOf(level).goals.length ? game : null;
}
export const saveGame = (game: SavedGame | null): void => Kit.store.set(GAME, game);

export function saveStars(level: number, stars: number): void {
  const all = readStored(STARS, table(whole(0, 3)), {});
  // Keeps the best result: a level with 3 stars stays at 3 after a replay that earns 1. Other
  // levels are carried over by the spread.
  Kit.store.set(STARS, { ...all, [level]: Math.max(stars, all[level] ?? 0) });
}

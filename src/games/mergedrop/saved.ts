// The best score, and the game in the jar.
import { list, readStored, record, toWhole, whole } from '../shared/screens/stored.ts';
import { JAR_H, JAR_W, LARGEST, SIZES } from './physics.ts';
import { LARGEST_DROPPED } from './pieces.ts';

/**
 * Keeps two values in `Kit.store`, under keys that begin with the ID. What comes back is not taken
 * on faith: the best score goes through `toWhole` and a floor of 0, and a game goes through
 * `isGame`. That check also yields the type `saveGame` accepts, so both change together.
 */
export const ID = 'mergedrop';
const [BEST, GAME] = [`${ID}.best`, `${ID}.game`] as const;

type SavedBall = [level: number, x: number, y: number];

/** Inside the jar, or over it. */
const isBall = (value: unknown): value is SavedBall => {
  if (!Array.isArray(value) || value.length !== 3) return false;
  const [level, x, y] = value;
  if (!whole(0, LARGEST)(level) || !Number.isFinite(x) || !Number.isFinite(y)) return false;
  return x >= 0 && x <= JAR_W && y >= -JAR_H && y <= JAR_H;
};
const isGame = record({
  score: whole(0),
  cur: whole(0, LARGEST_DROPPED),
  next: whole(0, LARGEST_DROPPED),
  biggest: whole(0, LARGEST),
  // `Number.isFinite` converts nothing, so a number held as text fails here, as do NaN and the
  // infinities.
  dropX: (value: unknown): value is number => Number.isFinite(value),
  bodies: list(isBall),
});
type SavedGame = typeof isGame extends (value: unknown) => value is infer Game ? Game : never;

export const readBest = (): number => Math.max(0, toWhole(Kit.store.get<unknown>(BEST, 0)));
export const saveBest = (best: number): void => Kit.store.set(BEST, best);
export const readGame = (): SavedGame | null => readStored(GAME, isGame);
export const saveGame = (game: SavedGame | null): void => Kit.store.set(GAME, game);
/**
 * The `!` only quiets the compiler: a level without an entry gives undefined.
 */
export const radiusOf = (level: number): number => SIZES[level]!;

// What is kept: the level to play, and its pipes as they were laid last.
import { list, nullable, optional, readStored, record, whole } from '../shared/screens/stored.ts';
import type { LinkPuzzle } from './board.ts';
import { begin, canBe, type Game } from './rules.ts';

export const ID = 'colorlink';
const LEVEL = `${ID}.level`;
const GAME = `${ID}.game`;

const isStored = nullable(
  record({ level: whole(1), paths: list(list(whole(0))), hints: optional(whole(0)) }),
);

export const readLevel = (): number => readStored(LEVEL, whole(1), 1);
export const keepLevel = (level: number): void => Kit.store.set(LEVEL, level);

/** The level as it was left, or an empty board. */
export function readGame(level: number, puzzle: LinkPuzzle): Game {
  const stored = readStored(GAME, isStored);
  if (stored?.level !== level || !canBe(puzzle, stored.paths)) return begin(puzzle);
  return begin(puzzle, stored.paths, stored.hints);
}

/** Without a game, the level has been left for the next one. */
export function keepGame(level: number, game?: Game): void {
  Kit.store.set(GAME, game ? { level, paths: game.paths, hints: game.hints } : null);
}

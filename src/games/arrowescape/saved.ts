// What is kept: the level to play, and its board as it was left.
import { flag, list, oneOf, optional, readStored, record, whole } from '../shared/screens/stored.ts';
import {
  type Board,
  type Cell,
  COLORS,
  type Dir,
  type Game,
  isSound,
  LIVES,
  leftOver,
  play,
} from './rules.ts';

export const ID = 'arrowescape';
const LEVEL = `${ID}.level`;
const GAME = `${ID}.game`;
/** More than any board has. */
const LARGEST = 40;

const isCell = (value: unknown): value is Cell => list(whole(0, LARGEST), 2)(value);
const isStored = record({
  level: whole(1),
  board: record({
    R: whole(1, LARGEST),
    C: whole(1, LARGEST),
    arrows: list(
      record({
        cells: (value: unknown): value is Cell[] => list(isCell)(value) && value.length > 0,
        dir: oneOf<Dir>(0, 1, 2, 3),
        color: whole(0, COLORS.length - 1),
      }),
    ),
  }),
  gone: optional(list(flag)),
  lives: whole(undefined, LIVES),
  mistakes: optional(whole(0)),
  hints: optional(whole(0)),
});

export const readLevel = (): number => readStored(LEVEL, whole(1), 1);
export const keepLevel = (level: number): void => Kit.store.set(LEVEL, level);

/** The game to go on with, or only its board when that was lost; nothing when it was cleared. */
export function readGame(level: number): { game: Game } | { board: Board } | undefined {
  const stored = readStored(GAME, isStored);
  if (stored?.level !== level || !isSound(stored.board)) return undefined;
  const { board, gone } = stored;
  if (stored.lives <= 0) return { board };
  if (gone?.length !== board.arrows.length) return undefined;
  const game = play(board, { ...stored, gone });
  return leftOver(game) ? { game } : undefined;
}

export function keepGame(level: number, { board, gone, lives, mistakes, hints }: Game): void {
  Kit.store.set(GAME, { level, board, gone, lives, mistakes, hints });
}

// What Crown Logic keeps: the level, the best time for each size of board, and the board that was left.
import { type Check, list, optional, readStored, record, table, whole } from '../shared/screens/stored.ts';
import type { Puzzle } from './maker.ts';
import { CROWN } from './rules.ts';

export const ID = 'crownlogic';

const seconds: Check<number> = (value): value is number => Number.isFinite(value) && Number(value) >= 0;
const colour: Check<string> = (value): value is string =>
  typeof value === 'string' && /^#[\da-f]{6}$/i.test(value);

const isWholeNumbers = record({ N: whole(5, 9), reg: list(whole(0)), sol: list(whole(0)) });
const isPuzzle: Check<Puzzle> = (value): value is Puzzle => {
  if (!isWholeNumbers(value)) return false;
  const { N } = value;
  const one = whole(0, N - 1);
  return record({ reg: list(one, N * N), sol: list(one, N), colors: list(colour, N) })(value);
};

const isGame = record({
  level: whole(1),
  P: isPuzzle,
  marks: list(whole(0, CROWN)),
  time: optional(seconds),
  hints: optional(whole(0)),
});

export function readSaved() {
  const level = readStored(`${ID}.level`, whole(1), 1);
  const game = readStored(`${ID}.game`, isGame);
  const isCurrent = game?.level === level && game.marks.length === game.P.N ** 2;
  return {
    level,
    /** Whole seconds by the size of the board. */
    best: readStored(`${ID}.best`, table(whole(0)), {}),
    game: isCurrent ? game : null,
  };
}

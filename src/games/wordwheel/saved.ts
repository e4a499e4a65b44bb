// What Word Wheel keeps: the level, the coins, and the level as it was left.
import { list, optional, readStored, record, text, whole } from '../shared/screens/stored.ts';
import type { Level } from './rules.ts';

export const ID = 'wordwheel';
const FIRST_COINS = 60;

const isGame = record({
  level: whole(1),
  /** Places of words. */
  found: optional(list(whole(0))),
  bonus: optional(list(text)),
  /** Keys of cells. */
  hints: optional(list(whole(0))),
  /** The letter in each slot of the wheel. */
  order: optional(list(whole(0))),
});

export const readProgress = () => ({
  level: readStored(`${ID}.level`, whole(1), 1),
  coins: readStored(`${ID}.coins`, whole(0), FIRST_COINS),
});

/** What was left of that level, without what doesn't belong to it. */
export function readGame(number: number, { letters, words, bonus }: Level) {
  const game = readStored(`${ID}.game`, isGame);
  if (game?.level !== number) return null;
  const { order = [] } = game;
  const isWhole = order.length === letters.length && letters.every((_, letter) => order.includes(letter));
  return {
    found: (game.found ?? []).filter((index) => index < words.length),
    bonus: (game.bonus ?? []).filter((word) => bonus.has(word)),
    hints: game.hints ?? [],
    order: isWhole ? order : undefined,
  };
}

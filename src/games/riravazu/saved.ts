// The best score, and the game in the middle as it was after its last whole turn.
import { list, nullable, readStored, record, whole } from '../shared/screens/stored.ts';
import { CELLS, deal, type Game, SLOTS, type Stack } from './rules.ts';

export const ID = 'riravazu';
const [BEST, GAME] = [`${ID}.best`, `${ID}.game`] as const;

const discs = list(whole(0, 7));
const isGame = record({
  cells: list(discs, CELLS.length),
  tray: list(
    nullable((value): value is Stack => discs(value) && value.length > 0),
    SLOTS,
  ),
  score: whole(0),
  level: whole(1),
});

export const readBest = (): number => readStored(BEST, whole(0), 0);
export const saveBest = (best: number): void => Kit.store.set(BEST, best);

export function readGame(random: () => number): Game | null {
  const game = readStored(GAME, isGame);
  // On a full board nothing can be placed.
  if (!game?.cells.some((stack) => !stack.length)) return null;
  const { cells, tray, score, level } = game;
  return { cells, tray: tray.some(Boolean) ? tray : deal(level, random), score, level, chain: 0 };
}

export const saveGame = (game: Game | null): void =>
  Kit.store.set(GAME, game && { cells: game.cells, tray: game.tray, score: game.score, level: game.level });

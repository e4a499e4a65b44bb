// What Chess keeps: the wins against the TV, the way to play chosen last, and the game that was left.
import { list, readStored, record, whole } from '../shared/screens/stored.ts';
import { type Game, TWO_PEOPLE } from './game.ts';
import type { Move } from './rules.ts';
import { LEVELS } from './tv.ts';

export const ID = 'redudadadoz';

export interface SavedGame {
  mode: number;
  moves: Move[];
}

export interface Kept {
  wins: number;
  /** By level. */
  levelWins: number[];
  mode: number;
}

const count = whole(0);
const isSavedGame = record({ mode: whole(0, TWO_PEOPLE), moves: list(whole(1, 0x7fff)) });

export const readKept = (): Kept => ({
  wins: readStored(`${ID}.wins`, count, 0),
  levelWins: readStored(
    `${ID}.levelWins`,
    list(count, LEVELS.length),
    LEVELS.map(() => 0),
  ),
  mode: Kit.clamp(readStored(`${ID}.mode`, whole(), 0), 0, TWO_PEOPLE),
});

export const readGame = (): SavedGame | null => readStored(`${ID}.game`, isSavedGame);

/** A game that is over isn't taken up again. */
export const saveGame = ({ mode, moves, result }: Game): void =>
  Kit.store.set(`${ID}.game`, result ? null : { mode, moves });

export function saveWin(kept: Kept, level: number): void {
  kept.wins += 1;
  kept.levelWins[level]! += 1;
  Kit.store.set(`${ID}.wins`, kept.wins);
  Kit.store.set(`${ID}.levelWins`, kept.levelWins);
  Kit.record(ID, kept.wins);
}

export function saveMode(kept: Kept, mode: number): void {
  kept.mode = mode;
  Kit.store.set(`${ID}.mode`, mode);
}

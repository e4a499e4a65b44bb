// A game from its start to its end: what a move leads to, when the end comes, and what is kept of it.
import type { Random } from '../base/chance.ts';
import {
  type Chances,
  chancesOf,
  type Drop,
  type Game,
  type Mode,
  newGame,
  type Piece,
  place,
  revive,
} from './rules.ts';
import type { Saved } from './saved.ts';

export type State = 'title' | 'play' | 'won' | 'over';

export interface End {
  won: boolean;
  /** A new best score, or a month that is now won in full. */
  isRecord: boolean;
}

/** Hears what happens, to show it. */
export interface Watcher {
  begun(): void;
  placed(piece: Piece, row: number, column: number, drop: Drop, before: Game): void;
  revived(before: Game): void;
  ended(end: End): void;
}

export interface Round {
  readonly state: State;
  readonly mode: Mode;
  readonly game: Game;
  start(mode: Mode): void;
  /** False when the piece can't go there. */
  place(slot: number, row: number, column: number): boolean;
  revive(): void;
  /** To the title; what was played counts for nothing. */
  leave(): void;
  step(dt: number): void;
}

/** Seconds in which the last drop can be seen before the end's screen covers it. */
const LAST_LOOK = 0.7;

export function openRound(saved: Saved, random: Random, watcher: Watcher): Round {
  let state: State = 'title';
  let mode: Mode = { kind: 'classic' };
  let chances: Chances = chancesOf(mode, random);
  let game = newGame(mode, chances);
  /** Seconds until the end, if it is decided. */
  let left: number | undefined;

  function enter(next: Game): void {
    game = next;
    if (game.won) state = 'won';
    left = game.won || game.over ? LAST_LOOK : undefined;
  }

  function end(): void {
    state = 'over';
    left = undefined;
    const isRecord = game.won
      ? saved.keepWin(mode, game)
      : mode.kind === 'classic' && saved.keepBest(game.score);
    watcher.ended({ won: game.won, isRecord });
  }

  return {
    get state() {
      return state;
    },
    get mode() {
      return mode;
    },
    get game() {
      return game;
    },
    start(next) {
      mode = next;
      state = 'play';
      chances = chancesOf(mode, random);
      enter(newGame(mode, chances));
      watcher.begun();
    },
    place(slot, row, column) {
      const piece = game.tray[slot];
      const drop = state === 'play' ? place(game, slot, row, column, chances) : null;
      if (!piece || !drop) return false;
      const before = game;
      enter(drop.game);
      watcher.placed(piece, row, column, drop, before);
      return true;
    },
    revive() {
      const next = state === 'over' ? revive(game, chances) : null;
      if (!next) return;
      const before = game;
      state = 'play';
      enter(next);
      watcher.revived(before);
    },
    leave() {
      state = 'title';
      left = undefined;
    },
    step(dt) {
      if (left === undefined) return;
      left -= dt;
      if (left <= 0) end();
    },
  };
}

// A game under way: pieces are picked up and put down, fly to their squares, and the TV answers.

import { forget, now } from '../base/clock.ts';
import { answer } from '../shared/boards/answer.ts';
import type { Squares } from '../shared/boards/squares.ts';
import { landing, type MoveSound } from './effects.ts';
import { applyMove, type Game, newGame, type Played, replay, tvTurn, vsTv } from './game.ts';
import { fromOf, legal, type Move, promotionOf, rookWay, type Square, toOf } from './rules.ts';
import type { SavedGame } from './saved.ts';
import { chooseMove, LEVELS } from './tv.ts';

export interface Flight {
  from: Square;
  to: Square;
  piece: number;
  /** It stands still until then. */
  starts: number;
  lasts: number;
  lands?: () => void;
}

/** A piece that was taken: it waits for its taker, and then bursts. */
export interface Pop {
  at: Square;
  piece: number;
  lands: number;
}

/** The pieces that a pawn may become, and the one chosen. */
export interface Promotion {
  moves: readonly Move[];
  ix: number;
  since: number;
}

export interface MatchState {
  game: Game;
  /** The remote's square. */
  cursor: Square;
  /** The square of the piece picked up, where it may go, and since when. */
  sel: Square;
  targets: readonly Square[];
  selT: number;
  promo?: Promotion;
  flights: Flight[];
  pops: Pop[];
  /** When something was refused last. */
  nopeT: number;
}

interface MatchOptions {
  layout(): Squares;
  /** After each move. */
  moved(game: Game): void;
}

export const POP_S = 0.35;
/** The TV takes this long at least. */
const LEAST_S = 0.55;
/** e2 */
const FIRST = 52;
const NEVER = Number.NEGATIVE_INFINITY;

export function openMatch(mode: number, { layout, moved }: MatchOptions) {
  const state = {} as MatchState;
  let asksTv = false;
  let cancelThink: (() => void) | undefined;

  function begin(game: Game): void {
    leave();
    Object.assign(state, { game, cursor: FIRST, selT: 0, nopeT: NEVER });
    asksTv = !game.result && tvTurn(game);
  }

  function drop(): void {
    Object.assign(state, { sel: -1, targets: [], promo: undefined });
  }

  /** Nothing that was under way comes to anything. */
  function leave(): void {
    cancelThink?.();
    cancelThink = undefined;
    asksTv = false;
    forget();
    drop();
    Object.assign(state, { flights: [], pops: [] });
  }

  function nope(): void {
    state.nopeT = now();
    Kit.sfx.nope();
  }

  function soundOf({ promotes, taken, castles }: Played): MoveSound {
    const { result, check } = state.game;
    if (result?.kind === 'mate') return 'mate';
    if (check) return 'check';
    return promotes ? 'promo' : taken ? 'capture' : castles ? 'castle' : 'move';
  }

  function fly(played: Played): void {
    const { from, to, piece, taken, castles } = played;
    const far = Math.hypot((to >> 3) - (from >> 3), (to & 7) - (from & 7));
    const lasts = Kit.clamp(0.2 + 0.035 * far, 0.22, 0.42);
    const sound = soundOf(played);
    const lands = () => landing(layout(), state.game, sound, to, taken);
    state.flights.push({ from, to, piece, starts: now(), lasts, lands });
    if (taken) state.pops.push({ ...taken, lands: now() + lasts });
    if (!castles) return;
    const [corner, beside] = rookWay(to);
    const rook = state.game.pos.b[beside]!;
    state.flights.push({ from: corner, to: beside, piece: rook, starts: now() + 0.08, lasts });
  }

  function play(move: Move): void {
    drop();
    const { game } = state;
    fly(applyMove(game, move));
    asksTv = !game.result && tvTurn(game);
    moved(game);
  }

  function startThink(): void {
    const { game } = state;
    const asked = performance.now();
    const chance = { random: Math.random, spent: () => performance.now() - asked };
    cancelThink = answer(chooseMove(game.pos, LEVELS[game.mode]!, chance), LEAST_S, play);
  }

  function pickUp(square: Square, moves: readonly Move[]): void {
    Object.assign(state, { sel: square, targets: [...new Set(moves.map(toOf))], selT: now() });
    Kit.sfx.pick();
  }

  /** OK on the cursor's square: picks a piece up, or puts it down. */
  function ok(): void {
    const { game, cursor, sel, targets, flights } = state;
    if (game.result || tvTurn(game) || flights.length) {
      nope();
      return;
    }
    const moves = legal(game.pos);
    const own = moves.filter((move) => fromOf(move) === cursor);
    if (sel >= 0 && targets.includes(cursor)) {
      const fits = moves.filter((move) => fromOf(move) === sel && toOf(move) === cursor);
      if (fits.length === 1) play(fits[0]!);
      else {
        fits.sort((a, b) => promotionOf(b) - promotionOf(a));
        state.promo = { moves: fits, ix: 0, since: now() };
        Kit.sfx.pick();
      }
    } else if (cursor === sel) {
      drop();
      Kit.sfx.move();
    } else if (own.length) pickUp(cursor, own);
    else {
      drop();
      nope();
    }
  }

  begin(newGame(mode));

  return {
    state: state as Readonly<MatchState>,
    leave,
    ok,
    start(mode: number): void {
      begin(newGame(mode));
      Kit.sfx.pick();
    },
    /** False when the stored game is already over. */
    resume({ mode, moves }: SavedGame): boolean {
      begin(replay(mode, moves));
      if (!state.game.result) Kit.sfx.pick();
      return !state.game.result;
    },
    point(square: Square): void {
      state.cursor = square;
    },
    /** Takes that one of the pieces on offer, or none. */
    promote(ix: number): void {
      const move = state.promo?.moves[ix];
      state.promo = undefined;
      if (move) play(move);
      else Kit.sfx.move();
    },
    choose(ix: number): void {
      const { promo } = state;
      if (!promo) return;
      const { length } = promo.moves;
      promo.ix = (ix + length) % length;
      Kit.sfx.move();
    },
    get isTvThinking() {
      return !state.game.result && vsTv(state.game) && state.game.pos.side < 0;
    },
    update(): void {
      const time = now();
      const landed = state.flights.filter(({ starts, lasts }) => time >= starts + lasts);
      state.flights = state.flights.filter((flight) => !landed.includes(flight));
      for (const { lands } of landed) lands?.();
      state.pops = state.pops.filter((pop) => time < pop.lands + POP_S);
      if (!asksTv || state.flights.length) return;
      asksTv = false;
      startThink();
    },
  };
}

export type Match = ReturnType<typeof openMatch>;

// A game under way: moves are entered hop by hop, each hop is seen before the next, and the TV answers.

import { forget, now } from '../base/clock.ts';
import { answer } from '../shared/boards/answer.ts';
import { middleOf, type Square, type Squares } from '../shared/boards/squares.ts';
import { captured, crowned, landed, refused } from './effects.ts';
import type { Mode } from './modes.ts';
import { apply, type Board, KING, type Move, moves, newBoard, type Side } from './rules.ts';
import { tvMove } from './tv.ts';

interface Hop {
  from: Square;
  to: Square;
  /** The square that is jumped, or −1. */
  over: Square;
  /**
   * When the hop began, on the clock of now(). With lasts it gives the share of the way done, so
   * nothing has to be counted per frame.
   */
  since: number;
  lasts: number;
}

/** The piece on its way. The board changes when it has arrived. */
export interface Live {
  origin: Square;
  piece: number;
  /**
   * The square it last landed on. It stays the start of the hop until that hop is over.
   */
  at: Square;
  /** What it has jumped is no longer seen. */
  gone: Square[];
  /**
   * Squares still to be hopped to, taken from the front by fly. A person adds one at a time, the
   * TV its whole path at once.
   */
  queue: Square[];
  hop?: Hop;
  /** Known once the last square is chosen. */
  final?: Move;
}

export interface MatchState {
  mode: Mode;
  board: Board;
  side: Side;
  /** What the side to move may play. */
  moves: readonly Move[];
  cursor: Square;
  /**
   * −1 while nothing is picked up; targets is empty then too.
   */
  selected: Square;
  targets: readonly Square[];
  /** The squares chosen so far, while a chain of jumps is entered. */
  partial: readonly Square[];
  lastMove: readonly Square[];
  live?: Live;
  /** Captured pieces that shrink away. */
  pops: readonly { at: Square; piece: number; since: number }[];
  crown?: { at: Square; since: number };
  nope: { at: Square; since: number };
  winner?: Side;
}

interface MatchOptions {
  /**
   * A function, so that effects use the layout of the moment and not the one from when the match
   * was opened.
   */
  layout(): Squares;
  ended(winner: Side): void;
}

export const POP_S = 0.5;
export const CROWN_S = 0.75;
/** The TV moves this long after the person, and not before a crown sits. */
const TV_S = 0.75;
const [JUMP_S, STEP_S] = [0.36, 0.24] as const;
/**
 * Row 5, column 0, where a man of Red's front row stands at the start.
 */
const FIRST = 40;

export function openMatch(mode: Mode, { layout, ended }: MatchOptions) {
  const state = {} as MatchState;
  let cancelTv: (() => void) | undefined;

  // The TV plays Black. A depth of 0 keeps this false for two people.
  const tvTurn = () => state.winner === undefined && state.mode.depth > 0 && state.side < 0;
  // Between the hops of a person's unfinished chain, live is set but hop, queue and final are
  // empty. That is not busy, so the next square can be chosen.
  const busy = () =>
    state.live?.hop !== undefined || !!state.live?.queue.length || !!state.live?.final || !!state.crown;

  function drop(): void {
    Object.assign(state, { selected: -1, targets: [] });
  }

  // Has to come before a new game is set up, or an answer still being searched would put its piece
  // on the new board.
  function leave(): void {
    cancelTv?.();
    cancelTv = undefined;
    forget();
  }

  function newGame(mode: Mode): void {
    leave();
    const board = newBoard();
    // Fills the same object again, since others hold on to state from the first game. Each field
    // that may be left over is therefore named, even those that become undefined.
    Object.assign(state, {
      mode,
      board,
      side: 1,
      moves: moves(board, 1),
      cursor: FIRST,
      partial: [],
      lastMove: [],
      live: undefined,
      pops: [],
      crown: undefined,
      nope: { at: -1, since: Number.NEGATIVE_INFINITY },
      winner: undefined,
    });
    drop();
  }

  /** With a word about why, if there is one. */
  function refuse(at: Square, why = ''): void {
    state.nope = { at, since: now() };
    refused(layout(), at < 0 ? state.cursor : at, why);
  }

  // Adds the cursor's square to the move being entered. If the only chain is 40-26-8, OK on 26
  // makes partial [40, 26] and leaves 8 as the one target. OK on 8 then matches the full length
  // and sets final.
  function step(): void {
    const { cursor, selected, board } = state;
    if (!state.partial.length) {
      state.partial = [selected];
      state.live = { origin: selected, piece: board[selected]!, at: selected, gone: [], queue: [] };
    }
    const partial = [...state.partial, cursor];
    const fits = state.moves.filter(({ path }) => partial.every((square, place) => path[place] === square));
    // A chain is listed only at its end, so no path is the beginning of another and a full match
    // leaves nothing to choose.
    const final = fits.find(({ path }) => path.length === partial.length);
    state.partial = partial;
    state.live!.queue.push(cursor);
    state.live!.final = final;
    if (final) drop();
    else {
      // Chains that part later may share the next square, hence the set.
      const targets = new Set(fits.map(({ path }) => path[partial.length]!));
      Object.assign(state, { selected: cursor, targets: [...targets] });
    }
  }

  /** OK on the cursor's square. */
  function press(): void {
    const { cursor, selected, targets, partial, board, side } = state;
    // Hops, a crown being shown, the TV's turn and a finished game all swallow the press without a
    // sound.
    if (state.winner !== undefined || tvTurn() || busy()) return;
    const isOwn = board[cursor]! * side > 0;
    const own = state.moves.filter(({ path }) => path[0] === cursor);
    // Once a chain has begun, this comes before picking up, so the player can't change to another
    // piece halfway.
    if (partial.length) {
      if (targets.includes(cursor)) step();
      else refuse(-1, 'Keep jumping!');
    } else if (own.length && cursor !== selected) {
      Object.assign(state, { selected: cursor, targets: [...new Set(own.map(({ path }) => path[1]!))] });
      Kit.sfx.pick();
    } else if (selected >= 0 && targets.includes(cursor)) step();
    else if (isOwn && !own.length) {
      // Naming the jump rule makes sense only if some other piece has a jump, which is what
      // mustJump tells.
      drop();
      refuse(cursor, mustJump() ? 'You must jump!' : "Can't move");
    } else if (selected >= 0) {
      drop();
      Kit.sfx.move();
    } else refuse(-1);
  }

  // The list holds either jumps alone or steps alone, so its first move speaks for all of them.
  const mustJump = () => !!state.moves[0]?.taken.length;

  function endTurn(): void {
    state.side = -state.side as Side;
    state.moves = moves(state.board, state.side);
    if (!state.moves.length) {
      // The side has been turned already, so the winner is the one that just moved: Red moves,
      // side becomes −1, Black has no move, and 1 wins.
      state.winner = -state.side as Side;
      ended(state.winner);
    } else if (tvTurn()) {
      const search = tvMove(state.board, state.side, state.mode.depth, Math.random);
      cancelTv = answer(search, TV_S, (final) => {
        // A path of 40, 26, 8 gives origin 40 and the queue [26, 8]. With final known from the
        // start, fly plays it through without further input.
        const [origin, ...queue] = final.path as [Square, ...Square[]];
        drop();
        state.live = { origin, piece: state.board[origin]!, at: origin, gone: [], queue, final };
      });
    }
  }

  function finishMove(move: Move): void {
    const { board } = state;
    // Read before live is cleared below; afterwards the board shows only what the piece has
    // become.
    const wasMan = Math.abs(state.live!.piece) !== KING;
    apply(board, move);
    Object.assign(state, { lastMove: move.path, live: undefined, partial: [] });
    drop();
    const at = move.path.at(-1)!;
    if (wasMan && Math.abs(board[at]!) === KING) {
      state.crown = { at, since: now() };
      crowned(layout(), at);
    }
    // Comes last, as the next side's moves are reckoned from the changed board.
    endTurn();
  }

  function startHop(live: Live, to: Square): void {
    const from = live.at;
    // A jump crosses two rows and a step one. From 40 to 26 is row 5 to row 3, and the square
    // between is (40 + 26) / 2 = 33.
    const isJump = Math.abs((from >> 3) - (to >> 3)) === 2;
    if (isJump) Kit.tone(380, { dur: 0.14, vol: 0.12, slide: 1.6 });
    live.hop = {
      from,
      to,
      over: isJump ? (from + to) / 2 : -1,
      since: now(),
      lasts: isJump ? JUMP_S : STEP_S,
    };
  }

  // Runs once per update. The jumped piece goes at half the hop, the landing comes at its end, and
  // the next hop starts in the same call. A late frame that passes both marks still captures
  // before it lands.
  function fly(live: Live): void {
    const { hop } = live;
    const time = now();
    if (hop) {
      const share = (time - hop.since) / hop.lasts;
      if (hop.over >= 0 && share >= 0.5 && !live.gone.includes(hop.over)) {
        // The board keeps the jumped piece until the whole move is applied, so this list stops a
        // second capture in later frames.
        live.gone.push(hop.over);
        const piece = state.board[hop.over]!;
        state.pops = [...state.pops, { at: hop.over, piece, since: time }];
        captured(middleOf(layout(), hop.over), piece);
      }
      if (share < 1) return;
      live.at = hop.to;
      live.hop = undefined;
      landed(layout(), hop.to);
    }
    const next = live.queue.shift();
    if (next !== undefined) startHop(live, next);
    else if (live.final) finishMove(live.final);
  }

  newGame(mode);

  return {
    state: state as Readonly<MatchState>,
    newGame,
    leave,
    press,
    mustJump,
    tvTurn,
    busy,
    point(square: Square): void {
      state.cursor = square;
    },
    update(): void {
      const time = now();
      if (state.pops.length) state.pops = state.pops.filter(({ since }) => time - since < POP_S);
      // Also ends busy(), so a person can play on after the crown.
      if (state.crown && time - state.crown.since >= CROWN_S) state.crown = undefined;
      if (state.live) fly(state.live);
    },
  };
}

export type Match = ReturnType<typeof openMatch>;

// The match in play: rounds until a side has won three, and the computer's rhythm. The same plays demo rounds behind
// the menu, without sounds and without a score.
import type { Random } from '../base/chance.ts';
import { forget, now } from '../base/clock.ts';
import type { Way } from '../shared/ways/ways.ts';
import {
  aiMove,
  type Board,
  emptyBoard,
  full,
  type Line,
  lineOf,
  otherPlayer,
  type Player,
} from './rules.ts';
import { isAgainstTv } from './ways.ts';

export const TO_WIN = 3;

export interface Mark {
  square: number;
  player: Player;
  at: number;
}

export interface Match {
  state: 'menu' | 'play' | 'result';
  way: Way;
  board: Board;
  turn: Player;
  /** Who began this round. */
  starter: Player;
  round: number;
  /** Draws, the rounds that X has won, and those of O. */
  tally: [number, number, number];
  /** In the order in which they were placed. */
  marks: readonly Mark[];
  /** Those of the round before, and when they were wiped off. */
  fading: readonly Mark[];
  clearedAt: number;
  /** Of the round that has ended; 0 for a draw. */
  winner: 0 | Player;
  winLine: Line | undefined;
  endedAt: number;
  /** 0 while the match runs. */
  matchWinner: 0 | Player;
  cursor: number;
  /** Of the round in play. */
  startedAt: number;
}

interface MatchParts {
  way: Way;
  random: Random;
  place(square: number, player: Player, demo: boolean): void;
  /** Not called for the demo. */
  endRound(): void;
}

const LONG_AGO = -9;
/** Seconds until the computer's next step. */
const DEMO = { first: 0.8, move: 0.75, clears: 2.2, next: 0.7 };
const thinkingTime = (random: Random) => 0.6 + 0.35 * random();

export function openMatch({ way, random, place: onPlace, endRound: onEnd }: MatchParts) {
  const match: Match = {
    state: 'menu',
    way,
    board: emptyBoard(),
    turn: 1,
    starter: 1,
    round: 1,
    tally: [0, 0, 0],
    marks: [],
    fading: [],
    clearedAt: LONG_AGO,
    winner: 0,
    winLine: undefined,
    endedAt: LONG_AGO,
    matchWinner: 0,
    cursor: 4,
    startedAt: LONG_AGO,
  };
  /** When the computer acts next. */
  let tvAt: number | undefined;
  const isDemo = () => match.state === 'menu';
  const tvPlays = () => isDemo() || (isAgainstTv(match.way) && match.turn === 2);
  const isRoundOver = () => match.winLine !== undefined || full(match.board);

  /** What was to follow the last round goes with it. */
  function clearBoard(): void {
    forget();
    tvAt = undefined;
    const { marks } = match;
    Object.assign(match, { fading: marks, clearedAt: now(), board: emptyBoard(), marks: [], winner: 0 });
    match.winLine = undefined;
  }

  function scheduleTV(): void {
    tvAt = tvPlays() ? now() + (isDemo() ? DEMO.move : thinkingTime(random)) : undefined;
  }

  function beginRound(starter: Player): void {
    match.starter = starter;
    match.turn = starter;
  }

  function endRound(winner: 0 | Player, winLine: Line | undefined): void {
    Object.assign(match, { winner, winLine, endedAt: now() });
    tvAt = undefined;
    if (isDemo()) {
      tvAt = now() + DEMO.clears;
      return;
    }
    match.state = 'result';
    match.tally[winner] += 1;
    if (winner && match.tally[winner] >= TO_WIN) match.matchWinner = winner;
    onEnd();
  }

  function place(square: number): void {
    const player = match.turn;
    match.board = match.board.with(square, player);
    match.marks = [...match.marks, { square, player, at: now() }];
    onPlace(square, player, isDemo());
    const line = lineOf(match.board);
    if (line) endRound(player, line);
    else if (full(match.board)) endRound(0, undefined);
    else {
      match.turn = otherPlayer(player);
      scheduleTV();
    }
  }

  function playTV(): void {
    tvAt = undefined;
    if (isDemo() && isRoundOver()) {
      clearBoard();
      beginRound(otherPlayer(match.starter));
      tvAt = now() + DEMO.next;
    } else if (match.state !== 'result' && tvPlays() && !isRoundOver()) {
      const { id } = match.way;
      const square = aiMove(match.board, match.turn, isDemo() || id === 'duo' ? 'normal' : id, random);
      if (!isDemo()) match.cursor = square;
      place(square);
    }
  }

  return {
    match: match as Readonly<Match>,
    place,
    tvPlays,
    /** A person may place a mark. */
    humanTurn: () => match.state === 'play' && !tvPlays(),

    toMenu(way: Way): void {
      match.state = 'menu';
      match.way = way;
      clearBoard();
      beginRound(1);
      tvAt = now() + DEMO.first;
    },

    startMatch(way: Way): void {
      clearBoard();
      Object.assign(match, {
        state: 'play',
        way,
        tally: [0, 0, 0],
        round: 1,
        matchWinner: 0,
        fading: [],
        cursor: 4,
        startedAt: now(),
      } satisfies Partial<Match>);
      beginRound(1);
      scheduleTV();
    },

    nextRound(): void {
      clearBoard();
      match.state = 'play';
      match.round += 1;
      match.startedAt = now();
      beginRound(otherPlayer(match.starter));
      scheduleTV();
    },

    aim(square: number): void {
      match.cursor = square;
    },

    update(): void {
      if (tvAt !== undefined && now() >= tvAt) playTV();
    },
  };
}
export type MatchPlay = ReturnType<typeof openMatch>;

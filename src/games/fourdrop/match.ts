// The match in play: whose turn it is, the disc in the air, the computer's rhythm, and the score over several games.
// The same runs as a demo behind the menu, without sounds and without a score.
import type { Random } from '../base/chance.ts';
import { forget, now } from '../base/clock.ts';
import { type Board, CELLS, COLS, dropped, emptyBoard, landing, otherSide, type Side } from './rules.ts';
import { tvColumn } from './tv.ts';
import { DEMO, type FourWay, isAgainstTv } from './ways.ts';

export interface Falling {
  column: number;
  /** Where it comes to rest. */
  row: number;
  side: Side;
  /** In rows from the centre of the topmost hole, and in rows a second. */
  y: number;
  speed: number;
  bounces: number;
}

export interface Match {
  way: FourWay;
  /** Both sides are the computer's, behind the menu. */
  demo: boolean;
  board: Board;
  turn: Side;
  /** Who begins the next game. */
  firstTurn: Side;
  moves: number;
  /** The cell of the last disc, or −1. */
  last: number;
  isOver: boolean;
  /** 0 while the game runs, and in a draw. */
  winner: 0 | Side;
  winLine: readonly number[];
  /** Draws, Red's wins and Gold's, since this way to play was chosen. */
  tally: [number, number, number];
  /** The chosen column, and where it is shown: that glides after it. */
  cursor: number;
  shownCursor: number;
  falling?: Falling | undefined;
  /** When each disc came to rest, the turn changed, a drop was refused, and the game ended. */
  landedAt: readonly number[];
  turnAt: number;
  refusedAt: number;
  endedAt: number;
}

interface MatchParts {
  way: FourWay;
  random: Random;
  /** How high above the topmost hole a disc waits, in rows. */
  height(): number;
  /** None of these is called for the demo. */
  on: {
    drop(side: Side): void;
    bounce(falling: Readonly<Falling>): void;
    refuse(): void;
    end(): void;
  };
}

const LONG_AGO = -9;
/** Rows a second squared. */
const GRAVITY = { play: 70, demo: 90 };
/** What is left of the speed after each bounce, and the speed that is too low for one. */
const BOUNCES = [0.32, 0.18] as const;
const SLOWEST = 4;
/** Seconds until the computer has chosen, and from then until it lets go. */
const PACE = { play: { choose: 0.55, aim: 0.3 }, demo: { choose: 0.35, aim: 0.15 } };
const NEXT_DEMO_S = 1.8;
/** Longer until the computer's first disc: the players read who begins. */
const START_S = 0.3;

export function openMatch({ way, random, height, on }: MatchParts) {
  const match: Match = {
    way,
    demo: true,
    board: emptyBoard(),
    turn: 1,
    firstTurn: 1,
    moves: 0,
    last: -1,
    isOver: false,
    winner: 0,
    winLine: [],
    tally: [0, 0, 0],
    cursor: 3,
    shownCursor: 3,
    landedAt: [],
    turnAt: 0,
    refusedAt: LONG_AGO,
    endedAt: LONG_AGO,
  };
  /** The computer's, and when it took its last step towards it. */
  let aim: number | undefined;
  let steppedAt = 0;
  const kind = () => (match.demo ? 'demo' : 'play');
  const isTvs = () => match.demo || (isAgainstTv(match.way) && match.turn === 2);

  function beginTurn(side: Side): void {
    match.turn = side;
    match.turnAt = now();
    steppedAt = now();
    aim = undefined;
  }

  /** An empty board. Nothing of the last game reaches into this one: not its disc in the air, not its next effects. */
  function reset(demo: boolean): void {
    forget();
    Object.assign(match, {
      demo,
      board: emptyBoard(),
      moves: 0,
      last: -1,
      isOver: false,
      winner: 0,
      winLine: [],
      cursor: 3,
      falling: undefined,
      landedAt: Array<number>(CELLS).fill(LONG_AGO),
      refusedAt: LONG_AGO,
    } satisfies Partial<Match>);
    beginTurn(demo ? (random() < 0.5 ? 1 : 2) : match.firstTurn);
  }

  function finish(winner: 0 | Side, winLine: readonly number[]): void {
    Object.assign(match, { isOver: true, winner, winLine, endedAt: now() });
    if (match.demo) return;
    match.tally[winner] += 1;
    match.firstTurn = otherSide(match.firstTurn);
    on.end();
  }

  function landed({ column, side }: Falling): void {
    match.falling = undefined;
    const { board, cell, line } = dropped(match.board, column, side)!;
    match.board = board;
    match.moves += 1;
    match.last = cell;
    match.landedAt = match.landedAt.with(cell, now());
    if (line.length) finish(side, line);
    else if (match.moves === CELLS) finish(0, []);
    else beginTurn(otherSide(side));
  }

  function fall(falling: Falling, dt: number): void {
    falling.speed += GRAVITY[kind()] * dt;
    falling.y += falling.speed * dt;
    if (falling.y < falling.row) return;
    falling.y = falling.row;
    const kept = BOUNCES[falling.bounces];
    if (kept === undefined || falling.speed <= SLOWEST) {
      landed(falling);
      return;
    }
    falling.speed *= -kept;
    falling.bounces += 1;
    if (!match.demo) on.bounce(falling);
  }

  /** Refused while a disc falls, after the end and over a full column. */
  function drop(column: number): boolean {
    if (match.falling || match.isOver) return false;
    const row = landing(match.board, column);
    if (row < 0) {
      if (!match.demo) {
        match.refusedAt = now();
        on.refuse();
      }
      return false;
    }
    match.cursor = column;
    match.falling = { column, row, side: match.turn, y: -height(), speed: 0, bounces: 0 };
    if (!match.demo) on.drop(match.turn);
    return true;
  }

  function playTv(): void {
    const waited = now() - steppedAt;
    const pace = PACE[kind()];
    if (aim === undefined) {
      if (waited <= pace.choose) return;
      aim = tvColumn(match.board, match.turn, match.demo ? DEMO : match.way, random);
      match.cursor = aim;
      steppedAt = now();
    } else if (waited > pace.aim && Math.abs(match.shownCursor - aim) < 0.05) {
      drop(aim);
      aim = undefined;
    }
  }

  return {
    match: match as Readonly<Match>,
    reset,
    drop,
    isTvs,
    /** A person may move or drop. */
    isPersons: () => !match.isOver && !isTvs(),

    /** Another way to play begins a new score. */
    start(chosen: FourWay): void {
      if (chosen !== match.way) Object.assign(match, { way: chosen, tally: [0, 0, 0], firstTurn: 1 });
      reset(false);
      steppedAt += START_S;
    },

    /** To a column of the board; false when it is there already. */
    choose(column: number): boolean {
      const next = Math.min(COLS - 1, Math.max(0, column));
      const isNew = next !== match.cursor;
      match.cursor = next;
      return isNew;
    },

    update(dt: number): void {
      match.shownCursor += (match.cursor - match.shownCursor) * Math.min(1, 16 * dt);
      if (match.falling) fall(match.falling, dt);
      if (match.isOver) {
        if (match.demo && now() - match.endedAt > NEXT_DEMO_S) reset(true);
      } else if (isTvs() && !match.falling) playTv();
    },
  };
}
export type MatchPlay = ReturnType<typeof openMatch>;

// The match in play: the board, the seats, whose turn it is, and what a line does.
import type { Random } from '../base/chance.ts';
import { now } from '../base/clock.ts';
import type { Player } from '../shared/seats/seats.ts';
import { soundStart, soundTurn } from '../shared/seats/sounds.ts';
import { openTurns, turnBanner } from '../shared/seats/turns.ts';
import { say, sounds } from './effects.ts';
import type { Places } from './layout.ts';
import {
  type Board,
  type Cursor,
  chooseLine,
  closesBox,
  cursorAt,
  draw,
  emptyBoard,
  FREE,
  freeLines,
  isFull,
  lineAt,
  middleCursor,
  moveCursor,
  placeOf,
  SIZES,
  scoreOf,
} from './rules.ts';

/** Seconds until a line is followed by the next turn, by another one of the same player, and by the end. */
const NEXT_S = 0.25;
const AGAIN_S = 0.35;
const END_S = 0.9;
const LONG_AGO = -9;

export interface Match {
  skill: number;
  board: Board;
  players: readonly Player[];
  cursor: Cursor;
  /** When each line was drawn and each box closed. */
  drawnAt: number[];
  closedAt: number[];
  /** When each seat last had something to be glad of. */
  litAt: number[];
  /** When the turn began, and whether the same player has another one. */
  turnAt: number;
  isAgain: boolean;
  isOver: boolean;
}

interface MatchParts {
  speed: number;
  random: Random;
  layout(): Places;
  /** Called when the last box is closed, after a moment. */
  ended(): void;
}

export function openMatch({ speed, random, layout, ended }: MatchParts) {
  const match: Match = {
    skill: 0,
    board: emptyBoard(SIZES[0]),
    players: [],
    cursor: cursorAt({ across: true, row: 0, column: 0 }),
    drawnAt: [],
    closedAt: [],
    litAt: [],
    turnAt: LONG_AGO,
    isAgain: false,
    isOver: true,
  };
  const cursorLine = () => lineAt(match.board.size, match.cursor);

  const turns = openTurns<number>({
    speed,
    pace: {
      banner: 1.05,
      keysWait: 0.45,
      computerWaits: 0.7,
      think: () => (match.skill ? 0.6 : 0.75) * (0.8 + 0.5 * random()),
      pause: 0.35,
    },
    banner: (player) => turnBanner(player, match.players),
    choose: (_, found) => found(chooseLine(match.board, match.skill, random)),
    aim(line) {
      match.cursor = { ...match.cursor, ...placeOf(match.board.size, line) };
    },
    act: play,
  });

  function begin(player: Player, again = false): void {
    match.litAt[player.seat] = match.turnAt = now();
    match.isAgain = again;
    if (!again) soundTurn();
    turns.begin(player, again);
  }

  function play(line: number): void {
    const { board, players } = match;
    const player = turns.player;
    const drawn = player && draw(board, line, player.seat);
    if (!drawn) {
      Kit.sfx.nope();
      return;
    }
    const { closed } = drawn;
    match.board = drawn.board;
    match.drawnAt[line] = now();
    for (const box of closed) match.closedAt[box] = now();
    say.line(layout(), placeOf(board.size, line), player.colour, closed);
    if (!closed.length) {
      const next = players[(player.seat + 1) % players.length]!;
      turns.after(NEXT_S, () => begin(next));
      return;
    }
    match.litAt[player.seat] = now();
    if (isFull(drawn.board)) {
      turns.after(END_S, () => {
        match.isOver = true;
        turns.stop();
        ended();
      });
    } else {
      turns.after(AGAIN_S, () => begin(player, true));
    }
  }

  return {
    match: match as Readonly<Match>,
    turns,
    play,

    start(players: readonly Player[], skill: number): void {
      const size = SIZES[skill] ?? SIZES[0];
      turns.stop();
      Object.assign(match, {
        skill,
        players,
        board: emptyBoard(size),
        cursor: middleCursor(size, match.cursor),
        drawnAt: [],
        closedAt: [],
        litAt: [],
        turnAt: now(),
        isAgain: false,
        isOver: false,
      } satisfies Match);
      soundStart();
      begin(players[0]!);
    },

    /** A board half played by two, for the menu to stand on. */
    fill(players: readonly Player[], skill: number): void {
      let board = emptyBoard(SIZES[skill] ?? SIZES[0]);
      const wanted = 0.55 * board.lines.length;
      for (let drawn = 0; drawn < wanted; drawn += 1) {
        const free = freeLines(board);
        board = draw(board, free[Math.floor(random() * free.length)]!, drawn % players.length)!.board;
      }
      const [drawnAt, closedAt] = [board.lines, board.boxes].map((all) => all.map(() => LONG_AGO));
      Object.assign(match, { skill, players, board, drawnAt, closedAt });
    },

    move(key: string): void {
      const next = moveCursor(match.board.size, match.cursor, key);
      if (next === match.cursor) sounds.edge();
      else Kit.sfx.move();
      match.cursor = next;
    },
    playCursor: () => play(cursorLine()),
    playAt(line: number): void {
      match.cursor = cursorAt(placeOf(match.board.size, line), match.cursor.way);
      play(line);
    },

    /** Lines that would close a box, for beginners to see. */
    hints: (): number[] =>
      match.skill || !turns.takes('tap')
        ? []
        : freeLines(match.board).filter((line) => closesBox(match.board, line)),
    isCursorFree: () => match.board.lines[cursorLine()] === FREE,
    scores: () => match.players.map(({ seat }) => scoreOf(match.board, seat)),
  };
}
export type MatchPlay = ReturnType<typeof openMatch>;

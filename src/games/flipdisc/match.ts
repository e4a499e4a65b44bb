// The match in play: the discs as they lie, whose turn it is, and what a disc that is placed does.
import type { Random } from '../base/chance.ts';
import { now } from '../base/clock.ts';
import { think } from '../base/thinking.ts';
import type { Player } from '../shared/seats/seats.ts';
import { soundStart, soundTurn } from '../shared/seats/sounds.ts';
import { openTurns, turnBanner } from '../shared/seats/turns.ts';
import { cheer, sounds } from './effects.ts';
import {
  type Board,
  type Colour,
  countOf,
  DARK,
  firstBoard,
  flipsFor,
  LIGHT,
  movesFor,
  N,
  nearestOf,
  otherOf,
  play as placed,
  ringOf,
} from './rules.ts';
import { tvPick } from './tv.ts';

/** Seconds of the game until the discs lie still, until a pass and the end are understood. */
const [SETTLE_S, PASS_S, END_S] = [0.96, 1.2, 0.4] as const;
const PASS_BANNER_S = 1.3;
/** When the discs nearest to the one placed begin to turn, and how much later each ring does. */
const [FIRST_S, RING_S] = [0.12, 0.07] as const;
/** From there to the sound of it. */
const TICK_S = 0.1;
const FIRST_CURSOR = 19;
const CORNERS = [0, N - 1, N * (N - 1), N * N - 1];
const IDLE_MOVES = 18;

const STEPS: Readonly<Record<string, readonly [number, number]>> = {
  left: [-1, 0],
  right: [1, 0],
  up: [0, -1],
  down: [0, 1],
};

/** A disc on its way: since then, as `now` counts. */
export interface Motion {
  kind: 'drop' | 'flip';
  at: number;
}

interface Match {
  skill: number;
  board: Board;
  players: readonly Player[];
  cursor: number;
  lastMove: number;
  /** Where the player whose turn it is may place a disc. */
  legal: readonly number[];
  motions: Map<number, Motion>;
  begunAt: number;
  isOver: boolean;
}

interface MatchParts {
  speed: number;
  random: Random;
  /** The middle of a square, and its size. */
  spotOf(square: number): { x: number; y: number; cell: number };
  ended(): void;
}

/** Seats and colours of discs stand in the same order. */
export const discOf = ({ seat }: Pick<Player, 'seat'>): Colour => (seat ? LIGHT : DARK);

export function openMatch({ speed, random, spotOf, ended }: MatchParts) {
  const match: Match = {
    skill: 0,
    board: firstBoard(),
    players: [],
    cursor: FIRST_CURSOR,
    lastMove: -1,
    legal: [],
    motions: new Map(),
    begunAt: 0,
    isOver: true,
  };
  const { motions } = match;

  const turns = openTurns<number>({
    speed,
    pace: {
      banner: 1,
      keysWait: 0.4,
      computerWaits: 0.6,
      think: () => (match.skill === 2 ? 0.55 : 0.7) * (0.8 + 0.5 * random()),
      pause: 0.35,
    },
    banner: (player) => turnBanner(player, match.players),
    choose: (player, found) => think(tvPick(match.board, discOf(player), match.skill, random), found),
    aim(square) {
      match.cursor = square;
    },
    act: place,
  });

  function begin(player: Player): void {
    match.legal = movesFor(match.board, discOf(player));
    match.begunAt = now();
    if (!player.tv) match.cursor = nearestOf(match.legal, match.cursor);
    soundTurn();
    turns.begin(player);
  }

  /** A player passes exactly when no disc can be placed. */
  function next(player: Player): void {
    const other = match.players[1 - player.seat]!;
    const canMove = (who: Player) => movesFor(match.board, discOf(who)).length > 0;
    if (canMove(other)) begin(other);
    else if (canMove(player)) {
      const text = `${other.name}${other.tv ? ' (TV)' : ''} has no move: pass`;
      turns.announce({ text, colour: '#6b7390' }, PASS_BANNER_S);
      Kit.sfx.nope();
      turns.after(PASS_S, () => begin(player));
    } else {
      turns.after(END_S, () => {
        match.isOver = true;
        ended();
      });
    }
  }

  /** They turn ring by ring, from the disc that was placed outwards. */
  function turnOver(flips: readonly number[], from: number): void {
    for (let ring = 1; ring < N; ring += 1) {
      const discs = flips.filter((flip) => ringOf(flip, from) === ring);
      if (!discs.length) continue;
      const wait = FIRST_S + RING_S * ring;
      for (const disc of discs) motions.set(disc, { kind: 'flip', at: now() + wait / speed });
      turns.after(wait + TICK_S, () => sounds.turned(ring, discs.length));
    }
  }

  function place(square: number): void {
    const player = turns.player;
    if (!player || !match.legal.includes(square)) {
      Kit.sfx.nope();
      return;
    }
    const flips = flipsFor(match.board, square, discOf(player));
    match.board = placed(match.board, square, discOf(player));
    match.lastMove = square;
    match.legal = [];
    motions.set(square, { kind: 'drop', at: now() });
    turnOver(flips, square);
    const { cell, ...middle } = spotOf(square);
    cheer(middle, cell, player.colour, flips.length, CORNERS.includes(square));
    turns.after(SETTLE_S, () => next(player));
  }

  return {
    match: match as Readonly<Match>,
    turns,
    speed,

    start(players: readonly Player[], skill: number): void {
      turns.stop();
      motions.clear();
      const board = firstBoard();
      for (const [square, disc] of board.entries()) {
        if (disc) motions.set(square, { kind: 'drop', at: now() + ((square % 3) * 0.08) / speed });
      }
      Object.assign(match, { skill, players, board, cursor: FIRST_CURSOR, lastMove: -1, isOver: false });
      soundStart();
      begin(players[0]!);
    },

    /** A game that has just begun, for the menu to stand on. */
    fill(): void {
      let colour: Colour = DARK;
      for (let move = 0; move < IDLE_MOVES; move += 1) {
        const moves = movesFor(match.board, colour);
        if (!moves.length) return;
        match.board = placed(match.board, moves[Math.floor(random() * moves.length)]!, colour);
        colour = otherOf(colour);
      }
    },

    move(key: string): void {
      const [column, row] = [match.cursor % N, Math.floor(match.cursor / N)];
      const [dx, dy] = STEPS[key] ?? [0, 0];
      const [x, y] = [Kit.clamp(column + dx, 0, N - 1), Kit.clamp(row + dy, 0, N - 1)];
      if (x === column && y === row) sounds.edge();
      else Kit.sfx.move();
      match.cursor = y * N + x;
    },
    placeCursor: () => place(match.cursor),
    placeAt(square: number): void {
      match.cursor = square;
      place(square);
    },

    scores: () => [countOf(match.board, DARK), countOf(match.board, LIGHT)],
  };
}
export type MatchPlay = ReturnType<typeof openMatch>;

// The game in play: what a move does to it and to what is kept, and when that happened.

import { after, forget, now } from '../base/clock.ts';
import { fitsAnywhere } from '../shared/blocks/board.ts';
import type { BoardView } from './board.ts';
import type { Cheers } from './effects.ts';
import type { Layout } from './layout.ts';
import { emptyGame, type Game, place as placePiece, revive, shapeOf } from './rules.ts';
import { chancesFor, freshGame, type Mode, type Progress, resumedGame, saveGame } from './saved.ts';
import { COLORS } from './shapes.ts';

/** Seconds after the last drop until the panel comes up, and then until its buttons can be pressed. */
const PANEL = { won: { after: 0.9, ready: 0.5 }, over: { after: 0.6, ready: 0.8 } } as const;

export interface End {
  at: number;
  panelAt: number;
  readyAt: number;
  /** The win completed a month. */
  trophy: boolean;
}

export interface Round {
  mode: Mode;
  game: Game;
  /** For each slot, whether its piece fits anywhere on the board. */
  hasRoom: readonly boolean[];
  /** The score as it counts up, and when it last grew. */
  shown: number;
  scoredAt: number;
  dealtAt: number;
  /** Long ago for a game that was taken up again. */
  startedAt: number;
  /** What this game has to beat: the best score of earlier ones. None when it is ahead already, as the first one is. */
  toBeat: number | undefined;
  newBest: boolean;
  end: End | undefined;
}

export const isOn = ({ game }: Round): boolean => !game.over && !game.won;

export interface RoundParts {
  progress: Progress;
  board: BoardView;
  cheers: Cheers;
  layout(): Layout;
  /** Called when a game has begun and after every move. */
  changed(): void;
}

export function openRounds({ progress, board, cheers, layout, changed }: RoundParts) {
  const round: Round = {
    mode: { kind: 'classic' },
    game: emptyGame(),
    hasRoom: [],
    shown: 0,
    scoredAt: Number.NEGATIVE_INFINITY,
    dealtAt: 0,
    startedAt: Number.NEGATIVE_INFINITY,
    toBeat: undefined,
    newBest: false,
    end: undefined,
  };

  function show(game: Game): void {
    round.game = game;
    round.hasRoom = game.tray.map((piece) => fitsAnywhere(game.grid, shapeOf(piece)));
    changed();
  }

  function enter(mode: Mode, game: Game, isResumed: boolean): void {
    forget();
    const time = now();
    Object.assign(round, {
      mode,
      shown: game.score,
      scoredAt: Number.NEGATIVE_INFINITY,
      dealtAt: time,
      startedAt: isResumed ? Number.NEGATIVE_INFINITY : time,
      toBeat: progress.best() > game.score ? progress.best() : undefined,
      newBest: false,
      end: game.over
        ? { at: time, panelAt: time, readyAt: time + PANEL.over.ready, trophy: false }
        : undefined,
    } satisfies Partial<Round>);
    board.reset(game, isResumed || mode.kind === 'classic' ? undefined : time);
    show(game);
    Kit.sfx.pick();
  }

  function start(mode: Mode): void {
    const game = freshGame(mode);
    saveGame(mode, game);
    enter(mode, game, false);
  }

  function finish(won: boolean, trophy = false): void {
    const { after: pause, ready } = won ? PANEL.won : PANEL.over;
    const panelAt = now() + pause;
    round.end = { at: now(), panelAt, readyAt: panelAt + ready, trophy };
    if (won) cheers.won(trophy);
    else after(0.5, Kit.sfx.over);
  }

  function countClassic(score: number, isOver: boolean): void {
    progress.scored(score);
    if (round.toBeat !== undefined && score > round.toBeat && !round.newBest) {
      round.newBest = true;
      cheers.best();
    }
    if (isOver) progress.report();
  }

  return {
    round: round as Readonly<Round>,

    /** Takes up the mode's game where it was left, or begins one. */
    play(mode: Mode): void {
      const resumed = resumedGame(mode);
      if (resumed) enter(mode, resumed, true);
      else start(mode);
    },
    retry(): void {
      const { mode, game } = round;
      start(mode.kind === 'adv' && game.won ? { kind: 'adv', level: progress.level() } : mode);
    },
    leave(): void {
      forget();
      saveGame(round.mode, round.game);
      progress.report();
    },

    /** The one move of the game. False when the piece can't go there. */
    place(slot: number, row: number, column: number): boolean {
      const { game, mode } = round;
      const piece = game.tray[slot];
      const drop = isOn(round) ? placePiece(game, slot, row, column, chancesFor(mode)) : null;
      if (!piece || !drop) {
        Kit.sfx.nope();
        return false;
      }
      const { w, h, cells } = shapeOf(piece);
      const colour = COLORS[piece.colour]!;
      const middle = { row: row + h / 2 - 0.5, column: column + w / 2 - 0.5 };
      round.scoredAt = now();
      if (drop.game.dealN > game.dealN) round.dealtAt = now();

      for (const [down, right] of cells) board.land(row + down, column + right);
      for (const cell of drop.bursts) {
        const far = Math.hypot(cell.row - middle.row, cell.column - middle.column);
        board.burst(cell, colour, 0.03 * far);
      }
      Kit.sfx.drop();
      const { bx, by, cs } = layout();
      const [x, y] = [bx + (middle.column + 0.5) * cs, by + (middle.row + 0.5) * cs];
      Kit.float(`+${drop.points}`, x, y, { size: 0.55 * cs });
      if (drop.lines) cheers.burst(drop.lines, drop.game.combo, drop.bursts, colour);
      if (drop.isClear) after(0.35, cheers.emptied);

      if (mode.kind === 'classic') countClassic(drop.game.score, drop.game.over);
      if (drop.game.won) finish(true, progress.won(mode, drop.game.score));
      else if (drop.game.over) finish(false);
      saveGame(mode, drop.game);
      show(drop.game);
      return true;
    },

    revive(): void {
      const { game, mode } = round;
      const next = revive(game, chancesFor(mode));
      if (!next) return;
      for (const [row, cells] of game.grid.entries()) {
        for (const [column, colour] of cells.entries()) {
          if (colour < 0 || (next.grid[row]?.[column] ?? -1) >= 0) continue;
          const far = Math.abs(row - 3.5) + Math.abs(column - 3.5);
          const gem = game.gems[row]?.[column] ?? -1;
          board.burst({ row, column, gem, counts: false }, COLORS[colour] as string, 0.04 * far);
        }
      }
      cheers.revived();
      round.dealtAt = now();
      round.end = undefined;
      if (next.over) finish(false);
      saveGame(mode, next);
      show(next);
    },

    update(dt: number): void {
      const { score } = round.game;
      round.shown += (score - round.shown) * Math.min(1, 8 * dt);
      if (Math.abs(score - round.shown) < 0.5) round.shown = score;
    },
  };
}

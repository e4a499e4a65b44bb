// A level in play: what the player does with the pipes, with its sounds, its sparks and what is kept of it.
import { after, now } from '../base/clock.ts';
import type { glints } from '../shared/paint/glints.ts';
import { canvasScale } from '../shared/paint/scale.ts';
import { COLORS, type Direction, puzzleFor } from './board.ts';
import { type Layout, middleOf } from './layout.ts';
import { allDone, begin, clear, flowsDone, type Game, grab, hint, letGo, type Step, step } from './rules.ts';
import { ID, keepGame, keepLevel, readGame, readLevel } from './saved.ts';

/**
 * One such object serves all levels: next() writes a new level's values into it, so whoever holds
 * it sees the new level without asking again.
 */
export interface Round {
  level: number;
  game: Game;
  /** The cell that the remote is on, or a button: they are numbered on after the cells. */
  cursor: number;
  won: boolean;
  /** Moments of the game's time. */
  startedAt: number;
  refusedAt: number;
  /**
   * Set when the pipe in hand grew by a cell; a step back or a cut through itself puts it to
   * LONG_AGO again.
   */
  steppedAt: number;
  /** When each colour was joined last. */
  flash: number[];
  /** Cells in a row of the next level. */
  nextN: number;
  /** Counts the changes to the pipes, for the pictures made of them. */
  changes: number;
}

/**
 * Stands for "has not happened yet": the time passed since then is large from the start.
 */
const LONG_AGO = -99;
/**
 * The number is the pipe's length after the step, and the pitch climbs with it: laying the third
 * cell sounds at 320 + 22 × 3 = 386. step() deals with "refused" and "joined" before it looks
 * here.
 */
const stepSound: Readonly<Record<Step, (cells: number) => void>> = {
  refused: () => Kit.sfx.nope(),
  back: (cells) => Kit.tone(240 + 18 * cells, { type: 'triangle', dur: 0.05, vol: 0.1, slide: 0.8 }),
  shorter: () => Kit.tone(220, { type: 'triangle', dur: 0.08, vol: 0.1, slide: 0.7 }),
  laid: (cells) => Kit.tone(320 + 22 * cells, { type: 'triangle', dur: 0.05, vol: 0.12 }),
  cut(cells) {
    Kit.noise({ dur: 0.12, vol: 0.1, freq: 2400, sweep: 0.4 });
    stepSound.laid(cells);
  },
  joined() {
    Kit.noise({ dur: 0.035, vol: 0.22, freq: 3200, q: 2 });
    Kit.tone(880, { type: 'square', dur: 0.05, vol: 0.06 });
    Kit.tone(1320, { dur: 0.22, vol: 0.16, at: 0.04 });
    Kit.tone(1760, { dur: 0.3, vol: 0.08, at: 0.09 });
  },
};

interface Parts {
  sparks: ReturnType<typeof glints>;
  /**
   * Asked anew at each use, so a layout that changes during a level is followed.
   */
  layout(): Layout;
  /** The level has another board now. */
  changed(): void;
  won(): void;
}

export function openRound({ sparks, layout, changed, won }: Parts) {
  // Gives every field of Round a value, which next() needs so that nothing of the old level stays.
  // Stored pipes that already fill the board make the level won from the start, without win() and
  // its sounds.
  const load = (level: number, game: Game): Round => ({
    level,
    game,
    cursor: game.puzzle.ends[0]![0],
    won: allDone(game),
    startedAt: now(),
    refusedAt: LONG_AGO,
    steppedAt: LONG_AGO,
    flash: game.paths.map(() => LONG_AGO),
    nextN: puzzleFor(level + 1).N,
    changes: 0,
  });
  const first = readLevel();
  const round = load(first, readGame(first, puzzleFor(first)));

  const save = () => keepGame(round.level, round.game);

  function burst(x: number, y: number, n: number, colour: string, speed: number): void {
    const k = canvasScale();
    sparks.burst(x, y, n, { colour, size: [5 * k, 12 * k], speed: speed * k });
  }

  function refuse(): void {
    round.refusedAt = now();
    Kit.sfx.nope();
  }

  function win(): void {
    round.won = true;
    Kit.record(ID, round.level);
    after(0.3, () => {
      Kit.sfx.win();
      Kit.confetti(150);
      Kit.shake(6, 0.3);
    });
    won();
  }

  // Ends a join or a release. Single steps and grabs don't come here, so what is stored is the
  // state after the last join, release or restart.
  function afterChange(): void {
    const { game } = round;
    round.changes += 1;
    if (allDone(game)) win();
    else if (flowsDone(game) === game.puzzle.K) {
      // All pairs are joined but some cells are bare, so the player is told why the level isn't
      // won.
      const { x, y, side, cell } = layout();
      const size = Math.round(0.55 * cell);
      Kit.float('Fill every cell!', x + side / 2, y + side / 2, {
        color: '#ffd400',
        size,
        life: 1.6,
        big: true,
      });
    }
    save();
  }

  // Shared by a step that joins and by a hint. Every second cell sparkles: a pipe of six cells
  // gives three bursts, at places 0, 2 and 4.
  function join(colour: number): void {
    stepSound.joined(0);
    round.flash[colour] = now();
    for (const [place, cell] of round.game.paths[colour]!.entries()) {
      const { x, y } = middleOf(layout(), cell);
      if (place % 2 === 0) burst(x, y, 2, COLORS[colour]!, 0.6);
    }
    Kit.shake(3, 0.15);
    afterChange();
  }

  // Does nothing with empty hands, so a call after a join, which has let go already, neither
  // sounds nor saves again.
  function release(): void {
    if (round.game.held === undefined) return;
    letGo(round.game);
    Kit.sfx.move();
    afterChange();
  }

  return {
    round: round as Readonly<Round>,

    moveTo(cursor: number): void {
      round.cursor = cursor;
    },

    grab(cell: number): void {
      if (round.won) return;
      if (!grab(round.game, cell)) {
        refuse();
        return;
      }
      round.cursor = cell;
      round.changes += 1;
      Kit.sfx.pick();
    },

    /** False when the pipe can't go there. */
    step(direction: Direction): boolean {
      const { game } = round;
      // Read before the step, since a step that joins clears game.held.
      const colour = game.held;
      if (colour === undefined) return false;
      const done = step(game, direction);
      if (done === 'refused') {
        refuse();
        return false;
      }
      const path = game.paths[colour]!;
      round.cursor = path.at(-1)!;
      round.changes += 1;
      round.steppedAt = done === 'laid' || done === 'cut' || done === 'joined' ? now() : LONG_AGO;
      if (done === 'joined') join(colour);
      else stepSound[done](path.length);
      return true;
    },

    letGo: release,

    hint(): void {
      if (round.won) return;
      // A pipe still in hand would keep its base, and the next step would lay the other pipes from
      // that base again and undo the hint.
      release();
      const colour = hint(round.game);
      if (colour === undefined) return;
      Kit.sfx.chime();
      join(colour);
    },

    // The count of hints stays as it is, so starting over doesn't win back stars.
    restart(): void {
      if (round.won) return;
      clear(round.game);
      round.changes += 1;
      save();
      Kit.noise({ dur: 0.3, vol: 0.1, freq: 1200, sweep: 0.3 });
    },

    // The new level is stored first and the old pipes are dropped, so that opening the game again
    // finds an empty board of the new level.
    next(): void {
      const level = round.level + 1;
      keepLevel(level);
      keepGame(level);
      Object.assign(round, load(level, begin(puzzleFor(level))));
      Kit.sfx.pick();
      changed();
    },
  };
}
export type RoundPlay = ReturnType<typeof openRound>;

// What is kept: the best score, the next level, the days, and one game in progress for each way to play.

import { SIZE } from '../shared/blocks/gems.ts';
import {
  flag,
  list,
  nullable,
  oneOf,
  optional,
  readStored,
  record,
  text,
  whole,
} from '../shared/screens/stored.ts';
import { type Chances, chancesOf, classicGame, type Game, gemGame, hasRoom, shapeOf } from './rules.ts';
import { COLORS, GEMS, SHAPES } from './shapes.ts';

export const ID = 'blockburst';

export type Mode = { kind: 'classic' } | { kind: 'adv'; level: number } | { kind: 'daily'; day: string };

/** A day's puzzle is as hard as this level. */
const DAY_LEVEL = 13;
/**
 * One key for each kind, not for each level or day: saving level 10 replaces a game left in level
 * 9.
 */
const KEYS = { classic: `${ID}.game`, adv: `${ID}.advGame`, daily: `${ID}.dailyGame` } as const;

/**
 * Classic never gets as far as a seed, since both callers branch off before. For puzzles the text
 * decides the board and every deal, so changing it changes all of them.
 */
const seedOf = (mode: Mode) =>
  mode.kind === 'adv' ? `bb-level-${mode.level}` : mode.kind === 'daily' ? `bb-day-${mode.day}` : '';

/**
 * A puzzle names its chance by the number of the deal, so a resumed game gets the same next pieces
 * as one played through. Classic ignores the number.
 */
export const chancesFor = (mode: Mode): Chances =>
  mode.kind === 'classic' ? () => Math.random : chancesOf(seedOf(mode));

export function freshGame(mode: Mode): Game {
  if (mode.kind === 'classic') return classicGame(Math.random);
  return gemGame(seedOf(mode), mode.kind === 'adv' ? mode.level : DAY_LEVEL);
}

/**
 * A board of SIZE by SIZE places in a table, with -1 for an empty cell.
 */
const cells = (highest: number) => list(list(whole(-1, highest), SIZE), SIZE);
/**
 * Classic saves leave out the gems, goals, level, day and dealN, hence the optional fields. A
 * gem's place goes up to 8 because the largest shape has nine cells; resumedGame then checks it
 * against the piece's own shape.
 */
const isStored = record({
  grid: cells(COLORS.length - 1),
  score: whole(0),
  combo: whole(0),
  misses: whole(0),
  revived: flag,
  tray: list(
    record({
      k: whole(0, SHAPES.length - 1),
      color: oneOf(...COLORS),
      used: flag,
      gem: optional(record({ g: whole(0, GEMS.length - 1), at: whole(0, 8) })),
    }),
    3,
  ),
  gems: optional(cells(GEMS.length - 1)),
  goals: optional(nullable(list(record({ g: whole(0, GEMS.length - 1), need: whole(0), got: whole(0) })))),
  level: optional(whole(0)),
  day: optional(nullable(text)),
  dealN: optional(whole(0)),
});

/** The game that was left, when it is this mode's and whole. */
export function resumedGame(mode: Mode): Game | null {
  const stored = readStored(KEYS[mode.kind], isStored);
  if (!stored) return null;
  // These defaults stand in for absent fields only: a save without a level counts as level 1,
  // while goals stored as null stay null and are refused below for a puzzle.
  const { grid, score, combo, misses, revived, gems, goals = null, level = 1, day, dealN = 0 } = stored;
  if (mode.kind === 'adv' && level !== mode.level) return null;
  if (mode.kind === 'daily' && day !== mode.day) return null;
  // A gem game without gems or goals could never be won.
  if (mode.kind !== 'classic' && (!gems || !goals?.length)) return null;
  const tray = stored.tray.map(({ k, color, used, gem }) => ({
    shape: k,
    colour: COLORS.indexOf(color),
    used,
    gem,
  }));
  // A gem must sit on a cell its piece has: a bar of two allows places 0 and 1. A piece without a
  // gem counts as 0 and passes.
  if (tray.some((piece) => (piece.gem?.at ?? 0) >= shapeOf(piece).size)) return null;
  const game: Game = {
    grid,
    gems: gems ?? grid.map((line) => line.map(() => -1)),
    tray,
    goals: mode.kind === 'classic' ? null : goals,
    score,
    combo,
    misses,
    revived,
    dealN,
    over: false,
    won: false,
  };
  // Whether the game is over is not stored but worked out from the board and the tray.
  return { ...game, over: !hasRoom(game) };
}

/** A finished game leaves none in progress. */
export function saveGame(mode: Mode, game: Game): void {
  if (game.over || game.won) {
    Kit.store.set(KEYS[mode.kind], null);
    return;
  }
  const { grid, score, combo, misses, revived, gems, goals, dealN } = game;
  // Turns pieces into the stored form that resumedGame reads back: the shape as its index, the
  // colour as its text from COLORS.
  const tray = game.tray.map(({ shape, colour, used, gem }) => ({
    k: shape,
    color: COLORS[colour],
    used,
    gem,
  }));
  const level = mode.kind === 'adv' ? mode.level : 0;
  const day = mode.kind === 'daily' ? mode.day : null;
  const more = mode.kind === 'classic' ? {} : { gems, goals, level, day, dealN };
  Kit.store.set(KEYS[mode.kind], { grid, score, combo, misses, revived, tray, ...more });
}

/**
 * Reads the store once and then keeps the best score and the next level in memory, writing each
 * through when it rises. Also reports a stored best right away.
 */
export function openProgress() {
  const book = Kit.daily.book<{ score: number }>(ID);
  let best = readStored(`${ID}.best`, whole(0), 0);
  let level = readStored(`${ID}.adv`, whole(1), 1);

  const report = () => {
    if (best > 0) Kit.record(ID, best);
  };
  report();
  return {
    book,
    report,
    best: () => best,
    level: () => level,
    /** A Classic score. */
    scored(score: number): void {
      // Equalling the best is no new record, so nothing is stored or reported.
      if (score <= best) return;
      best = score;
      Kit.store.set(`${ID}.best`, best);
      report();
    },
    /** True when the win completed a month. */
    won(mode: Mode, score: number): boolean {
      if (mode.kind === 'daily') return book.mark(mode.day, { score });
      // Winning an earlier level again changes nothing: with level 5 next, a win in 3 leaves 5 and
      // a win in 5 opens 6.
      if (mode.kind === 'adv' && mode.level >= level) {
        level = mode.level + 1;
        Kit.store.set(`${ID}.adv`, level);
      }
      return false;
    },
  };
}
export type Progress = ReturnType<typeof openProgress>;

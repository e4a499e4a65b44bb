// One puzzle as it is played: digits, mistakes, hints and how it ends, with the sounds and lights that go with them.
import { after, forget, now } from '../base/clock.ts';
import type { Point } from '../kit/input.ts';
import { DIFFS, makePuzzle, type Puzzle, RC, UNITS, UNITS_OF } from './maker.ts';
import { type BestTimes, HINTS, ID, MAX_MISTAKES, type SavedGame } from './saved.ts';

/** The note of each digit. */
const PENTA = [392, 440, 523.25, 587.33, 659.25, 783.99, 880, 1046.5, 1174.66] as const;
/**
 * Seconds of play between two saves by update(); a move saves at once and starts the count again.
 */
const SAVE_S = 4;
const DEMO = { clues: 36, step: 0.45, rest: 3.5 };
/**
 * Further back than any pop, shake or ornament lasts, so a cell with this moment looks settled
 * even when the clock stands at 0.
 */
const LONG_AGO = -9;
/** So long a completed row, column or box is celebrated. */
export const DONE_S = 1.5;
/**
 * The 81 cells by index, for steps that go over the whole board.
 */
const ALL = Array.from({ length: 81 }, (_, i) => i);

/** A light that runs outwards over some cells. */
interface Ripple {
  cells: readonly number[];
  from: number;
  t0: number;
  k: number;
}

/**
 * Everything about one puzzle. The arrays run by cell, 0 in `grid` means empty, and the moments
 * are readings of now(). load() replaces the whole object, while moves change it in place.
 */
export interface Game {
  state: 'menu' | 'play' | 'won' | 'lost';
  sol: readonly number[];
  grid: number[];
  given: boolean[];
  hinted: boolean[];
  diffIx: number;
  mistakes: number;
  /** Hints left. */
  hints: number;
  /** Seconds of play. */
  time: number;
  cursor: number;
  /** When a cell's digit came or changed; a time still ahead keeps it hidden. */
  popT: number[];
  /** When a cell refused a change. */
  shakeT: number[];
  introT: number;
  mistakeT: number;
  hintT: number;
  endT: number;
  newBest: boolean;
  /** How much each cell glows. */
  glow: number[];
  /** When ornaments began to grow on a cell whose row, column or box is right; never for the others. */
  ornT: number[];
  /** The rows, columns and boxes that were completed last, with their moments. */
  done: { cells: readonly number[]; at: number }[];
}

/**
 * What outlasts a puzzle. openGame changes the caller's object in place and writes each change to
 * the store as well.
 */
export interface Kept {
  wins: number;
  bestTimes: BestTimes;
  diffIx: number;
  game: SavedGame | null;
}

interface Options {
  kept: Kept;
  /** The middle of a cell on the canvas, and a cell's side. */
  cell(i: number): { x: number; y: number; cs: number };
  /** Where words are said that no digit may lie under. */
  words(): Point;
}

export const isRight = ({ grid, sol }: Game, i: number) => grid[i] === sol[i];
/**
 * An empty cell is neither wrong nor right.
 */
export const isWrong = (game: Game, i: number) => game.grid[i] !== 0 && !isRight(game, i);
/** Nothing changes it any more. */
export const locked = (game: Game, i: number) => game.given[i] || game.hinted[i] || isRight(game, i);
export const doneCount = (game: Game, digit: number) =>
  game.grid.filter((put, i) => put === digit && isRight(game, i)).length;

/**
 * Holds the current puzzle and its moves. load() puts a new object in place of the old, so callers
 * should read `game` through the getter each time and not hold on to it.
 */
export function openGame({ kept, cell, words }: Options) {
  let ripples: Ripple[] = [];
  let saveAcc = 0;
  let demoAcc = 0;
  // Below zero while the demo is still filling; afterwards the moment at which its board became
  // full.
  let demoFull = -1;
  let game: Game;

  function load({ sol, grid }: Puzzle, diffIx: number, state: Game['state']): void {
    forget();
    ripples = [];
    const given = grid.map((digit) => digit !== 0);
    game = {
      state,
      sol,
      grid: [...grid],
      given,
      hinted: ALL.map(() => false),
      diffIx,
      mistakes: 0,
      hints: HINTS,
      time: 0,
      cursor: Math.max(0, given.indexOf(false)),
      popT: ALL.map(() => LONG_AGO),
      shakeT: ALL.map(() => LONG_AGO),
      introT: now(),
      mistakeT: LONG_AGO,
      hintT: LONG_AGO,
      endT: 0,
      newBest: false,
      glow: ALL.map(() => 0),
      ornT: ALL.map(() => Number.POSITIVE_INFINITY),
      done: [],
    };
  }

  const ripple = (cells: readonly number[], from: number, k = 1) =>
    void ripples.push({ cells, from, t0: now(), k });

  /** Ornaments grow outwards from the cell that completed these. */
  function adorn(cells: readonly number[], from: number): void {
    const [row, column] = RC(from);
    for (const i of cells) {
      const far = Math.hypot(RC(i)[0] - row, RC(i)[1] - column);
      // The earlier moment wins, so a cell shared with a finished row does not start over when its
      // column is completed. A cell eight places away begins 0.44 s after the first.
      game.ornT[i] = Math.min(game.ornT[i]!, now() + 0.055 * far);
    }
    // Celebrations that are over are dropped here, so the list cannot grow through a long puzzle.
    game.done = [...game.done.filter(({ at }) => now() - at < DONE_S), { cells, at: now() }];
  }

  const say = (text: string, color: string, size: number) => {
    const { x, y } = words();
    Kit.float(text, x, y, { color, size: size * cell(0).cs, big: true, instead: true });
  };

  // Only a puzzle in play is kept; in any other state null is stored, so a finished one cannot be
  // resumed. The grids and flags become strings of one character for each cell.
  function save(): void {
    saveAcc = 0;
    const flags = (all: readonly boolean[]) => all.map(Number).join('');
    kept.game =
      game.state === 'play'
        ? {
            d: game.diffIx,
            s: game.sol.join(''),
            g: game.grid.join(''),
            v: flags(game.given),
            h: flags(game.hinted),
            m: game.mistakes,
            n: game.hints,
            t: Math.floor(game.time),
            c: game.cursor,
          }
        : null;
    Kit.store.set(`${ID}.save`, kept.game);
  }

  // A refusal costs nothing: it shakes and sounds, but counts no mistake.
  function nope(i: number): void {
    game.shakeT[i] = now();
    Kit.sfx.nope();
  }

  function win(from: number): void {
    game.state = 'won';
    game.endT = now();
    ripple(ALL, from, 1.6);
    // Once more in gold, over the whole table.
    game.ornT.fill(Number.POSITIVE_INFINITY);
    // The ornaments must have been reset first: adorn keeps the earlier moment, so cells already
    // adorned would otherwise stay blue.
    adorn(ALL, from);
    kept.wins += 1;
    Kit.store.set(`${ID}.wins`, kept.wins);
    Kit.record(ID, kept.wins);
    const { id } = DIFFS[game.diffIx]!;
    const time = Math.floor(game.time);
    // Whole seconds are compared: 95.9 counts as 95, and the same second again is no new best.
    if (!kept.bestTimes[id] || time < kept.bestTimes[id]) {
      game.newBest = true;
      kept.bestTimes[id] = time;
      Kit.store.set(`${ID}.best`, kept.bestTimes);
    }
    save();
    after(0.5, () => {
      Kit.sfx.win();
    });
  }

  function lose(): void {
    game.state = 'lost';
    game.endT = now();
    save();
    after(0.35, Kit.sfx.over);
    for (const i of ALL) {
      const [row, column] = RC(i);
      // These cells hide and then show the solution in a diagonal sweep, the first after 0.8 s and
      // the last after 0.8 + 0.03 * 16 = 1.28 s, before the panel comes.
      if (!isRight(game, i)) game.popT[i] = now() + 0.8 + 0.03 * (row + column);
    }
  }

  // Expects the right digit to be in the grid already; place and useHint both come here. One cell
  // can complete its row, column and box at once, so up to three units light up and their number
  // picks the praise.
  function afterCorrect(i: number): void {
    const digit = game.grid[i]!;
    const note = PENTA[digit - 1]!;
    const { x, y } = cell(i);
    Kit.tone(note, { dur: 0.4, vol: 0.2 });
    Kit.tone(2 * note, { type: 'triangle', dur: 0.18, vol: 0.05 });
    Kit.burst(x, y, '#5fe3c0', 8, 0.45);
    const complete = UNITS_OF[i]!.filter((unit) => UNITS[unit]!.every((one) => isRight(game, one)));
    for (const unit of complete) {
      ripple(UNITS[unit]!, i);
      adorn(UNITS[unit]!, i);
    }
    const praise = ['', 'Nice!', 'Great!', 'Perfect!'][complete.length];
    if (praise) {
      say(praise, '#ffc94d', 0.6);
      Kit.sfx.chime();
    }
    // With all nine of a digit in place they pop once more, each up to 0.15 s late, so that they
    // do not jump in step.
    if (doneCount(game, digit) === 9) {
      for (const one of ALL) if (game.grid[one] === digit) game.popT[one] = now() + 0.15 * Math.random();
      Kit.tone(1.5 * note, { dur: 0.6, vol: 0.1, at: 0.15 });
    }
    // Checked last, so that win() replaces the ornaments just given to the single units.
    if (ALL.every((one) => isRight(game, one))) win(i);
  }

  /** The nearest cell that can still be filled; of several one by chance. */
  function nearestOpen(from: number): number | undefined {
    const [row, column] = RC(from);
    // Distances in rows and columns are whole numbers, so an addition below 0.5 shuffles equals
    // but never lets a farther cell pass a nearer one. It is drawn once for each cell, before
    // sorting, which keeps the comparisons consistent.
    const far = (i: number) => Math.abs(RC(i)[0] - row) + Math.abs(RC(i)[1] - column) + Math.random() / 2;
    const open = ALL.filter((i) => !locked(game, i)).map((i) => ({ i, far: far(i) }));
    return open.sort((a, b) => a.far - b.far)[0]?.i;
  }

  /** The board behind the menu, which fills itself. */
  function demo(): void {
    // On the first call there is no game yet, so the difficulty comes from what was kept.
    load(makePuzzle(DEMO.clues), game?.diffIx ?? kept.diffIx, 'menu');
    demoFull = -1;
  }

  function demoStep(dt: number): void {
    if (demoFull >= 0) {
      if (now() - demoFull > DEMO.rest) demo();
      return;
    }
    demoAcc += dt;
    if (demoAcc <= DEMO.step) return;
    demoAcc = 0;
    const empty = ALL.filter((i) => !game.grid[i]);
    const i = empty[Math.floor(Math.random() * empty.length)]!;
    game.grid[i] = game.sol[i]!;
    game.popT[i] = now();
    for (const unit of UNITS_OF[i]!) {
      // The demo places only digits of the solution, so a unit without a gap is a right one.
      if (!UNITS[unit]!.every((one) => game.grid[one])) continue;
      ripple(UNITS[unit]!, i);
      adorn(UNITS[unit]!, i);
    }
    // The list was made before this digit was placed: one entry means that the board is full now.
    if (empty.length > 1) return;
    ripple(ALL, i, 1.6);
    demoFull = now();
  }

  // Works out the glow from nothing in each update. The farthest cell, corner to corner, lights up
  // after 0.055 * 11.3 = 0.62 s and is dark at 1.12 s, so a ripple dropped after 2.5 s has long
  // finished.
  function shine(): void {
    const at = now();
    ripples = ripples.filter(({ t0 }) => at - t0 < 2.5);
    game.glow.fill(0);
    for (const { cells, from, t0, k } of ripples) {
      const [row, column] = RC(from);
      for (const i of cells) {
        const phase = at - t0 - 0.055 * Math.hypot(RC(i)[0] - row, RC(i)[1] - column);
        if (phase > 0 && phase < 0.5) {
          // Half a sine wave, brightest in the middle at k. Where ripples cross, the stronger one
          // counts and they do not add up.
          game.glow[i] = Math.max(game.glow[i]!, k * Math.sin((Math.PI * phase) / 0.5));
        }
      }
    }
  }

  // Must run before the object is returned, so that the getter has a game to give.
  demo();
  return {
    get game() {
      return game;
    },
    demo,
    save,
    nope,
    // Saving at once replaces any earlier saved puzzle, even if no move follows.
    newGame(diffIx: number): void {
      load(makePuzzle(DIFFS[diffIx]!.clues), diffIx, 'play');
      kept.diffIx = diffIx;
      Kit.store.set(`${ID}.diff`, diffIx);
      save();
      Kit.tone(660, { dur: 0.2, vol: 0.16 });
      Kit.tone(990, { dur: 0.3, vol: 0.1, at: 0.08 });
    },
    // load() takes every digit it gets as given, so at first it gets only those flagged in `v`.
    // The player's own digits, hints and counts are laid over them afterwards.
    resume({ d, s, g, v, h, m, n, t, c }: SavedGame): void {
      const sol = [...s].map(Number);
      load({ sol, grid: sol.map((digit, i) => (v[i] === '1' ? digit : 0)) }, d, 'play');
      Object.assign(game, {
        grid: [...g].map(Number),
        hinted: [...h].map((flag) => flag === '1'),
        mistakes: m,
        hints: n,
        time: t,
        cursor: Kit.clamp(c, 0, 80),
      });
      // Units that were already complete get their ornaments full-grown and blue at once, with no
      // celebration.
      for (const unit of UNITS) {
        if (unit.every((i) => isRight(game, i))) for (const i of unit) game.ornT[i] = LONG_AGO;
      }
      Kit.sfx.pick();
    },
    place(digit: number): void {
      const i = game.cursor;
      if (locked(game, i)) {
        nope(i);
        return;
      }
      // The same wrong digit pressed again costs no second mistake; another wrong digit does.
      if (game.grid[i] === digit) return;
      game.grid[i] = digit;
      game.popT[i] = now();
      if (isRight(game, i)) afterCorrect(i);
      else {
        game.mistakes += 1;
        game.shakeT[i] = now();
        game.mistakeT = now();
        const isLast = game.mistakes === MAX_MISTAKES;
        Kit.shake(7, 0.3);
        Kit.sfx.nope();
        Kit.tone(98, { dur: 0.35, vol: 0.25, slide: 0.7 });
        say(isLast ? 'Oh no!' : `Mistake ${game.mistakes}/${MAX_MISTAKES}`, '#ff7b7f', 0.5);
        // Before the save below, which then finds the state 'lost' and clears the stored puzzle.
        if (isLast) lose();
      }
      save();
    },
    clearCell(): void {
      const i = game.cursor;
      // An empty cell is passed over silently, before the lock is looked at. What can be cleared
      // is a wrong digit, and its mistake still counts.
      if (!game.grid[i]) return;
      if (locked(game, i)) {
        nope(i);
        return;
      }
      game.grid[i] = 0;
      game.popT[i] = now();
      Kit.tone(330, { dur: 0.12, vol: 0.12, slide: 0.6 });
      save();
    },
    useHint(): void {
      if (!game.hints) {
        say('No hints left', '#ffffff', 0.5);
        Kit.sfx.nope();
        return;
      }
      // On a cell that is already settled the hint goes to the nearest open one, and the cursor
      // moves there. With none open, no hint is spent.
      const i = locked(game, game.cursor) ? nearestOpen(game.cursor) : game.cursor;
      if (i === undefined) return;
      const { x, y, cs } = cell(i);
      Object.assign(game, { cursor: i, hints: game.hints - 1, hintT: now() });
      game.grid[i] = game.sol[i]!;
      game.hinted[i] = true;
      game.popT[i] = now();
      Kit.burst(x, y, '#ffc94d', 22, 0.8);
      Kit.float('💡', x, y - 0.6 * cs, { color: '#ffc94d', size: 0.6 * cs });
      // A hinted digit counts like an entered one: it can complete units and win the puzzle.
      afterCorrect(i);
      save();
    },
    update(dt: number): void {
      // Time stands still while the page is hidden, but the glow below is worked out in every
      // state.
      if (game.state === 'play' && !document.hidden) {
        game.time += dt;
        saveAcc += dt;
        if (saveAcc > SAVE_S) save();
      }
      if (game.state === 'menu') demoStep(dt);
      shine();
    },
  };
}

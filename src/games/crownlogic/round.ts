// The board in play: marks, undo, hints, the clock and the win, with the sounds and lights that go with them.
import { after, now } from '../base/clock.ts';
import { canvasScale } from '../shared/paint/scale.ts';
import { glintBurst, ring } from './effects.ts';
import { BUTTONS, type ButtonId, type Cursor, type Layout, layOut, middleOf, moved } from './layout.ts';
import { makePuzzle, type Puzzle, sizeFor } from './maker.ts';
import { CROSS, CROWN, EMPTY, findConflicts, findHint, isSolved } from './rules.ts';
import { ID, readSaved } from './saved.ts';

/**
 * Even with the clock at 0, 0 − (−9) is more than `SAID_S`, so a line of words that was never used
 * counts as free.
 */
const LONG_AGO = -9;
/** So long the words of a hint are there. */
const SAID_S = 1.6;
const SAVE_S = 5;
/** Nobody means the next puzzle by a press that was still for the board. */
const DEAF_S = 1.2;

/** What one action has changed: cells, and their marks before it. */
type Changes = readonly (readonly [cell: number, before: number])[];

export interface Round {
  level: number;
  best: Record<string, number>;
  P: Puzzle;
  marks: number[];
  /** Seconds. */
  time: number;
  hints: number;
  /**
   * One entry for each action, the latest last. It isn't stored, so undo reaches back only to the
   * loading of the page.
   */
  history: Changes[];
  won: boolean;
  newBest: boolean;
  /**
   * Follows from the marks: `check` replaces the whole set after each change.
   */
  conflicts: Set<number>;
  cursor: Cursor;
  layout: Layout;
  /** When each mark changed; also ahead of now, for crowns that are to hop. */
  pop: number[];
  hintCell: number;
  hintT: number;
  wonT: number;
  bannerT: number;
}

/**
 * Builds the round from storage or from a new puzzle and returns it with the actions on it.
 * Actions that change marks end in `check`, which finds the conflicts and then either wins or
 * saves; `begin` saves by itself, since an empty board has no conflicts.
 */
export function openRound() {
  const saved = readSaved();
  const round: Round = {
    ...fresh(saved.game?.P ?? makePuzzle(sizeFor(saved.level))),
    level: saved.level,
    best: saved.best,
    time: 0,
    hints: 0,
    bannerT: now() + 0.15,
  };
  // A new puzzle is saved at once, so that loading the page again brings back the same one.
  if (saved.game) {
    const { P, marks, time = 0, hints = 0 } = saved.game;
    Object.assign(round, { marks, time, hints, bannerT: now() + 0.3, conflicts: findConflicts(P, marks) });
  } else save();

  function fresh(P: Puzzle) {
    // With N = 5 this is 2 × 6 = 12, which is row 2, column 2.
    const middle = Math.floor(P.N / 2) * (P.N + 1);
    return {
      P,
      marks: P.reg.map(() => EMPTY),
      pop: P.reg.map(() => LONG_AGO),
      history: [],
      won: false,
      newBest: false,
      conflicts: new Set<number>(),
      cursor: { at: middle, cell: middle },
      layout: layOut(Kit.W, Kit.H, P.N),
      hintCell: -1,
      hintT: LONG_AGO,
      wonT: LONG_AGO,
    };
  }

  function save(): void {
    const { level, P, marks, time, hints } = round;
    Kit.store.set(`${ID}.game`, { level, P, marks, time, hints });
  }

  function put(cells: readonly number[], mark: number): void {
    // The old marks must be noted before the loop overwrites them. All cells go into one entry, so
    // that one undo restores them together. The caller still has to call `check`.
    round.history.push(cells.map((cell) => [cell, round.marks[cell]!]));
    for (const cell of cells) {
      round.marks[cell] = mark;
      round.pop[cell] = now();
    }
  }

  function celebrate(): void {
    const { layout } = round;
    const [x, y] = [layout.bx + layout.B / 2, layout.by + layout.B / 2];
    Kit.sfx.win();
    Kit.confetti(150);
    Kit.shake(6, 0.25);
    glintBurst(layout, x, y, 36, 1.5);
    ring(x, y, '#ffe9a8', 0.5 * layout.B);
  }

  function win(): void {
    const { P, level, best } = round;
    const time = Math.floor(round.time);
    const before = best[P.N];
    // Times are compared in whole seconds, so 42.9 doesn't beat 42. The first time for a size is
    // kept but isn't announced as a new best.
    if (!before || time < before) {
      best[P.N] = time;
      round.newBest = Boolean(before);
      Kit.store.set(`${ID}.best`, best);
    }
    round.won = true;
    round.wonT = now();
    // The crowns hop from top to bottom: the one in row 4 starts 0.32 seconds after the win.
    for (const [row, column] of P.sol.entries()) round.pop[row * P.N + column] = round.wonT + 0.08 * row;
    Kit.record(ID, level);
    Kit.store.set(`${ID}.level`, level + 1);
    // The stored level is already one ahead and the game is gone, so loading the page now begins
    // the next level. `round.level` itself waits for `next`.
    Kit.store.set(`${ID}.game`, null);
    after(0.2, celebrate);
  }

  /** After every change of the marks. */
  function check(): void {
    round.conflicts = findConflicts(round.P, round.marks);
    if (isSolved(round.P, round.marks)) win();
    else save();
  }

  function begin(P: Puzzle): void {
    const { cursor } = round;
    // Has to be asked before `fresh` replaces the puzzle and the cursor. After a restart the
    // highlight stays on its button; a new puzzle may have another N, where the same number could
    // mean a cell.
    const isOnButton = P === round.P && cursor.at >= P.N ** 2;
    Object.assign(round, fresh(P));
    if (isOnButton) round.cursor = cursor;
    save();
  }

  function undo(): void {
    // The entry is taken off and nothing is put in its place, so an undo can't be undone. The
    // count of hints stays as it was.
    const changes = round.history.pop();
    if (!changes) {
      Kit.sfx.nope();
      return;
    }
    for (const [cell, before] of changes) {
      round.marks[cell] = before;
      round.pop[cell] = now();
    }
    Kit.sfx.move();
    check();
  }

  /** When the words of the hints went up last, line by line. */
  const saidAt = [LONG_AGO, LONG_AGO, LONG_AGO, LONG_AGO];

  function hint(): void {
    const { layout, P, marks } = round;
    const found = findHint(P, marks);
    if (!found) {
      Kit.sfx.nope();
      return;
    }
    put(found.cells, found.mark);
    round.hints += 1;
    if (found.at !== undefined) Object.assign(round, { hintCell: found.at, hintT: now() });
    Kit.sfx.chime();
    const size = Math.max(26, Math.min(0.5 * layout.cs, 40 * canvasScale()));
    // Words that come one after the other stand below each other while they last.
    const line = Math.max(
      0,
      saidAt.findIndex((at) => now() - at > SAID_S),
    );
    // Takes the first line whose words are over. If all four are still up, `findIndex` gives −1
    // and the top line is used again.
    saidAt[line] = now();
    Kit.float(found.words, layout.bx + layout.B / 2, layout.by + layout.B / 2 + 1.3 * line * size, {
      color: '#fff59d',
      // No wider than the board: beside it are the rules.
      size: Math.min(size, (2 * layout.B) / found.words.length),
      life: SAID_S,
      instead: true,
    });
    // The crown of a hint can be the last one, so a hint can win the board too.
    check();
  }

  function restart(): void {
    begin(round.P);
    Kit.sfx.pick();
  }

  function moveTo(at: number): void {
    round.cursor.at = at;
    // On a button the last cell is kept, so that `moved` can find the way back to its row or
    // column.
    if (at < round.P.N ** 2) round.cursor.cell = at;
  }

  const ACTS: Record<ButtonId, () => void> = { undo, hint, restart };

  return {
    round: round as Readonly<Round>,
    /** Whether a press leads on to the next puzzle. */
    isReady: () => round.won && now() - round.wonT >= DEAF_S,
    resize(): void {
      round.layout = layOut(Kit.W, Kit.H, round.P.N);
    },
    /** Empty, crossed out, a crown, and empty again. */
    cycle(cell: number): void {
      const mark = (round.marks[cell]! + 1) % (CROWN + 1);
      // `check` replaces the set of conflicts, so the count from before has to be taken here for
      // the comparison at the end.
      const conflicts = round.conflicts.size;
      put([cell], mark);
      if (mark === EMPTY) Kit.sfx.move();
      else if (mark === CROSS) Kit.tone(420, { type: 'triangle', dur: 0.06, vol: 0.12 });
      else {
        const { x, y } = middleOf(round.layout, cell);
        Kit.tone(784, { type: 'triangle', dur: 0.14, vol: 0.16 });
        Kit.tone(1175, { dur: 0.22, vol: 0.08, at: 0.05 });
        glintBurst(round.layout, x, y, 10, 0.5);
        ring(x, y, '#ffd23f', 0.8 * round.layout.cs);
      }
      check();
      if (mark === CROWN && round.conflicts.has(cell) && round.conflicts.size > conflicts) Kit.sfx.nope();
    },
    press: (index: number): void => ACTS[BUTTONS[index]!.id](),
    undo,
    restart,
    moveTo,
    move(key: string): void {
      // At an edge, or for a key that leads nowhere, the place comes back unchanged and there is
      // no sound.
      const at = moved(round.layout, round.cursor, key);
      if (at === round.cursor.at) return;
      moveTo(at);
      Kit.sfx.move();
    },
    next(): void {
      round.level += 1;
      Kit.store.set(`${ID}.level`, round.level);
      // Comes before `begin`, which saves: otherwise the old time and hints would be stored with
      // the new puzzle.
      Object.assign(round, { time: 0, hints: 0, bannerT: now() + 0.15 });
      begin(makePuzzle(sizeFor(round.level)));
      Kit.sfx.pick();
    },
    update(dt: number): void {
      if (round.won) return;
      const before = Math.floor(round.time);
      round.time += dt;
      const second = Math.floor(round.time);
      // Saves once when the clock enters a fifth second: a step from 14.98 to 15.01 saves, the
      // next one to 15.03 doesn't. A long step that jumps over 15 altogether waits for 20.
      if (second !== before && second % SAVE_S === 0) save();
    },
  };
}

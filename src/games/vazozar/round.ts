// A level in play: the moves, what is taken back, where the highlight is, and when the panel at the end comes up.

import type { Random } from '../base/chance.ts';
import { wallNow } from '../base/clock.ts';
import { secondPress } from '../shared/screens/secondpress.ts';
import { type Focus, movedOn } from './cursor.ts';
import { homeOf, type Layout } from './layout.ts';
import { generate } from './levels.ts';
import { drive, isFree, isStuck, isWon, type Level, occupancy, replay, startState, wayOut } from './rules.ts';
import { ID, readGame, readLevel, saveGame, saveLevel } from './saved.ts';
import { openShow } from './show.ts';

/** Seconds until the panel at the end takes keys. */
export const READY_S = 0.8;

/** `relayout` is called when the car park has another size. */
export function openRound(random: Random, layout: () => Layout, relayout: () => void) {
  let number = readLevel();
  const game = readGame(number);
  let lv: Level = game?.lv ?? generate(number, random);
  let moves = game?.moves ?? [];
  let undos = game?.undos ?? 0;
  // Saved moves are not in here yet; `begin` replays them through `rebuild`.
  let state = startState(lv);
  let focus: Focus = 'undo';
  /** The button on the panel of a stuck level. */
  let choice: 'undo' | 'restart' = 'undo';
  /** When the panel came up, on the wall's clock. */
  let endedAt: number | undefined;
  /** Since the level came up. */
  let seconds = 0;
  const show = openShow(layout, wallNow);

  // Only the level and its moves are kept, since the state follows from them.
  const save = () => saveGame(number, { lv, moves, undos });
  const isReady = () => endedAt !== undefined && wallNow() - endedAt > READY_S;
  const result = () => (isWon(lv, state) ? 'won' : isStuck(lv, state) ? 'stuck' : undefined);

  function rebuild(): void {
    // `drive` changes a state in place and has no reverse, so taking a move back means playing the
    // shorter list again from the start.
    state = replay(lv, moves) ?? startState(lv);
    // Without this the end of the round would not be noticed a second time after an undo.
    endedAt = undefined;
    show.snap(lv, state);
  }

  const parked = () => [...lv.vs.keys()].filter((v) => state.inLot[v]);

  function pickFocus(): void {
    const all = parked();
    // The first vehicle that can leave, else the first one parked, else the undo button.
    focus = all.find((v) => isFree(lv, state, v)) ?? all[0] ?? 'undo';
  }

  const again = secondPress(restart);

  function restart(): void {
    again.forget();
    // Starting again counts as one undo however many moves it drops, and as none when there were
    // no moves.
    if (moves.length) undos += 1;
    moves = [];
    rebuild();
    save();
    pickFocus();
    Kit.sfx.pick();
  }

  function undo(): void {
    if (!moves.length) {
      Kit.sfx.nope();
      return;
    }
    moves = moves.slice(0, -1);
    undos += 1;
    rebuild();
    save();
    Kit.sfx.move();
    // A highlight on a parked vehicle stays there; one on a button goes back to a vehicle.
    if (typeof focus !== 'number' || !state.inLot[focus]) pickFocus();
  }

  function go(v: number): void {
    // The rules still have a bumping vehicle in the car park, so the figure is asked too: it must
    // be back in its place before it can try again.
    if (result() || !state.inLot[v] || show.figures[v]?.state !== 'lot') return;
    const way = wayOut(lv, occupancy(lv, state.inLot), v);
    if (!way.clear) {
      show.bump(v, way);
      return;
    }
    moves = [...moves, v];
    // The rules finish the whole move here and change `state`; the show plays the events
    // afterwards. So `result` below already knows the outcome.
    show.drive(v, drive(lv, state, v));
    if (result() === 'won') {
      Kit.record(ID, number);
      // Saved at once and not when the panel comes up, so that leaving during the last drive
      // doesn't lose the win.
      saveLevel(number + 1);
    }
    save();
    const from = homeOf(layout(), lv.vs[v]!);
    let least = Number.POSITIVE_INFINITY;
    focus = 'undo';
    // The highlight goes to the nearest vehicle still parked, and the earlier one wins a tie: with
    // distances 80, 50 and 50 it is the second. With none left it stays on undo.
    for (const other of parked()) {
      const { x, y } = homeOf(layout(), lv.vs[other]!);
      const far = Math.hypot(x - from.x, y - from.y);
      if (far >= least) continue;
      least = far;
      focus = other;
    }
  }

  function press(item: Focus, repeat = false): void {
    if (item === 'undo') undo();
    else if (typeof item === 'number') {
      // A key that is held down would empty the car park: the highlight jumps to the next vehicle.
      if (!repeat) go(item);
    } else if (moves.length) again.press(repeat);
    else if (!repeat) restart();
  }

  function moveFocus(way: string): void {
    const to = movedOn(layout(), lv, parked(), focus, way);
    if (to === focus) return;
    focus = to;
    again.forget();
    Kit.sfx.move();
  }

  // Getters, because these variables are reassigned during play; plain properties would keep their
  // first values.
  return {
    show,
    get number() {
      return number;
    },
    get lv() {
      return lv;
    },
    get state() {
      return state;
    },
    get moves(): readonly number[] {
      return moves;
    },
    get undos() {
      return undos;
    },
    get focus() {
      return focus;
    },
    get choice() {
      return choice;
    },
    get seconds() {
      return seconds;
    },
    get endedAt() {
      return endedAt;
    },
    isAsking: again.isAsking,
    result,
    isReady,
    // No undo gives 3 stars, one or two give 2, and more give 1.
    stars: (): number => (undos === 0 ? 3 : undos <= 2 ? 2 : 1),
    press,
    moveFocus,
    undo,
    restart,
    tap(item: Focus): void {
      // Set before the press, as `go` moves the highlight on when the vehicle drives. On a blocked
      // vehicle it stays.
      focus = item;
      press(item);
    },
    choose(to: 'undo' | 'restart'): void {
      choice = to;
      Kit.sfx.move();
    },
    next(): void {
      again.forget();
      // The win has already stored this number; the sum is only the fallback.
      number = readLevel(number + 1);
      lv = generate(number, random);
      // Before `relayout`, which snaps the figures: the old state doesn't fit the vehicles of the
      // new level.
      [moves, undos, seconds, state] = [[], 0, 0, startState(lv)];
      relayout();
      rebuild();
      pickFocus();
      save();
      Kit.sfx.pick();
    },
    /** The pictures at the places that the rules and the layout have for them. */
    snap: (): void => show.snap(lv, state),
    begin(): void {
      rebuild();
      pickFocus();
      save();
      if (number > 1) Kit.record(ID, number - 1);
    },
    update(dt: number): void {
      seconds += dt;
      show.update(dt);
      const how = result();
      // The rules know the result while vehicles still drive and people walk, so the end waits for
      // the show, and `endedAt` lets it through once.
      if (!how || endedAt !== undefined || show.isBusy()) return;
      endedAt = wallNow();
      if (how === 'won') {
        Kit.sfx.win();
        Kit.confetti(150);
      } else {
        Kit.sfx.over();
        choice = 'undo';
      }
    },
  };
}

export type Round = ReturnType<typeof openRound>;

// The life of a game: its start, moves, hints, undo, the finish by itself, the win, and the clock.
import { prettyDay } from '../base/days.ts';
import { sendRecord } from '../shared/page/kept.ts';
import { openTimers } from '../shared/page/timers.ts';
import { type DrawMode, type Game, newState, type Pile, pile, STOCK, WIN } from './deals.ts';
import {
  bestPlace,
  canAuto,
  drawCards,
  findMoves,
  isComplete,
  isStuck,
  type Move,
  moveRun,
  openFinish,
  timeBonus,
} from './rules.ts';
import type { Saved } from './saved.ts';
import type { Blip } from './sounds.ts';

/**
 * Each entry is a whole game as text, so the list is bounded; beyond 300 the oldest is dropped.
 */
const MOST_UNDOS = 300;
const STEP_MS = 95;
const TURNED_AFTER_MS = 120;
const CELEBRATION_AFTER_MS = 350;
const HINT_MS = 1800;
/**
 * Moves save at once. Between them a closed page loses at most four seconds of the clock.
 */
const SAVE_EVERY_S = 5;

/** Cards that the remote has picked up: this one and all that lie on it. */
export interface Held {
  from: Pile;
  index: number;
}

/**
 * The first two are noted on the game, so that a restart can pass them on. Without `draw` the
 * preference decides.
 */
export interface StartOptions {
  daily?: string;
  win?: number;
  draw?: DrawMode;
}

/** What a match shows. */
export interface View {
  /** Lays the table anew; at once when nothing is to move. */
  render(instant?: boolean): void;
  /** Another game: new cards, dealt one by one, or in place when it goes on. */
  open(dealt: boolean): void;
  toast(text: string): void;
  blip(kind: Blip): void;
  landed(to: Pile, gain: number): void;
  shake(from: Pile, index: number): void;
  /** Marks cards with all that lie on them, and the places where they could go. */
  mark(held: readonly Held[], places: readonly Pile[]): void;
  clearMarks(): void;
  /** A day was won. */
  dayWon(): void;
  celebrate(): void;
}

/**
 * Read `game` anew each time instead of keeping it: a new deal and an undo both put another object
 * in its place, while moves change the present one.
 */
export interface Match {
  readonly game: Game;
  readonly held: Held | undefined;
  readonly autoing: boolean;
  readonly canUndo: boolean;
  /** Won, or finishing by itself: then the table takes nothing. */
  readonly isLocked: boolean;
  /** Goes on with the game that was left, or begins a new one. */
  open(): void;
  startGame(seed: number, again?: boolean, options?: StartOptions): void;
  newDeal(): void;
  restart(): void;
  moveCards(from: Pile, index: number, to: Pile): boolean;
  draw(): void;
  smartMove(from: Pile, index: number): boolean;
  pickUp(held?: Held): void;
  hint(): void;
  doUndo(): void;
  autoFinish(): void;
  /** A second has gone by. */
  tick(): void;
}

/**
 * Holds one game and its passing state in this closure. A change of the table goes through
 * `changed`, which notes the undo state and drops hints and held cards, and then through `settle`,
 * which shows, saves and looks for a win. Another game comes in through `begin` alone.
 */
export function openMatch(saved: Saved, view: View): Match {
  const { prefs, stats, days } = saved;
  // Stands in until `open` is called. It isn't started, so the first real deal counts no loss for
  // it.
  let game = newState(0, prefs.draw);
  /** Earlier states as JSON, the newest last. */
  let undos: string[] = [];
  let held: Held | undefined;
  let hintIdx = 0;
  let autoing = false;
  // Two sets of timers, because each move clears the marks but must not cancel the next step of
  // the finish or the celebration.
  const timers = openTimers();
  const marks = openTimers();

  const report = () => sendRecord('solitaireplus', stats.won);
  const save = () => saved.saveGame(game);

  function clearMarks(): void {
    // Without this an old timer would cut a new hint short: asked at 0 and again at 1000 ms, the
    // second would vanish after 800 ms instead of 1800.
    marks.drop();
    view.clearMarks();
  }

  function letGo(): void {
    held = undefined;
    hintIdx = 0;
    clearMarks();
  }

  /** After a change of the table: `before` is what undo brings back. */
  function changed(before: string): void {
    undos.push(before);
    if (undos.length > MOST_UNDOS) undos.shift();
    letGo();
  }

  function settle(): void {
    view.render();
    save();
    checkWin();
  }

  function moveCards(from: Pile, index: number, to: Pile): boolean {
    // Taken beforehand and as text, since the move changes the game in place. It is only kept when
    // the rules allow the move.
    const before = JSON.stringify(game);
    const moved = moveRun(game, { from, index, to });
    if (!moved) return false;
    changed(before);
    view.blip('place');
    if (moved.turned) timers.after(TURNED_AFTER_MS, () => view.blip('flip'));
    settle();
    view.landed(to, moved.gain);
    return true;
  }

  function draw(): void {
    const before = JSON.stringify(game);
    const done = drawCards(game);
    if (!done) return;
    changed(before);
    view.blip(done === 'drawn' ? 'draw' : 'flip');
    settle();
  }

  function smartMove(from: Pile, index: number): boolean {
    const to = bestPlace(game, from, index);
    if (to && moveCards(from, index, to)) return true;
    view.shake(from, index);
    view.blip('bad');
    return false;
  }

  // Runs after every move and draw; the `won` flag lets the bookkeeping happen a single time.
  function checkWin(): void {
    if (game.won || !isComplete(game)) return;
    game.won = game.counted = true;
    autoing = false;
    game.bonus = timeBonus(game.time);
    game.final = game.score + game.bonus;
    stats.played += 1;
    stats.won += 1;
    stats.best = Math.max(stats.best, game.final);
    // Zero means no win yet. Taken as a time it would stay the minimum for ever, so the first win
    // puts its own time in its place.
    stats.fastest = Math.min(stats.fastest || game.time, game.time);
    // A day that is won again keeps its first record and gives no second trophy.
    if (game.daily && !days.done(game.daily)) {
      game.trophy = days.mark(game.daily, { time: game.time, score: game.final });
      view.dayWon();
    }
    saved.saveStats();
    save();
    // The buttons know of the win.
    view.render();
    view.blip('win');
    report();
    timers.after(CELEBRATION_AFTER_MS, view.celebrate);
  }

  function begin(next: Game, dealt: boolean): void {
    // Must come first: a waiting step of the finish or a celebration belongs to the old game and
    // would otherwise reach the new one.
    timers.drop();
    letGo();
    [game, undos, autoing] = [next, [], false];
    view.open(dealt);
  }

  function startGame(seed: number, again = false, { daily, win, draw }: StartOptions = {}): void {
    // A game that was begun and left counts as played but not won. An untouched deal costs
    // nothing, and a won one has been counted by `checkWin`.
    if (game.started && !game.won && !game.counted) {
      stats.played += 1;
      saved.saveStats();
    }
    const next = newState(seed, draw ?? prefs.draw);
    if (daily !== undefined) next.daily = daily;
    if (win !== undefined) next.win = win;
    begin(next, true);
    save();
    if (again) view.toast('Same deal, try again');
    else if (daily) view.toast(`Daily challenge · ${prettyDay(daily)}`);
    else if (win !== undefined) view.toast(`Winning deal #${win + 1} · Draw ${next.draw}`);
    else view.toast(`New game · Draw ${next.draw}`);
  }

  function newDeal(): void {
    if (prefs.winnable) {
      const win = saved.nextWinning(prefs.draw);
      startGame(WIN[prefs.draw][win] as number, false, { win });
    } else startGame(Date.now() % 2147483647);
  }

  function showHint(): void {
    const moves: (Move | 'draw')[] = findMoves(game);
    if (game.stock.length || game.waste.length) moves.push('draw');
    // Goes round by the remainder: with three moves and the draw, the fifth press has index 4 and
    // shows the first again. Without any moves the remainder is NaN, which finds nothing.
    const move = moves[hintIdx % moves.length];
    hintIdx += 1;
    if (!move) return;
    if (move === 'draw') {
      const top = game.stock.length - 1;
      view.mark(top < 0 ? [] : [{ from: STOCK, index: top }], top < 0 ? [STOCK] : []);
      view.toast(top < 0 ? 'Turn the pile over' : 'Draw a card from the pile');
      return;
    }
    const top = pile(game, move.to).length - 1;
    // Marks the card that the run would go on, or the bare place when the pile is empty.
    view.mark(top < 0 ? [move] : [move, { from: move.to, index: top }], top < 0 ? [move.to] : []);
  }

  function step(next: () => boolean): void {
    // The win ends it, too.
    if (!autoing) return;
    // After the winning move this still sets one more timer, whose call ends at the check above
    // because the win has cleared `autoing`.
    if (next()) timers.after(STEP_MS, () => step(next));
    else {
      autoing = false;
      view.render();
    }
  }

  return {
    get game() {
      return game;
    },
    get held() {
      return held;
    },
    get autoing() {
      return autoing;
    },
    get canUndo() {
      return undos.length > 0 && !game.won;
    },
    get isLocked() {
      return game.won || autoing;
    },
    open() {
      const left = saved.readGame();
      if (left) begin(left, false);
      else newDeal();
      report();
    },
    startGame,
    newDeal,
    restart() {
      // Read before `startGame` replaces the game. The draw mode comes from the game too, so a
      // setting changed meanwhile doesn't alter the deal.
      const { seed, daily, win, draw } = game;
      startGame(seed, true, { daily, win, draw });
    },
    moveCards,
    draw,
    smartMove,
    pickUp(next) {
      held = next;
      if (!next) clearMarks();
      view.render();
    },
    hint() {
      clearMarks();
      if (isStuck(game)) {
        view.toast('No moves left. Try Undo or start a new game.');
        view.blip('bad');
        return;
      }
      showHint();
      marks.after(HINT_MS, view.clearMarks);
    },
    doUndo() {
      // The state is popped only when it may be used, so a refused undo loses nothing.
      const before = game.won || autoing ? undefined : undos.pop();
      if (!before) return;
      // Score and moves go back, the time doesn't: undone after 90 seconds, a move made at 60
      // leaves the clock at 90.
      game = { ...(JSON.parse(before) as Game), time: game.time };
      letGo();
      view.blip('flip');
      view.render();
      save();
    },
    autoFinish() {
      if (autoing || !canAuto(game)) return;
      // Set before the first step, which would stop at once without it. It also bars undo, which
      // would replace the game that `openFinish` was given.
      autoing = true;
      const next = openFinish(game, {
        move: ({ from, index, to }) => moveCards(from, index, to),
        draw,
      });
      step(next);
    },
    tick() {
      if (!game.started || game.won) return;
      game.time += 1;
      if (game.time % SAVE_EVERY_S === 0) save();
    },
  };
}

/** Minutes and seconds. */
export const fmt = (seconds: number): string =>
  `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;

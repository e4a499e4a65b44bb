// The level on the screen: the highlight, the tile picked, pairs that fly together, hints, and the way to the next level.

import type { Random } from '../base/chance.ts';
import { after, forget, now } from '../base/clock.ts';
import type { Point } from '../kit/input.ts';
import { BUTTON, bestOf, movedOn, nearestTile } from '../shared/layers/cursor.ts';
import { type Liveliness, liveliness, stepLiveliness } from '../shared/layers/heapview.ts';
import { cheer, sounds, sparkle } from '../shared/layers/sounds.ts';
import { cornerOf, type Layout } from './layout.ts';
import {
  isCleared,
  openTable,
  type Pair,
  reshuffle,
  restart,
  starsFor,
  type Table,
  takePair,
  undo,
} from './rules.ts';
import { forgetGame, ID, readGame, readLevel, saveGame, saveLevel } from './saved.ts';
import { hintFor } from './solver.ts';

/**
 * The order counts: a button's number is `BUTTON` plus its place here, and the layout's rectangles
 * are matched to it by the same place.
 */
export const BUTTONS = [
  { id: 'hint', label: 'Hint', sign: '💡' },
  { id: 'shuffle', label: 'Shuffle', sign: '🔀' },
  { id: 'undo', label: 'Undo', sign: '↶' },
  { id: 'restart', label: 'Restart', sign: '⟳' },
] as const;
export type ButtonId = (typeof BUTTONS)[number]['id'];

/** Seconds. */
export const [FLIGHT_S, HINT_S] = [0.42, 4];
/**
 * `PANEL_S` runs from the win and `GO_ON_S` from the panel, so the next level can start 1.4 s
 * after the last pair.
 */
const [TURN_S, STREAK_S, STUCK_S, PANEL_S, GO_ON_S] = [0.5, 4, 0.6, 0.5, 0.9];
const PRAISE = ['Nice!', 'Great!', 'Wonderful!', 'Superb!'] as const;
const [SAND, JADE] = ['#ffd9a0', '#9ff0c8'] as const;

/** Two tiles on their way to meet over the table. */
export interface Flight {
  face: number;
  pair: Pair;
  age: number;
}

/**
 * The state that the round's functions change and the board draws. Callers hold on to this one
 * object, so it is changed in place, while `table` and `live` are replaced with each new level.
 */
export interface Round {
  table: Table;
  /** A tile, or `BUTTON` and the place of a button. */
  cursor: number;
  /** −1 when none is picked. */
  selected: number;
  hint?: { pair: Pair; at: number };
  flights: Flight[];
  live: Liveliness;
  /**
   * Pairs taken in a row, each less than `STREAK_S` after the one before.
   */
  streak: number;
  /**
   * Starts at minus infinity, so that the first pair begins a streak of 1.
   */
  takenAt: number;
  begunAt: number;
  /** `at` is when its panel comes up. */
  won?: { level: number; stars: number; at: number };
}

/** `laidOut` is called when a new level lies on the table. */
export function openRound(random: Random, layout: () => Layout, laidOut: () => void) {
  const level = readLevel();
  const left = readGame(level);
  const round: Round = {
    table: openTable(level, random, left),
    cursor: BUTTON,
    selected: -1,
    flights: [],
    live: liveliness(),
    streak: 0,
    takenAt: Number.NEGATIVE_INFINITY,
    begunAt: now(),
  };
  function free(): number[] {
    return round.table.free.flatMap((isFree, tile) => (isFree ? [tile] : []));
  }
  const placeOf = (tile: number) => round.table.setup.heap.places[tile]!;
  const corner = (tile: number) => cornerOf(layout(), placeOf(tile));
  function middle(tile: number): Point {
    const { x, y } = corner(tile);
    const { tw, th } = layout();
    return { x: x + tw / 2, y: y + th / 2 };
  }

  /** In the middle of the left side, and rather high up. */
  function firstFree(): number {
    const { places } = round.table.setup.heap;
    const [xs, ys] = [places.map(({ x }) => x), places.map(({ y }) => y)];
    const [cx, cy] = [Math.min(...xs), (Math.min(...ys) + Math.max(...ys)) / 2];
    // The lowest score wins. Places count in half tiles and a layer is worth three of them: a tile
    // at the middle height with x 2 more than the leftmost, on layer 1, scores −1 and beats the
    // leftmost on layer 0 with 0.
    return bestOf(free(), (tile) => {
      const { x, y, z } = placeOf(tile);
      return Math.abs(x - cx) + 1.5 * Math.abs(y - cy) - 3 * z;
    });
  }

  // Moves the highlight only when its tile is gone or no longer free; on a button it stays.
  function keepCursor(near: Point): void {
    const { cursor, table } = round;
    if (cursor < BUTTON && !table.free[cursor]) round.cursor = nearestTile(free(), middle, near);
  }

  function letGo(): void {
    round.selected = -1;
    delete round.hint;
  }

  // Expects the new or restarted table to be in `round.table` already, since the highlight and the
  // saved game are taken from it.
  function begin(): void {
    forget();
    letGo();
    delete round.won;
    delete round.live.turning;
    round.flights = [];
    round.streak = 0;
    round.begunAt = now();
    round.cursor = firstFree();
    saveGame(round.table);
    Kit.sfx.pick();
  }

  const say = (words: string, y: number, color: string = SAND) =>
    Kit.float(words, Kit.W / 2, y, { color, size: Math.round(Math.max(28, 0.034 * Kit.H)), life: 1.6 });
  const sayBelow = (words: string, color?: string) => say(words, layout().buttons[0]!.y - 30, color);

  // Stores the next level and drops the saved game, so that a reload after the win deals the next
  // table.
  function win(): void {
    const { level, helps } = round.table;
    round.won = { level, stars: starsFor(helps), at: now() + PANEL_S };
    saveLevel(level + 1);
    forgetGame();
    Kit.record(ID, level);
    cheer(0.45);
  }

  // Takes two different free tiles with the same face; `pick` sees to that. The streak is counted
  // here but praised in `land`, when the tiles meet.
  function take(pair: Pair): void {
    const { table, cursor } = round;
    const near = middle(cursor < BUTTON ? cursor : pair[0]);
    round.flights.push({ face: table.faces[pair[0]]!, pair, age: 0 });
    round.selected = -1;
    takePair(table, pair);
    Kit.tone(784, { type: 'triangle', dur: 0.12, vol: 0.16 });
    Kit.tone(1046, { type: 'triangle', dur: 0.18, vol: 0.14, at: 0.07 });
    // Pairs taken at 0, 3 and 8 seconds give streaks of 1, 2 and 1.
    round.streak = now() - round.takenAt < STREAK_S ? round.streak + 1 : 1;
    round.takenAt = now();
    // `win` has just dropped the saved game; saving here as well would bring the empty table back.
    if (isCleared(table)) win();
    else saveGame(table);
    keepCursor(near);
    if (!table.isStuck) return;
    after(STUCK_S, () => {
      // Looked up again after the wait, because an undo or a shuffle may have opened the table
      // meanwhile.
      if (!table.isStuck || round.won) return;
      round.cursor = BUTTON + BUTTONS.findIndex(({ id }) => id === 'shuffle');
      Kit.sfx.nope();
    });
  }

  // A tile picked twice is dropped, a twin completes the pair, and one with another face becomes
  // the new pick.
  function pick(tile: number): void {
    const { table, selected, live } = round;
    if (round.won || live.turning || !table.alive[tile]) return;
    if (!table.free[tile]) {
      live.refused = { tile, at: now() };
      Kit.sfx.nope();
      say('That tile is held down', layout().oy - 0.1 * layout().th);
      return;
    }
    delete round.hint;
    // The tile picked earlier is still free here: taking pairs only opens tiles, and undo, shuffle
    // and restart let go of it.
    if (selected >= 0 && selected !== tile && table.faces[selected] === table.faces[tile]) {
      take([selected, tile]);
      return;
    }
    round.selected = selected === tile ? -1 : tile;
    if (selected === tile) Kit.sfx.move();
    else Kit.sfx.pick();
  }

  const buttons: Readonly<Record<ButtonId, () => void>> = {
    hint() {
      const { table } = round;
      const pair = hintFor(table);
      if (!pair) {
        Kit.sfx.nope();
        sayBelow('No pairs left: try Shuffle');
        return;
      }
      // Counted only when there is a pair to show, as it costs stars. Shuffles are counted in
      // `reshuffle`.
      table.helps += 1;
      round.selected = -1;
      round.hint = { pair, at: now() };
      round.cursor = pair[0];
      sounds.hint();
    },
    shuffle() {
      const { table, live } = round;
      // The faces before the shuffle, from which the tiles turn to their new ones.
      const before = [...table.faces];
      const done = reshuffle(table, random);
      if (!done) {
        Kit.sfx.nope();
        sayBelow('These tiles are stuck: press Restart');
        return;
      }
      if (done === 'steppedBack') sayBelow('Stepped back a little and shuffled', JADE);
      live.turning = { from: before, t: 0 };
      letGo();
      sounds.shuffle();
      saveGame(table);
    },
    undo() {
      // Tiles that come back can cover the highlighted one, so its middle is kept to find a free
      // tile near it. Helps stay counted, since the history holds only faces and flags.
      const { table, cursor } = round;
      const near = cursor < BUTTON ? middle(cursor) : { x: Kit.W / 2, y: Kit.H / 2 };
      if (!undo(table)) {
        Kit.sfx.nope();
        return;
      }
      letGo();
      // Tiles still in flight are back on the table, so they must not land.
      round.flights = [];
      keepCursor(near);
      saveGame(table);
      Kit.sfx.move();
    },
    restart() {
      restart(round.table);
      begin();
    },
  };

  /** Between the corners of both faces, and above the higher one. */
  function meeting([a, b]: Pair): Point {
    const [one, other] = [corner(a), corner(b)];
    return { x: (one.x + other.x) / 2, y: Math.min(one.y, other.y) - 0.35 * layout().th };
  }

  // Works out the meeting point from the layout of the moment, so it holds after a resize in
  // mid-flight.
  function land({ pair }: Flight): void {
    const { tw, th } = layout();
    const to = meeting(pair);
    const [x, y] = [to.x + tw / 2, to.y + th / 2];
    Kit.light(x, y, '#fff3d0', { w: 3.4 * tw, life: 0.45 });
    sparkle(x, y, 14);
    Kit.burst(x, y, '#3ddc97', 10, 0.8);
    Kit.sfx.clear(1, Math.min(round.streak, 3));
    Kit.shake(2.5, 0.15);
    // A streak of 1 looks up −1 and finds no word, 2 gives the first, and 5 or more the last.
    const word = PRAISE[Math.min(round.streak, 5) - 2];
    if (!word || round.won) return;
    Kit.float(word, x, y, { color: JADE, size: Math.max(34, 0.5 * tw), life: 1.2, big: true });
  }

  // Saves a fresh deal at once, so that a reload finds the same table.
  if (!left) saveGame(round.table);
  // This runs before the first layout exists. `firstFree` manages with the places on the grid and
  // must not call `layout()`.
  round.cursor = firstFree();
  // The level in play is not cleared yet, so the record is the one before it.
  if (level > 1) Kit.record(ID, level - 1);

  return {
    round,
    pick,
    corner,
    meeting,
    press(id: ButtonId): void {
      // Holds every button back while tiles turn or after a win, so the handlers need not check.
      if (!round.won && !round.live.turning) buttons[id]();
    },
    move(key: string): void {
      const ground = { free: free(), middleOf: middle, buttons: layout().buttons };
      const to = movedOn(ground, round.cursor, key);
      if (to === round.cursor) return;
      round.cursor = to;
      Kit.sfx.move();
    },
    /** To the next level, once the panel has been seen. */
    goOn(): void {
      if (!round.won || now() <= round.won.at + GO_ON_S) return;
      // The table comes first: `laidOut` measures its places and `begin` reads its free tiles.
      round.table = openTable(round.won.level + 1, random);
      round.live = liveliness();
      laidOut();
      begin();
    },
    update(dt: number): void {
      const { live, table, hint } = round;
      stepLiveliness(live, dt, table.free, TURN_S);
      if (hint && now() - hint.at > HINT_S) delete round.hint;
      for (const flight of round.flights) flight.age += dt;
      // Landed flights leave the list before `land` runs, so each one lands once.
      const landed = round.flights.filter(({ age }) => age >= FLIGHT_S);
      round.flights = round.flights.filter(({ age }) => age < FLIGHT_S);
      landed.forEach(land);
    },
  };
}

export type RoundPlay = ReturnType<typeof openRound>;

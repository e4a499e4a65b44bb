// The level on the screen: the highlight, picks, the boosts, and what follows a win or a loss.

import type { Random } from '../base/chance.ts';
import { after, forget, now } from '../base/clock.ts';
import type { Point } from '../kit/input.ts';
import { BUTTON, bestOf, movedOn, nearestTile } from '../shared/layers/cursor.ts';
import { type Liveliness, liveliness, stepLiveliness } from '../shared/layers/heapview.ts';
import { cheer, sounds } from '../shared/layers/sounds.ts';
import { bestMove } from './hint.ts';
import { cornerOf, type Layout } from './layout.ts';
import {
  type BoostId,
  begin,
  deal,
  freeTiles,
  type Game,
  isFree,
  isLost,
  isWon,
  rescue,
  reshuffle,
  starsFor,
  take,
  undo,
} from './rules.ts';
import { forgetGame, ID, readGame, readLevel, saveGame, saveLevel } from './saved.ts';
import { openTrayView } from './trayview.ts';

/**
 * Holds one `round` object for the whole session and changes it in place, so that those who keep a
 * reference see each new level. A pick or boost first passes the checks for a finished level and
 * for turning tiles, then changes the game, then the tray view and the sounds, and is saved last.
 * A win or loss is set at once, which blocks further picks, while its panel comes later and takes
 * input only after a short wait. `start` is the one way into a new or repeated level.
 */
export const BUTTONS = [
  { id: 'undo', label: 'Undo', sign: '↶' },
  { id: 'shuffle', label: 'Shuffle', sign: '🔀' },
  { id: 'hint', label: 'Hint', sign: '💡' },
] as const;

/** Seconds. */
const [TURN_S, HINT_S] = [0.4, 5];
const [WON_S, LOST_S] = [0.9, 0.7];
/** How long a panel is seen before it takes a key. */
const [WON_WAIT_S, LOST_WAIT_S] = [0.4, 0.3];

/** On the panel of a lost level. */
export const [RESCUE, AGAIN] = [0, 1];

export interface Round {
  game: Game;
  /** A tile, or `BUTTON` and the place of a button. */
  cursor: number;
  hint?: { tile: number; at: number };
  live: Liveliness;
  begunAt: number;
  /** `at` is when its panel comes up. */
  won?: { level: number; stars: number; at: number };
  lost?: { choice: number; at: number };
}

/** `laidOut` is called when a new heap lies on the cloth. */
export function openRound(random: Random, layout: () => Layout, laidOut: () => void) {
  const level = readLevel();
  const left = readGame(level);
  const round: Round = {
    game: left ?? deal(level, random),
    cursor: BUTTON,
    live: liveliness(),
    begunAt: now(),
  };
  const tray = openTrayView(layout);

  const placeOf = (tile: number) => round.game.heap.places[tile]!;
  const corner = (tile: number): Point => cornerOf(layout(), placeOf(tile));
  const free = () => freeTiles(round.game.heap, round.game.alive);

  /** In the middle, high up in the heap and on the screen. */
  function firstFree(): number {
    const xs = round.game.heap.places.map(({ x }) => x);
    const middle = (Math.min(...xs) + Math.max(...xs)) / 2;
    return bestOf(free(), (tile) => {
      // In half tiles: one layer up weighs as much as lying two half tiles, a whole tile, nearer
      // the middle.
      const { x, y, z } = placeOf(tile);
      return Math.abs(x - middle) + 0.8 * y - 2 * z;
    });
  }

  function keepCursor(near: number): void {
    const { cursor, game } = round;
    // Buttons and tiles that are still free keep the highlight; otherwise it goes to the free tile
    // nearest to `near`, which may itself be gone from the heap, as its place stays known.
    if (cursor >= BUTTON || isFree(game.heap, cursor, game.alive)) return;
    round.cursor = nearestTile(free(), corner, corner(near));
  }

  function start(game: Game): void {
    forget();
    tray.settle();
    round.game = game;
    round.live = liveliness();
    round.begunAt = now();
    // `isOver` and the drawing go by whether these fields are there, so they must go before the
    // new level is played.
    delete round.hint;
    delete round.won;
    delete round.lost;
    round.cursor = firstFree();
    saveGame(game);
    Kit.sfx.pick();
  }
  const retry = () => start(begin(round.game));

  // With -1 no tile is marked, as when a button is refused.
  function refuse(tile = -1): void {
    round.live.refused = { tile, at: now() };
    Kit.sfx.nope();
  }

  function win(): void {
    const { game } = round;
    round.won = { level: game.level, stars: starsFor(game), at: now() + WON_S };
    // Stored before the panel is up, so whoever leaves during it comes back to the next level and
    // not to an empty heap.
    saveLevel(game.level + 1);
    forgetGame();
    Kit.record(ID, game.level);
    cheer(0.7);
  }

  function lose(): void {
    // Rescue is offered first, unless this level has already used it.
    round.lost = { choice: round.game.isRescued ? AGAIN : RESCUE, at: now() + LOST_S };
    // The sound comes 0.45 s after the last pick, before the panel at 0.7 s.
    after(0.45, () => {
      Kit.sfx.over();
      Kit.shake(6, 0.3);
    });
  }

  /** After a step back. */
  function restored(): void {
    const { game, cursor } = round;
    tray.restore(game.tray, game.icons, corner);
    delete round.hint;
    // A tile put back may cover the highlighted one again.
    if (cursor < BUTTON) keepCursor(cursor);
  }

  // Each tells whether it did anything; `press` charges for it only then.
  const boosts: Readonly<Record<BoostId, () => boolean>> = {
    undo() {
      if (!undo(round.game)) return false;
      restored();
      Kit.sfx.move();
      Kit.tone(660, { type: 'triangle', dur: 0.1, vol: 0.12, slide: 0.7 });
      return true;
    },
    shuffle() {
      const { game, live } = round;
      const from = game.icons;
      reshuffle(game, random);
      // While this is set, `pick` and `press` ignore input.
      live.turning = { from, t: 0 };
      delete round.hint;
      sounds.shuffle();
      return true;
    },
    hint() {
      const tile = bestMove(round.game);
      if (tile === undefined) return false;
      round.hint = { tile, at: now() };
      round.cursor = tile;
      sounds.hint();
      return true;
    },
  };

  // True from the deciding pick on, not only when the panel shows.
  const isOver = () => Boolean(round.won ?? round.lost);

  /** Rescue or Try again. */
  function choose(choice: number): void {
    const { game } = round;
    if (choice === AGAIN) retry();
    else if (game.isRescued) refuse();
    else {
      rescue(game);
      delete round.lost;
      restored();
      saveGame(game);
      Kit.sfx.chime();
    }
  }
  // The panel is due 0.7 s after the last pick and waits another 0.3 s, so keys still pressed in
  // haste choose nothing for a full second.
  const isLostPanelUp = () => round.lost && now() > round.lost.at + LOST_WAIT_S;

  // A fresh deal is stored before the first pick, so that opening the game again finds the same
  // heap.
  if (!left) saveGame(round.game);
  // `firstFree` reads `round`, so the object was first made with a button highlighted.
  round.cursor = firstFree();
  // The stored level is the one to play, so the last one cleared is one lower; at level 1 there is
  // none.
  if (level > 1) Kit.record(ID, level - 1);

  return {
    round,
    tray,
    corner,
    isOver,
    retry,
    pick(tile: number): void {
      const { game, live } = round;
      if (isOver() || live.turning || !game.alive[tile]) return;
      if (!isFree(game.heap, tile, game.alive)) {
        refuse(tile);
        return;
      }
      const { filled, cleared } = take(game, tile);
      delete round.hint;
      tray.take(tile, game.icons[tile]!, corner(tile));
      // After `tray.take`, so that the view already knows the third tile when the set clears.
      if (cleared) tray.clear(cleared.tiles, cleared.at);
      Kit.sfx.pick();
      // The fuller the tray, the higher the tone: 560 Hz at three tiles, 800 at seven.
      Kit.tone(380 + 60 * filled, { dur: 0.08, vol: 0.1, at: 0.05 });
      keepCursor(tile);
      // Returns before `saveGame`, which would otherwise store the finished game again right after
      // `win` dropped it.
      if (isWon(game)) {
        win();
        return;
      }
      if (isLost(game)) lose();
      saveGame(game);
    },
    press(id: BoostId): void {
      const { game, live } = round;
      if (isOver() || live.turning) return;
      if (!game.boosts[id]) {
        refuse();
        const size = Math.round(Math.max(28, 0.034 * Kit.H));
        const words = `No ${id}s left this level`;
        Kit.float(words, Kit.W / 2, layout().tray.y - 30, { color: '#ffd9a0', size, life: 1.6 });
      } else if (boosts[id]()) {
        game.boosts[id] -= 1;
        saveGame(game);
      } else refuse();
    },
    move(key: string): void {
      const { size, buttons } = layout();
      const middleOf = (tile: number) => {
        const { x, y } = corner(tile);
        return { x: x + size / 2, y: y + size / 2 };
      };
      const to = movedOn({ free: free(), middleOf, buttons, ease: 0.2 }, round.cursor, key);
      if (to === round.cursor) return;
      round.cursor = to;
      Kit.sfx.move();
    },
    /** Left and right on the panel of a lost level. */
    turnTo(choice: number): void {
      const { lost, game } = round;
      if (!lost || !isLostPanelUp() || lost.choice === choice) return;
      if (choice === RESCUE && game.isRescued) return;
      lost.choice = choice;
      Kit.sfx.move();
    },
    choose(choice: number): void {
      if (!round.lost || !isLostPanelUp()) return;
      round.lost.choice = choice;
      choose(choice);
    },
    /** To the next level, once the panel has been seen. */
    goOn(): void {
      if (!round.won || now() <= round.won.at + WON_WAIT_S) return;
      // The level is read from `won` before `start` deletes it. `laidOut` follows, because it
      // measures the heap that `start` has just put in place.
      start(deal(round.won.level + 1, random));
      laidOut();
    },
    update(dt: number): void {
      const { game, live, hint } = round;
      const { heap, alive } = game;
      // Worked out anew in each step from the heap, so no pick, undo or rescue has to report which
      // tiles it opened or covered.
      const isOpen = alive.map((_, tile) => isFree(heap, tile, alive));
      stepLiveliness(live, dt, isOpen, TURN_S);
      if (hint && now() - hint.at > HINT_S) delete round.hint;
      tray.update(dt, game.tray, game.icons);
    },
  };
}

export type RoundPlay = ReturnType<typeof openRound>;

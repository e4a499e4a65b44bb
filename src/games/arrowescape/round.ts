// A board in play: arrows fly off or bump, hearts are lost, and the board is won or lost.

import { after, now } from '../base/clock.ts';
import type { Point } from '../kit/input.ts';
import { burst, ring, stepEffects } from './effects.ts';
import { type Cursor, cursorPoint, type Layout, layOut, middleOf, snapCursor } from './layout.ts';
import { generate } from './maker.ts';
import {
  type Arrow,
  blockOf,
  type Cell,
  COLORS,
  DC,
  DR,
  type Game,
  headOf,
  leftOver,
  play,
  send,
} from './rules.ts';
import { ID, keepGame, keepLevel, readGame, readLevel } from './saved.ts';

/**
 * Runs a board from its deal to its win or loss. A press goes through fire, which settles the game
 * and saves it at once, then adds a motion; update plays the motions out frame by frame and sets
 * off what belongs to their moments. So the game's state runs ahead of what the screen shows. The
 * round is one object changed in place, so whoever holds it sees the current board.
 */
interface Motion {
  id: number;
  /** Seconds: how long it has run, and how long it runs. */
  t: number;
  dur: number;
  /** The cells along which the arrow slides, and how far along them its tail is, in cells. */
  route: Cell[];
  /**
   * Only flights move it on; for a bump it stays 0.
   */
  s: number;
}
export interface Flight extends Motion {
  kind: 'fly';
}
/**
 * `hit` turns true on landing and keeps later frames of the same motion from landing again.
 */
export interface Bump extends Motion {
  kind: 'bump';
  /** How far it gets, in cells. */
  peak: number;
  /** The arrow in its way, and the cell where they meet. */
  by: number;
  at: Cell;
  hit: boolean;
}

export interface Round {
  level: number;
  game: Game;
  layout: Layout;
  cursor: Cursor;
  state: 'playing' | 'won' | 'failed';
  anims: (Flight | Bump)[];
  /**
   * The arrow a hint points at, or −1. It is cleared when that arrow is fired, when HINT_S has
   * passed, and when a board begins.
   */
  hintId: number;
  hintT: number;
  /** Arrows that were bumped into, and when. */
  flash: Map<number, number>;
  /** From 1 to 0 after a heart is lost. */
  heartPop: number;
  bannerT: number;
  clearFlashT: number;
  startedAt: number;
}

/** So much of its time a bump takes until it lands. */
export const LANDS = 0.38;
const [FLASH_S, HINT_S] = [0.6, 4] as const;
/**
 * Far enough back that whatever counts seconds from it is over at once: with the clock at 0, 99
 * seconds have passed, and a hint lasts 4.
 */
const LONG_AGO = -99;

/** How far along its way the tail of a flying arrow is: it leaves slowly and gets faster. */
export const flown = ({ t, dur, route }: Flight): number => {
  // At half its time k is 0.5 and the share 0.09 + 0.205 = 0.295, so on a route of 41 cells the
  // tail is 11.8 cells along.
  const k = Kit.clamp(t / dur, 0, 1);
  return (route.length - 1) * (0.18 * k + 0.82 * k * k);
};

/**
 * Longer arrows sound higher: 2 cells start at 360, and from 8 cells on it stays at 540.
 */
const whoosh = (length: number) => {
  Kit.noise({ dur: 0.38, vol: 0.2, freq: 500, q: 0.9, sweep: 6 });
  Kit.noise({ dur: 0.22, vol: 0.08, freq: 3000, q: 0.6, sweep: 2.5, type: 'highpass' });
  Kit.tone(300 + 30 * Math.min(length, 8), { type: 'triangle', dur: 0.24, vol: 0.12, slide: 2.6 });
};

const thud = () => {
  Kit.tone(130, { dur: 0.2, vol: 0.45, slide: 0.55 });
  Kit.noise({ dur: 0.08, vol: 0.15, freq: 900, q: 1.2 });
  Kit.tone(220, { type: 'square', dur: 0.12, vol: 0.05, at: 0.05, slide: 0.7 });
};

/** `ended` is called when a board is cleared, once its last arrow is gone, or lost. */
export function openRound(random: () => number, ended: () => void) {
  const level = readLevel();
  const saved = readGame(level);
  // Three cases: a saved game goes on, a saved board is started afresh, and with neither a new
  // board is dealt.
  const game = saved && 'game' in saved ? saved.game : play(saved?.board ?? generate(level, random));
  const round: Round = {
    level,
    game,
    layout: layOut(Kit.W, Kit.H, game.board),
    cursor: { kind: 'cell', r: 0, c: 0 },
    state: 'playing',
    anims: [],
    hintId: -1,
    hintT: LONG_AGO,
    flash: new Map(),
    heartPop: 0,
    bannerT: now() + 0.3,
    clearFlashT: LONG_AGO,
    startedAt: now(),
  };

  const save = () => keepGame(round.level, round.game);
  const snap = () => {
    round.cursor = snapCursor(round.game, round.cursor);
  };
  const arrowOf = (id: number): Arrow => round.game.board.arrows[id]!;
  const busy = (id: number) => round.anims.some((motion) => motion.id === id);
  const at = ([r, c]: Cell): Point => middleOf(round.layout, r, c);

  function toHead(arrow: Arrow): void {
    const [r, c] = headOf(arrow);
    round.cursor = { kind: 'cell', r, c };
  }

  function begin(next: Game): void {
    // Compared by identity: only another board object counts as new and gets the banner.
    const isNew = next.board !== round.game.board;
    // Motions, flashes and the hint name arrows by their index, which would point at other arrows
    // on another board, so all of them are dropped here.
    Object.assign(round, { game: next, state: 'playing', anims: [], hintId: -1, heartPop: 0 });
    round.flash.clear();
    if (isNew) round.bannerT = now() + 0.15;
    // On the same board a cursor on a button stays there.
    if (isNew || round.cursor.kind === 'cell') toHead(next.board.arrows.at(-1)!);
    snap();
    round.layout = layOut(Kit.W, Kit.H, next.board);
    save();
  }

  /** From the tail to far beyond the edge of the screen. */
  function routeOf({ cells, dir }: Arrow): Cell[] {
    const [r, c] = cells.at(-1)!;
    // The arrow's own length is added so that its tail leaves the screen too: 1920 wide, cells of
    // 100 and an arrow of 3 give 20 + 3 + 3 = 26 cells beyond the head.
    const extra = Math.ceil(Math.max(Kit.W, Kit.H) / round.layout.cs) + cells.length + 3;
    return [
      ...cells,
      ...Array.from(
        { length: extra },
        (_, step): Cell => [r + (step + 1) * DR[dir], c + (step + 1) * DC[dir]],
      ),
    ];
  }

  function fire(id: number): void {
    // A negative id is no arrow. An arrow that is still bumping takes no second press, or it would
    // cost another heart.
    if (id < 0 || round.state !== 'playing' || round.game.gone[id] || busy(id)) return;
    const arrow = arrowOf(id);
    // This changes the game right away, whether the arrow leaves or a heart is lost; the motion
    // below only shows it.
    const way = send(round.game, id);
    if (id === round.hintId) round.hintId = -1;
    const motion = { id, t: 0, route: routeOf(arrow), s: 0 };
    if (way.by === undefined) {
      // A way of 6 cells and an arrow of 3 make 9, so 0.42 + 0.225 = 0.645 s; from 14 cells on it
      // stays at 0.77 s.
      const cells = way.rayLen + arrow.cells.length;
      round.anims.push({ ...motion, kind: 'fly', dur: 0.42 + Math.min(0.35, 0.025 * cells) });
      whoosh(arrow.cells.length);
      const { x, y } = at(headOf(arrow));
      burst(round.layout, x, y, 8, COLORS[arrow.color]!, 0.6);
      ring(x, y, COLORS[arrow.color]!, 0.7 * round.layout.cs);
      // The cursor's arrow may have just gone; it moves to the nearest one left, or stays put when
      // there is none.
      snap();
      // 'won' stops further moves at once, but the panel waits for celebrate, when the last motion
      // has ended.
      if (!leftOver(round.game)) {
        round.state = 'won';
        Kit.record(ID, round.level);
      }
    } else {
      // With d = 2 the bump lasts 0.42 s and reaches 2.24 cells, a little into the blocking arrow.
      const { d, by, r, c } = way;
      round.anims.push({
        ...motion,
        kind: 'bump',
        dur: 0.32 + 0.05 * d,
        peak: d + 0.24,
        by,
        at: [r, c],
        hit: false,
      });
      // Unlike a win, a loss is reported at once, while the bump is still running.
      if (!round.game.lives) {
        round.state = 'failed';
        ended();
      }
    }
    // A lost game is saved as well; when opened again, its board starts afresh.
    save();
  }

  function land(bump: Bump): void {
    const { cs } = round.layout;
    const { x, y } = at(bump.at);
    // The heart was taken in fire, so 0 here already means that none is left.
    const isLast = !round.game.lives;
    bump.hit = true;
    round.flash.set(bump.by, now());
    round.heartPop = 1;
    thud();
    Kit.shake(7, 0.22);
    burst(round.layout, x, y, 10, '#ff4060', 0.6);
    ring(x, y, '#ff4060', 0.8 * cs);
    const size = Math.max(28, 0.55 * cs);
    Kit.float(isLast ? 'Out of hearts' : '−1 ♥', x, y - 0.6 * cs, { color: '#ff6b81', size });
    if (isLast) after(0.4, Kit.sfx.over);
  }

  function celebrate(): void {
    const { bx, by, bw, bh } = round.layout;
    const [x, y] = [bx + bw / 2, by + bh / 2];
    ended();
    round.clearFlashT = now();
    Kit.sfx.win();
    Kit.confetti(140);
    Kit.shake(8, 0.3);
    ring(x, y, '#7ef9ff', 0.5 * Math.max(bw, bh));
    burst(round.layout, x, y, 30, '#ffd84a', 1.4);
    burst(round.layout, x, y, 20, '#2ef2ff', 1.2);
  }

  /** Sparks that a flying arrow loses on its way. */
  function trail(flight: Flight): void {
    // The chance is taken per frame: at 60 frames a second about 42 sparks.
    if (flight.s <= 0 || Math.random() >= 0.7) return;
    const { cells, color } = arrowOf(flight.id);
    // s is where the tail is, and the head is the arrow's length less one ahead: s = 4.3 with 3
    // cells gives 6. The limit keeps it on the route near the end.
    const head = Math.min(flight.route.length - 1, Math.round(flight.s + cells.length - 1));
    const { x, y } = at(flight.route[head]!);
    const isSeen = x > -20 && y > -20 && x < Kit.W + 20 && y < Kit.H + 20;
    if (isSeen) burst(round.layout, x, y, 1, COLORS[color]!, 0.35);
  }

  function run(dt: number): void {
    for (const motion of round.anims) {
      motion.t += dt;
      if (motion.kind === 'bump') {
        // Landing is checked before finished motions are removed, so even a frame longer than the
        // whole bump cannot skip it.
        if (!motion.hit && motion.t >= LANDS * motion.dur) land(motion);
      } else {
        motion.s = flown(motion);
        trail(motion);
      }
    }
    // Taken before the filter, so that celebrate runs once, in the frame in which the last motion
    // ends, and not in each later frame of a won board.
    const isRunning = round.anims.length > 0;
    round.anims = round.anims.filter(({ t, dur }) => t < dur);
    if (isRunning && !round.anims.length && round.state === 'won') celebrate();
  }

  function restart(): void {
    begin(play(round.game.board));
    Kit.sfx.pick();
  }

  // In a game that goes on, the cursor starts on the arrow cell nearest to the top left corner.
  snap();
  // A new board, or one that was lost, starts afresh.
  if (!saved || 'board' in saved) {
    toHead(game.board.arrows.at(-1)!);
    save();
  }

  return {
    round: round as Readonly<Round>,
    busy,
    fire,
    restart,

    next(): void {
      // Raised first, because both the deal and the save in begin read it.
      round.level += 1;
      keepLevel(round.level);
      begin(play(generate(round.level, random)));
      Kit.sfx.pick();
    },

    hint(): void {
      if (round.state !== 'playing') return;
      const { game, layout } = round;
      const from = cursorPoint(layout, round.cursor);
      const far = (id: number) => {
        const { x, y } = at(headOf(arrowOf(id)));
        return Math.hypot(x - from.x, y - from.y);
      };
      const isFree = (id: number) => !game.gone[id] && !busy(id) && blockOf(game, id).by === undefined;
      // The arrow whose head is nearest to the cursor comes first; on a tie the lower index wins.
      const [id] = [...game.gone.keys()].filter(isFree).sort((a, b) => far(a) - far(b) || a - b);
      if (id === undefined) {
        Kit.sfx.nope();
        return;
      }
      Object.assign(round, { hintId: id, hintT: now() });
      game.hints += 1;
      toHead(arrowOf(id));
      Kit.sfx.chime();
      save();
    },

    moveTo(cursor: Cursor): void {
      round.cursor = cursor;
    },

    resize(W: number, H: number): void {
      // A width of 0 is ignored, and the last layout stays.
      if (W) round.layout = layOut(W, H, round.game.board);
    },

    update(dt: number): void {
      // Falls from 1 to 0 in 0.4 s.
      round.heartPop = Math.max(0, round.heartPop - 2.5 * dt);
      stepEffects(dt);
      run(dt);
      // Deleting the current entry of a Map while looping over it is allowed and skips none of the
      // others.
      for (const [id, since] of round.flash) if (now() - since > FLASH_S) round.flash.delete(id);
      if (now() - round.hintT > HINT_S) round.hintId = -1;
    },
  };
}
export type RoundPlay = ReturnType<typeof openRound>;

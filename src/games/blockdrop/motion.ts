// Everything on its way: the score that counts up, the piece that glides, what flashes and what slides down.
import { now } from '../base/clock.ts';
import { type Game, LINES_PER_LEVEL, type Listener, ROWS, SHAPES } from './rules.ts';

/** Seconds. */
export const TRAIL_S = 0.35;
export const FLASH_S = 0.25;
export const PUSH_S = 0.15;
const TURN_S = 0.11;
/** A piece comes in from so many rows above its place. */
const ENTERS_FROM = 1.2;
const LONG_AGO = -9;

interface Trail {
  column: number;
  /** Rows: where the piece was let go, and where it lies. */
  top: number;
  bottom: number;
  color: string;
  at: number;
}

export interface Motion {
  /** The score as shown. */
  shown: number;
  /** The score pops: 1 at a clear, and 0 a third of a second later. */
  bump: number;
  /** How full the level's bar is, from 0 to 1. */
  shownProg: number;
  /** Where the falling piece's box is drawn, in cells. */
  x: number;
  y: number;
  /** From 1, as it stood before its turn, to 0. */
  rotK: number;
  /** The side at which there was no room, and when. */
  nudge: number;
  nudgeT: number;
  trails: readonly Trail[];
  flashes: readonly { column: number; row: number; at: number }[];
  /** How far each row has come down, and when. */
  rowShift: readonly number[];
  rowAnimT: number;
  levelT: number;
}

export function openMotion() {
  const motion: Motion = {
    shown: 0,
    bump: 0,
    shownProg: 0,
    x: 0,
    y: 0,
    rotK: 0,
    nudge: 0,
    nudgeT: LONG_AGO,
    trails: [],
    flashes: [],
    rowShift: Array<number>(ROWS).fill(0),
    rowAnimT: LONG_AGO,
    levelT: LONG_AGO,
  };
  const resting = { ...motion };
  let blockedT = LONG_AGO;

  /** Nearer to its aim by a share that doesn't depend on the frames' length, and there once it is near enough. */
  const nearer = (from: number, aim: number, share: number, enough: number) => {
    const next = from + (aim - from) * Math.min(1, share);
    return Math.abs(aim - next) < enough ? aim : next;
  };

  const listener: Listener = {
    began() {
      Object.assign(motion, resting);
    },
    entered({ x, y }) {
      Object.assign(motion, { x, y: y - ENTERS_FROM, rotK: 0 });
    },
    blocked(side) {
      // A key held against a wall pushes once.
      if (now() - blockedT > PUSH_S) Object.assign(motion, { nudge: side, nudgeT: now() });
      blockedT = now();
    },
    turned() {
      motion.rotK = 1;
    },
    dropped({ k, cells, x, y }, rows) {
      motion.y = y;
      if (!rows) return;
      const columns = new Map<number, number>();
      for (const [column, row] of cells) {
        columns.set(column, Math.min(row, columns.get(column) ?? row));
      }
      const { color } = SHAPES[k]!;
      const trails = [...columns].map(([column, row]) => ({
        column: x + column,
        top: y - rows + row,
        bottom: y + row,
        color,
        at: now(),
      }));
      motion.trails = [...motion.trails, ...trails];
    },
    locked({ cells, x, y }) {
      const written = cells.filter(([, row]) => y + row >= 0);
      const flashes = written.map(([column, row]) => ({ column: x + column, row: y + row, at: now() }));
      motion.flashes = [...motion.flashes, ...flashes];
    },
    filled() {
      motion.bump = 1;
    },
    cleared(drops) {
      Object.assign(motion, { rowShift: drops, rowAnimT: now() });
    },
    rose() {
      motion.levelT = now();
    },
  };

  return {
    motion: motion as Readonly<Motion>,
    listener,

    update(dt: number, { score, lines }: Readonly<Game>): void {
      motion.shown = nearer(motion.shown, score, 9 * dt, 0.5);
      motion.bump = Math.max(0, motion.bump - 3 * dt);
      motion.shownProg = nearer(motion.shownProg, (lines % LINES_PER_LEVEL) / LINES_PER_LEVEL, 6 * dt, 0.001);
      motion.rotK = Math.max(0, motion.rotK - dt / TURN_S);
    },

    /** After the game has moved. */
    follow(dt: number, { cur }: Readonly<Game>): void {
      if (cur) {
        motion.x = nearer(motion.x, cur.x, 28 * dt, 0.01);
        motion.y = nearer(motion.y, cur.y, 22 * dt, 0.01);
      }
      motion.trails = motion.trails.filter(({ at }) => now() - at < TRAIL_S);
      motion.flashes = motion.flashes.filter(({ at }) => now() - at < FLASH_S);
    },
  };
}

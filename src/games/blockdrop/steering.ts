// What the player's arrows and fingers do to the falling piece. Held arrows repeat in the game's own rhythm, for every
// keyboard and every remote has another one.
import type { Direction, GameKey, Point } from '../kit/input.ts';
import { heldKeys } from '../shared/screens/held.ts';

/** Seconds until a held arrow repeats for the first time, and from then on. */
const DAS = 0.16;
const ARR = 0.05;
/** After so long without a press, its release was lost on the way. */
const LOST_S = 0.7;
const MOST_STEPS = 4;

const ARROWS = ['left', 'right', 'up', 'down'] as const;

const seconds = () => performance.now() / 1000;

/** `pressed` is called once for each press of an arrow, never for what the keyboard repeats. */
export function openArrows(pressed: (way: Direction) => void) {
  /** When a held arrow repeats next. */
  const next = new Map<GameKey, number>();
  const held = heldKeys({
    lostAfter: () => LOST_S,
    pressed(key) {
      const way = ARROWS.find((arrow) => arrow === key);
      if (!way) return;
      next.set(way, seconds() + DAS);
      // The side pressed last takes over, and the other one has to be pressed again.
      if (way === 'left') held.drop('right');
      if (way === 'right') held.drop('left');
      pressed(way);
    },
  });

  return {
    isHeld: (way: Direction) => held.get(way) !== undefined,
    releaseAll(): void {
      for (const way of ARROWS) held.drop(way);
    },
    /** `move` says whether there was room. */
    repeat(move: (side: number) => boolean): void {
      const time = seconds();
      for (const [way, side] of [['left', -1] as const, ['right', 1] as const]) {
        let at = held.get(way) ? next.get(way)! : Number.POSITIVE_INFINITY;
        for (let steps = 0; steps < MOST_STEPS && time >= at; steps += 1) {
          // Against a wall it waits for the way to open.
          at = move(side) ? at + ARR : time + ARR;
          next.set(way, at);
        }
      }
    },
  };
}

interface DragParts {
  /** A cell's side. */
  cell(): number;
  move(side: number): void;
  softStep(): void;
  hardDrop(): void;
  rotate(): void;
}

/** Page pixels per millisecond: slower ones lower the piece, faster ones drop it. */
const FLICK = 0.9;

/** Sideways the piece follows the finger, and down; a flick down drops it, a tap turns it. */
export function openDrag({ cell, move, softStep, hardDrop, rotate }: DragParts) {
  let from: (Point & { t: number }) | undefined;
  let anchor: Point = { x: 0, y: 0 };
  let moved = false;

  return {
    down({ x, y }: Point): void {
      from = { x, y, t: performance.now() };
      anchor = { x, y };
      moved = false;
    },
    move({ x, y }: Point): void {
      if (!from) return;
      const step = 0.9 * cell();
      const side = Math.sign(x - anchor.x);
      while (Math.abs(x - anchor.x) > step) {
        anchor.x += side * step;
        moved = true;
        move(side);
      }
      while (y - anchor.y > step) {
        anchor.y += step;
        moved = true;
        softStep();
      }
    },
    up({ x, y }: Point, cancelled = false): void {
      const start = from;
      from = undefined;
      if (!start || cancelled) return;
      const [dx, dy, ms] = [x - start.x, y - start.y, performance.now() - start.t];
      if (dy > 2.5 * cell() && dy / Math.max(1, ms) > FLICK && dy > Math.abs(dx)) hardDrop();
      else if (!moved && Math.hypot(dx, dy) < 0.6 * cell()) rotate();
    },
    stop(): void {
      from = undefined;
    },
  };
}

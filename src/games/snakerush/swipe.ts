// A finger or a mouse on the garden: each stretch of its way turns the snake, and a tap pauses.
import type { Direction, Point } from '../kit/input.ts';

/** Page pixels that ask for a turn. */
const TURN_PX = 26;

export function openSwipe({ turn, tap }: { turn(way: Direction): void; tap(): void }) {
  let from: Point | undefined;
  let moved = false;
  return {
    down({ x, y }: Point): void {
      from = { x, y };
      moved = false;
    },
    move({ x, y }: Point): void {
      if (!from) return;
      const [dx, dy] = [x - from.x, y - from.y];
      if (Math.hypot(dx, dy) < TURN_PX) return;
      from = { x, y };
      moved = true;
      if (Math.abs(dx) > Math.abs(dy)) turn(dx > 0 ? 'right' : 'left');
      else turn(dy > 0 ? 'down' : 'up');
    },
    up(): void {
      if (from && !moved) tap();
      from = undefined;
    },
  };
}

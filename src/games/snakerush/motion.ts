// What moves between the snake's steps: its head's turn, its eyes and tongue, and the score that counts up.
import { DIRS, type Run } from './rules.ts';

const BLINK_S = 0.15;
const TONGUE_S = 0.35;

export function openMotion() {
  let shown = 0;
  let angle = 0;
  /** Seconds until the eyes shut and the tongue shows; below 0 while they do. */
  let blinkT = 3;
  let tongueT = 1.5;

  return {
    /** The score as shown. */
    get shown() {
      return shown;
    },
    /** The head's, in radians. */
    get angle() {
      return angle;
    },
    get isBlinking() {
      return blinkT < 0;
    },
    /** How far the tongue is out, from 0 to 1. */
    get tongue() {
      return tongueT < 0 ? Math.sin((Math.PI * -tongueT) / TONGUE_S) : 0;
    },
    /** For a new run. */
    reset(): void {
      shown = 0;
      angle = 0;
    },
    update(dt: number, { score, dir }: Readonly<Run>): void {
      shown += (score - shown) * Math.min(1, 10 * dt);
      if (Math.abs(score - shown) < 0.5) shown = score;
      blinkT -= dt;
      if (blinkT < -BLINK_S) blinkT = 2 + 3 * Math.random();
      tongueT -= dt;
      if (tongueT < -TONGUE_S) tongueT = 1.5 + 2.5 * Math.random();
      const { x, y } = DIRS[dir];
      // By the shorter way round.
      const off = Math.atan2(y, x) - angle;
      angle += Math.atan2(Math.sin(off), Math.cos(off)) * Math.min(1, 18 * dt);
    },
  };
}
export type Motion = ReturnType<typeof openMotion>;

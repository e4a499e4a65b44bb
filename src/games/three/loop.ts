// The frames of a 3D game.
import { guarded } from '../base/guard.ts';

const LONGEST_STEP = 0.05;

/**
 * Calls the step with every frame while the page is visible: the seconds since the last one, at most a twentieth, and
 * the frame's own time. A fault in it is reported, and the next frame comes as ever.
 */
export function startLoop(step: (dt: number, seconds: number) => void): void {
  const guardedStep = guarded(step);
  let last: number | undefined;
  const frame = (now: number) => {
    requestAnimationFrame(frame);
    if (document.hidden) return;
    const dt = Math.min(LONGEST_STEP, Math.max(0, (now - (last ?? now)) / 1000));
    last = now;
    guardedStep(dt, now / 1000);
  };
  document.addEventListener('visibilitychange', () => (last = undefined));
  requestAnimationFrame(frame);
}

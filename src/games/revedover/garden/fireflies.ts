// Fireflies that rise from the lawn on both sides of the panel when there is a new best.
import { rng } from '../../base/chance.ts';
import { softLight } from '../../shared/paint/glints.ts';

const random = rng(13);
const FLIES = Array.from({ length: 34 }, (_, place) => ({
  /** A share of the room beside the panel. */
  x: 0.08 + 0.84 * random(),
  isLeft: place % 2 > 0,
  wait: 2.4 * random(),
  speed: 0.1 + 0.09 * random(),
  phase: 6 * random(),
}));

/** `half` is half the width that stays free in the middle. */
export function drawFireflies(c: CanvasRenderingContext2D, age: number, half: number, u: number): void {
  const { W, H } = Kit;
  const room = W / 2 - half;
  const { globalAlpha } = c;
  for (const { x, isLeft, wait, speed, phase } of FLIES) {
    const since = age - 0.4 - wait;
    if (since < 0) continue;
    const up = (speed * since) % 1.1;
    const aside = x * room + 26 * u * Math.sin(1.3 * since + phase);
    c.globalAlpha = globalAlpha * Math.min(1, 5 * up) * (0.62 + 0.38 * Math.sin(3.1 * since + phase));
    softLight(c, '#e9ff7a', isLeft ? aside : W - aside, (1.03 - up) * H, 72 * u);
  }
  c.globalAlpha = globalAlpha;
}

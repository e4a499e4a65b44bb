// How the computer bowls: it looks for the angle that brings the ball to the pocket, and misses it like a person.
import { bell, type Random } from '../base/chance.ts';
import { isStanding, type LanePin, pathOf, type Throw } from './physics.ts';

export interface Skill {
  bumpers: boolean;
  /** Degrees that the aim swings to either side, and seconds of a swing and of the power meter. */
  aimMax: number;
  aimPeriod: number;
  powPeriod: number;
  /** The aiming arrow's length in metres; 0 shows the ball's way. */
  guide: number;
  /**
   * How badly the computer aims, in degrees and in shares of the power. It bowls about 140, 180 and 215 points; with half
   * a degree each of its games would be perfect, and nobody could win.
   */
  aiAng: number;
  aiPow: number;
}

export const SKILLS: readonly Skill[] = [
  { bumpers: true, aimMax: 2.4, aimPeriod: 3.4, powPeriod: 2.8, guide: 0, aiAng: 1.1, aiPow: 0.18 },
  { bumpers: false, aimMax: 3, aimPeriod: 2.3, powPeriod: 1.9, guide: 6, aiAng: 2, aiPow: 0.1 },
  { bumpers: false, aimMax: 3.5, aimPeriod: 1.6, powPeriod: 1.3, guide: 3, aiAng: 1.4, aiPow: 0.05 },
];

/** Where the ball should cross the head pin's line. */
function targetOf(pins: readonly LanePin[], spin: number, random: Random): number {
  const standing = pins.filter(isStanding);
  if (standing.length === pins.length || !standing.length)
    return 0.07 * (spin ? -Math.sign(spin) : random() < 0.5 ? -1 : 1);
  const nearest = standing.reduce((best, pin) => (pin.z < best.z ? pin : best));
  const mean = standing.reduce((total, { x }) => total + x, 0) / standing.length;
  return nearest.x + 0.4 * (mean - nearest.x);
}

export function planAI(pins: readonly LanePin[], skill: number, random: Random): Throw {
  const { aimMax, aiAng, aiPow, bumpers } = SKILLS[skill]!;
  const spin = skill ? [-2, -1, 1, 2][Math.floor(4 * random())]! : Math.floor(2 * bell(random) + 0.5);
  const target = targetOf(pins, spin, random);
  const startX = 0.04 * Math.floor(6 * (random() - 0.5) + 0.5);
  const power = 0.72 + 0.1 * bell(random);
  let best = 0;
  let least = Number.POSITIVE_INFINITY;
  for (let step = -120; step <= 120; step += 1) {
    const angle = step / 20;
    const ball = pathOf({ startX, angle, power, spin }, bumpers);
    const miss = ball.gutter ? 50 + Math.abs(angle) : Math.abs(ball.x - target);
    if (miss < least) [least, best] = [miss, angle];
  }
  return {
    startX,
    spin,
    angle: Kit.clamp(best + bell(random) * aiAng, -aimMax, aimMax),
    power: Kit.clamp(power + bell(random) * aiPow, 0.05, 1),
  };
}

// The arena in units, y downwards: a paddle at each end, walls above and below, and a ball that gets faster.
import type { Random } from '../base/chance.ts';

export const FW = 160;
export const FH = 90;
/** A paddle's length and thickness, and where the player's and the TV's stand. */
export const PH = 19;
export const PT = 3.2;
export const PX = 7;
export const CX = FW - 7;
export const BR = 1.9;
export const WIN = 7;
export const START_SPEED = 84;
const SPEED_UP = 7;
export const MAX_SPEED = 215;

export interface Level {
  id: 'easy' | 'normal' | 'hard';
  name: string;
  icon: string;
  tip: string;
  speed: number;
  /** The largest aiming error. */
  err: number;
  /** It knows where the ball will arrive. */
  predict: boolean;
  /** Seconds between its decisions. */
  think: number;
}

export const LEVELS: readonly Level[] = [
  { id: 'easy', name: 'Easy', icon: '🙂', tip: 'A sleepy TV', speed: 50, err: 7, predict: false, think: 0.3 },
  {
    id: 'normal',
    name: 'Normal',
    icon: '😎',
    tip: 'A fair fight',
    speed: 64,
    err: 4.5,
    predict: false,
    think: 0.16,
  },
  {
    id: 'hard',
    name: 'Hard',
    icon: '🤖',
    tip: 'The TV reads ahead',
    // It always knows where to go. Any faster, and no ball would get past it: so a player who misses one ball in fifty
    // and sends the others to the far corner wins about one match in three.
    speed: 46,
    err: 3,
    predict: true,
    think: 0.1,
  },
];

export interface Ball {
  x: number;
  y: number;
  vx: number;
  vy: number;
  speed: number;
  live: boolean;
}

const clamp = (value: number, low: number, high: number) => Math.min(high, Math.max(low, value));
/** A paddle never leaves the arena. */
export const heldIn = (y: number): number => clamp(y, PH / 2, FH - PH / 2);

/** Where the ball will cross that line, walls on the way included. */
export function predictY({ x, y, vx, vy }: Ball, at: number): number {
  const time = (at - x) / vx;
  if (!vx || time < 0) return y;
  const span = FH - 2 * BR;
  const far = y + vy * time - BR;
  const folded = ((far % (2 * span)) + 2 * span) % (2 * span);
  return BR + (folded > span ? 2 * span - folded : folded);
}

/** A computer's mind: where it is heading, when it decides again, and how badly it aims. */
export interface Mind {
  target: number;
  t: number;
  off: number;
}

export const openMind = (): Mind => ({ target: FH / 2, t: 0, off: 0 });
export const aimError = (random: Random, { err }: Level): number => (2 * random() - 1) * err;

/** `side` is −1 for the left paddle. Answers the paddle's new place and speed. */
export function aiStep(
  mind: Mind,
  y: number,
  side: -1 | 1,
  { speed, predict, think }: Level,
  ball: Ball,
  dt: number,
  extra: number,
): [y: number, v: number] {
  mind.t -= dt;
  if (mind.t <= 0) {
    mind.t = think;
    const isComing = ball.live && ball.vx * side > 0;
    const there = predict ? predictY(ball, side < 0 ? PX : CX) : ball.y;
    mind.target = isComing ? there + mind.off : FH / 2 + 0.3 * (ball.y - FH / 2);
  }
  const v = clamp(7 * (mind.target - y), -speed - extra, speed + extra);
  return [heldIn(y + v * dt), v];
}

/** Off a paddle: the further from its middle, the steeper; a moving paddle takes the ball along. */
export function bounce(ball: Ball, paddleY: number, way: -1 | 1, paddleV: number): void {
  ball.speed = Math.min(MAX_SPEED, ball.speed + SPEED_UP);
  const hit = clamp((ball.y - paddleY) / (PH / 2), -1, 1);
  const steepest = 0.8 * ball.speed;
  ball.vy = clamp(0.75 * ball.speed * hit + 0.18 * paddleV, -steepest, steepest);
  ball.vx = way * Math.sqrt(ball.speed ** 2 - ball.vy ** 2);
}

export interface Contacts {
  wall(x: number, isTop: boolean): void;
  hit(isYou: boolean): void;
}

interface Paddles {
  py: number;
  pv: number;
  cy: number;
  cv: number;
}

const reaches = (ball: Ball, y: number) => Math.abs(ball.y - y) <= PH / 2 + BR;

/** A frame of the ball. Answers who has scored. */
export function stepBall(
  ball: Ball,
  paddles: Paddles,
  dt: number,
  contacts: Contacts,
): 'you' | 'tv' | undefined {
  const steps = Math.max(1, Math.ceil((ball.speed * dt) / 1.2));
  for (let step = 0; step < steps; step += 1) {
    ball.x += (ball.vx * dt) / steps;
    ball.y += (ball.vy * dt) / steps;
    if (ball.y < BR || ball.y > FH - BR) {
      const isTop = ball.y < BR;
      ball.y = isTop ? BR : FH - BR;
      ball.vy = isTop ? Math.abs(ball.vy) : -Math.abs(ball.vy);
      contacts.wall(ball.x, isTop);
    }
    const half = PT / 2;
    if (ball.vx < 0 && ball.x - BR <= PX + half && ball.x + BR >= PX - half && reaches(ball, paddles.py)) {
      ball.x = PX + half + BR;
      bounce(ball, paddles.py, 1, paddles.pv);
      contacts.hit(true);
    } else if (
      ball.vx > 0 &&
      ball.x + BR >= CX - half &&
      ball.x - BR <= CX + half &&
      reaches(ball, paddles.cy)
    ) {
      ball.x = CX - half - BR;
      bounce(ball, paddles.cy, -1, paddles.cv);
      contacts.hit(false);
    }
    if (ball.x < -4) return 'tv';
    if (ball.x > FW + 4) return 'you';
  }
  return undefined;
}

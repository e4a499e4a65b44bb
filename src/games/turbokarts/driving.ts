// How a kart drives: speed, steering, the drift and its turbo, the road's edge, laps, and the boxes on the way. All karts
// drive by the same rules.
import { clamp } from '../base/numbers.ts';
import { type Course, SAMPLES, type Spot, sampleAt } from './course.ts';

export const LAPS = 3;
const TOP_SPEED = 27;
const [OFF_ROAD_SPEED, BRAKE_SPEED, BOOST] = [13, 8, 1.45];
/** Metres from the middle line. */
const OFF_ROAD = 7;
export const WALL = 13;
/** Radians per second. */
const [TURN, DRIFT_TURN] = [1.75, 2.25];
/** A drift of so many seconds earns so many of boost. */
const [TURBO_AFTER_S, SUPER_AFTER_S, TURBO_S, SUPER_S] = [0.7, 1.6, 1, 1.6];
const KART_SIZE = 2.2;
/** Samples behind and before the line: from one to the other is a crossing. */
const [EARLY, LATE] = [0.2 * SAMPLES, 0.8 * SAMPLES];
const BOX_REACH = 3;
const BOX_BACK_S = 4;

export interface Kart extends Spot {
  /** 0 is the player's. */
  i: number;
  /** Heading: it moves along (−sin h, −cos h). */
  h: number;
  spd: number;
  /** The nearest sample of the course, now and at the last step. */
  idx: number;
  lastIdx?: number;
  /** Times over the line, less the first; −1 on the grid. */
  lap: number;
  /** How far it has come, in samples. */
  prog: number;
  /** Seconds of boost left. */
  boostT: number;
  /** Seconds that the drift has lasted. */
  driftT: number;
  /** How far the body turns out of its way in a drift. */
  drifting: number;
  /** −1 to 1, as it was last steered. */
  steer: number;
  finished: boolean;
  time: number;
  /** Where beside the middle line a computer likes to drive, and its share of the top speed. */
  lane: number;
  skill: number;
  item: boolean;
}

export interface ItemBox extends Spot {
  /** Seconds until it is back; ready at 0 or less. */
  t: number;
}

/** What happens to a kart, for eyes, ears and the race. */
export type DrivingEvent = { turbo: 'mini' | 'super' } | { box: ItemBox; got: boolean } | 'line';
export type TellDriving = (kart: Kart, what: DrivingEvent) => void;

export interface Controls {
  steer: number;
  drift: boolean;
  brake: boolean;
}

function nearestSample(course: Course, { x, z, idx }: Kart): number {
  let nearest = idx;
  let least = Number.POSITIVE_INFINITY;
  for (let index = idx - 25; index <= idx + 40; index += 1) {
    const sample = sampleAt(course, index);
    const squared = (x - sample.x) ** 2 + (z - sample.z) ** 2;
    if (squared >= least) continue;
    nearest = index;
    least = squared;
  }
  return (nearest + SAMPLES) % SAMPLES;
}

/** Metres to the right of the middle line. */
export function lateralOffset(course: Course, { x, z, idx }: Kart): number {
  const sample = sampleAt(course, idx);
  return (x - sample.x) * sample.nx + (z - sample.z) * sample.nz;
}

export const isOffRoad = (course: Course, kart: Kart): boolean =>
  Math.abs(lateralOffset(course, kart)) > OFF_ROAD;

function targetSpeed({ i, skill, boostT }: Kart, offRoad: boolean, brake: boolean): number {
  if (brake) return BRAKE_SPEED;
  const top = offRoad ? OFF_ROAD_SPEED : TOP_SPEED * (i ? skill : 1);
  return boostT > 0 ? BOOST * top : top;
}

function slide(kart: Kart, dt: number, { steer, drift }: Controls, tell: TellDriving): void {
  if (drift && Math.abs(steer) > 0.3 && kart.spd > 14) {
    kart.driftT += dt;
    kart.drifting += (0.45 * Math.sign(steer) - kart.drifting) * Math.min(1, 6 * dt);
    return;
  }
  if (kart.driftT > TURBO_AFTER_S) {
    const isSuper = kart.driftT > SUPER_AFTER_S;
    kart.boostT = isSuper ? SUPER_S : TURBO_S;
    tell(kart, { turbo: isSuper ? 'super' : 'mini' });
  }
  kart.driftT = 0;
  kart.drifting -= kart.drifting * Math.min(1, 8 * dt);
}

function countLaps(kart: Kart, tell: TellDriving): void {
  const before = kart.lastIdx ?? kart.idx;
  const isForward = before > LATE && kart.idx < EARLY;
  if (isForward) kart.lap += 1;
  else if (before < EARLY && kart.idx > LATE) kart.lap -= 1;
  kart.lastIdx = kart.idx;
  kart.prog = SAMPLES * kart.lap + kart.idx;
  if (isForward) tell(kart, 'line');
}

function takeBoxes(kart: Kart, boxes: readonly ItemBox[], tell: TellDriving): void {
  for (const box of boxes) {
    if (box.t > 0 || (kart.x - box.x) ** 2 + (kart.z - box.z) ** 2 >= BOX_REACH) continue;
    box.t = BOX_BACK_S;
    const got = !kart.item;
    kart.item = true;
    tell(kart, { box, got });
  }
}

export function driveKart(
  { course, boxes }: { course: Course; boxes: readonly ItemBox[] },
  kart: Kart,
  dt: number,
  controls: Controls,
  tell: TellDriving,
): void {
  kart.idx = nearestSample(course, kart);
  const off = lateralOffset(course, kart);
  const target = targetSpeed(kart, Math.abs(off) > OFF_ROAD, controls.brake);
  kart.spd += (target - kart.spd) * Math.min(1, (kart.spd < target ? 0.9 : 2.5) * dt);
  kart.steer = controls.steer;
  const turn = (controls.drift ? DRIFT_TURN : TURN) * clamp(kart.spd / 12, 0.3, 1);
  kart.h -= controls.steer * turn * dt;
  slide(kart, dt, controls, tell);
  kart.x -= Math.sin(kart.h) * kart.spd * dt;
  kart.z -= Math.cos(kart.h) * kart.spd * dt;
  if (Math.abs(off) > WALL) {
    const { x, z, nx, nz } = sampleAt(course, kart.idx);
    kart.x = x + Math.sign(off) * WALL * nx;
    kart.z = z + Math.sign(off) * WALL * nz;
    kart.spd *= 0.9;
  }
  if (kart.boostT > 0) kart.boostT -= dt;
  countLaps(kart, tell);
  takeBoxes(kart, boxes, tell);
}

/** Pushes apart what stands too close. True when the player's kart is one of them. */
export function partKarts(karts: readonly Kart[]): boolean {
  let isPlayers = false;
  for (let first = 0; first < karts.length; first += 1) {
    for (let second = first + 1; second < karts.length; second += 1) {
      const a = karts[first] as Kart;
      const b = karts[second] as Kart;
      const x = b.x - a.x;
      const z = b.z - a.z;
      const apart = Math.hypot(x, z);
      if (apart <= 0.01 || apart >= KART_SIZE) continue;
      const push = (KART_SIZE - apart) / 2 / apart;
      a.x -= x * push;
      a.z -= z * push;
      b.x += x * push;
      b.z += z * push;
      isPlayers ||= first === 0;
    }
  }
  return isPlayers;
}

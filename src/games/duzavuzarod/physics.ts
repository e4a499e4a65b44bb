// The lane in metres, x to the bowler's right and z away from the foul line; the ball with its hook, and ten pins.

/** Half the lane, and a gutter's width. */
export const HALF = 0.533;
export const GUTTER = 0.24;
export const BALL_R = 0.108;
const PIN_R = 0.06;
export const HEAD_Z = 18.29;
export const PIT_Z = 19.2;
export const START_Z = -0.4;
/** As far aside as the ball can start. */
export const REACH = HALF - BALL_R;

/** Row after row, from the bowler's left. */
const ROWS = [1, 2, 3, 4] as const;
export const PIN0: readonly { n: number; x: number; z: number }[] = ROWS.flatMap((count) =>
  Array.from({ length: count }, (_, place) => ({
    n: (count * (count - 1)) / 2 + place + 1,
    x: (place - (count - 1) / 2) * 0.3048,
    z: HEAD_Z + (count - 1) * 0.2635,
  })),
);

export interface LanePin {
  n: number;
  x: number;
  z: number;
  vx: number;
  vz: number;
  down: boolean;
  /** From standing, 0, to lying flat. */
  tilt: number;
  /** Where it falls to. */
  fdx: number;
  fdz: number;
  /** In the pit, beside the deck, or cleared away. */
  gone: boolean;
  /** From 0 to 1 while it is set down. */
  drop: number;
  /** Seconds since it was knocked over. Only its picture needs them: it flies, though it slides. */
  fell: number;
}

export interface LaneBall {
  x: number;
  z: number;
  vx: number;
  vz: number;
  spin: number;
  /** Radians that it has rolled. */
  roll: number;
  gutter: -1 | 0 | 1;
  gone: boolean;
  hitPins: boolean;
  /** It has just hit a bumper. */
  bumped: boolean;
}

export const rackPins = (): LanePin[] =>
  PIN0.map((spot) => ({
    ...spot,
    vx: 0,
    vz: 0,
    down: false,
    tilt: 0,
    fdx: 0,
    fdz: 1,
    gone: false,
    drop: 0,
    fell: 0,
  }));

export const ballAt = (x: number): LaneBall => ({
  x,
  z: START_Z,
  vx: 0,
  vz: 0,
  spin: 0,
  roll: 0,
  gutter: 0,
  gone: false,
  hitPins: false,
  bumped: false,
});

export const isStanding = ({ down, gone }: LanePin): boolean => !down && !gone;

/** Sends a ball off. Power is from 0 to 1, the angle in degrees to the right. */
export function launch(ball: LaneBall, angle: number, power: number, spin: number): void {
  const speed = 6.3 + 3.6 * power;
  const aim = (angle * Math.PI) / 180;
  Object.assign(ball, { vx: speed * Math.sin(aim), vz: speed * Math.cos(aim), spin });
}

const clamp = (value: number, low: number, high: number) => Math.min(high, Math.max(low, value));

/** A ball grips the lane only after some way. */
const hookAcc = (z: number, spin: number): number => 0.2 * spin * clamp((z - 5) / 7, 0, 1);

function stepBallOnly(ball: LaneBall, dt: number, bumpers: boolean): void {
  if (ball.gutter) {
    ball.z += ball.vz * dt;
    return;
  }
  ball.vx += hookAcc(ball.z, ball.spin) * dt;
  ball.vz *= 1 - 0.015 * dt;
  ball.x += ball.vx * dt;
  ball.z += ball.vz * dt;
  const side = ball.x < 0 ? -1 : 1;
  const isOnLane = ball.z > -0.2 && ball.z < HEAD_Z - 0.4;
  if (isOnLane && bumpers) {
    if (Math.abs(ball.x) <= REACH) return;
    ball.x = side * REACH;
    ball.vx = -side * (0.55 * Math.abs(ball.vx) + 0.02);
    ball.bumped = true;
  } else if (Math.abs(ball.x) > (isOnLane ? HALF : HALF + 0.05)) {
    ball.gutter = side;
    ball.x = side * (HALF + GUTTER / 2);
    ball.vx = 0;
  }
}

/** What is heard of it. */
export interface Noises {
  bumper(): void;
  pit(): void;
  clatter(speed: number): void;
}

function knock(pin: LanePin, speed: number, noises: Noises): void {
  if (speed > 0.35 && !pin.down) {
    pin.down = true;
    const fast = Math.hypot(pin.vx, pin.vz);
    [pin.fdx, pin.fdz] = fast ? [pin.vx / fast, pin.vz / fast] : [0, 0];
  }
  if (speed > 0.3) noises.clatter(speed);
}

const [BALL_MASS, PIN_MASS] = [7, 1.5] as const;

function ballMeets(ball: LaneBall, pin: LanePin, noises: Noises): void {
  const [dx, dz] = [pin.x - ball.x, pin.z - ball.z];
  const reach = BALL_R + PIN_R + (pin.down ? 0.05 * pin.tilt : 0);
  const d = Math.hypot(dx, dz);
  if (d >= reach || d <= 1e-6) return;
  const [nx, nz] = [dx / d, dz / d];
  const closing = (ball.vx - pin.vx) * nx + (ball.vz - pin.vz) * nz;
  if (closing > 0) {
    const impulse = (1.75 * closing) / (1 / BALL_MASS + 1 / PIN_MASS);
    ball.vx -= (impulse / BALL_MASS) * nx;
    ball.vz -= (impulse / BALL_MASS) * nz;
    pin.vx += (impulse / PIN_MASS) * nx;
    pin.vz += (impulse / PIN_MASS) * nz;
    knock(pin, closing, noises);
    ball.hitPins = true;
  }
  pin.x += nx * (reach - d);
  pin.z += nz * (reach - d);
}

/** A fallen pin reaches further. */
const reachOf = ({ down, tilt }: LanePin) => PIN_R + (down ? 0.06 + 0.07 * tilt : 0);

function pinsMeet(first: LanePin, second: LanePin, noises: Noises): void {
  const [dx, dz] = [second.x - first.x, second.z - first.z];
  const reach = reachOf(first) + reachOf(second);
  const d = Math.hypot(dx, dz);
  if (d >= reach || d <= 1e-6) return;
  const [nx, nz] = [dx / d, dz / d];
  const closing = (first.vx - second.vx) * nx + (first.vz - second.vz) * nz;
  if (closing > 0) {
    const change = (1.62 * closing) / 2;
    first.vx -= change * nx;
    first.vz -= change * nz;
    second.vx += change * nx;
    second.vz += change * nz;
    knock(first, 0.8 * closing, noises);
    knock(second, closing, noises);
  }
  const push = (reach - d) / 2;
  first.x -= nx * push;
  first.z -= nz * push;
  second.x += nx * push;
  second.z += nz * push;
}

function slide(pin: LanePin, dt: number): void {
  const speed = Math.hypot(pin.vx, pin.vz);
  if (speed) {
    const slower = Math.max(0, speed - (pin.down ? 3.2 : 4.5) * dt) / speed;
    pin.vx *= slower;
    pin.vz *= slower;
    pin.x += pin.vx * dt;
    pin.z += pin.vz * dt;
  }
  if (pin.down) pin.tilt = Math.min(1, pin.tilt + dt / 0.32);
  if (pin.z > PIT_Z + 0.1 || Math.abs(pin.x) > HALF + 0.05) pin.gone = pin.down = true;
  if (pin.z < HEAD_Z - 1.2) {
    pin.z = HEAD_Z - 1.2;
    pin.vz = 0.3 * Math.abs(pin.vz);
  }
}

/** The order of what happens is part of the game: the same throw always ends the same way. */
export function smallStep(
  ball: LaneBall,
  pins: readonly LanePin[],
  h: number,
  bumpers: boolean,
  noises: Noises,
): void {
  if (!ball.gone) {
    stepBallOnly(ball, h, bumpers && !ball.hitPins);
    ball.roll += (ball.vz * h) / BALL_R;
    if (ball.bumped) noises.bumper();
    ball.bumped = false;
    if (ball.z > PIT_Z + 0.4) {
      ball.gone = true;
      noises.pit();
    } else if (!ball.gutter) for (const pin of pins) if (!pin.gone) ballMeets(ball, pin, noises);
  }
  for (const pin of pins) if (!pin.gone) slide(pin, h);
  for (let first = 0; first < pins.length; first += 1)
    for (let second = first + 1; second < pins.length; second += 1)
      if (!pins[first]!.gone && !pins[second]!.gone) pinsMeet(pins[first]!, pins[second]!, noises);
}

const SMALL_STEPS = 6;

export function stepPhysics(
  ball: LaneBall,
  pins: readonly LanePin[],
  dt: number,
  bumpers: boolean,
  noises: Noises,
): void {
  for (let step = 0; step < SMALL_STEPS; step += 1) smallStep(ball, pins, dt / SMALL_STEPS, bumpers, noises);
}

/** Nothing moves any more. */
export const isCalm = (pins: readonly LanePin[]): boolean =>
  pins.every((pin) => pin.gone || (Math.hypot(pin.vx, pin.vz) < 0.05 && (!pin.down || pin.tilt >= 1)));

export interface Throw {
  startX: number;
  /** Degrees. */
  angle: number;
  power: number;
  spin: number;
}

export interface Spot {
  x: number;
  z: number;
  gutter: boolean;
}

/** The ball alone, as far as the head pin's line. Its way is added to `path`. */
export function pathOf({ startX, angle, power, spin }: Throw, bumpers: boolean, path?: Spot[]): LaneBall {
  const ball = ballAt(startX);
  launch(ball, angle, power, spin);
  let last = -1;
  for (let step = 0; step < 600 && ball.z < HEAD_Z - 0.15; step += 1) {
    stepBallOnly(ball, 1 / 60, bumpers);
    if (!path || ball.z <= last + 0.9) continue;
    path.push({ x: ball.x, z: ball.z, gutter: ball.gutter !== 0 });
    last = ball.z;
  }
  return ball;
}

// The run: how the car drives, what it touches and passes, what that scores, and the boost. Times are seconds.
import type { Random } from '../base/chance.ts';
import { type Coin, fillRows, LANES, TRAFFIC_V, type Traffic, toLane, type Vehicle } from './traffic.ts';

/** From the camera to the player's car. */
export const ZP = 3;
export const BOOST_T = 3.4;
/** Each of the countdown's steps. */
export const COUNT_S = 0.75;
const DEMO_V = 46;
/** What is nearer to the camera has been judged, and nobody sees it any more. */
const GONE = 1.2;
const KNOCKED_S = 1.4;
/** The longest way between two looks at what the car touches. */
const STRIDE = 0.5;

export interface Run extends Traffic {
  phase: 'demo' | 'ready' | 'play' | 'crash';
  /** Since the phase began. */
  phaseT: number;
  /** The countdown's steps that have begun. */
  counted: number;
  pos: number;
  trafficPos: number;
  speed: number;
  /** The speed without a boost. It rises with the time played. */
  base: number;
  runT: number;
  lane: number;
  px: number;
  camX: number;
  tilt: number;
  spin: number;
  spinV: number;
  /** The road's bend, and how far the hills have moved sideways with it. */
  curve: number;
  bgX: number;
  score: number;
  /** The score as it is displayed, on its way to the real one, and how far the display pops. */
  shown: number;
  bump: number;
  coinsGot: number;
  nears: number;
  smashes: number;
  meter: number;
  fullPinged: boolean;
  boostT: number;
  chain: number;
  lastNear: number;
}

export interface Happenings {
  count(step: number): void;
  coin(run: Run, coin: Coin): void;
  nearMiss(run: Run, points: number): void;
  smash(run: Run, car: Vehicle): void;
  crash(run: Run): void;
  boostEnds(): void;
  full(): void;
}

export interface World {
  random: Random;
  on: Happenings;
  /** The car keeps to the open lane by itself. */
  auto?: boolean;
}

/** Where the camera is in the traffic's frame. */
export const tpos = (run: Run): number => run.pos - run.trafficPos;

const lerp = (from: number, to: number, share: number) => from + (to - from) * Math.min(1, share);

/** The hills stay where the run before has left them. */
export function resetRun(phase: 'demo' | 'ready', random: Random, bgX = 0): Run {
  const isDemo = phase === 'demo';
  const run: Run = {
    phase,
    phaseT: 0,
    counted: 0,
    pos: 0,
    trafficPos: 0,
    speed: isDemo ? DEMO_V : 0,
    base: isDemo ? DEMO_V : 38,
    runT: 0,
    cars: [],
    coins: [],
    rows: [],
    safeLane: 1,
    lastRowZ: isDemo ? 40 : 70,
    lane: 1,
    px: 0,
    camX: 0,
    tilt: 0,
    spin: 0,
    spinV: 0,
    curve: 0,
    bgX,
    score: 0,
    shown: 0,
    bump: 0,
    coinsGot: 0,
    nears: 0,
    smashes: 0,
    meter: 0,
    fullPinged: false,
    boostT: 0,
    chain: 0,
    lastNear: -9,
  };
  if (isDemo) fillRows(run, { tpos: 0, base: run.base, runT: 0 }, random);
  return run;
}

/** Ends the countdown. */
export function begin(run: Run): void {
  run.phase = 'play';
  run.phaseT = 0;
  run.lastRowZ = Math.max(run.lastRowZ, tpos(run) + 60);
}

/** False at the road's edge, where there is no further lane. */
export function steer(run: Run, side: -1 | 1): boolean {
  const lane = toLane(run.lane + side);
  if (lane === run.lane) {
    run.tilt += 0.05 * side;
    return false;
  }
  run.lane = lane;
  return true;
}

/** Nothing while a boost runs. */
export function tryBoost(run: Run): 'boost' | 'refused' | undefined {
  if (run.phase !== 'play' || run.boostT > 0) return undefined;
  if (run.meter < 1) return 'refused';
  run.boostT = BOOST_T;
  run.meter = 0;
  return 'boost';
}

function gain(run: Run, points: number, meter = 0): void {
  run.score += points;
  run.bump = 1;
  if (run.boostT <= 0) run.meter = Math.min(1, run.meter + meter);
}

/** On which side of the player's car it is. */
const sideOf = (run: Run, car: Vehicle) => (LANES[car.lane]! >= run.px ? 1 : -1);

function nearMiss(run: Run, { on }: World): void {
  run.chain = run.runT - run.lastNear < 2.5 ? run.chain + 1 : 1;
  run.lastNear = run.runT;
  run.nears += 1;
  const points = 100 * Math.min(run.chain, 5);
  gain(run, points, 0.12);
  on.nearMiss(run, points);
}

function smash(run: Run, car: Vehicle, { on, random }: World): void {
  const side = sideOf(run, car);
  car.knock = { t: 0, x: 0, vx: side * (2.5 + 1.5 * random()), rot: 0, vr: side * (6 + 4 * random()) };
  run.smashes += 1;
  gain(run, 150);
  on.smash(run, car);
}

function crash(run: Run, car: Vehicle, { on }: World): void {
  const side = sideOf(run, car);
  run.phase = 'crash';
  run.phaseT = 0;
  run.boostT = 0;
  run.spinV = -9 * side;
  car.knock = { t: 0, x: 0, vx: 0.8 * side, rot: 0, vr: 2 * side };
  run.score = Math.round(run.score);
  on.crash(run);
}

/** True when that ends the run. */
function touches(run: Run, world: World): boolean {
  const isDemo = run.phase === 'demo';
  const pz = tpos(run) + ZP;
  for (const car of run.cars) {
    if (car.knock) continue;
    const dz = car.z - pz;
    const dx = Math.abs(LANES[car.lane]! - run.px);
    if (!isDemo && Math.abs(dz) < car.len && dx < 0.42) {
      if (run.boostT <= 0) {
        crash(run, car, world);
        return true;
      }
      smash(run, car, world);
    } else if (!car.passed && dz < -car.len - 0.2) {
      car.passed = true;
      if (!isDemo && dx < 0.95 && run.boostT <= 0) nearMiss(run, world);
    }
  }
  return false;
}

function takeCoins(run: Run, { on }: World): void {
  const pz = tpos(run) + ZP;
  for (const coin of run.coins) {
    if (coin.got || Math.abs(coin.z - pz) >= 0.9 || Math.abs(LANES[coin.lane]! - run.px) >= 0.4) continue;
    coin.got = true;
    if (run.phase !== 'demo') {
      run.coinsGot += 1;
      gain(run, 50, 0.035);
    }
    on.coin(run, coin);
  }
}

/** What each phase does to the speed and its clocks. */
const PACE: Readonly<Record<Run['phase'], (run: Run, dt: number, on: Happenings) => void>> = {
  demo(run, dt) {
    run.speed = lerp(run.speed, DEMO_V, dt);
  },
  ready(run, dt, on) {
    run.speed = lerp(run.speed, 0.6 * run.base, 1.2 * dt);
    while (run.counted <= 3 && run.phaseT >= run.counted * COUNT_S) {
      on.count(run.counted);
      run.counted += 1;
    }
    if (run.counted > 3) begin(run);
  },
  play(run, dt, on) {
    run.runT += dt;
    run.base = Math.min(90, 38 + 0.5 * run.runT);
    const isBoosting = run.boostT > 0;
    run.speed = lerp(run.speed, isBoosting ? 1.6 * run.base : run.base, (isBoosting ? 3 : 1.4) * dt);
    if (isBoosting) {
      run.boostT = Math.max(0, run.boostT - dt);
      if (!run.boostT) on.boostEnds();
    } else run.meter = Math.min(1, run.meter + 0.02 * dt);
    if (run.meter >= 1 && !run.fullPinged) on.full();
    run.fullPinged = run.meter >= 1;
  },
  crash(run, dt) {
    run.speed *= Math.exp(-2.2 * dt);
    run.spin += run.spinV * dt;
    run.spinV *= Math.exp(-2 * dt);
  },
};

/** In strides so short that nothing is jumped over, however fast the car and however slow the frames. */
function move(run: Run, dt: number, world: World): void {
  const strides = Math.max(1, Math.ceil((run.speed * dt) / STRIDE));
  const part = dt / strides;
  let isOver = run.phase === 'crash';
  for (let stride = 0; stride < strides; stride += 1) {
    run.pos += run.speed * part;
    run.trafficPos += TRAFFIC_V * part;
    if (isOver) continue;
    run.px += (LANES[run.lane]! - run.px) * (1 - Math.exp(-13 * part));
    if (run.phase === 'ready') continue;
    if (run.phase === 'play') run.score += 0.5 * run.speed * part;
    isOver = touches(run, world);
    if (!isOver) takeCoins(run, world);
  }
}

function followOpenLane(run: Run): void {
  const next = run.rows.find(({ z }) => z > tpos(run) + ZP - 2.2);
  if (next) run.lane = next.safe;
}

function stepTraffic(run: Run, dt: number): void {
  for (const car of run.cars) {
    const { knock } = car;
    if (!knock) continue;
    knock.t += dt;
    knock.x += knock.vx * dt;
    knock.rot += knock.vr * dt;
    car.z += 10 * dt;
  }
  const gone = tpos(run) + GONE;
  run.cars = run.cars.filter(({ z, knock }) => z > gone && (knock?.t ?? 0) < KNOCKED_S);
  run.coins = run.coins.filter(({ z, got }) => !got && z > gone);
  run.rows = run.rows.filter(({ z }) => z > tpos(run) - 5);
}

/** The display of the score, which also moves while the road stands still. */
export function settle(run: Run, dt: number): void {
  run.shown = lerp(run.shown, run.score, 8 * dt);
  if (Math.abs(run.score - run.shown) < 0.5) run.shown = run.score;
  run.bump = Math.max(0, run.bump - 3 * dt);
}

export function step(run: Run, dt: number, world: World): void {
  run.phaseT += dt;
  PACE[run.phase](run, dt, world.on);
  if (run.phase === 'demo' || (run.phase === 'play' && world.auto)) followOpenLane(run);
  const from = run.px;
  move(run, dt, world);
  if (run.phase === 'play' || run.phase === 'demo') {
    fillRows(run, { tpos: tpos(run), base: run.base, runT: run.runT }, world.random);
  }
  stepTraffic(run, dt);
  if (run.phase !== 'crash') {
    const lean = (0.025 * (run.px - from)) / Math.max(dt, 0.001);
    run.tilt = lerp(run.tilt, Math.min(0.16, Math.max(-0.16, lean)), 14 * dt);
  }
  run.camX = lerp(run.camX, 0.55 * run.px, 6 * dt);
  run.curve = 1.1 * Math.sin(0.0042 * run.pos) * Math.sin(0.0013 * run.pos + 1.2);
  run.bgX += 1.6 * run.curve * run.speed * dt;
}

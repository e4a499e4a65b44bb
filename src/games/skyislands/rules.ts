// A run over the islands: running, jumping twice, landing, and what moves, breaks or throws on the way. A fall costs time
// only. Time and the direction are arguments, and whatever shall be seen or heard is told as it happens.
import { clamp } from '../base/numbers.ts';
import {
  type Box,
  bears,
  buildStage,
  COIN_UP,
  type Collider,
  dropStage,
  type Ground,
  type Island,
  moveGround,
  newGround,
  restore,
} from './ground.ts';
import { LAST_STAGE, type Point, stageOf } from './stages.ts';

const RUN_SPEED = 6.6;
/** How quickly the legs reach it, on the ground and in the air. */
const [GRIP, AIR_GRIP] = [14, 6];
const [GROUND_JUMP, AIR_JUMP, BOUNCE] = [11, 9.5, 19];
const [GRAVITY, FASTEST_FALL] = [28, -30];
/** A jump still counts so long after an edge, and is kept so long for a landing. */
const [COYOTE_S, BUFFER_S] = [0.1, 0.15];
const [KNOCK_ACROSS, KNOCK_UP] = [10, 7];
const COIN_REACH = 1.4;
/** So far below all that stands in a stage. */
const FALL_DEPTH = 14;
const CHECKPOINT_UP = 0.05;
/** On a slow machine a frame is walked through in smaller steps, so that everyone jumps equally high and far. */
const STEPS_PER_S = 60;

/** What happens in a run, for eyes and ears. */
export type Happening =
  | 'start'
  | 'jump'
  | 'air jump'
  | 'bounce'
  | 'land'
  | 'knock'
  | 'fall'
  | 'finish'
  | { coin: Box }
  | { checkpoint: number };
export type Tell = (what: Happening) => void;

/** Where the player steers: −1 to 1 to the right and to the back. */
export interface Steer {
  x: number;
  z: number;
}

export interface World extends Point, Ground {
  state: 'title' | 'play' | 'over';
  /** Seconds since the page loaded. */
  clock: number;
  stage: number;
  /** The stage that the run began at. */
  first: number;
  time: number;
  coins: number;
  falls: number;
  vx: number;
  vy: number;
  vz: number;
  /** Radians: 0 looks to the viewer. */
  facing: number;
  support?: Collider;
  /** Seconds left. */
  coyote: number;
  jumpBuffer: number;
  /** 0 on the ground, 1 after a jump or a bounce, 2 after the one in the air. */
  jumps: number;
  checkpoint: Point;
  /** The highest stage ever reached, and the seconds of the best run from the first to the last; 0 without one. */
  reached: number;
  bestTime: number;
}

export function newWorld(reached = 1, bestTime = 0): World {
  const still = { x: 0, y: 0, z: 0, vx: 0, vy: 0, vz: 0, facing: 0, coyote: 0, jumpBuffer: 0, jumps: 0 };
  const counts = { clock: 0, stage: 1, first: 1, time: 0, coins: 0, falls: 0 };
  const checkpoint = { x: 0, y: 0, z: 0 };
  const world: World = {
    state: 'title',
    ...newGround(),
    ...still,
    ...counts,
    checkpoint,
    reached,
    bestTime,
  };
  placeAtStage(world, 1);
  return world;
}

function standAtCheckpoint(world: World): void {
  const { x, y, z } = world.checkpoint;
  Object.assign(world, { x, y, z, vx: 0, vy: 0, vz: 0, support: undefined, jumps: 0, jumpBuffer: 0 });
}

function setCheckpoint(world: World, stage: number): void {
  const { x, y, z } = stageOf(stage).start;
  world.stage = stage;
  world.checkpoint = { x, y: y + CHECKPOINT_UP, z };
}

export function placeAtStage(world: World, stage: number): void {
  const at = clamp(Math.trunc(stage) || 1, 1, LAST_STAGE);
  for (const built of [...world.built.keys()]) dropStage(world, built);
  buildStage(world, at);
  buildStage(world, at + 1);
  Object.assign(world.start, stageOf(at).start);
  setCheckpoint(world, at);
  standAtCheckpoint(world);
}

export function startRun(world: World, tell: Tell, first = 1): void {
  placeAtStage(world, first);
  Object.assign(world, { state: 'play', first: world.stage, time: 0, coins: 0, falls: 0, facing: Math.PI });
  tell('start');
}

/** Takes effect with the next step in which a jump is possible. */
export function requestJump(world: World): void {
  world.jumpBuffer = BUFFER_S;
}

function reachStage(world: World, stage: number, tell: Tell): void {
  setCheckpoint(world, stage);
  world.reached = Math.max(world.reached, stage);
  dropStage(world, stage - 2);
  buildStage(world, stage + 1);
  tell({ checkpoint: stage });
}

function finishRun(world: World, tell: Tell): void {
  world.state = 'over';
  world.reached = LAST_STAGE;
  const isBest = !world.bestTime || world.time < world.bestTime;
  if (world.first === 1 && isBest) world.bestTime = world.time;
  tell('finish');
}

function run(world: World, dt: number, steer: Steer): void {
  const long = Math.hypot(steer.x, steer.z);
  const most = Math.max(1, long);
  const share = Math.min(1, (world.support ? GRIP : AIR_GRIP) * dt);
  world.vx += ((RUN_SPEED * steer.x) / most - world.vx) * share;
  world.vz += ((RUN_SPEED * steer.z) / most - world.vz) * share;
  if (long > 0.15) world.facing = Math.atan2(steer.x, steer.z);
}

function ride(world: World, dt: number): void {
  const { support } = world;
  if (support?.kind === 'box') {
    world.x += support.dx;
    world.y += support.dy;
    world.z += support.dz;
  }
  world.coyote = support ? COYOTE_S : Math.max(0, world.coyote - dt);
}

function jump(world: World, dt: number, tell: Tell): void {
  const isWanted = world.jumpBuffer > 0;
  world.jumpBuffer = Math.max(0, world.jumpBuffer - dt);
  const fromGround = Boolean(world.support) || world.coyote > 0;
  if (!isWanted || (!fromGround && world.jumps >= 2)) return;
  world.vy = fromGround ? GROUND_JUMP : AIR_JUMP;
  world.jumps = fromGround ? 1 : 2;
  Object.assign(world, { support: undefined, coyote: 0, jumpBuffer: 0 });
  tell(fromGround ? 'jump' : 'air jump');
}

/** `before` is the height of the feet before this step's move. */
function findSupport(world: World, before: number): Collider | undefined {
  if (world.vy > 0) return;
  for (const on of world.colliders) {
    if (before >= on.y - 0.05 && world.y <= on.y + 0.02 && bears(on, world.x, world.z)) return on;
  }
  return;
}

function landOnIsland(world: World, { stage }: Island, tell: Tell): void {
  if (stage === LAST_STAGE) finishRun(world, tell);
  else if (stage && stage + 1 > world.stage) reachStage(world, stage + 1, tell);
}

function land(world: World, before: number, wasStanding: boolean, tell: Tell): void {
  const on = findSupport(world, before);
  world.support = on;
  if (!on) return;
  world.y = on.y;
  world.vy = world.jumps = 0;
  if (wasStanding) return;
  if (on.kind === 'box' && on.type === 'bounce') {
    Object.assign(world, { vy: BOUNCE, support: undefined, jumps: 1 });
    tell('bounce');
    return;
  }
  tell('land');
  if (on.kind === 'island') landOnIsland(world, on, tell);
  else if (on.type === 'crumble' && on.crumbleT < 0) on.crumbleT = 0;
}

function meetBar(world: World, { x, y, z, w, turn }: Box, tell: Tell): void {
  const offX = world.x - x;
  const offZ = world.z - z;
  if (Math.abs(world.y - y) >= 1.2 || Math.abs(offX) >= 2.5 || Math.abs(offZ) >= 2.5) return;
  const sine = Math.sin(turn);
  const cosine = Math.cos(turn);
  const across = offX * sine + offZ * cosine;
  if (Math.abs(offX * cosine - offZ * sine) > w / 2 + 0.3 || Math.abs(across) >= 0.5) return;
  // For some steps the bar still reaches whom it has just hit.
  const isFlying = Math.hypot(world.vx, world.vz) > 1.05 * RUN_SPEED;
  const way = KNOCK_ACROSS * (across < 0 ? -1 : 1);
  Object.assign(world, { vx: way * sine, vy: KNOCK_UP, vz: way * cosine, support: undefined });
  if (!isFlying) tell('knock');
}

function takeCoin(world: World, box: Box, tell: Tell): void {
  const squared = (world.x - box.x) ** 2 + (world.y - box.y - COIN_UP) ** 2 + (world.z - box.z) ** 2;
  if (squared >= COIN_REACH) return;
  box.coin = false;
  world.coins += 1;
  tell({ coin: box });
}

function fallenBelow({ y, stage }: World): boolean {
  const { start, plats } = stageOf(stage);
  let lowest = start.y;
  for (const plat of plats) lowest = Math.min(lowest, plat.y);
  return y < lowest - FALL_DEPTH;
}

function fall(world: World, tell: Tell): void {
  world.falls += 1;
  standAtCheckpoint(world);
  for (const box of world.colliders) if (box.kind === 'box') restore(box);
  tell('fall');
}

function stepPlayer(world: World, dt: number, steer: Steer, tell: Tell): void {
  world.time += dt;
  run(world, dt, steer);
  const wasStanding = Boolean(world.support);
  ride(world, dt);
  jump(world, dt, tell);
  world.vy = Math.max(FASTEST_FALL, world.vy - GRAVITY * dt);
  const before = world.y;
  world.x += world.vx * dt;
  world.y += world.vy * dt;
  world.z += world.vz * dt;
  land(world, before, wasStanding, tell);
  for (const box of world.colliders) {
    if (box.kind !== 'box') continue;
    if (box.type === 'spin') meetBar(world, box, tell);
    else if (box.coin && box.live) takeCoin(world, box, tell);
  }
  if (fallenBelow(world)) fall(world, tell);
}

/** One frame. */
export function stepWorld(world: World, dt: number, steer: Steer, tell: Tell): void {
  const steps = Math.max(1, Math.round(dt * STEPS_PER_S));
  for (let step = 0; step < steps; step += 1) {
    world.clock += dt / steps;
    moveGround(world, world.clock, dt / steps);
    if (world.state === 'play') stepPlayer(world, dt / steps, steer, tell);
  }
}

/** The share of the current stage that lies behind the player. */
export function progressOf({ stage, z }: World): number {
  const { start, end } = stageOf(stage);
  return clamp((z - start.z) / (end.z - start.z), 0, 1);
}

/** The highest top at or below the feet. */
export function topBelow({ colliders, x, y, z }: World): number | undefined {
  let top: number | undefined;
  for (const on of colliders) {
    if (on.y <= y + 0.05 && on.y > (top ?? Number.NEGATIVE_INFINITY) && bears(on, x, z, -0.1)) top = on.y;
  }
  return top;
}

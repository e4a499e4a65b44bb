// What one can stand on: the islands and platforms of the few stages around the player, and how they move.
import { LAST_STAGE, type Platform, type Point, stageOf } from './stages.ts';

export interface Island extends Point {
  kind: 'island';
  r: number;
  /** The stage that it ends; none where a run began. */
  stage?: number;
}

export interface Box extends Platform {
  kind: 'box';
  stage: number;
  /** Where it stands when nothing moves it. */
  bx: number;
  by: number;
  /** Whether it bears. */
  live: boolean;
  /** Seconds since it was first stepped on, −1 before: only the crumbling kind counts them. */
  crumbleT: number;
  /** How far it moved in this step. */
  dx: number;
  dy: number;
  dz: number;
  /** The bar's direction, in radians. */
  turn: number;
  /** Its coin is still there. */
  coin: boolean;
}

export type Collider = Island | Box;

export interface Ground {
  /** By the number of the stage. */
  built: Map<number, Collider[]>;
  /** All of them, in the order they were built; the island where the run began comes last. */
  colliders: Collider[];
  start: Island;
}

const END_RADIUS = 3.7;
const START_RADIUS = 4.1;
/** So far beyond a platform's edge a foot still holds. */
const TOES = 0.21;
export const COIN_UP = 1.1;
/** Seconds after which a crumbling platform falls, and after which it is back. */
export const [CRUMBLE_S, BACK_S] = [0.6, 4];

export const newGround = (): Ground => {
  const start: Island = { kind: 'island', x: 0, y: 0, z: 0, r: START_RADIUS };
  return { built: new Map(), colliders: [start], start };
};

const relist = (ground: Ground) => {
  ground.colliders = [...ground.built.values()].flat();
  ground.colliders.push(ground.start);
};

export function buildStage(ground: Ground, stage: number): void {
  if (stage < 1 || stage > LAST_STAGE || ground.built.has(stage)) return;
  const { plats, end } = stageOf(stage);
  const island: Island = { kind: 'island', ...end, r: END_RADIUS, stage };
  const boxes = plats.map((plat): Box => {
    const still = { live: true, crumbleT: -1, dx: 0, dy: 0, dz: 0, turn: 0 };
    return { kind: 'box', ...plat, ...still, stage, bx: plat.x, by: plat.y, coin: plat.type !== 'spin' };
  });
  ground.built.set(stage, [island, ...boxes]);
  relist(ground);
}

export function dropStage(ground: Ground, stage: number): void {
  if (ground.built.delete(stage)) relist(ground);
}

export function restore(box: Box): void {
  box.crumbleT = -1;
  box.live = true;
}

/** Moves all platforms to where they are at that time of the world's clock. */
export function moveGround({ colliders }: Ground, clock: number, dt: number): void {
  for (const box of colliders) {
    if (box.kind !== 'box') continue;
    if (box.type === 'move') {
      const way = box.amp * Math.sin(1.3 * clock + box.ph);
      const x = box.axis === 'x' ? box.bx + way : box.bx;
      const y = box.axis === 'y' ? box.by + 0.6 * way : box.by;
      box.dx = x - box.x;
      box.dy = y - box.y;
      box.x = x;
      box.y = y;
    } else if (box.type === 'spin') box.turn += box.spd * dt;
    else if (box.crumbleT >= 0) {
      box.crumbleT += dt;
      if (box.crumbleT > CRUMBLE_S) box.live = false;
      if (box.crumbleT >= BACK_S) restore(box);
    }
  }
}

/** Whether it is below that place. A margin makes it wider on every side, or narrower. */
export function bears(on: Collider, x: number, z: number, margin = 0): boolean {
  if (on.kind === 'island') return (x - on.x) ** 2 + (z - on.z) ** 2 <= (on.r + margin) ** 2;
  const edge = TOES + margin;
  return on.live && Math.abs(x - on.x) <= on.w / 2 + edge && Math.abs(z - on.z) <= on.d / 2 + edge;
}

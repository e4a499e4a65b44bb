// The enemies: they fly in along curves, sway in formation, dive at the ship and come back from above.
import { clamp } from '../base/numbers.ts';
import { type Battle, between, type Enemy, KINDS, type Kind, launch, type Path } from './battle.ts';
import { hitPlayer } from './ship.ts';
import { reward } from './tokens.ts';

/**
 * Takes each enemy through its states: waiting, flying in, holding its place, diving, and coming
 * back from above. A new one stands in formation at once unless sendIn gives it a curve and a
 * delay, or startDive sends it off. swayFormation sets the offset that the places move by,
 * scheduleDives picks who leaves them, and stepEnemies moves everyone and tests for contact with
 * the ship. Bonus enemies leave at the end of their curve, and free ones at the end of their dive.
 * The flag listed must agree with battle.enemies, because enemies may vanish in the middle of a
 * step.
 */
export function addEnemy(battle: Battle, type: Kind, sx: number, sz: number): Enemy {
  const enemy: Enemy = {
    type,
    ...KINDS[type],
    ...{ sx, sz, x: sx, z: sz, yaw: 0, bank: 0 },
    ...{ st: 'form', u: 0, dur: 1, delay: 0, path: [] },
    ...{ fire: between(battle, 1.5, 4), shots: 0, flash: 0, free: false, bonus: false, listed: true },
  };
  battle.enemies.push(enemy);
  return enemy;
}

/** Sends an enemy in later: until then nothing can touch it. */
export function sendIn(enemy: Enemy, path: Path, delay: number, dur: number): void {
  // It waits at the first point of its curve. stepEnemies sets u to 0 when the delay is over.
  const [x = 0, z = 0] = path;
  Object.assign(enemy, { st: 'wait', path, delay, dur, x, z });
}

function shotsOfDive({ type }: Enemy, battle: Battle): number {
  const { d } = battle.wave;
  if (type === 'stinger') return d < 2.5 ? 1 : 2;
  // Wardens don't shoot in a dive. Drones and splitters may from d = 2 on, with a chance of 0.1 d
  // up to 0.8: at d = 3 that is 30%.
  return type !== 'warden' && d >= 2 && battle.random() < Math.min(0.8, 0.1 * d) ? 1 : 0;
}

/** The curve stays as it is at the start: it doesn't follow the ship. */
export function startDive(battle: Battle, enemy: Enemy, side = enemy.x < battle.ship.x ? 1 : -1): void {
  const { ship, field } = battle;
  const { x, z } = enemy;
  const aim = clamp(ship.x + between(battle, -2, 2), -field.W, field.W);
  const away = clamp(ship.x + 3 * side, -field.W - 2, field.W + 2);
  // First up and sideways, then towards a spot within 2 units of the ship's x, and out 6 units
  // below the view. Eight numbers give the curve an end of its own.
  enemy.path = [x, z, x + 4 * side, z - 3, aim, (ship.z + z) / 2 + 2, away, field.zBot + 6];
  const haste = enemy.type === 'stinger' ? 0.8 : 1;
  // A ship 13 units below gives 13 / 6.5 = 2 seconds, and 1.6 for a stinger. The limits keep near
  // dives from being too sudden and far ones from dragging.
  enemy.dur = clamp(Math.abs(ship.z - z) / 6.5, 1.8, 3.2) * haste;
  enemy.u = 0;
  enemy.st = 'dive';
  enemy.shots = shotsOfDive(enemy, battle);
  enemy.fire = between(battle, 0.4, 0.9);
}

/**
 * Only for an enemy that is still listed: for any other, indexOf gives −1 and splice would take
 * out the last enemy instead.
 */
function unlist(battle: Battle, enemy: Enemy): void {
  enemy.listed = false;
  battle.enemies.splice(battle.enemies.indexOf(enemy), 1);
}

export function destroyEnemy(battle: Battle, enemy: Enemy): void {
  // Whoever still holds an enemy that has gone can't earn its points a second time.
  if (!enemy.listed) return;
  unlist(battle, enemy);
  const { type, x, z } = enemy;
  // A stinger gives 150 in formation and 300 in a dive.
  const points = enemy.st === 'dive' ? 2 * enemy.pts : enemy.pts + (enemy.bonus ? 100 : 0);
  battle.score += points;
  battle.tell({ what: 'enemy down', enemy, points });
  // A bonus splitter is counted but doesn't split, so no drones beyond the number sent appear.
  if (enemy.bonus) battle.bonusDown += 1;
  else if (type === 'splitter') {
    for (const side of [-1, 1]) {
      const half = addEnemy(battle, 'drone', x + 0.6 * side, z);
      half.free = true;
      startDive(battle, half, side);
    }
  }
  reward(battle, x, z, type === 'warden' ? 0.3 : 0.07);
}

export function hurtEnemy(battle: Battle, enemy: Enemy, damage: number): void {
  enemy.hp -= damage;
  enemy.flash = 0.08;
  battle.tell({ what: 'enemy hit' });
  if (enemy.hp <= 0) destroyEnemy(battle, enemy);
}

/**
 * From 7 up to 13: at d = 4 it is 8.8, and from about d = 13.3 on it grows no more.
 */
export const bulletSpeed = ({ wave }: Battle): number => 7 + Math.min(6, 0.45 * wave.d);

/** Towards the ship. */
export const aimAngle = ({ ship }: Battle, x: number, z: number): number =>
  Math.atan2(ship.x - x, ship.z - z);

export function fireBullet(
  battle: Battle,
  x: number,
  z: number,
  angle: number,
  speed = bulletSpeed(battle),
): void {
  // Angle 0 points down the screen and a quarter turn to the right, as aimAngle measures it; hence
  // sine for x and cosine for z.
  launch(battle.bullets, x, z, speed * Math.sin(angle), speed * Math.cos(angle));
}

export function swayFormation(battle: Battle): void {
  let widest = 0;
  for (const { free, sx } of battle.enemies) if (!free) widest = Math.max(widest, Math.abs(sx));
  // Keeps the outermost place 0.8 inside the field: with W = 12 and a place at 10, the sway is
  // 1.2. A formation that is too wide doesn't move sideways.
  const room = Math.max(0, Math.min(2.2, battle.field.W - widest - 0.8));
  battle.sway.x = Math.sin(0.55 * battle.clock) * room;
  battle.sway.z = 0.35 * Math.sin(1.3 * battle.clock);
}

const inForm = ({ st }: Enemy) => st === 'form';

/** Now and then some of the formation dive: sooner and more of them where it is harder. */
export function scheduleDives(battle: Battle, dt: number): void {
  const { enemies, wave } = battle;
  // With nobody in formation the countdown stands still, so no dive builds up meanwhile.
  if (battle.phase !== 'fight' || !enemies.some(inForm)) return;
  battle.diveIn -= dt;
  if (battle.diveIn > 0) return;
  const { d } = wave;
  const patience = d < 2.5 ? 1.7 : d < 4 ? 1.25 : 1;
  // At d = 3 the next dive comes after about 1.1 to 2.5 seconds.
  battle.diveIn = (between(battle, 1.1, 2.4) / (1 + 0.07 * d)) * patience;
  const ready = enemies.filter(inForm);
  // At d = 5 with three ready, 1 + 1 + 0 + 1 = 3 dive together. The last few of a wave thus come
  // sooner.
  const many = 1 + Number(d > 4) + Number(d > 8) + Number(ready.length < 4);
  for (let left = Math.min(ready.length, many); left > 0; left -= 1) {
    // Taken out of ready, so that nobody is drawn twice.
    const [diver] = ready.splice(Math.floor(battle.random() * ready.length), 1);
    startDive(battle, diver as Enemy);
  }
}

/** Brings it to where it is on its curve; without an end of its own, the curve ends at its place in the formation. */
function follow(enemy: Enemy, { sway }: Battle): void {
  const { path } = enemy;
  const u = Math.min(1, enemy.u);
  const v = 1 - u;
  // The weights of a cubic Bézier curve. They add up to 1; halfway they are 0.125, 0.375, 0.375
  // and 0.125.
  const [a, b, c, d] = [v * v * v, 3 * v * v * u, 3 * v * u * u, u * u * u];
  enemy.x = a * path[0]! + b * path[2]! + c * path[4]! + d * (path[6] ?? enemy.sx + sway.x);
  enemy.z = a * path[1]! + b * path[3]! + c * path[5]! + d * (path[7] ?? enemy.sz + sway.z);
}

function holdPlace(battle: Battle, enemy: Enemy, dt: number): void {
  // Covers a share of the way that is left, 30% for a step of 0.05 seconds. The limit of 1 keeps a
  // long step from overshooting.
  const near = Math.min(1, 6 * dt);
  enemy.x += (enemy.sx + battle.sway.x - enemy.x) * near;
  enemy.z += (enemy.sz + battle.sway.z - enemy.z) * near;
  if (enemy.type !== 'warden' || battle.phase !== 'fight') return;
  enemy.fire -= dt;
  if (enemy.fire > 0) return;
  enemy.fire = between(battle, 2.4, 4.2) / (1 + 0.05 * battle.wave.d);
  const angle = aimAngle(battle, enemy.x, enemy.z);
  fireBullet(battle, enemy.x, enemy.z + 0.8, angle - 0.12);
  fireBullet(battle, enemy.x, enemy.z + 0.8, angle + 0.12);
  battle.tell({ what: 'warden fires' });
}

function dive(battle: Battle, enemy: Enemy, dt: number): void {
  follow(enemy, battle);
  if (enemy.shots > 0) {
    enemy.fire -= dt;
    // Fires only from more than 4 units above the ship, which leaves the player time to dodge.
    if (enemy.fire <= 0 && enemy.z < battle.ship.z - 4) {
      fireBullet(battle, enemy.x, enemy.z + 0.6, aimAngle(battle, enemy.x, enemy.z));
      enemy.shots -= 1;
      enemy.fire = 0.35;
      battle.tell({ what: 'diver fires' });
    }
  }
  if (enemy.u < 1) return;
  if (enemy.free) {
    unlist(battle, enemy);
    return;
  }
  const { sx } = enemy;
  const { zTop } = battle.field;
  // Only three points: follow takes the swaying place as the fourth, so it arrives where holdPlace
  // goes on from.
  enemy.path = [sx, zTop - 7, sx, zTop - 3, sx, zTop];
  Object.assign(enemy, { st: 'return', u: 0, dur: 1.6, x: sx, z: zTop - 7 });
}

function fly(battle: Battle, enemy: Enemy, dt: number): void {
  if (enemy.st === 'form') {
    holdPlace(battle, enemy, dt);
    return;
  }
  enemy.u += dt / enemy.dur;
  if (enemy.st === 'dive') dive(battle, enemy, dt);
  else {
    follow(enemy, battle);
    if (enemy.u < 1) return;
    if (enemy.st === 'fly') unlist(battle, enemy);
    else enemy.st = 'form';
  }
}

/**
 * Brings a difference into the range from −π to π: 350 degrees becomes −10, and the nose doesn't
 * turn the long way round.
 */
const shortestWay = (angle: number) => Math.atan2(Math.sin(angle), Math.cos(angle));

/** Turns its nose to where it flies; in formation, to the player. */
function lean(enemy: Enemy, movedX: number, movedZ: number, dt: number): void {
  const near = Math.min(1, 8 * dt);
  const isStill = enemy.st === 'form' || Math.hypot(movedX, movedZ) < 0.001;
  const wanted = enemy.st === 'form' ? 0 : isStill ? enemy.yaw : Math.atan2(movedX, movedZ);
  enemy.yaw += shortestWay(wanted - enemy.yaw) * near;
  // Dividing by dt makes it depend on speed, not on the frame rate: 10 units a second to the right
  // lean it by −0.3.
  enemy.bank += (clamp((-0.03 * movedX) / dt, -0.5, 0.5) - enemy.bank) * near;
}

/** The enemies of this step: some go and some come while it lasts. */
const now: Enemy[] = [];

export function stepEnemies(battle: Battle, dt: number): void {
  const { ship } = battle;
  now.length = 0;
  // A copy, as the list changes during the loop. Enemies added meanwhile have their first step
  // next time; those removed are skipped by listed.
  for (const enemy of battle.enemies) now.push(enemy);
  for (const enemy of now) {
    if (!enemy.listed) continue;
    enemy.flash = Math.max(0, enemy.flash - dt);
    if (enemy.st === 'wait') {
      enemy.delay -= dt;
      if (enemy.delay > 0) continue;
      // Bonus enemies only pass through: in "fly" the end of the curve takes them off the list,
      // while "enter" ends in formation.
      enemy.st = enemy.bonus ? 'fly' : 'enter';
      enemy.u = 0;
      continue;
    }
    const { x, z, st } = enemy;
    fly(battle, enemy, dt);
    if (!enemy.listed) continue;
    // What comes back from above has jumped there.
    if (st !== 'dive' || enemy.st === 'dive') lean(enemy, enemy.x - x, enemy.z - z, dt);
    // Less than the full radius, so that a near miss stays a miss: a drone touches at 0.75 × 0.9 +
    // 0.45 = 1.125 units. Waiting enemies never get this far.
    const reach = 0.75 * enemy.r + 0.45;
    if (battle.state === 'play' && Math.hypot(enemy.x - ship.x, enemy.z - ship.z) < reach) {
      destroyEnemy(battle, enemy);
      hitPlayer(battle);
    }
  }
}

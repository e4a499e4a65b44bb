// What is fired: the ship's shots and missiles, the enemies' bullets, and the Nova bomb.
import { type Battle, type Enemy, launch, remove, type Shot, type Shots } from './battle.ts';
import { hurtCarrier } from './carrier.ts';
import { hurtEnemy } from './enemies.ts';
import { hurtRock } from './rocks.ts';
import { hitPlayer } from './ship.ts';

/** Where each shot leaves, beside the ship's middle, and its angle. Each power has the shots of those below it. */
const BARRELS = [
  [-0.95, 0],
  [0.95, 0],
  [0, 0],
  [-0.5, -0.16],
  [0.5, 0.16],
  [-0.9, -0.3],
  [0.9, 0.3],
] as const;
/**
 * Indexed by the ship's power, this says how many entries of BARRELS fire, counted from the top:
 * at power 3 the first five, so the two with an angle of 0.3 stay silent. Powers 4 and 5 both fire
 * all seven and differ only in damage and in how often missiles leave.
 */
const SHOTS_OF_POWER = [0, 2, 3, 5, 7, 7] as const;
const SHOT_SPEED = 30;
const MISSILE_SPEED = 18;
const [REPEAT_S, ARCADE_REPEAT_S] = [0.15, 0.2];
/** In arcade no new volley starts with more than that in flight. */
const ARCADE_SHOTS = 6;

function fireVolley(battle: Battle): void {
  const { ship, power } = battle;
  const count = SHOTS_OF_POWER[power] ?? 0;
  for (let barrel = 0; barrel < count; barrel += 1) {
    const [off, angle] = BARRELS[barrel]!;
    // Ahead is towards smaller z. Sine and cosine keep the speed at 30 whatever the angle: at 0.3
    // it splits into about 8.9 sideways and 28.7 ahead.
    const [vx, vz] = [SHOT_SPEED * Math.sin(angle), -SHOT_SPEED * Math.cos(angle)];
    launch(battle.shots, ship.x + off, ship.z - 1.4, vx, vz, power === 5 ? 1.5 : 1);
  }
  battle.tell({ what: 'volley' });
}

function launchMissiles(battle: Battle): void {
  const { ship, missiles } = battle;
  for (const side of [-1, 1]) launch(missiles, ship.x + 1.6 * side, ship.z, 6 * side, -6, 2.5);
  battle.tell({ what: 'missiles' });
}

export function fireWeapons(battle: Battle, dt: number): void {
  const isArcade = battle.mode === 'arcade';
  // Outside arcade the guns fire by themselves. In arcade the count is looked at before the volley
  // and not after it, so with five in flight a volley of two still starts and makes seven.
  const fires = !isArcade || ((battle.steer.fire || battle.bot) && battle.shots.count < ARCADE_SHOTS);
  // Runs down even while nothing may fire, so the first volley after a pause leaves at once.
  battle.cooldown -= dt;
  if (fires && battle.cooldown <= 0) {
    battle.cooldown = isArcade ? ARCADE_REPEAT_S : REPEAT_S;
    fireVolley(battle);
  }
  // Below power 4 the missile timer stands still and keeps what was left of it.
  if (battle.power < 4) return;
  battle.missileIn -= dt;
  if (battle.missileIn > 0) return;
  battle.missileIn = battle.power === 5 ? 0.7 : 1;
  launchMissiles(battle);
}

/**
 * Turns a missile towards the nearest enemy that is not waiting. The carrier is a target only when
 * there is no such enemy, and with neither the missile heads straight on.
 */
function steerMissile({ enemies, carrier }: Battle, missile: Shot, dt: number): void {
  let target: { readonly x: number; readonly z: number } | undefined;
  let nearest = Number.POSITIVE_INFINITY;
  for (const enemy of enemies) {
    const far = Math.hypot(enemy.x - missile.x, enemy.z - missile.z);
    if (enemy.st === 'wait' || far >= nearest) continue;
    nearest = far;
    target = enemy;
  }
  target ??= carrier;
  const wayX = target ? target.x - missile.x : 0;
  const wayZ = target ? target.z - missile.z : -10;
  const pace = MISSILE_SPEED / (Math.hypot(wayX, wayZ) || 1);
  // The share of the way from the old velocity to the wanted one: about 0.08 at 60 steps a second.
  // The limit of 1 keeps a step longer than 0.2 s from swinging past it.
  const near = Math.min(1, 5 * dt);
  missile.vx += (wayX * pace - missile.vx) * near;
  missile.vz += (wayZ * pace - missile.vz) * near;
}

/** Whether it hit something, and hurts that. */
function strikes(battle: Battle, { x, z, dmg }: Shot): boolean {
  // Enemies come first, then rocks, then the carrier, and the first hit returns, so one shot never
  // hurts two things.
  for (const enemy of battle.enemies) {
    if (enemy.st === 'wait' || Math.hypot(enemy.x - x, enemy.z - z) >= enemy.r + 0.2) continue;
    hurtEnemy(battle, enemy, dmg);
    return true;
  }
  for (const rock of battle.rocks) {
    if (Math.hypot(rock.x - x, rock.z - z) >= rock.r + 0.2) continue;
    hurtRock(battle, rock, dmg);
    return true;
  }
  const { carrier } = battle;
  // The carrier is hit inside an ellipse, 3.9 to each side and 2.4 to front and back. A shot 2
  // beside and 1 before its middle gives about 0.66, a hit. Shots pass through a dying one.
  if (!carrier || carrier.dying || Math.hypot((x - carrier.x) / 3.9, (z - carrier.z) / 2.4) >= 1)
    return false;
  hurtCarrier(battle, dmg);
  return true;
}

function stepList(battle: Battle, shots: Shots, dt: number): void {
  const { W, zTop, zBot } = battle.field;
  // Walked from the end because entries are removed on the way; counting up could skip the one
  // that moves into a freed place.
  for (let index = shots.count - 1; index >= 0; index -= 1) {
    const shot = shots.all[index] as Shot;
    if (shots === battle.missiles) steerMissile(battle, shot, dt);
    shot.x += shot.vx * dt;
    shot.z += shot.vz * dt;
    const isGone = shot.z < zTop - 14 || shot.z > zBot + 8 || Math.abs(shot.x) > W + 10;
    if (strikes(battle, shot) || isGone) remove(shots, index);
  }
}

export function stepShots(battle: Battle, dt: number): void {
  stepList(battle, battle.shots, dt);
  stepList(battle, battle.missiles, dt);
}

export function stepBullets(battle: Battle, dt: number): void {
  const { bullets, ship } = battle;
  const { W, zTop, zBot } = battle.field;
  for (let index = bullets.count - 1; index >= 0; index -= 1) {
    const bullet = bullets.all[index] as Shot;
    bullet.x += bullet.vx * dt;
    bullet.z += bullet.vz * dt;
    const hits = battle.state === 'play' && Math.hypot(bullet.x - ship.x, bullet.z - ship.z) < 0.5;
    const isGone = bullet.z > zBot + 6 || bullet.z < zTop - 16 || Math.abs(bullet.x) > W + 12;
    if (!hits && !isGone) continue;
    // Removed before the hit is dealt, while the index still surely means this bullet.
    remove(bullets, index);
    if (hits) hitPlayer(battle);
  }
}

export function useBomb(battle: Battle): void {
  if (battle.state !== 'play' || battle.phase === 'done' || battle.bombs <= 0) return;
  battle.bombs -= 1;
  // A longer protection that is already running is not cut short.
  battle.safe = Math.max(battle.safe, 0.6);
  battle.tell({ what: 'bomb' });
  battle.bullets.count = 0;
  // Both loops go over copies, so the lists may change while their members are being hurt.
  const caught = battle.enemies.filter(({ st }: Enemy) => st !== 'wait');
  for (const enemy of caught) hurtEnemy(battle, enemy, 6);
  for (const rock of [...battle.rocks]) hurtRock(battle, rock, 10);
  if (battle.carrier) hurtCarrier(battle, 0.08 * battle.carrier.max);
}

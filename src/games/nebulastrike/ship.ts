// The player's ship: how it flies, and what a hit does to it.
import { clamp } from '../base/numbers.ts';
import type { Battle } from './battle.ts';

const PUSH = 70;
const [FASTEST_X, FASTEST_Z] = [16, 9.6];
/** What is left of the speed after a second without a key. */
const GLIDE = 0.0005;
const CHASE = 14;
/** The band in which it flies, above the bottom of the view. */
const [BAND_TOP, BAND_FOOT, ARCADE_ROW] = [7, 1.5, 2.5];
const DYING_S = 1.3;

/** Keeps a point inside the band. */
export const inBand = ({ field }: Battle, z: number): number =>
  clamp(z, field.zBot - BAND_TOP, field.zBot - BAND_FOOT);

const pushed = (speed: number, way: number, fastest: number, dt: number): number =>
  way ? clamp(speed + PUSH * way * dt, -fastest, fastest) : speed * GLIDE ** dt;

export function moveShip(battle: Battle, dt: number): void {
  const { ship, steer, field } = battle;
  if (ship.tx !== undefined && ship.tz !== undefined) {
    ship.vx = CHASE * (ship.tx - ship.x);
    ship.vz = CHASE * (ship.tz - ship.z);
  } else {
    ship.vx = pushed(ship.vx, steer.x, FASTEST_X, dt);
    ship.vz = pushed(ship.vz, steer.z, FASTEST_Z, dt);
  }
  ship.x = clamp(ship.x + ship.vx * dt, -field.W, field.W);
  ship.z = inBand(battle, ship.z + ship.vz * dt);
  if (battle.mode === 'arcade') {
    ship.z = field.zBot - ARCADE_ROW;
    ship.vz = 0;
  }
}

export function hitPlayer(battle: Battle): void {
  if (battle.safe > 0 || battle.god || battle.state !== 'play') return;
  battle.waveHit = true;
  if (battle.shield > 0) {
    battle.shield = 0;
    battle.safe = 1;
    battle.tell({ what: 'shield lost' });
    return;
  }
  battle.lives -= 1;
  battle.livesLost += 1;
  battle.power = Math.max(1, battle.power - 1);
  battle.safe = 2.5;
  if (battle.lives <= 0) {
    battle.state = 'dying';
    battle.endIn = DYING_S;
  }
  battle.tell({ what: 'ship lost' });
}

/** Flies by itself: under the nearest enemy, and aside of what comes down. */
export function autoPilot(battle: Battle): void {
  const { ship, field, enemies, carrier, bullets } = battle;
  let aim = ship.x;
  let nearest = Number.POSITIVE_INFINITY;
  for (const { st, x } of enemies) {
    const far = Math.abs(x - ship.x) - (st === 'dive' ? 3 : 0);
    if (st === 'wait' || far >= nearest) continue;
    nearest = far;
    aim = x;
  }
  if (carrier) aim = carrier.x;
  for (let index = 0; index < bullets.count; index += 1) {
    const { x, z } = bullets.all[index]!;
    const above = ship.z + 0.5 - z;
    if (above > 0 && above < 5 && Math.abs(x - ship.x) < 1.6) aim = ship.x + (x > ship.x ? -3 : 3);
  }
  ship.tx = clamp(aim, -field.W, field.W);
  ship.tz = inBand(battle, field.zBot - 2.5);
}

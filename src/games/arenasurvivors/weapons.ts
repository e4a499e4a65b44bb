// The weapons, which work by themselves: shots, blades, blasts and lightning.
import { type Arena, damageBoss, damageEnemy, damageOf, kindOf, MOST_BOLTS } from './arena.ts';
import { nextSlot } from './pools.ts';

/**
 * `useWeapons` runs every weapon once per step, each with its own timer or cooldown in the arena.
 * Shots, blades and blasts find enemies through `arena.grid`, which has to be built earlier in the
 * same step; aiming and lightning go through the slots directly. All harm passes through
 * `damageEnemy` and `damageBoss`, scaled from `damageOf`, and the watcher hears of what happened.
 */
const RANGE = 18;
/**
 * A shot flies 24 × 0.9 = 21.6 units, a little further than the range for aiming at enemies. The
 * spread is in radians.
 */
const BULLET = { speed: 24, life: 0.9, spread: 0.16 } as const;
/** How near a hit is, as squares of units: the boss is large. */
const [BOSS_SHOT, BLADE_REACH, BOSS_BLADE, ZAP_REACH] = [6.5, 1.2, 7, 400];

const square = (x: number, z: number) => x * x + z * z;

/** The enemy that stands nearest within that range, or −1. */
function nearestEnemy({ enemies, x, z }: Arena, range: number): number {
  let [nearest, least] = [-1, range * range];
  for (let slot = 0; slot < enemies.capacity; slot += 1) {
    if (!enemies.alive[slot]) continue;
    const far = square(enemies.x[slot]! - x, enemies.z[slot]! - z);
    if (far < least) [nearest, least] = [slot, far];
  }
  return nearest;
}

function fire(arena: Arena, dt: number): void {
  // Without a target the timer isn't set again, so the first one to come near is shot at
  // immediately.
  arena.fireIn -= dt;
  if (arena.fireIn > 0) return;
  const { boss, bullets, enemies, powers, x, z } = arena;
  const slot = nearestEnemy(arena, RANGE);
  let [toX, toZ] = slot < 0 ? [0, 0] : [enemies.x[slot]! - x, enemies.z[slot]! - z];
  // The boss is aimed at when it is nearer than the nearest enemy, or when no enemy is in range;
  // its own distance has no limit.
  if (boss.alive && (slot < 0 || square(boss.x - x, boss.z - z) < square(toX, toZ))) {
    [toX, toZ] = [boss.x - x, boss.z - z];
  } else if (slot < 0) return;
  arena.fireIn = 0.55 / (1 + 0.2 * powers.rate);
  const aim = Math.atan2(toX, toZ);
  const count = 1 + powers.multi;
  for (let shot = 0; shot < count; shot += 1) {
    // The fan is centred on the aim: three shots go at −0.16, 0 and 0.16, two at −0.08 and 0.08.
    const way = aim + (shot - (count - 1) / 2) * BULLET.spread;
    const bullet = nextSlot(bullets, bullets.x);
    bullets.x[bullet] = x;
    bullets.z[bullet] = z;
    // Sine belongs to x and cosine to z, because the aim was taken as `atan2(toX, toZ)`.
    bullets.vx[bullet] = Math.sin(way) * BULLET.speed;
    bullets.vz[bullet] = Math.cos(way) * BULLET.speed;
    bullets.life[bullet] = BULLET.life;
    bullets.pierce[bullet] = powers.pierce;
  }
  arena.watcher.volley();
}

/** Hurts the first enemy that a shot at that place touches, else the boss. False when it touches nobody. */
function strikeAt(arena: Arena, x: number, z: number, damage: number): boolean {
  const { boss, enemies, grid } = arena;
  const count = grid.near(x, z, 1);
  for (let index = 0; index < count; index += 1) {
    const slot = grid.found[index]!;
    const reach = kindOf(arena, slot).size + 0.25;
    if (square(enemies.x[slot]! - x, enemies.z[slot]! - z) >= reach * reach) continue;
    damageEnemy(arena, slot, damage);
    return true;
  }
  if (!boss.alive || square(boss.x - x, boss.z - z) >= BOSS_SHOT) return false;
  damageBoss(arena, damage);
  return true;
}

function flyBullets(arena: Arena, dt: number): void {
  const { x, z, vx, vz, life, pierce } = arena.bullets;
  const damage = damageOf(arena);
  for (let bullet = 0; bullet < life.length; bullet += 1) {
    // A life of 0 or less marks a free slot.
    if (life[bullet]! <= 0) continue;
    life[bullet]! -= dt;
    x[bullet]! += vx[bullet]! * dt;
    z[bullet]! += vz[bullet]! * dt;
    if (!strikeAt(arena, x[bullet]!, z[bullet]!, damage)) continue;
    arena.watcher.hit(x[bullet]!, z[bullet]!);
    // With a pierce of 2 the shot survives two strikes and ends at the third.
    if (pierce[bullet]) pierce[bullet]! -= 1;
    else life[bullet] = 0;
  }
}

export const BLADE_FAR = 3.2;
/**
 * Divides by the number of blades, so ask only when there is one. It follows `age`, which runs on
 * while a level is being chosen, so the angle keeps turning then.
 */
export const bladeAngle = ({ age, powers }: Arena, blade: number): number =>
  3 * age + (2 * Math.PI * blade) / powers.blades;

function spinBlades(arena: Arena, dt: number): void {
  const { boss, enemies, grid, powers } = arena;
  const damage = damageOf(arena);
  for (let blade = 0; blade < powers.blades; blade += 1) {
    const way = bladeAngle(arena, blade);
    const x = arena.x + BLADE_FAR * Math.cos(way);
    const z = arena.z + BLADE_FAR * Math.sin(way);
    const count = grid.near(x, z, 1.2);
    for (let index = 0; index < count; index += 1) {
      const slot = grid.found[index]!;
      // The cooldown belongs to the enemy and not to the blade: after one hit, no blade hurts it
      // for 0.4 s. `moveEnemies` counts it down.
      if (enemies.cooldown[slot]! > 0) continue;
      if (square(enemies.x[slot]! - x, enemies.z[slot]! - z) >= BLADE_REACH) continue;
      damageEnemy(arena, slot, 1.5 * damage);
      enemies.cooldown[slot] = 0.4;
    }
    // The boss has no cooldown; the damage is spread over time instead, 6 times the base per
    // second for each blade that touches it.
    if (square(boss.x - x, boss.z - z) < BOSS_BLADE) damageBoss(arena, 6 * damage * dt);
  }
}

function blast(arena: Arena, dt: number): void {
  const { boss, enemies, grid, powers, x, z } = arena;
  if (!powers.nova) return;
  arena.novaIn -= dt;
  if (arena.novaIn > 0) return;
  // From level 1 to 5 the pause shrinks from 4 s to 2 s, while the reach grows from 5 to 9.
  arena.novaIn = 4.5 - 0.5 * powers.nova;
  const reach = 4 + powers.nova;
  const damage = 2.5 * damageOf(arena);
  const count = grid.near(x, z, reach);
  for (let index = 0; index < count; index += 1) {
    const slot = grid.found[index]!;
    if (square(enemies.x[slot]! - x, enemies.z[slot]! - z) < reach * reach) damageEnemy(arena, slot, damage);
  }
  if (square(boss.x - x, boss.z - z) < (reach + 2) ** 2) damageBoss(arena, damage);
  arena.watcher.nova();
}

function strikeLightning(arena: Arena, dt: number): void {
  const { bolts, enemies, powers, random } = arena;
  // Fades in a quarter of a second, and has to come before the returns below, or the light would
  // stay between strikes.
  arena.boltLight = Math.max(0, arena.boltLight - 4 * dt);
  if (!powers.zap) return;
  arena.zapIn -= dt;
  if (arena.zapIn > 0) return;
  arena.zapIn = 2.6 - 0.3 * powers.zap;
  arena.boltCount = 0;
  const tries = Math.min(MOST_BOLTS, 2 + powers.zap);
  for (let attempt = 0; attempt < tries; attempt += 1) {
    // Draws from all slots, empty ones too, so an attempt can miss. With few enemies alive, fewer
    // bolts fall than there are tries.
    const slot = Math.floor(random() * enemies.capacity);
    const x = enemies.x[slot]!;
    const z = enemies.z[slot]!;
    if (!enemies.alive[slot] || square(x - arena.x, z - arena.z) > ZAP_REACH) continue;
    // Two numbers for each bolt: the second one lies at 2 and 3. Misses leave no gaps, since the
    // count grows only with a hit.
    bolts[2 * arena.boltCount] = x;
    bolts[2 * arena.boltCount + 1] = z;
    arena.boltCount += 1;
    arena.watcher.struck(x, z);
    damageEnemy(arena, slot, 4 * damageOf(arena));
  }
  arena.boltLight = 1;
  arena.watcher.lightning();
}

export function useWeapons(arena: Arena, dt: number): void {
  // Comes before the flight, so a new volley already moves and can strike in this step.
  fire(arena, dt);
  flyBullets(arena, dt);
  spinBlades(arena, dt);
  blast(arena, dt);
  strikeLightning(arena, dt);
}

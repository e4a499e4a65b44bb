// One step of a run: the player walks, enemies come from all sides, gems make levels, ten minutes win.

import { shuffle } from '../base/chance.ts';
import { clamp } from '../base/numbers.ts';
import { type Arena, GOAL_S, HALF, kindOf } from './arena.ts';
import { BRUTE, ENEMY_KINDS, GRUNT, HUNTER, POWER_KEYS, POWERS, type PowerKey, SPRINTER } from './tables.ts';
import { useWeapons } from './weapons.ts';

/**
 * Everything happens on the one Arena that is handed from function to function. `stepArena` first
 * moves and heals the player, brings enemies and the boss, and checks whether the time is up; only
 * then does it build the grid that the enemies' shoving and the weapons search. Contact damage is
 * summed before it is taken, and weapons, gems and levels follow only while the player lives.
 * Beyond two timers a step needs the state 'play', so an open level waits for `choosePower`.
 */
const inside = (at: number) => clamp(at, -HALF, HALF);

/** Where the player is steered: to the right and towards the viewer, of any length. */
export interface Steering {
  x: number;
  y: number;
}

function walk(arena: Arena, { x, y }: Steering, dt: number): void {
  const length = Math.hypot(x, y);
  // Only lengths above 1 are cut down, so a half-pushed stick walks at half speed, while (3, 4),
  // of length 5, goes no faster than (0, 1).
  const way = (6.5 * (1 + 0.12 * arena.powers.speed) * dt) / Math.max(1, length);
  arena.x = inside(arena.x + x * way);
  arena.z = inside(arena.z + y * way);
  arena.moving = length > 0.1;
  if (arena.moving) arena.facing = Math.atan2(x, y);
}

/** Puts an enemy into the first free slot; when there is none, it doesn't come. */
export function placeEnemy({ enemies, clock, random }: Arena, kind: number, x: number, z: number): void {
  const slot = enemies.alive.indexOf(0);
  if (slot < 0) return;
  enemies.x[slot] = inside(x);
  enemies.z[slot] = inside(z);
  enemies.kind[slot] = kind;
  enemies.alive[slot] = 1;
  // Health is fixed on arrival and doesn't grow afterwards: a brute placed at 240 s gets 18 × 2 =
  // 36.
  enemies.hp[slot] = ENEMY_KINDS[kind]!.hp * (1 + clock / 240);
  enemies.flash[slot] = 0;
  // Slots are used again, so a blade cooldown left by the last holder would shield the newcomer.
  enemies.cooldown[slot] = 0;
  enemies.phase[slot] = 6 * random();
}

function spawnEnemy(arena: Arena, kind: number): void {
  const way = 2 * Math.PI * arena.random();
  const far = 24 + 6 * arena.random();
  placeEnemy(arena, kind, arena.x + far * Math.cos(way), arena.z + far * Math.sin(way));
}

function pickKind(clock: number, draw: number): number {
  // One draw serves all the bands, in this order. After 240 s, 0.05 is a brute, 0.2 a sprinter,
  // 0.5 a hunter and 0.8 a grunt; before 120 s, 0.05 falls through to the sprinters.
  if (clock > 120 && draw < 0.12) return BRUTE;
  if (clock > 60 && draw < 0.35) return SPRINTER;
  return clock > 240 && draw < 0.55 ? HUNTER : GRUNT;
}

const SWARM = 12;

function spawn(arena: Arena, dt: number): void {
  const { clock, random } = arena;
  arena.spawnIn -= dt;
  while (arena.spawnIn < 0) {
    // Adding to the rest, instead of setting it, lets a long frame bring several enemies. The gap
    // is about 1.8 s at the start and 0.15 s after 240 s.
    arena.spawnIn += 1 / (0.55 + clock / 40);
    spawnEnemy(arena, pickKind(clock, random()));
    if (clock > 75 && random() < 0.015) for (let one = 0; one < SWARM; one += 1) spawnEnemy(arena, SPRINTER);
  }
}

function callBoss(arena: Arena): void {
  const { boss, clock, random } = arena;
  // `n` counts the bosses called so far, so they are due at 180, 360 and 540 s. While one lives,
  // the next has to wait.
  if (boss.alive || boss.n >= 3 || clock < 180 * (boss.n + 1)) return;
  boss.n += 1;
  boss.alive = true;
  boss.max = boss.hp = 400 * boss.n;
  boss.glow = 0;
  const way = 2 * Math.PI * random();
  boss.x = inside(arena.x + 20 * Math.cos(way));
  boss.z = inside(arena.z + 20 * Math.sin(way));
  arena.watcher.bossCame();
}

const LEASH = 45;
const BACK_AT = 26;

/** Nobody stands in another: this one gives way by half of the overlap. */
function makeRoom(arena: Arena, slot: number, size: number): void {
  const { enemies, grid } = arena;
  const { x, z } = enemies;
  const count = grid.near(x[slot]!, z[slot]!, 1.2);
  for (let index = 0; index < count; index += 1) {
    const other = grid.found[index]!;
    const awayX = x[slot]! - x[other]!;
    const awayZ = z[slot]! - z[other]!;
    const far = Math.sqrt(awayX * awayX + awayZ * awayZ);
    const room = 0.9 * (size + kindOf(arena, other).size);
    if (other === slot || far <= 0.001 || far >= room) continue;
    // Dividing by `far` turns the offset into a direction. Two grunts 0.5 apart need 0.9, so this
    // one moves 0.2, half of the missing 0.4. The check above keeps out a distance of 0.
    const push = (room - far) / 2 / far;
    x[slot]! += awayX * push;
    z[slot]! += awayZ * push;
  }
}

/** Returns the damage that they do to the player. */
function moveEnemies(arena: Arena, dt: number): number {
  const { alive, capacity, cooldown, flash, x, z } = arena.enemies;
  let damage = 0;
  for (let slot = 0; slot < capacity; slot += 1) {
    if (!alive[slot]) continue;
    const { spd, size, dps } = kindOf(arena, slot);
    const toX = arena.x - x[slot]!;
    const toZ = arena.z - z[slot]!;
    // An enemy exactly on the player would divide by 0; with 1 it just stays there.
    const far = Math.sqrt(toX * toX + toZ * toZ) || 1;
    x[slot]! += (toX / far) * spd * dt;
    z[slot]! += (toZ / far) * spd * dt;
    makeRoom(arena, slot, size);
    if (far < size + 0.6) damage += dps * dt;
    if (flash[slot]! > 0) flash[slot]! -= dt;
    if (cooldown[slot]! > 0) cooldown[slot]! -= dt;
    if (far <= LEASH) continue;
    // It comes back on the side where it was: with the player at 50 and the enemy at 0, it lands
    // at 24.
    x[slot] = arena.x - (toX / far) * BACK_AT;
    z[slot] = arena.z - (toZ / far) * BACK_AT;
  }
  return damage;
}

function moveBoss(arena: Arena, dt: number): number {
  const { boss } = arena;
  if (!boss.alive) return 0;
  const toX = arena.x - boss.x;
  const toZ = arena.z - boss.z;
  const far = Math.hypot(toX, toZ) || 1;
  boss.x += (toX / far) * 2.6 * dt;
  boss.z += (toZ / far) * 2.6 * dt;
  // The cap keeps a long frame from pushing the glow below 0.
  boss.glow -= boss.glow * Math.min(1, 6 * dt);
  return far < 2.8 ? 40 * dt : 0;
}

function end(arena: Arena, won: boolean): void {
  arena.state = 'over';
  arena.watcher.ended(won);
}

const HURT_S = 0.25;

function suffer(arena: Arena, damage: number, dt: number): void {
  if (damage <= 0) return;
  // Health must stop at exactly 0, because the tests for the end are `!arena.health`.
  arena.health = Math.max(0, arena.health - damage);
  arena.hurt = HURT_S;
  // The chance grows with the frame's length, so lasting contact reports about six times a second
  // at any usual frame rate.
  if (arena.random() < 6 * dt) arena.watcher.hurt();
  if (!arena.health) end(arena, false);
}

export const pullRadius = ({ powers }: Arena): number => 2.5 * (1 + 0.5 * powers.magnet);

function gather(arena: Arena, dt: number): void {
  const { alive, pulled, value, x, z } = arena.gems;
  const pull = pullRadius(arena) ** 2;
  for (let gem = 0; gem < alive.length; gem += 1) {
    if (!alive[gem]) continue;
    const toX = arena.x - x[gem]!;
    const toZ = arena.z - z[gem]!;
    const far = toX * toX + toZ * toZ;
    // Once caught, a gem keeps following, even when the player gets out of the radius again.
    if (far < pull) pulled[gem] = 1;
    if (far < 0.5) {
      alive[gem] = 0;
      arena.xp += value[gem]!;
      arena.watcher.gem();
    } else if (pulled[gem]) {
      const way = (16 * dt) / Math.sqrt(far);
      x[gem]! += toX * way;
      z[gem]! += toZ * way;
    }
  }
}

function levelUp(arena: Arena): void {
  const { powers, random } = arena;
  if (arena.xp < arena.need) return;
  // Surplus experience is kept, and one step gives one level at most; a further one follows in a
  // later step.
  arena.xp -= arena.need;
  arena.level += 1;
  arena.need = Math.floor(5 + 3.2 * arena.level + 0.25 * arena.level ** 2);
  arena.offer = shuffle(
    POWER_KEYS.filter((key) => powers[key] < POWERS[key].max),
    random,
  ).slice(0, 3);
  // When every power is at its maximum the offer is empty, and the run goes on without a stop.
  if (arena.offer.length) arena.state = 'level';
  arena.watcher.levelUp(arena.offer);
}

/** False when it isn't offered now. */
export function choosePower(arena: Arena, key: PowerKey): boolean {
  if (arena.state !== 'level' || !arena.offer.includes(key)) return false;
  arena.powers[key] += 1;
  // The maximum is raised first and then copied into the health, which makes this a full heal.
  if (key === 'heart') arena.health = arena.maxHealth += 25;
  arena.offer = [];
  arena.state = 'play';
  return true;
}

export function stepArena(arena: Arena, dt: number, steering: Steering): void {
  arena.age += dt;
  arena.hurt = Math.max(0, arena.hurt - dt);
  if (arena.state !== 'play') return;
  arena.clock += dt;
  walk(arena, steering, dt);
  arena.health = Math.min(arena.maxHealth, arena.health + arena.powers.regen * dt);
  spawn(arena, dt);
  callBoss(arena);
  if (arena.clock >= GOAL_S) {
    end(arena, true);
    return;
  }
  // Must come after the walk and the spawning and before anything that calls `grid.near` in this
  // step.
  arena.grid.build();
  suffer(arena, moveEnemies(arena, dt) + moveBoss(arena, dt), dt);
  // Health at 0 ends the run.
  if (!arena.health) return;
  useWeapons(arena, dt);
  gather(arena, dt);
  levelUp(arena);
}

// The state of a run, and what it takes to hurt someone in it.
import type { Random } from '../base/chance.ts';
import {
  type Bullets,
  type Enemies,
  type Gems,
  type Grid,
  makeBullets,
  makeEnemies,
  makeGems,
  makeGrid,
  nextSlot,
} from './pools.ts';
import { ENEMY_KINDS, type EnemyKind, POWER_KEYS, type PowerKey } from './tables.ts';

/** The middle is 0. */
export const HALF = 46;
/** Seconds that win a run. */
export const GOAL_S = 600;
const VICTORY_POINTS = 2000;
const [BULLETS, GEMS] = [220, 500];
export const MOST_BOLTS = 8;

/** Hears what happens, to show it. Places are on the ground. */
export interface Watcher {
  volley(): void;
  hit(x: number, z: number): void;
  died(kind: number, x: number, z: number, kills: number): void;
  hurt(): void;
  nova(): void;
  struck(x: number, z: number): void;
  lightning(): void;
  gem(): void;
  bossCame(): void;
  bossDied(x: number, z: number): void;
  levelUp(offer: readonly PowerKey[]): void;
  ended(won: boolean): void;
}

export interface Boss {
  alive: boolean;
  hp: number;
  max: number;
  x: number;
  z: number;
  /** How many came in this run. */
  n: number;
  /** From 1, just hit, to 0. */
  glow: number;
}

export interface Arena {
  readonly random: Random;
  readonly watcher: Watcher;
  state: 'title' | 'play' | 'level' | 'over';
  /** Seconds of play. */
  clock: number;
  /** Seconds since the page has loaded, in every state. */
  age: number;
  kills: number;
  level: number;
  xp: number;
  /** What completes the level. */
  need: number;
  health: number;
  maxHealth: number;
  x: number;
  z: number;
  /** Radians; 0 is towards the viewer. */
  facing: number;
  moving: boolean;
  /** Seconds until the next shot, blast, strike and enemy, and for which the last hurt still shows. */
  fireIn: number;
  novaIn: number;
  zapIn: number;
  spawnIn: number;
  hurt: number;
  powers: Record<PowerKey, number>;
  /** To choose from, while the state is "level". */
  offer: readonly PowerKey[];
  readonly boss: Boss;
  readonly enemies: Enemies;
  readonly bullets: Bullets;
  readonly gems: Gems;
  readonly grid: Grid;
  /** Where lightning struck last, x and z in turn, and how bright it still is. */
  readonly bolts: Float32Array;
  boltCount: number;
  boltLight: number;
}

const noPowers = () => Object.fromEntries(POWER_KEYS.map((key) => [key, 0])) as Record<PowerKey, number>;

/** All that a run begins with. */
const fresh = () => ({
  clock: 0,
  kills: 0,
  level: 1,
  xp: 0,
  need: 5,
  health: 100,
  maxHealth: 100,
  x: 0,
  z: 0,
  moving: false,
  fireIn: 0,
  novaIn: 0,
  zapIn: 0,
  spawnIn: 0,
  powers: noPowers(),
  boltCount: 0,
  boltLight: 0,
});

export function makeArena(capacity: number, random: Random, watcher: Watcher): Arena {
  const enemies = makeEnemies(capacity);
  return {
    ...fresh(),
    random,
    watcher,
    state: 'title',
    age: 0,
    facing: 0,
    hurt: 0,
    offer: [],
    boss: { alive: false, hp: 0, max: 0, x: 0, z: 0, n: 0, glow: 0 },
    enemies,
    bullets: makeBullets(BULLETS),
    gems: makeGems(GEMS),
    grid: makeGrid(enemies),
    bolts: new Float32Array(2 * MOST_BOLTS),
  };
}

export function resetArena(arena: Arena): void {
  Object.assign(arena, fresh());
  Object.assign(arena.boss, { alive: false, n: 0 });
  arena.enemies.alive.fill(0);
  arena.bullets.life.fill(0);
  arena.gems.alive.fill(0);
}

export function startArena(arena: Arena): void {
  resetArena(arena);
  arena.state = 'play';
}

export const arenaScore = ({ kills, clock }: Arena): number =>
  10 * kills + 2 * Math.floor(clock) + (clock >= GOAL_S ? VICTORY_POINTS : 0);

export const kindOf = ({ enemies }: Arena, slot: number): EnemyKind => ENEMY_KINDS[enemies.kind[slot]!]!;

export const damageOf = ({ powers }: Arena): number => 3 * (1 + 0.3 * powers.dmg);

export function dropGem({ gems }: Arena, x: number, z: number, value: number): void {
  const slot = nextSlot(gems, gems.x);
  gems.x[slot] = x;
  gems.z[slot] = z;
  gems.value[slot] = value;
  gems.alive[slot] = 1;
  gems.pulled[slot] = 0;
}

const FLASH_S = 0.12;

export function damageEnemy(arena: Arena, slot: number, amount: number): void {
  const { alive, hp, flash, kind, x, z } = arena.enemies;
  hp[slot]! -= amount;
  flash[slot] = FLASH_S;
  if (hp[slot]! > 0) return;
  alive[slot] = 0;
  arena.kills += 1;
  dropGem(arena, x[slot]!, z[slot]!, kindOf(arena, slot).xp);
  arena.watcher.died(kind[slot]!, x[slot]!, z[slot]!, arena.kills);
}

const BOSS_KILLS = 25;
const BOSS_GEMS = 30;

export function damageBoss(arena: Arena, amount: number): void {
  const { boss, random } = arena;
  if (!boss.alive) return;
  boss.hp -= amount;
  boss.glow = 1;
  if (boss.hp > 0) return;
  boss.alive = false;
  arena.kills += BOSS_KILLS;
  for (let gem = 0; gem < BOSS_GEMS; gem += 1) {
    dropGem(arena, boss.x + 6 * random() - 3, boss.z + 6 * random() - 3, 3);
  }
  arena.watcher.bossDied(boss.x, boss.z);
}

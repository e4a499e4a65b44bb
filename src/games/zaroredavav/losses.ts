// Points, and what explodes: aliens, ships, and in the end the game.
import type { Random } from '../base/chance.ts';
import type { Effects } from './effects.ts';
import { type Alien, ENDING_S, type Game, SHIP_Y, TYPES } from './rules.ts';

/** Seconds until the next ship; the last one never comes back. */
const [BACK_S, NEVER] = [1.4, 1e9] as const;
/**
 * A kill drops a capsule with a chance of 6 in 100, and once 28 kills have gone by without one,
 * chance is no longer asked.
 */
const [DROPS, LONGEST_WAIT] = [0.06, 28] as const;
const CYAN = '#4cc9ff';

export interface World {
  readonly game: Game;
  readonly random: Random;
  readonly effects: Effects;
  readonly best: { readonly count: number; set(score: number): void };
  /** The best of all games before this one. */
  bestBefore: number;
}

/**
 * The best moves along with the score as soon as it is passed, so it can't tell later whether a
 * record was there to beat. That is why `bestBefore` keeps the old one: with 0 there, a first game
 * raises the best without calling out a new one. `newBest` makes the call come once a game.
 */
export function addScore(world: World, points: number): void {
  const { game, effects, best } = world;
  game.score += points;
  game.bump = 1;
  if (game.score <= best.count) return;
  if (!game.newBest && world.bestBefore > 0) {
    game.newBest = true;
    effects.newBest();
  }
  best.set(game.score);
}

export function explode({ game, effects }: World, x: number, y: number, color: string, big = false): void {
  game.rings.push({ x, y, t: 0, max: big ? 0.6 : 0.35, r: big ? 20 : 8, color, flash: true });
  effects.explosion(x, y, color, big);
}

export function enemyShot(world: World, x: number, y: number, vx: number, vy: number, big = false): void {
  world.game.bombs.push({ x, y, vx, vy, big });
  world.effects.enemyShot(big);
}

export function shootAtShip(world: World, x: number, y: number, speed: number, big = false): void {
  const [across, down] = [world.game.ship.x - x, SHIP_Y - y];
  // A shot that starts right on the ship has no way to go, and the 1 avoids dividing by zero. With
  // 30 across and 40 down the distance is 50, so a speed of 62 becomes 37.2 across and 49.6 down.
  const far = Math.hypot(across, down) || 1;
  enemyShot(world, x, y, (speed * across) / far, (speed * down) / far, big);
}

export function killAlien(world: World, alien: Alien): void {
  const { game, random, effects } = world;
  const { x, y, mode, type, pts, r } = alien;
  const isSwooper = mode === 'dive' || mode === 'return';
  alien.alive = false;
  game.kills += 1;
  explode(world, x, y, TYPES[type]!);
  // Behind the menu aliens explode and count as kills, but they bring no points and no capsules.
  if (game.state === 'menu') return;
  const points = isSwooper ? 2 * pts : pts;
  addScore(world, points);
  effects.killed(x, y, r, points, isSwooper);
  game.sinceDrop += 1;
  // One capsule falls at a time, and none while the double shot has 3 seconds or more left.
  // `sinceDrop` has gone up by then, so a long wait isn't lost.
  if (game.drops.length || game.doubleT >= ENDING_S) return;
  if (random() >= DROPS && game.sinceDrop < LONGEST_WAIT) return;
  game.drops.push({ x, y, t: 0 });
  game.sinceDrop = 0;
}

/**
 * Taking the time here starts the ending: the match goes from 'dying' to 'over' once enough time
 * has passed since `deathT`.
 */
function die({ game, effects, best }: World, reason: string): void {
  game.overReason = reason;
  game.ship.dead = NEVER;
  game.state = 'dying';
  game.deathT = game.stateT;
  effects.over();
  if (best.count > 0) best.set(best.count);
}

export function hitShip(world: World): void {
  const { game, effects } = world;
  game.lives -= 1;
  game.livesFlash = 1;
  // A new array clears the field for the next ship. The loop over the bombs that calls this has to
  // stop at once, or it would put its own list back.
  game.bombs = [];
  explode(world, game.ship.x, SHIP_Y, CYAN, true);
  effects.shipHit(game.ship.x, SHIP_Y);
  if (!game.lives) {
    die(world, 'Game over');
    return;
  }
  game.ship.dead = BACK_S;
  effects.shipLost(game.lives);
}

/**
 * This doesn't go through `hitShip`: one landing ends the game however many ships are left, so the
 * lives are set to 0 here.
 */
export function landed(world: World): void {
  const { game, effects } = world;
  explode(world, game.ship.x, SHIP_Y, CYAN, true);
  effects.landed();
  game.lives = 0;
  die(world, 'They landed!');
}

// How the aliens fly: in from the sides, in formation, down at the ship and back.

import { enemyShot, hitShip, killAlien, landed, shootAtShip, type World } from './losses.ts';
import {
  AH,
  type Alien,
  AW,
  creepSpeed,
  divePause,
  diveSpeed,
  FH,
  FW,
  fallSpeed,
  fireRate,
  GX,
  GY,
  mostDivers,
  SHIP_Y,
  swaySpeed,
  WAIT_Y,
} from './rules.ts';
import { crashShield, SHIELD_Y } from './shields.ts';

/** What holds for a whole step, whatever happens in it. */
export interface Step {
  dt: number;
  /** The fight is on; the ship flies. */
  playing: boolean;
  alive: boolean;
}

const [HOP_S, ENTER_S, RETURN_S] = [0.6, 1.1, 1.5] as const;
const EDGE = 3;

/** The columns that are left swing from edge to edge, and come down while the ship flies. */
function sway({ game }: World, flying: readonly Alien[], { dt, playing, alive }: Step): void {
  // Of no columns Math.min gives Infinity, which would spoil fx.
  if (!flying.length) return;
  const killed = 1 - flying.length / game.aliens.length;
  const columns = flying.map(({ c }) => c);
  // The fx at which the leftmost column left stands at EDGE; high is the same on the right. When
  // outer columns die, the swing grows wider.
  const low = EDGE - GX * Math.min(...columns);
  const high = FW - AW - EDGE - GX * Math.max(...columns);
  game.swayPh += dt * swaySpeed(game.wave, killed);
  const k = low < high ? (Math.sin(game.swayPh) + 1) / 2 : 0.5;
  // low and high jump when an outer column dies, so fx follows gradually; the cap of 1 keeps a
  // long step from overshooting.
  game.fx += (Kit.lerp(low, high, k) - game.fx) * Math.min(1, 2 * dt);
  if (playing && alive) game.fy += dt * creepSpeed(game.wave, killed);
}

function dive(world: World, alien: Alien, { dt, playing, alive }: Step): void {
  const { game } = world;
  alien.t += dt;
  // Hops up by 7 units at 0.3 s and is back near y0 at 0.6 s. bx is kept in step, so that the
  // weaving starts from where the hop ended.
  if (alien.t < HOP_S) {
    alien.x += 16 * alien.dir * dt;
    alien.y = alien.y0 - 7 * Math.sin((Math.PI * alien.t) / HOP_S);
    alien.bx = alien.x;
  } else {
    alien.bx += ((alive ? game.ship.x : FW / 2) - alien.bx) * Math.min(1, 0.8 * dt);
    alien.x = alien.bx + 18 * alien.dir * Math.sin(2.6 * (alien.t - HOP_S));
    alien.y += dt * diveSpeed(game.wave);
    // At most two shots, due after 0.95 s and 1.55 s, and none once it is as low as 66.
    const isDue = alien.shots < 2 && alien.t > 0.95 + 0.6 * alien.shots && alien.y < 66;
    if (playing && alive && isDue) {
      shootAtShip(world, alien.x, alien.y + 3, 55 + 2 * game.wave);
      alien.shots += 1;
    }
  }
  crashShield(game.bunkers, alien.x, alien.y);
  // Below the field it changes to 'return': fly then brings it in from above, at y = -14, with its
  // x kept at least 10 from the sides.
  if (alien.y > FH + 8) Object.assign(alien, { mode: 'return', k: 0, rx: Kit.clamp(alien.x, 10, FW - 10) });
}

function fly(world: World, alien: Alien, step: Step): void {
  const { game } = world;
  const { r, c } = alien;
  // Its place in the formation is worked out in every mode, since those that enter or return head
  // for a place that moves.
  const sx = game.fx + GX * c + AW / 2;
  const sy = game.fy + GY * r + AH / 2 + 0.7 * Math.sin(2.4 * game.gameT + 0.55 * c + 0.3 * r);
  const { out, inOut } = Kit.ease;
  if (alien.mode === 'dive') dive(world, alien, step);
  else if (alien.mode === 'form') [alien.x, alien.y] = [sx, sy];
  else if (alien.mode === 'enter') {
    // A k that starts below zero is a wait: from -1 it takes 1.1 s to reach 0, and drawAliens
    // shows the alien from then on.
    alien.k += step.dt / ENTER_S;
    const e = out(alien.k);
    alien.x = Kit.lerp(alien.ex, sx, e) - 22 * alien.side * Math.sin(Math.PI * e);
    alien.y = Kit.lerp(WAIT_Y, sy, e);
  } else {
    alien.k += step.dt / RETURN_S;
    const e = inOut(alien.k);
    alien.x = Kit.lerp(alien.rx, sx, e);
    alien.y = Kit.lerp(-14, sy, e);
  }
  if ((alien.mode === 'enter' || alien.mode === 'return') && alien.k >= 1) alien.mode = 'form';
}

/** Its feet point to where it dives. */
function face(alien: Alien, vx: number, vy: number, dt: number): void {
  const wanted = alien.mode === 'dive' && Math.hypot(vx, vy) > 5 ? Math.atan2(-vx, vy) : 0;
  const turn = wanted - alien.rot;
  // atan2 brings the difference into -π to π, so it turns the short way: from 3 to -3 it goes on
  // by 0.28, not back by 6.
  alien.rot += Math.atan2(Math.sin(turn), Math.cos(turn)) * Math.min(1, 8 * dt);
}

/**
 * Moves all aliens. It returns how many there were, and the lowest one of each column, which may shoot; or nothing
 * when the game ended meanwhile.
 */
export function moveAliens(world: World, step: Step): { flying: number; front: Alien[] } | undefined {
  const { game } = world;
  const { ship } = game;
  const flying = game.aliens.filter(({ alive }) => alive);
  sway(world, flying, step);
  const front: Alien[] = [];
  for (const alien of flying) {
    const { x, y } = alien;
    fly(world, alien, step);
    face(alien, (alien.x - x) / step.dt, (alien.y - y) / step.dt, step.dt);
    if (alien.mode === 'form' || alien.mode === 'enter') {
      // A later alien of the same column takes the place of an earlier one, so this relies on the
      // rows coming from top to bottom.
      front[alien.c] = alien;
      if (!step.playing || alien.y + AH / 2 < SHIELD_Y - 0.5) continue;
      landed(world);
      return undefined;
    }
    // A ship is lost only once, also when two aliens meet it at the same moment.
    const isOpen = game.state !== 'menu' && ship.dead <= 0 && ship.inv <= 0;
    if (alien.mode !== 'dive' || !isOpen) continue;
    if (Math.abs(alien.x - ship.x) >= 8.5 || Math.abs(alien.y - SHIP_Y) >= 7) continue;
    killAlien(world, alien);
    hitShip(world);
    if (!game.lives) return undefined;
  }
  return { flying: flying.length, front: front.filter(Boolean) };
}

const oneOf = <Item>(items: readonly Item[], random: () => number): Item | undefined =>
  items[Math.floor(items.length * random())];

/** From time to time one leaves the formation. */
export function startDives(world: World, dt: number): void {
  const { game, random, effects } = world;
  game.diveT -= dt;
  if (game.diveT > 0) return;
  // Set before the checks below, so when none may leave, a full pause passes before the next try.
  game.diveT = (2.4 + 2 * random()) * divePause(game.wave);
  const flying = game.aliens.filter(({ alive }) => alive);
  const away = flying.filter(({ mode }) => mode === 'dive' || mode === 'return').length;
  if (away >= (game.state === 'menu' ? 2 : mostDivers(game.wave))) return;
  const alien = oneOf(
    flying.filter(({ mode }) => mode === 'form'),
    random,
  );
  if (!alien) return;
  const { x, y } = alien;
  Object.assign(alien, { mode: 'dive', t: 0, y0: y, bx: x, dir: x < game.ship.x ? 1 : -1, shots: 0 });
  effects.dive();
}

export function shootDown(world: World, front: readonly Alien[], dt: number): void {
  const { game, random } = world;
  // Collects parts of shots: at a rate of 2.5 and with no boss, a step of 0.1 s adds 0.25, so one
  // falls every fourth step. Without an alien in front the shot is used up all the same, so none
  // pile up.
  game.fireAcc += dt * fireRate(game.wave) * (game.boss ? 0.5 : 1);
  while (game.fireAcc >= 1) {
    game.fireAcc -= 1;
    const alien = oneOf(front, random);
    if (alien) enemyShot(world, alien.x, alien.y + AH / 2, 0, fallSpeed(game.wave));
  }
}

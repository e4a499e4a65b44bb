// The mothership: it weaves over the field, sends fans of shots and bursts at the ship, and ends in many explosions.
import type { Step } from './formation.ts';
import { addScore, enemyShot, explode, shootAtShip, type World } from './losses.ts';
import { type Boss, FW } from './rules.ts';

const [RED, GOLD] = ['#ff3d6e', '#ffd23f'] as const;
/** Half its size, for what hits it. */
const [RX, RY] = [21, 9] as const;

/** Below half its strength it attacks harder. */
export const isRaging = ({ hp, max }: Boss): boolean => hp / max < 0.5;

/**
 * An ellipse: 12 across and 6 down give 0.33 + 0.44, a hit, while 21 straight across gives exactly
 * 1, a miss. Once it is breaking up, shots fly through.
 */
export const meetsBoss = ({ x, y, dying }: Boss, shot: { x: number; y: number }): boolean =>
  !dying && ((shot.x - x) / RX) ** 2 + ((shot.y - y) / RY) ** 2 < 1;

function breakUp(world: World, boss: Boss, dt: number): void {
  const { game, random, effects } = world;
  const { x, y } = boss;
  boss.dying -= dt;
  boss.boomT -= dt;
  if (boss.boomT <= 0) {
    boss.boomT = 0.11;
    const color = random() < 0.5 ? RED : '#ffb02e';
    explode(world, x - 17 + 34 * random(), y - 6 + 12 * random(), color);
    effects.bossShakes();
  }
  if (boss.dying > 0) return;
  explode(world, x, y, RED, true);
  explode(world, x, y, GOLD, true);
  game.rings.push({ x, y, t: 0, max: 0.9, r: 45, color: '#ffffff' });
  // 250 points up to wave 5, then in step with the wave: 500 in wave 10.
  const points = 250 * Math.max(1, game.wave / 5);
  effects.bossDown(x, y, points);
  addScore(world, points);
  game.drops.push({ x, y, t: 0 });
  game.sinceDrop = 0;
  // This lets the wave end; until now `sim` has held it open.
  game.boss = undefined;
}

function attack(world: World, boss: Boss, dt: number): void {
  const { game } = world;
  const rage = isRaging(boss);
  boss.atk -= dt;
  if (boss.atk <= 0) {
    boss.atk = rage ? 1.15 : 1.7;
    // Even attacks are fans and odd ones bursts, so a fan comes first. The last of five shots
    // leaves about 0.56 seconds after the first, well before the next attack at 1.15.
    if (boss.pattern % 2) [boss.burst, boss.burstT] = [rage ? 5 : 3, 0];
    else {
      const speed = 40 + 1.5 * Math.min(game.wave, 20);
      const last = rage ? 8 : 6;
      // Both ends count, so there are 7 shots, or 9 when raging, spread from -0.65 to 0.65 radians
      // around straight down.
      for (let shot = 0; shot <= last; shot += 1) {
        const angle = 1.3 * (shot / last - 0.5);
        enemyShot(world, boss.x, boss.y + 6, speed * Math.sin(angle), speed * Math.cos(angle), true);
      }
    }
    boss.pattern += 1;
  }
  if (!boss.burst) return;
  boss.burstT -= dt;
  if (boss.burstT > 0) return;
  boss.burstT = 0.14;
  shootAtShip(world, boss.x + (boss.burst % 2 ? -9 : 9), boss.y + 7, 62, true);
  boss.burst -= 1;
}

export function updateBoss(world: World, boss: Boss, { dt, playing, alive }: Step): void {
  boss.t += dt;
  boss.flash = Math.max(0, boss.flash - dt);
  boss.y += (20 - boss.y) * Math.min(1, 1.4 * dt);
  // The place follows from the time alone and stays between 27 and 133, so half the width of 21
  // never leaves the field.
  boss.x = FW / 2 + 46 * Math.sin(0.7 * boss.t) + 7 * Math.sin(1.9 * boss.t);
  if (boss.dying > 0) breakUp(world, boss, dt);
  else if (playing && alive && boss.y >= 15) attack(world, boss, dt);
}

export function hurtBoss(world: World, boss: Boss, x: number, y: number): void {
  const { game, effects } = world;
  boss.hp -= 1;
  boss.flash = 0.07;
  effects.bossHit(x, y);
  addScore(world, 5);
  if (boss.hp > 0) return;
  // A `dying` above 0 keeps further shots from hitting, so this end begins only once. With `boomT`
  // at 0 the first explosion comes in the next step.
  [boss.dying, boss.boomT] = [1.3, 0];
  game.bombs = [];
  effects.bossBreaks();
}

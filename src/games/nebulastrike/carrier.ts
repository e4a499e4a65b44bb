// The Hive Carrier: it comes down, and attacks in four ways by turns, faster once it has lost half of its strength.
import type { Battle, Carrier } from './battle.ts';
import { addEnemy, aimAngle, bulletSpeed, destroyEnemy, fireBullet, startDive } from './enemies.ts';
import { hitPlayer } from './ship.ts';
import { dropPowerUp, MOST_POWER } from './tokens.ts';
import { carrierStrength } from './waves.ts';

/** From its middle; it never turns while it lives. */
export const TURRETS = [
  [-2.1, 1.6],
  [2.1, 1.6],
  [-1.2, 2.5],
  [1.2, 2.5],
] as const;
/**
 * Spread over a full circle, that is one bullet every 18 degrees.
 */
const RING_BULLETS = 20;
/**
 * Counted down at the pace of rage: 3.6 lasts 2.4 real seconds once the carrier is below half
 * strength.
 */
const PATTERN_S = 3.6;
/**
 * Runs in plain seconds, unlike the pattern. It just fits into an enraged pattern, 3.6 / 1.5 =
 * 2.4; a longer spiral would be cut short there.
 */
const SPIRAL_S = 2.4;
/** Seconds left of the pattern at which the turrets fire. */
const VOLLEYS = [3.4, 2.9, 2.4] as const;
const ESCORTS = [-1, -0.4, 0.4, 1] as const;
const DYING_S = 2.2;

/** How much faster than at first. */
export const rage = ({ hp, max }: Carrier): number => (hp < max / 2 ? 1.5 : 1);

/**
 * It starts 17 units above its station and sinks at 4 a second, so the first ring comes after 4.25
 * seconds. The pattern's time stands still until then.
 */
export function spawnCarrier(battle: Battle): void {
  const max = carrierStrength(battle, battle.index);
  battle.carrier = {
    ...{ hp: max, max, x: 0, z: battle.field.zTop - 10, t: 0 },
    ...{ pat: 0, patT: 3, fired: 0, spiral: 0, sp: 0, flash: 0, dying: 0 },
  };
  battle.carriers += 1;
  battle.tell({ what: 'carrier comes' });
}

export function hurtCarrier(battle: Battle, damage: number): void {
  const { carrier, field } = battle;
  // Damage counts only from one unit above the view on, and no longer once the end has begun, so
  // it can fall only once.
  if (!carrier || carrier.dying || carrier.z < field.zTop - 1) return;
  carrier.hp = Math.max(0, carrier.hp - damage);
  carrier.flash = 0.07;
  if (carrier.hp > 0) return;
  carrier.dying = DYING_S;
  // Goes through a copy, because destroyEnemy takes enemies out of the list. The drones that a
  // splitter lets go here are not in the copy and fly on.
  for (const enemy of [...battle.enemies]) destroyEnemy(battle, enemy);
  battle.bullets.count = 0;
  battle.tell({ what: 'carrier falls' });
}

const attacks: readonly ((battle: Battle, carrier: Carrier, dt: number) => void)[] = [
  function ring(battle, carrier) {
    if (carrier.fired) return;
    carrier.fired = 1;
    for (let index = 0; index < RING_BULLETS; index += 1) {
      // Adding its age turns each ring a little differently, so the gaps are not always in the
      // same places.
      const angle = (2 * Math.PI * index) / RING_BULLETS + carrier.t;
      fireBullet(battle, carrier.x, carrier.z, angle, 0.8 * bulletSpeed(battle));
    }
    battle.tell({ what: 'carrier ring' });
  },
  function turrets(battle, carrier) {
    // fired is both the count and the index of the next volley. The first comes when patT drops
    // below 3.4; after the third there is no entry left and the turrets rest.
    const due = VOLLEYS[carrier.fired];
    if (due === undefined || carrier.patT >= due) return;
    carrier.fired += 1;
    for (const [offX, offZ] of TURRETS) {
      const [x, z] = [carrier.x + offX, carrier.z + offZ];
      for (const spread of [-0.18, 0, 0.18]) fireBullet(battle, x, z, aimAngle(battle, x, z) + spread);
    }
    battle.tell({ what: 'carrier turrets' });
  },
  function escorts(battle, carrier) {
    if (carrier.fired) return;
    carrier.fired = 1;
    for (const place of ESCORTS) {
      const drone = addEnemy(battle, 'drone', carrier.x + 3 * place, carrier.z + 1);
      // Without a place to return to, an escort is gone when its dive ends. The sign of its place
      // sends it outwards on its own side.
      drone.free = true;
      startDive(battle, drone, Math.sign(place));
    }
  },
  function spiral(battle, carrier, dt) {
    if (carrier.spiral <= 0) return;
    carrier.spiral -= dt;
    carrier.sp -= dt;
    if (carrier.sp > 0) return;
    carrier.sp = 0.09;
    const speed = 0.75 * bulletSpeed(battle);
    // Two opposite arms turn with its age: at 0.09 seconds a pair, each is about 0.29 radians
    // further round.
    for (const angle of [3.2 * carrier.t, 3.2 * carrier.t + Math.PI]) {
      fireBullet(battle, carrier.x, carrier.z, angle, speed);
    }
  },
];

function attack(battle: Battle, carrier: Carrier, dt: number): void {
  carrier.patT -= rage(carrier) * dt;
  if (carrier.patT <= 0) {
    carrier.pat = (carrier.pat + 1) % attacks.length;
    carrier.patT = PATTERN_S;
    // 3 is the place of spiral in attacks, so the order of that list matters.
    carrier.spiral = carrier.pat === 3 ? SPIRAL_S : 0;
    carrier.fired = 0;
  }
  attacks[carrier.pat]?.(battle, carrier, dt);
}

function fall(battle: Battle, carrier: Carrier, dt: number): void {
  const { x, z } = carrier;
  carrier.dying -= dt;
  // A chance of 14 dt in each step comes to about 14 blasts a second, whatever the frame rate.
  if (battle.random() < 14 * dt) {
    const place = { x: x + 7 * battle.random() - 3.5, z: z + 4 * battle.random() - 2 };
    battle.tell({ what: 'carrier blast', ...place });
  }
  if (carrier.dying > 0) return;
  // carriers counts this one too: the first gives 5000, the second 10000.
  const points = 5000 * battle.carriers;
  battle.score += points;
  battle.carrier = undefined;
  dropPowerUp(battle, x - 1.5, z, battle.power < MOST_POWER ? 'W' : 'S');
  dropPowerUp(battle, x + 1.5, z, 'B');
  battle.tell({ what: 'carrier down', carrier, points });
}

export function stepCarrier(battle: Battle, dt: number): void {
  const { carrier, field, ship } = battle;
  if (!carrier) return;
  carrier.t += dt;
  // Comes before the movement: a falling carrier stays where it was hit, attacks no more and harms
  // nobody by touch.
  if (carrier.dying) {
    fall(battle, carrier, dt);
    return;
  }
  const station = field.zTop + 7;
  carrier.z = Math.min(station, carrier.z + 4 * dt);
  carrier.x = Math.sin(0.4 * rage(carrier) * carrier.t) * field.W * 0.55;
  carrier.flash = Math.max(0, carrier.flash - dt);
  if (carrier.z >= station) attack(battle, carrier, dt);
  if (Math.abs(carrier.x - ship.x) < 3.8 && Math.abs(carrier.z - ship.z) < 2.2) hitPlayer(battle);
}

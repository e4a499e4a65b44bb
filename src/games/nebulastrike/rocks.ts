// The rocks of some sectors: they drift down through the fight, again and again, until they break.
import { type Battle, between, type Rock } from './battle.ts';
import { hitPlayer } from './ship.ts';

/** More of them than this, as the highest levels would bring, leave no way through. */
export const MOST_ROCKS = 24;

const anywhere = (battle: Battle): number => between(battle, -battle.field.W, battle.field.W);

/**
 * The size sets the reach and the strength: 0.8 gives 3 + 2 = 5 hit points, 1.5 gives 6.
 */
function spawnRock(battle: Battle, x: number, z: number): void {
  const size = between(battle, 0.8, 1.5);
  battle.rocks.push({
    ...{ x, z, vx: between(battle, -0.6, 0.6), vz: between(battle, 2.5, 4) },
    ...{ size, r: 0.95 * size, hp: 3 + Math.round(2 * size) },
    ...{ spinX: between(battle, -1, 1), spinZ: between(battle, -1, 1), turnX: 0, turnZ: 0 },
  });
}

export function scatterRocks(battle: Battle): void {
  // At d = 9 there are 2 + 3 = 5 rocks. Each starts 9 further up than the last, so they arrive one
  // by one.
  const count = Math.min(MOST_ROCKS, 2 + Math.floor(battle.wave.d / 3));
  for (let row = 0; row < count; row += 1) {
    spawnRock(battle, anywhere(battle), battle.field.zTop - 4 - 9 * row);
  }
}

export function hurtRock(battle: Battle, rock: Rock, damage: number): void {
  rock.hp -= damage;
  if (rock.hp > 0) return;
  battle.rocks.splice(battle.rocks.indexOf(rock), 1);
  battle.score += 50;
  battle.tell({ what: 'rock broken', rock });
}

export function stepRocks(battle: Battle, dt: number): void {
  const { rocks, ship, field } = battle;
  // Runs backwards because hurtRock may take the current rock out of the list; the ones still to
  // come keep their places.
  for (let index = rocks.length - 1; index >= 0; index -= 1) {
    const rock = rocks[index] as Rock;
    rock.x += rock.vx * dt;
    rock.z += rock.vz * dt;
    rock.turnX += rock.spinX * dt;
    rock.turnZ += rock.spinZ * dt;
    if (rock.z > field.zBot + 6) {
      rock.x = anywhere(battle);
      rock.z = field.zTop - 8;
    }
    // The ship counts as a circle of 0.6. The state is checked for every rock, since a hit may
    // change it.
    if (battle.state !== 'play' || Math.hypot(rock.x - ship.x, rock.z - ship.z) >= rock.r + 0.6) continue;
    // More than any rock can bear, so it breaks, scores as usual and can't hit again in the next
    // step.
    hurtRock(battle, rock, 99);
    hitPlayer(battle);
  }
}

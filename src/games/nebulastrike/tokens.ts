// Power-ups: what the destroyed leave behind, and what it gives.
import { type Battle, between, type Letter, type Token } from './battle.ts';

const MOST_LIVES = 5;
export const MOST_POWER = 5;
const MOST_BOMBS = 5;
const SHIELD_S = 12;

/**
 * `take` changes the battle and returns the word that is told with the token.
 */
export const PICKUPS: Readonly<Record<Letter, { colour: string; take(battle: Battle): string }>> = {
  W: {
    colour: '#38d8ff',
    take(battle) {
      if (battle.power < MOST_POWER) {
        battle.power += 1;
        return 'POWER UP!';
      }
      battle.score += 500;
      return '+500';
    },
  },
  S: {
    colour: '#3dff8a',
    take(battle) {
      // Sets the time anew rather than adding to it: 4 seconds left become 12, not 16.
      battle.shield = SHIELD_S;
      return 'SHIELD!';
    },
  },
  B: {
    colour: '#ff5ad8',
    take(battle) {
      battle.bombs = Math.min(MOST_BOMBS, battle.bombs + 1);
      return 'NOVA BOMB +1';
    },
  },
  H: {
    colour: '#ff4a5a',
    take(battle) {
      battle.lives = Math.min(MOST_LIVES, battle.lives + 1);
      return 'EXTRA SHIP!';
    },
  },
};

function anyLetter(battle: Battle): Letter {
  // One draw decides. Below full power W has 50 percent, S 20, B 22 and H 8; at full power S takes
  // the share of W, and with five lives B takes that of H.
  const chance = battle.random();
  if (battle.power < MOST_POWER && chance < 0.5) return 'W';
  if (chance < 0.7) return 'S';
  return chance < 0.92 || battle.lives >= MOST_LIVES ? 'B' : 'H';
}

export function dropPowerUp(battle: Battle, x: number, z: number, k: Letter = anyLetter(battle)): void {
  battle.tokens.push({ k, x, z });
}

export function stepTokens(battle: Battle, dt: number): void {
  const { tokens, ship } = battle;
  // Backwards, because `splice` moves up what lies behind the removed token.
  for (let index = tokens.length - 1; index >= 0; index -= 1) {
    const token = tokens[index] as Token;
    const [gapX, gapZ] = [ship.x - token.x, ship.z - token.z];
    const far = Math.hypot(gapX, gapZ);
    token.z += 3.5 * dt;
    // Pulled by three times the gap each second: 2 units aside gives a speed of 6.
    if (battle.state === 'play' && far < 4) {
      token.x += gapX * 3 * dt;
      token.z += gapZ * 3 * dt;
    }
    const isTaken = battle.state === 'play' && far < 1.3;
    if (!isTaken && token.z <= battle.field.zBot + 4) continue;
    tokens.splice(index, 1);
    if (isTaken) battle.tell({ what: 'token', token, word: PICKUPS[token.k].take(battle) });
  }
}

/** After each enemy: in arcade the score gives ships, elsewhere the enemy may leave something. */
export function reward(battle: Battle, x: number, z: number, chance: number): void {
  if (battle.mode !== 'arcade') {
    if (between(battle, 0, 1) < chance) dropPowerUp(battle, x, z);
    return;
  }
  // While the last ship explodes, the next one would come to nothing.
  if (battle.state === 'dying' || battle.score < battle.nextShip) return;
  // Raised before the lives are looked at, so a ship missed with five lives is not made up for
  // later. The marks are 20,000, 70,000, 140,000 and on by 70,000.
  battle.nextShip += battle.nextShip === 20_000 ? 50_000 : 70_000;
  if (battle.lives >= MOST_LIVES) return;
  battle.lives += 1;
  battle.tell({ what: 'extra ship' });
}

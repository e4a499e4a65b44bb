// What stands and floats on the road, row after row. Metres: x runs across the road, y up, and the rider stays at z 0
// while everything comes towards them from far below 0.
import type { Random } from '../base/chance.ts';

export const LANES = [-2.4, 0, 2.4] as const;

export const POWER_UPS = {
  magnet: { label: '🧲 MAGNET', colour: '#ff4f6b', seconds: 9 },
  shield: { label: '🛡 SHIELD', colour: '#66e0ff', seconds: 12 },
  double: { label: '✖2 SCORE', colour: '#4dff7a', seconds: 10 },
} as const;
export type Power = keyof typeof POWER_UPS;
export const POWERS = Object.keys(POWER_UPS) as Power[];

export type Obstacle = 'barrier' | 'beam' | 'wall';
export const DEPTHS: Readonly<Record<Obstacle, number>> = { barrier: 0.45, beam: 0.45, wall: 3 };

interface Thing {
  lane: number;
  x: number;
  y: number;
  z: number;
}

export type Item =
  | (Thing & { type: 'obs'; kind: Obstacle; passed: boolean })
  | (Thing & { type: 'coin' })
  | (Thing & { type: 'power'; kind: Power });

const COINS_IN_LINE = 5;
/** From here on it is as hard as it gets. */
const HARDEST_AT = 3000;
const FIRST_POWER_AT = 150;

/** Adds the row at that z, and returns where the next one goes. */
export function spawnRow(items: Item[], z: number, distance: number, chance: Random): number {
  const hard = Math.min(1, distance / HARDEST_AT);
  const free = [0, 1, 2];
  const takeLane = () => free.splice(Math.floor(chance() * free.length), 1)[0] as number;
  const coin = (lane: number, y: number, at: number) =>
    void items.push({ type: 'coin', lane, x: LANES[lane]!, y, z: at });

  for (let left = chance() < 0.25 + 0.45 * hard ? 2 : 1; left > 0; left -= 1) {
    const lane = takeLane();
    const draw = chance();
    const kind = draw < 0.4 ? 'barrier' : draw < 0.7 ? 'beam' : 'wall';
    items.push({ type: 'obs', kind, lane, x: LANES[lane]!, y: 0, z, passed: false });
    if (kind !== 'barrier' || chance() >= 0.6) continue;
    // Only a jump reaches the upper ones.
    for (let h = -2; h <= 2; h += 1) coin(lane, 1 + 1.6 * (1 - (h * h) / 5), z + 1.4 * h);
  }

  const lane = takeLane();
  if (distance > FIRST_POWER_AT && chance() < 0.12) {
    const kind = POWERS[Math.floor(chance() * POWERS.length)] as Power;
    items.push({ type: 'power', kind, lane, x: LANES[lane]!, y: 1.2, z: z + 8 });
  } else for (let place = 1; place <= COINS_IN_LINE; place += 1) coin(lane, 1, z + 3.2 * place);
  return z - (20 - 6 * hard + 6 * chance());
}

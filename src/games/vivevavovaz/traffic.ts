// The traffic ahead. Each row leaves a lane open, which moves by one lane at most from row to row, so that there is
// always a way through; coins lie along it. Lengths are in halves of the road's width.
import type { Random } from '../base/chance.ts';

/** The middles of the lanes. The road reaches from −1 to 1. */
export const LANES = [-2 / 3, 0, 2 / 3] as const;
/** All traffic drives at the same speed, and its places are told in a frame that moves with it. */
export const TRAFFIC_V = 12;
const SPAWN = 158;
const COIN_GAP = 2.6;

export const CAR_COLORS = [
  '#ffd23f',
  '#ff5964',
  '#f4f1ff',
  '#4ea8de',
  '#9b5de5',
  '#ff9f1c',
  '#3bd18f',
  '#ff7eb6',
] as const;
export const TRUCKS = ['#e8e6f0', '#4ea8de', '#ff9f1c'] as const;

/** How a vehicle flies that was hit. */
export interface Knock {
  t: number;
  x: number;
  vx: number;
  rot: number;
  vr: number;
}

export interface Vehicle {
  lane: number;
  z: number;
  truck: boolean;
  /** Which of its kind's colours it has. */
  pic: number;
  /** So near, before or behind, it touches the player's car. */
  len: number;
  passed: boolean;
  knock?: Knock;
}

export interface Coin {
  lane: number;
  z: number;
  got: boolean;
}

export interface Traffic {
  cars: Vehicle[];
  coins: Coin[];
  rows: { z: number; safe: number }[];
  /** The open lane of the latest row. */
  safeLane: number;
  lastRowZ: number;
}

export const toLane = (lane: number): number => Math.min(LANES.length - 1, Math.max(0, lane));

function vehicle(lane: number, rowZ: number, random: Random): Vehicle {
  const truck = random() < 0.2;
  const z = rowZ + (random() - 0.5) * 0.6;
  const pic = Math.floor(random() * (truck ? TRUCKS : CAR_COLORS).length);
  return { lane, z, truck, pic, len: truck ? 1.5 : 1, passed: false };
}

function spawnRow(traffic: Traffic, z: number, gap: number, runT: number, random: Random): void {
  if (random() < 0.55) traffic.safeLane = toLane(traffic.safeLane + (random() < 0.5 ? -1 : 1));
  const safe = traffic.safeLane;
  const closed = [0, 1, 2].filter((lane) => lane !== safe);
  if (random() < 0.5) closed.reverse();
  const count = random() < Math.min(0.6, 0.12 + 0.006 * runT) ? 2 : 1;
  for (const lane of closed.slice(0, count)) traffic.cars.push(vehicle(lane, z, random));
  traffic.rows.push({ z, safe });
  if (random() >= 0.55) return;
  const coins = Math.min(6, Math.floor((gap - 4) / COIN_GAP));
  for (let coin = 0; coin < coins; coin += 1) {
    traffic.coins.push({ lane: safe, z: z - COIN_GAP * coin, got: false });
  }
}

interface Pace {
  /** Where the camera is, in the traffic's frame. */
  tpos: number;
  base: number;
  runT: number;
}

/** Rows as far as one can see. They come closer together the longer the run lasts. */
export function fillRows(traffic: Traffic, { tpos, base, runT }: Pace, random: Random): void {
  const rel = Math.max(20, base - TRAFFIC_V);
  while (traffic.lastRowZ < tpos + SPAWN) {
    const gap = Math.max(9, rel * (Math.max(0.5, 1.05 - 0.005 * runT) + 0.55 * random()));
    traffic.lastRowZ += gap;
    spawnRow(traffic, traffic.lastRowZ, gap, runT, random);
  }
}

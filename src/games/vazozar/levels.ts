// Levels without end. Each vehicle is parked with a clear way out past those before it, so the car park always empties;
// a level is kept only when a plain player gets everybody aboard.
import { type Random, shuffle } from '../base/chance.ts';
import {
  cellsOf,
  drive,
  isStuck,
  isWon,
  type Level,
  occupancy,
  type State,
  seatsOf,
  startState,
  type Vehicle,
  WAYS,
  type Way,
  wayOut,
} from './rules.ts';

const [ATTEMPTS, STRICT_ATTEMPTS, PARKINGS] = [300, 200, 4000] as const;
/** In the order that their chance is drawn. */
const DIRS = Object.keys(WAYS) as Way[];
/** How the seats of a car and of a bus are spread over the queue: each line is as likely as the others. */
const GROUPS = {
  4: [[4], [2, 2], [1, 3], [3, 1], [2, 2]],
  6: [
    [3, 3],
    [2, 2, 2],
    [2, 4],
    [4, 2],
    [3, 3],
  ],
} as const;

const sizeOf = (level: number) => ({
  cols: Math.min(8, 6 + Math.floor(level / 3)),
  rows: Math.min(6, 5 + Math.floor(level / 4)),
  colours: Math.min(6, 2 + Math.floor(level / 2)),
  vehicles: Math.min(16, 5 + level),
  buses: Math.min(0.45, 0.18 + 0.03 * level),
  /** From so many of the next vehicles out the queue is mixed. */
  mixed: level === 1 ? 1 : level <= 4 ? 2 : 3,
});

type Size = ReturnType<typeof sizeOf>;

function park({ rows, cols, vehicles, buses }: Size, random: Random): Vehicle[] | undefined {
  const below = (n: number) => Math.floor(random() * n);
  const parked: Vehicle[] = [];
  const grid = Array.from({ length: rows }, () => new Array<number>(cols).fill(-1));
  for (let tries = 0; tries < PARKINGS && parked.length < vehicles; tries += 1) {
    const len = random() < buses ? 3 : 2;
    const vehicle: Vehicle = { len, dir: DIRS[below(4)]!, r: below(rows), c: below(cols), color: 0 };
    const cells = cellsOf(vehicle);
    if (cells.some(([r, c]) => grid[r]?.[c] !== -1)) continue;
    if (!wayOut({ vs: [vehicle] }, grid, 0).clear) continue;
    for (const [r, c] of cells) grid[r]![c] = parked.length;
    parked.push(vehicle);
  }
  return parked.length === vehicles ? parked : undefined;
}

function paint(vehicles: readonly Vehicle[], colours: number, random: Random): Vehicle[] {
  const all = vehicles.map((_, place) => (place < colours ? place : Math.floor(random() * colours)));
  shuffle(all, random);
  return vehicles.map((vehicle, place) => ({ ...vehicle, color: all[place]! }));
}

/** Passengers in the order in which the vehicles can leave, the groups of the next few mixed. */
function lineUp(vehicles: readonly Vehicle[], mixed: number, random: Random): number[] {
  const groups = vehicles.map((vehicle) => {
    const ways = GROUPS[seatsOf(vehicle) as 4 | 6];
    return [...ways[Math.floor(random() * ways.length)]!];
  });
  const waiting = vehicles.map((_, place) => place).reverse();
  const next: number[] = [];
  const queue: number[] = [];
  for (;;) {
    while (next.length < mixed && waiting.length) next.push(waiting.shift()!);
    if (!next.length) return queue;
    const at = random() < 0.5 ? 0 : Math.floor(random() * next.length);
    const v = next[at]!;
    const count = groups[v]!.shift()!;
    for (let person = 0; person < count; person += 1) queue.push(vehicles[v]!.color);
    if (!groups[v]!.length) next.splice(at, 1);
  }
}

/** How soon the queue needs that vehicle: the place of the first passenger without a seat at the stops. */
function needOf({ vs, queue }: Level, { stops, left, qi }: State, v: number): number {
  const { color } = vs[v]!;
  let seats = 0;
  for (const one of stops) if (one >= 0 && vs[one]!.color === color) seats += left[one]!;
  for (let place = qi; place < queue.length; place += 1) {
    if (queue[place] !== color) continue;
    if (!seats) return place;
    seats -= 1;
  }
  return Number.POSITIVE_INFINITY;
}

/** Whether a player wins who always sends the vehicle that the queue needs first. */
export function playable(level: Level): boolean {
  const state = startState(level);
  while (!isWon(level, state)) {
    if (isStuck(level, state)) return false;
    const grid = occupancy(level, state.inLot);
    let [best, least] = [-1, Number.POSITIVE_INFINITY];
    for (const v of level.vs.keys()) {
      if (!state.inLot[v] || !wayOut(level, grid, v).clear) continue;
      const need = needOf(level, state, v);
      if (need < least) [best, least] = [v, need];
    }
    if (best < 0) return false;
    drive(level, state, best);
  }
  return true;
}

export function generate(number: number, random: Random): Level {
  const size = sizeOf(number);
  const { rows, cols, colours, vehicles, mixed } = size;
  for (let attempt = 0; attempt < ATTEMPTS; attempt += 1) {
    const parked = park(size, random);
    if (!parked) continue;
    const vs = paint(parked, colours, random);
    const level: Level = { rows, cols, vs, queue: lineUp(vs, mixed, random) };
    if (attempt < STRICT_ATTEMPTS) {
      const grid = occupancy(
        level,
        vs.map(() => true),
      );
      const free = vs.filter((_, v) => wayOut(level, grid, v).clear).length;
      if (free > Math.max(3, vehicles / 2)) continue;
    }
    if (playable(level)) return level;
  }
  return generate(Math.max(1, number - 1), random);
}

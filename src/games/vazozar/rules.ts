// The car park, its five stops and the queue: who can drive out, who gets on, and when the level is won or stuck.

export const COLOURS = ['#ff4d6d', '#ffc93c', '#2ec4a0', '#4e7cff', '#b26bff', '#ff8a3d'] as const;
export const STOPS = 5;

/** Steps of row and column. */
export const WAYS = { up: [-1, 0], down: [1, 0], left: [0, -1], right: [0, 1] } as const;
export type Way = keyof typeof WAYS;

export interface Vehicle {
  /** 2 cells for a car, 3 for a bus. */
  len: 2 | 3;
  dir: Way;
  /** The cell that leads when it drives. */
  r: number;
  c: number;
  color: number;
}

/** A vehicle is known everywhere by its place in `vs`. */
export interface Level {
  rows: number;
  cols: number;
  vs: readonly Vehicle[];
  /** Colours, the front of the queue first. */
  queue: readonly number[];
}

export interface State {
  inLot: boolean[];
  /** The vehicle at each stop, or −1. */
  stops: number[];
  /** Free seats of each vehicle. */
  left: number[];
  /** The vehicles that drove out, the earliest first. */
  order: number[];
  /** The front of the queue; everybody before it is aboard. */
  qi: number;
}

export type Event =
  | { type: 'drive'; v: number; stop: number }
  | { type: 'board'; p: number; v: number }
  | { type: 'leave'; v: number };

export const seatsOf = ({ len }: Vehicle): number => (len === 2 ? 4 : 6);

/** The head first. */
export function cellsOf({ len, dir, r, c }: Vehicle): (readonly [row: number, column: number])[] {
  const [down, right] = WAYS[dir];
  return Array.from({ length: len }, (_, back) => [r - back * down, c - back * right] as const);
}

/** Which parked vehicle stands in each cell, or −1. */
export function occupancy({ rows, cols, vs }: Level, inLot: readonly boolean[]): number[][] {
  const grid = Array.from({ length: rows }, () => new Array<number>(cols).fill(-1));
  for (const [v, vehicle] of vs.entries()) {
    if (inLot[v]) for (const [r, c] of cellsOf(vehicle)) grid[r]![c] = v;
  }
  return grid;
}

export interface WayOut {
  clear: boolean;
  /** Empty cells ahead of its nose. */
  free: number;
  /** The vehicle in the way, or −1. */
  blocker: number;
}

export function wayOut({ vs }: Pick<Level, 'vs'>, grid: readonly (readonly number[])[], v: number): WayOut {
  const { dir, r, c } = vs[v]!;
  const [down, right] = WAYS[dir];
  for (let free = 0; ; free += 1) {
    const blocker = grid[r + (free + 1) * down]?.[c + (free + 1) * right];
    if (blocker === undefined) return { clear: true, free, blocker: -1 };
    if (blocker !== -1) return { clear: false, free, blocker };
  }
}

export const startState = ({ vs }: Level): State => ({
  inLot: vs.map(() => true),
  stops: new Array<number>(STOPS).fill(-1),
  left: vs.map(seatsOf),
  order: [],
  qi: 0,
});

/** Strictly in the queue's order: nobody gets on ahead of the front one. */
function board({ vs, queue }: Level, state: State, events: Event[]): void {
  const { stops, left, order } = state;
  for (; state.qi < queue.length; state.qi += 1) {
    const colour = queue[state.qi];
    const v = order.find((one) => left[one]! > 0 && vs[one]!.color === colour && stops.includes(one));
    if (v === undefined) return;
    left[v]! -= 1;
    events.push({ type: 'board', p: state.qi, v });
    if (left[v]) continue;
    stops[stops.indexOf(v)] = -1;
    events.push({ type: 'leave', v });
  }
}

/** For a parked vehicle with a clear way out, while a stop is free. Answers what happened, in its order. */
export function drive(level: Level, state: State, v: number): Event[] {
  const stop = state.stops.indexOf(-1);
  const events: Event[] = [{ type: 'drive', v, stop }];
  state.inLot[v] = false;
  state.stops[stop] = v;
  state.order.push(v);
  board(level, state, events);
  return events;
}

export const isWon = ({ queue }: Level, { qi }: State): boolean => qi === queue.length;
export const isStuck = (level: Level, state: State): boolean =>
  !isWon(level, state) && !state.stops.includes(-1);

export const isFree = (level: Level, { inLot }: State, v: number): boolean =>
  inLot[v] === true && wayOut(level, occupancy(level, inLot), v).clear;

/** The state after these moves; undefined when one of them can't be made. */
export function replay(level: Level, moves: readonly number[]): State | undefined {
  const state = startState(level);
  for (const v of moves) {
    if (isWon(level, state) || isStuck(level, state) || !isFree(level, state, v)) return undefined;
    drive(level, state, v);
  }
  return state;
}

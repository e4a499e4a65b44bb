// The steps of a turn as they are seen: a stack drops, discs hop over one by one, discs burst one by one.
import type { Point } from '../kit/input.ts';
import { type Stack, takeRun } from './rules.ts';

/** Seconds. */
export const [DROP_S, HOP_S, POP_S] = [0.16, 0.3, 0.3] as const;
const [HOP_GAP_S, POP_GAP_S] = [0.075, 0.04] as const;

interface Disc {
  /** When it starts, in seconds of its step. */
  at: number;
  /** Its place in the stack that it leaves. */
  index: number;
  done: boolean;
}

interface Timed {
  t: number;
  end: number;
}

export interface Drop extends Timed {
  kind: 'drop';
  cell: number;
  /** From the middle of the board, in radii. */
  from: Point;
}

export interface Hop extends Timed {
  kind: 'hop';
  from: number;
  to: number;
  colour: number;
  /** The heights of both stacks before. */
  fromCount: number;
  toCount: number;
  discs: Disc[];
}

export interface Burst extends Timed {
  kind: 'burst';
  cell: number;
  colour: number;
  /** The height of the stack before. */
  count: number;
  discs: Disc[];
}

export type Busy = Drop | Hop | Burst;

/** The top one leaves first. */
const discsOf = (run: Stack, height: number, gap: number): Disc[] =>
  run.map((_, k) => ({ at: k * gap, index: height - 1 - k, done: false }));

export const dropOn = (cell: number, from: Point): Drop => ({ kind: 'drop', cell, from, t: 0, end: DROP_S });

/** The discs leave at once for the rules; `to` gets each when it lands. */
export function hopFrom(cells: readonly Stack[], from: number, to: number): Hop {
  const [fromCount, toCount] = [cells[from]!.length, cells[to]!.length];
  const run = takeRun(cells, from);
  const end = (run.length - 1) * HOP_GAP_S + HOP_S + 0.08;
  const discs = discsOf(run, fromCount, HOP_GAP_S);
  return { kind: 'hop', from, to, colour: run[0]!, fromCount, toCount, t: 0, end, discs };
}

export function burstOn(cells: readonly Stack[], cell: number): Burst {
  const count = cells[cell]!.length;
  const run = takeRun(cells, cell);
  const end = run.length * POP_GAP_S + 0.35;
  return { kind: 'burst', cell, colour: run[0]!, count, t: 0, end, discs: discsOf(run, count, POP_GAP_S) };
}

// The dartboard in millimetres from the middle of the bull, y downwards: what a dart scores, and what to aim at.
import type { Point } from '../kit/input.ts';

export const R_BULL = 6.35;
export const R_OUTER = 15.9;
export const R_T0 = 99;
export const R_T1 = 107;
export const R_D0 = 162;
export const R_D1 = 170;
export const R_EDGE = 226;

/** Clockwise from the top. */
export const ORDER: readonly number[] = [
  20, 1, 18, 4, 13, 6, 10, 15, 2, 17, 3, 19, 7, 16, 8, 11, 14, 9, 12, 5,
];

export interface Hit {
  /** Points. */
  v: number;
  /** 0 for a miss; the outer bull is a single, the bull a double. */
  mult: 0 | 1 | 2 | 3;
  /** 1 to 20, 25 for either bull, 0 for a miss. */
  n: number;
  label: string;
  ring: 'bull' | 'outer' | 'miss' | 'treble' | 'double' | 'single';
}

export function scoreAt(x: number, y: number): Hit {
  const r = Math.hypot(x, y);
  if (r <= R_BULL) return { v: 50, mult: 2, n: 25, label: 'BULL', ring: 'bull' };
  if (r <= R_OUTER) return { v: 25, mult: 1, n: 25, label: '25', ring: 'outer' };
  if (r > R_D1) return { v: 0, mult: 0, n: 0, label: 'Miss', ring: 'miss' };
  const angle = (Math.atan2(x, -y) * 180) / Math.PI + 360;
  const n = ORDER[Math.floor(((angle + 9) % 360) / 18)]!;
  if (r >= R_T0 && r <= R_T1) return { v: 3 * n, mult: 3, n, label: `T${n}`, ring: 'treble' };
  if (r >= R_D0) return { v: 2 * n, mult: 2, n, label: `D${n}`, ring: 'double' };
  return { v: n, mult: 1, n, label: String(n), ring: 'single' };
}

/** Treble, double, single or bull. */
export type Ring = 'T' | 'D' | 'S' | 'B';

const AIMED_AT = { T: 103, D: 166, S: 135, B: 0 } as const;

/** The middle of what is aimed at. */
export function spotOf(n: number, ring: Ring): Point {
  if (n === 25) return { x: 0, y: 0 };
  const angle = (ORDER.indexOf(n) * Math.PI) / 10;
  return { x: Math.sin(angle) * AIMED_AT[ring], y: -Math.cos(angle) * AIMED_AT[ring] };
}

// ---- The two games ----

export const MAX_ROUNDS = 20;
/** After 1 to 20 comes the bull, then nothing. */
export const BULL_NEXT = 21;

export interface Skill {
  start: number;
  doubleOut: boolean;
  /** Seconds of an aiming line's swing there and back. */
  period: number;
  /** Millimetres by which a hand trembles, and by which the computer aims beside its target. */
  wobble: number;
  aiErr: number;
  hint: boolean;
}

export const SKILLS: readonly Skill[] = [
  { start: 101, doubleOut: false, period: 3.6, wobble: 3, aiErr: 40, hint: true },
  { start: 301, doubleOut: false, period: 2.4, wobble: 7, aiErr: 22, hint: true },
  { start: 301, doubleOut: true, period: 1.7, wobble: 12, aiErr: 12, hint: false },
];

/** In a count-down: the points left after a dart, or nothing when it goes bust. */
export function leftAfter(rem: number, { v, mult }: Hit, doubleOut: boolean): number | undefined {
  const left = rem - v;
  if (left < 0) return undefined;
  return doubleOut && (left === 1 || (left === 0 && mult !== 2)) ? undefined : left;
}

/** Round the clock: whether a dart hits what is wanted. The bull doesn't count before its turn. */
export const counts = (next: number, { n, v }: Hit): boolean =>
  next === BULL_NEXT ? n === 25 : n === next && v > 0;

// ---- What a good player aims at ----

export interface Plan {
  n: number;
  ring: Ring;
  text: string;
}

const BULL: Plan = { n: 25, ring: 'B', text: 'Bull' };
const single = (n: number): Plan => ({ n, ring: 'S', text: String(n) });
const double = (n: number): Plan => ({ n, ring: 'D', text: `D${n}` });
const treble = (n: number): Plan => ({ n, ring: 'T', text: `T${n}` });

function planDoubleOut(rem: number): Plan {
  if (rem === 50) return BULL;
  if (rem <= 40 && rem % 2 === 0) return double(rem / 2);
  if (rem <= 41) return single(1);
  if (rem <= 60) return single(rem - 40);
  return rem <= 100 && (rem - 40) % 3 === 0 ? treble((rem - 40) / 3) : treble(20);
}

function planStraightOut(rem: number): Plan {
  if (rem === 50) return BULL;
  if (rem === 25) return { ...BULL, text: '25' };
  if (rem <= 20) return single(rem);
  if (rem <= 40 && rem % 2 === 0) return double(rem / 2);
  if (rem <= 60 && rem % 3 === 0) return treble(rem / 3);
  if (rem <= 39) return single(rem - 20);
  return rem < 60 ? single(20) : treble(20);
}

export const planClock = (next: number): Plan => (next >= BULL_NEXT ? BULL : single(next));

/** Beginners needn't try for the treble 20. */
export function planCountDown(rem: number, skill: number): Plan {
  const plan = SKILLS[skill]!.doubleOut ? planDoubleOut(rem) : planStraightOut(rem);
  return skill === 0 && plan.text === 'T20' ? single(20) : plan;
}

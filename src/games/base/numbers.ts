// Small functions of numbers: limits, mixes, and the curves along which things move.

export const clamp = (value: number, low: number, high: number): number =>
  Math.min(high, Math.max(low, value));

/** Never below 0, unlike the sign %. */
export const modulo = (value: number, by: number): number => ((value % by) + by) % by;

/** Not limited: a curve that overshoots carries the result past b. */
export const lerp = (a: number, b: number, t: number): number => a + (b - a) * t;

/** How far the back curve swings past its end. */
const SWING = 1.70158;

/** A formula's rounding must not show: every curve begins at exactly 0 and ends at exactly 1. */
const curve = (formula: (t: number) => number) => (t: number) => (t <= 0 ? 0 : t >= 1 ? 1 : formula(t));

export const ease = {
  /** Fast at first, then slower; never past 1. */
  out: curve((t) => 1 - (1 - t) ** 3),
  /** Slow at both ends. */
  inOut: curve((t) => (t < 0.5 ? 4 * t ** 3 : 1 - (2 - 2 * t) ** 3 / 2)),
  /** Past 1, and back to it: for what pops in. */
  back: curve((t) => 1 + (SWING + 1) * (t - 1) ** 3 + SWING * (t - 1) ** 2),
  /** Swings round 1, less and less: for what celebrates. */
  elastic: curve((t) => 1 + 2 ** (-10 * t) * Math.sin((t * 10 - 0.75) * ((2 * Math.PI) / 3))),
} as const;

// One line for each thing measured: what, how much, and what it may be at most.

interface Measured {
  what: string;
  value: number;
  /** "×" for ratios within this run. */
  unit: '×' | 'ms' | '%';
  limit: number;
}

export function report({ what, value, unit, limit }: Measured): void {
  const mark = value <= limit ? '✓' : '✗';
  console.log(`${mark} ${what.padEnd(64)} ${value.toFixed(2).padStart(8)} ${unit}  (at most ${limit})`);
}

export function median(values: readonly number[]): number {
  const sorted = [...values].sort((a, b) => a - b);
  return sorted[Math.floor(sorted.length / 2)] ?? Number.NaN;
}

/** A value from the quicker half: what else the machine has to do only ever adds to a time. */
export const calm = (times: readonly number[]): number =>
  [...times].sort((a, b) => a - b)[Math.floor(times.length / 4)] ?? Number.NaN;

/** How long each of several things takes, in milliseconds. They take turns, so that a busy moment hits all. */
export function times(runs: number, ...what: readonly (() => unknown)[]): number[][] {
  const took: number[][] = what.map(() => []);
  // The first round is slower: the engine still compiles.
  for (let run = 0; run <= runs; run += 1) {
    for (const [place, act] of what.entries()) {
      const begin = performance.now();
      act();
      if (run) took[place]?.push(performance.now() - begin);
    }
  }
  return took;
}

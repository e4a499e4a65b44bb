// How high the music bars stand: they follow what is heard, or a beat of their own where that can't be measured.

export const BANDS = 48;

export interface Levels {
  /** 0 to 1, for each band. */
  readonly lvl: Float32Array;
  /** Where each bar has been of late. */
  readonly peak: Float32Array;
  /** Rises while a station plays. */
  energy: number;
  readonly seeds: readonly Seed[];
}

interface Seed {
  rate: number;
  phase: number;
  /** The middle bands reach highest. */
  shape: number;
}

export const createLevels = (random = Math.random): Levels => ({
  lvl: new Float32Array(BANDS),
  peak: new Float32Array(BANDS),
  energy: 0,
  seeds: Array.from({ length: BANDS }, (_, band) => ({
    rate: 0.6 + 1.8 * random(),
    phase: 6.28 * random(),
    shape: 0.6 + 0.4 * Math.sin((Math.PI * band) / BANDS),
  })),
});

const REST = 0.08;
const [LEAST, MOST] = [0.04, 1];
const BEATS_A_SECOND = 1.05;

/** A thirtieth of a second later. `heard` has the bands' loudness, 0 to 1, where it can be measured. */
export function step(
  levels: Levels,
  time: number,
  isOn: boolean,
  heard?: ArrayLike<number>,
  random = Math.random,
): void {
  const { lvl, peak, seeds } = levels;
  levels.energy += ((isOn ? 1 : REST) - levels.energy) * 0.08;
  const beat = Math.max(0, Math.sin(2 * Math.PI * BEATS_A_SECOND * time)) ** 6;
  for (const [band, { rate, phase, shape }] of seeds.entries()) {
    const own =
      (0.35 +
        0.3 * Math.sin(3 * rate * time + phase) +
        0.2 * Math.sin(7.3 * rate * time + 2 * phase) +
        0.35 * beat * (1 - band / BANDS)) *
      shape;
    const wanted = (heard?.[band] ?? own) * levels.energy + (isOn ? REST * random() : 0);
    const target = Math.min(MOST, Math.max(LEAST, wanted));
    const level = lvl[band]!;
    lvl[band] = level + (target - level) * (target > level ? 0.45 : 0.18);
    peak[band] = Math.max(lvl[band]!, peak[band]! - 0.012);
  }
}

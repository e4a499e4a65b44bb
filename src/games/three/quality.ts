// How finely a 3D game is drawn. A machine that can't keep up gets a simpler picture, in whole steps and never back, so
// that it doesn't flicker between two looks.

interface Step {
  /** What games are told: 2 is everything, 0 has no bloom. */
  quality: 0 | 1 | 2;
  /** Pixels of the picture for one of the page, at the most. */
  ratio: number;
  /** Pixels of the whole picture, at the most. */
  pixels: number;
}

const ALL = Number.POSITIVE_INFINITY;
const STEPS: readonly Step[] = [
  { quality: 2, ratio: 2, pixels: ALL },
  { quality: 1, ratio: 1, pixels: ALL },
  { quality: 0, ratio: 1, pixels: ALL },
  // Where even that is too much, as without a graphics card, the picture gets coarser. Words on it stay sharp.
  { quality: 0, ratio: 1, pixels: 1_000_000 },
  { quality: 0, ratio: 1, pixels: 520_000 },
];

const FIRST_STEP = { card: 0, tv: 1, processor: 3 } as const;

const WINDOW_S = 3;
/** Frames per second. */
const [TOO_SLOW, FAST_ENOUGH] = [40, 50];

export interface Quality {
  readonly quality: 0 | 1 | 2;
  /** Pixels of the picture for one of the page, in a window of that size on a screen with that many. */
  ratio(width: number, height: number, most: number): number;
  /** Hears of each frame's seconds. True when the step has changed. */
  frame(dt: number): boolean;
}

export function watchQuality(first: keyof typeof FIRST_STEP): Quality {
  let at: number = FIRST_STEP[first];
  let watching = true;
  let [time, frames] = [0, 0];
  const step = () => STEPS[at] as Step;
  return {
    get quality() {
      return step().quality;
    },
    ratio(width, height, most) {
      const { ratio, pixels } = step();
      return Math.min(most, ratio, Math.sqrt(pixels / (width * height)));
    },
    frame(dt) {
      if (!watching || dt <= 0) return false;
      time += dt;
      frames += 1;
      if (time <= WINDOW_S) return false;
      const rate = frames / time;
      [time, frames] = [0, 0];
      if (rate >= FAST_ENOUGH) watching = false;
      if (rate >= TOO_SLOW || at === STEPS.length - 1) return false;
      at += 1;
      return true;
    },
  };
}

// Four pads, and how fast a sequence of them is shown.

/** Clockwise from the top. Their notes are a chord, so that every sequence is a tune. */
export const PADS = [
  { name: 'up', colour: '#ff4d7a', note: 392 },
  { name: 'right', colour: '#ffc531', note: 523.25 },
  { name: 'down', colour: '#2be3a4', note: 659.25 },
  { name: 'left', colour: '#3d9bff', note: 783.99 },
] as const;

const [SLOWEST, FASTEST] = [0.46, 0.17];

/** Seconds that each step stays lit, and the dark gap after it. */
export const speed = (steps: number): { lit: number; gap: number } => ({
  lit: Math.max(FASTEST, SLOWEST - 0.019 * steps),
  gap: Math.max(0.06, 0.17 - 0.007 * steps),
});

/** The pace as the player sees it, in percent of the fastest. */
export const pace = (steps: number): number =>
  Math.round(((SLOWEST - speed(steps).lit) / (SLOWEST - FASTEST)) * 100);

/** Said when a sequence of that length has been repeated. */
export const WORDS: Readonly<Record<number, string>> = {
  3: 'Nice!',
  5: 'Great!',
  8: 'Awesome!',
  10: 'Amazing!',
  13: 'Incredible!',
  16: 'Legendary!',
  20: 'Superhuman!',
};
/** After these the next sequence is clearly quicker. */
export const FASTER: readonly number[] = [6, 11, 16];

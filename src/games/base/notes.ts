/** Two octaves of the major pentatonic scale on C, in hertz: whatever sounds together sounds well. */
export const NOTES: readonly number[] = [
  523.25, 587.33, 659.25, 783.99, 880, 1046.5, 1174.66, 1318.51, 1567.98, 1760,
];

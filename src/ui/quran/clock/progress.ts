// How much of the time between two prayers has gone.

/** Each colour holds up to this share of the time. */
const COLOURS = [
  { until: 0.5, colour: '#43A047' },
  { until: 0.8, colour: '#FFA726' },
  { until: Number.POSITIVE_INFINITY, colour: '#E53935' },
] as const;

export function progress(from: number, to: number, now: number): { share: number; colour: string } {
  const share = Math.min(1, Math.max(0, (now - from) / Math.max(1, to - from)));
  return { share, colour: COLOURS.find(({ until }) => share < until)!.colour };
}

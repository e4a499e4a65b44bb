// The rule by which the pictures of a grid make room for the one with the sound: one more pauses for every bad
// look at it, and one comes back after some calm ones.

/** Between two looks. */
export const CHECK_MS = 2000;
const BAD_DROPS = 4;
const CALM_LOOKS = 5;

export interface GiveWayState {
  /** The frames that the picture had dropped at the last look; -1 when there was none. */
  last: number;
  /** Calm looks in a row. */
  calm: number;
}

export const start = (): GiveWayState => ({ last: -1, calm: 0 });

export interface Look {
  /** Frames dropped since the picture's start; none while it doesn't show. */
  dropped: number | undefined;
  isWaiting: boolean;
  /** How many pictures are paused now. */
  held: number;
}

export function step(
  state: GiveWayState,
  { dropped, isWaiting, held }: Look,
): 'pause' | 'resume' | undefined {
  if (dropped === undefined) {
    state.last = -1;
    return undefined;
  }
  const isBad = isWaiting || (state.last >= 0 && dropped - state.last > BAD_DROPS);
  state.last = dropped;
  state.calm = isBad ? 0 : state.calm + 1;
  if (isBad) return 'pause';
  if (state.calm < CALM_LOOKS || !held) return undefined;
  state.calm = 0;
  return 'resume';
}

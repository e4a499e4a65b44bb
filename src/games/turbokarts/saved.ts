// What is kept: the chosen track, the fastest race on each, and the races won.
import { whole } from '../shared/screens/stored.ts';
import { gameStore, sendRecord } from '../three/store.ts';
import { TRACKS } from './tracks.ts';

const ID = 'turbokarts';
const isTrack = whole(0, TRACKS.length - 1);
const isCount = whole(0);

export interface Saved {
  track(): number;
  choose(track: number): void;
  /** Seconds; 0 without one. */
  bestOf(track: number): number;
  /** Keeps what a race has brought. */
  finish(track: number, time: number, place: number): { isBest: boolean; wins: number };
}

export function openSaved(): Saved {
  const kept = gameStore(ID);
  const bestOf = (track: number) => {
    // Number turns a damaged text such as 'fast' into NaN, which then becomes 0, the same as no
    // time at all.
    const time = Number(kept.get<unknown>(`best${track}`, 0));
    return Number.isFinite(time) && time > 0 ? time : 0;
  };
  return {
    track() {
      const track = kept.get<unknown>('track', 0);
      return isTrack(track) ? track : 0;
    },
    choose: (track) => kept.set('track', track),
    bestOf,
    finish(track, time, place) {
      const best = bestOf(track);
      // A best of 0 means none yet, so the first time is kept; later an equal time is no new best,
      // as 90 after 90 shows.
      const isBest = !best || time < best;
      if (isBest) kept.set(`best${track}`, time);
      const won = kept.get<unknown>('wins', 0);
      // A damaged count starts again from 0. The sum is stored and sent on even when the race was
      // not won.
      const wins = (isCount(won) ? won : 0) + (place === 1 ? 1 : 0);
      kept.set('wins', wins);
      sendRecord(ID, wins);
      return { isBest, wins };
    },
  };
}

// Measures how one channel loads and plays in a player, remembers it for the channel's server, and says which
// quality may show. The rules are in `loadcheck.ts`.
import type Hls from 'hls.js';
import { get, set } from '../frame/store.ts';
import {
  aheadNeeded,
  begin,
  bucket,
  type CheckState,
  EARLY_MS,
  type LoadRecord,
  noteLoad,
  noteSettled,
  noteStall,
  prune,
  type Rungs,
  SETTLE_MS,
  settled,
  startRung,
  step,
} from './loadcheck.ts';

const RECORDS = 'loadCheck';
const LOOK_EVERY_MS = 2000;
/** A loaded range may begin this much after the playing position and still count as lying ahead of it. */
const GAP_S = 0.5;

const connection = () => (navigator as { connection?: { type?: string } }).connection?.type;

const records = () => get<Record<string, LoadRecord>>(RECORDS, {});
const recall = (key: string): LoadRecord | undefined => records()[key];
function remember(key: string, record: LoadRecord): void {
  if (key) set(RECORDS, prune({ ...records(), [key]: record }));
}

const rungsOf = (hls: Hls): Rungs => hls.levels.map((level) => level.bitrate);

/** The seconds of picture loaded ahead of the playing position. */
export function bufferedAhead({ buffered, currentTime }: HTMLVideoElement): number {
  for (let range = 0; range < buffered.length; range += 1) {
    const end = buffered.end(range);
    if (buffered.start(range) <= currentTime + GAP_S && end >= currentTime) return end - currentTime;
  }
  return 0;
}

/** The seconds that must be loaded ahead before a step up. */
export const neededAhead = (hls: Hls): number =>
  aheadNeeded(hls.latestLevelDetails?.live ? hls.latency : undefined);

/** The check of one channel in one player, from the channel change to the next. */
export interface ChannelCheck {
  /** The highest quality that the stream may show now; none while its qualities aren't known. */
  readonly rung: number | undefined;
  /** Another address is tried. */
  tries(address: string): void;
  /** The qualities of an adaptive stream are known: answers the one to start with. */
  follow(hls: Hls): number;
  /** Another piece of the stream is loaded. */
  loads(): void;
  /** A piece of this quality came too slowly: the stream goes on with a lower one in its place. */
  drops(rung: number): void;
  /** The stream is gone. */
  unfollow(): void;
  /** The picture plays. */
  plays(): void;
  /** The picture waits for data. */
  stalls(): void;
  /** The viewer's wait is no measure of the server: the load isn't noted. */
  pauses(): void;
  end(): void;
}

interface CheckOptions {
  /** False while somebody else decides the quality, or nothing plays. */
  isOn(): boolean;
  /** The highest quality that may show, after every look. */
  onRung(rung: number): void;
}

export function createCheck(video: HTMLVideoElement, { isOn, onRung }: CheckOptions): ChannelCheck {
  const askedAt = Date.now();
  let key = '';
  let firstAt: number | undefined;
  let earlyStall = false;
  let stalled = false;
  /** When a piece was dropped: the picture may stop for it a moment later, while a lower quality loads. */
  let droppedAt = -Infinity;
  let isNoted = false;
  let settledNoted = 0;
  let state: CheckState | undefined;
  let startBps = 0;
  let rungs: Rungs = [];
  let hls: Hls | undefined;
  /** The most seconds loaded ahead since the last look: pieces may come in step with the looks. */
  let ahead = 0;
  let lookTimer: ReturnType<typeof setInterval> | undefined;
  let earlyTimer: ReturnType<typeof setTimeout> | undefined;

  function note(): void {
    clearTimeout(earlyTimer);
    if (isNoted || firstAt === undefined || !key) return;
    isNoted = true;
    const bw = hls?.bandwidthEstimate ?? 0;
    const load = { ms: firstAt - askedAt, stalled: earlyStall, bw, startBps, rungs };
    remember(key, noteLoad(recall(key), load));
  }

  function look(playing?: number): void {
    if (!hls || !state || firstAt === undefined || !isOn()) return;
    rungs = rungsOf(hls);
    if (rungs.length < 2) return;
    const now = Date.now();
    playing ??= hls.currentLevel < 0 ? undefined : hls.currentLevel;
    const bw = hls.bandwidthEstimate;
    const aheadOk = Math.max(ahead, bufferedAhead(video)) >= neededAhead(hls);
    ahead = 0;
    const { w, at } = step(state, { rungs, now, stalled, playing, bw, aheadOk });
    stalled = false;
    state = w;
    onRung(w.rung);
    if (at !== undefined) {
      remember(key, noteStall(recall(key), rungs[at] ?? 0, rungs[at - 1] ?? 0, now));
    } else if (settled(w, now) && now - settledNoted >= SETTLE_MS) {
      settledNoted = now;
      remember(key, noteSettled(recall(key), rungs[playing ?? w.rung] ?? 0, bw, now));
    }
  }

  function unfollow(): void {
    clearInterval(lookTimer);
    hls = undefined;
  }

  return {
    get rung() {
      return state?.rung;
    },
    tries(address) {
      key = bucket(address, connection());
    },
    follow(next) {
      unfollow();
      hls = next;
      rungs = rungsOf(hls);
      const record = recall(key);
      const rung = startRung(rungs, record);
      startBps = rungs[rung] ?? 0;
      state = begin(rung, record);
      // What stopped before was another stream.
      stalled = false;
      if (rungs.length > 1) lookTimer = setInterval(() => look(), LOOK_EVERY_MS);
      return rung;
    },
    loads() {
      ahead = Math.max(ahead, bufferedAhead(video));
    },
    drops(rung) {
      if (firstAt === undefined) return;
      stalled = true;
      droppedAt = Date.now();
      look(rung);
    },
    unfollow,
    plays() {
      if (firstAt !== undefined) return;
      firstAt = Date.now();
      if (state) state = { ...state, calmSince: firstAt };
      earlyTimer = setTimeout(note, EARLY_MS);
    },
    stalls() {
      if (firstAt === undefined) return;
      const now = Date.now();
      earlyStall ||= now - firstAt <= EARLY_MS;
      const isCounted = now - droppedAt < SETTLE_MS;
      droppedAt = -Infinity;
      if (isCounted) return;
      stalled = true;
      look();
    },
    pauses() {
      if (firstAt === undefined) isNoted = true;
    },
    end() {
      note();
      unfollow();
    },
  };
}

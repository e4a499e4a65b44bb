// The rules by which a channel's quality starts, rises and falls: what is remembered of each stream server,
// and what that means for the next channel from it. All bitrates are in bits per second.

export interface Load {
  /** From the channel change to the first picture. */
  ms: number;
  /** The picture stopped for data in its first seconds. */
  stalled: boolean;
}

/** What is remembered of one server over one kind of connection. */
export interface LoadRecord {
  /** The latest loads, oldest first. */
  loads: Load[];
  /** The connection's rate as last measured. */
  bw: number;
  /** The quality that last played easily; 0 for none. */
  easy: number;
  /** The quality that last stalled; 0 for none. */
  ceiling: number;
  ceilingAt: number;
  at: number;
}

/** A rung is a place in the list of the stream's qualities, lowest first; the list holds their bitrates. */
export type Rungs = readonly number[];

export interface CheckState {
  /** The highest rung that may play now. */
  rung: number;
  /** Since when the picture has played without a stall or a change of the rung. */
  calmSince: number;
  /** Infinity for none. */
  ceiling: number;
}

export interface Look {
  rungs: Rungs;
  now: number;
  /** A stall since the last look. */
  stalled: boolean;
  /** The rung that shows. */
  playing: number | undefined;
  /** The measured rate; 0 while there is none. */
  bw: number;
  /** Enough picture is loaded ahead for a step up. */
  aheadOk: boolean;
}

export interface Step {
  w: CheckState;
  move?: 'up' | 'down';
  /** The rung that stalled. */
  at?: number;
}

export const FAST_LOAD_MS = 2000;
export const SLOW_LOAD_MS = 5000;
export const EARLY_MS = 10_000;
export const SETTLE_MS = 10_000;
/** The share of the measured rate that a quality may use. */
export const HEADROOM = 0.5;
export const UP_AFTER_S = 10;
const KEEP = 5;
const RECENT = 3;
const CEILING_FOR_MS = 30 * 60_000;
const MEMORY_MS = 24 * 3_600_000;
const MOST_RECORDS = 60;

/** The share of a live stream's latency that can be loaded ahead, and its bounds in seconds. */
const AHEAD = { share: 0.75, least: 2, most: UP_AFTER_S };

const EMPTY: LoadRecord = { loads: [], bw: 0, easy: 0, ceiling: 0, ceilingAt: 0, at: 0 };

/** A moment in the future was written by a clock that ran ahead: it counts as long ago. */
const age = (at: number, now: number) => (at > now ? Infinity : now - at);

const isFresh = (record: LoadRecord | undefined, now: number): record is LoadRecord =>
  record !== undefined && age(record.at, now) <= MEMORY_MS;

const fresh = (record: LoadRecord | undefined, now: number) => (isFresh(record, now) ? record : EMPTY);

const ceilingOf = (record: LoadRecord | undefined, now: number) =>
  record && record.ceiling > 0 && age(record.ceilingAt, now) < CEILING_FOR_MS ? record.ceiling : Infinity;

/** The key under which a stream's server and the connection are remembered. */
export function bucket(address: string, connection: string | undefined): string {
  const host = URL.canParse(address) ? new URL(address).hostname : '';
  return `${host || '?'}|${!connection || connection === 'unknown' ? 'any' : connection}`;
}

/** The highest rung that a rate carries; the lowest when it carries none. */
export function rungFor(rungs: Rungs, rate: number): number {
  return Math.max(
    0,
    rungs.findLastIndex((bitrate) => bitrate <= rate),
  );
}

export function startRung(rungs: Rungs, record: LoadRecord | undefined, now = Date.now()): number {
  const last = record?.loads.at(-1);
  if (rungs.length < 2 || !last || !isFresh(record, now)) return 0;
  if (last.ms > SLOW_LOAD_MS || record.loads.slice(-RECENT).some((load) => load.stalled)) return 0;
  const limit = Math.min(record.easy, record.bw * HEADROOM, ceilingOf(record, now) - 1);
  const rung = rungFor(rungs, limit);
  return last.ms > FAST_LOAD_MS ? Math.max(0, rung - 1) : rung;
}

export function begin(rung: number, record: LoadRecord | undefined, now = Date.now()): CheckState {
  return { rung, calmSince: now, ceiling: ceilingOf(record, now) };
}

export function settled(state: CheckState, now = Date.now()): boolean {
  return now - state.calmSince >= SETTLE_MS;
}

/** One look at the picture: a stall lowers the quality by a step, calm play with speed to spare raises it by one. */
export function step(state: CheckState, look: Look): Step {
  const { rungs, now } = look;
  if (rungs.length < 2) return { w: state };
  if (look.stalled) {
    const at = Math.min(state.rung, look.playing ?? state.rung);
    const rung = Math.max(0, at - 1);
    const w = { rung, calmSince: now, ceiling: Math.min(state.ceiling, rungs[at] ?? Infinity) };
    return rung < state.rung ? { w, move: 'down', at } : { w, at };
  }
  const next = rungs[state.rung + 1];
  if (
    next !== undefined &&
    settled(state, now) &&
    look.aheadOk &&
    next < state.ceiling &&
    next <= look.bw * HEADROOM
  )
    return { w: { ...state, rung: state.rung + 1, calmSince: now }, move: 'up' };
  return { w: state };
}

interface MeasuredLoad extends Load {
  bw: number;
  /** The bitrate that the stream started with; 0 when it isn't known. */
  startBps: number;
  rungs: Rungs;
}

export function noteLoad(record: LoadRecord | undefined, load: MeasuredLoad, now = Date.now()): LoadRecord {
  const old = fresh(record, now);
  const wasHard = load.stalled || load.ms > SLOW_LOAD_MS;
  const below = load.rungs.findLast((bitrate) => bitrate < load.startBps) ?? 0;
  return {
    ...old,
    easy: wasHard ? Math.min(old.easy, below) : old.easy,
    loads: [...old.loads, { ms: Math.round(load.ms), stalled: load.stalled }].slice(-KEEP),
    bw: load.bw > 0 ? Math.round(load.bw) : old.bw,
    at: now,
  };
}

/** A quality has played for a while without a stall. */
export function noteSettled(
  record: LoadRecord | undefined,
  bitrate: number,
  bw: number,
  now = Date.now(),
): LoadRecord {
  const old = fresh(record, now);
  return {
    ...old,
    easy: bitrate > 0 ? bitrate : old.easy,
    bw: bw > 0 ? Math.round(bw) : old.bw,
    at: now,
  };
}

export function noteStall(
  record: LoadRecord | undefined,
  stalled: number,
  below: number,
  now = Date.now(),
): LoadRecord {
  const old = fresh(record, now);
  if (!(stalled > 0)) return { ...old, at: now };
  return { ...old, ceiling: stalled, ceilingAt: now, easy: Math.min(old.easy, below), at: now };
}

/** The records last updated, as many as are kept. */
export function prune(
  records: Record<string, LoadRecord>,
  most = MOST_RECORDS,
  now = Date.now(),
): Record<string, LoadRecord> {
  const entries = Object.entries(records);
  if (entries.length <= most) return records;
  return Object.fromEntries(entries.sort(([, a], [, b]) => age(a.at, now) - age(b.at, now)).slice(0, most));
}

/** The seconds of loaded picture that a step up needs: a live stream never has more than its latency. */
export function aheadNeeded(latency: number | undefined): number {
  if (latency === undefined || !Number.isFinite(latency) || latency <= 0) return UP_AFTER_S;
  return Math.min(AHEAD.most, Math.max(AHEAD.least, latency * AHEAD.share));
}

/*
 * Checks the quality rules as plain functions, with the time handed in so that every age is exact.
 * The records and looks start from a usual case, and each row changes just what it is about.
 * Together they cover a channel's course: the starting rung, the steps up and down, what is then
 * noted for the server, and which servers are kept.
 */
import { expect, it } from 'vitest';
import {
  aheadNeeded,
  begin,
  bucket,
  type Load,
  type LoadRecord,
  type Look,
  noteLoad,
  noteSettled,
  noteStall,
  prune,
  startRung,
  step,
} from './loadcheck.ts';

const NOW = Date.parse('2026-05-01T20:00:00Z');
const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const M = 1_000_000;
const RUNGS = [0.4 * M, 0.8 * M, 1.5 * M, 3 * M];

const load = (seconds: number, stalled = false): Load => ({ ms: seconds * 1000, stalled });
/**
 * Usually leads to rung 2: half of the 4 M rate is 2 M, the easy quality is 1.5 M, and the lower
 * of the two decides.
 */
const record = (more: Partial<LoadRecord> = {}): LoadRecord => ({
  loads: [load(1), load(1), load(1.5)],
  bw: 4 * M,
  easy: 1.5 * M,
  ceiling: 0,
  ceilingAt: 0,
  at: NOW - HOUR,
  ...more,
});
/**
 * Negative minutes put the stall in the future.
 */
const ceiling = (minutesAgo: number) => ({ ceiling: 1.5 * M, ceilingAt: NOW - minutesAgo * MINUTE });

it.each<[string, number, LoadRecord | undefined]>([
  ['nothing known', 0, undefined],
  ['quick loads', 2, record()],
  ['a load that was no longer quick', 1, record({ loads: [load(1), load(1), load(3)] })],
  ['a slow load', 0, record({ loads: [load(1), load(1), load(6)] })],
  ['a recent stall', 0, record({ loads: [load(1, true), load(1), load(1)] })],
  ['a stall long ago', 2, record({ loads: [load(1, true), load(1), load(1), load(1)] })],
  ['nothing that played easily', 0, record({ easy: 0 })],
  ['a connection that carries less', 1, record({ bw: 2 * M })],
  ['a record of yesterday', 0, record({ at: NOW - 25 * HOUR })],
  ['a record of tomorrow', 0, record({ at: NOW + 25 * HOUR })],
  ['a quality that stalled tomorrow', 2, record(ceiling(-30 * 60))],
  ['a quality that stalled lately', 1, record(ceiling(10))],
  ['a quality that stalled long ago', 2, record(ceiling(31))],
])('starts after %s at rung %i', (_what, rung, known) => {
  expect(startRung(RUNGS, known, NOW)).toBe(rung);
});

it.each<[string, [rung: number, move?: string], Partial<Look>]>([
  ['goes up after calm play', [2, 'up'], {}],
  ['stays while little is loaded ahead', [1], { aheadOk: false }],
  ['stays when the connection has no speed to spare', [1], { bw: 2.9 * M }],
  ['stays when no rate is measured', [1], { bw: 0 }],
  ['stays until the play was calm for long enough', [1], { now: NOW + 9999 }],
  ['goes down at a stall', [0, 'down'], { stalled: true, playing: 1 }],
  ['goes below a lower quality that stalled', [0, 'down'], { stalled: true, playing: 0 }],
])('%s', (_what, [rung, move], look) => {
  // Just enough for a step up: exactly ten calm seconds, and half of 3.2 M is 1.6 M for the next
  // 1.5 M. At 2.9 M only 1.45 M is left, and the step fails.
  const usual = { rungs: RUNGS, now: NOW + 10_000, stalled: false, playing: 1, bw: 3.2 * M, aheadOk: true };
  const after = step(begin(1, undefined, NOW), { ...usual, ...look });
  expect([after.w.rung, after.move]).toEqual([rung, move]);
});

it('does not try a quality again that stalled', () => {
  const look = { rungs: RUNGS, playing: 2, bw: 9 * M, aheadOk: true };
  const down = step(begin(2, undefined, NOW), { ...look, now: NOW, stalled: true });
  // `at` names the rung that stalled, not the one now allowed; its bitrate becomes the ceiling.
  expect([down.w, down.at]).toEqual([{ rung: 1, calmSince: NOW, ceiling: 1.5 * M }, 2]);
  const later = { ...look, now: NOW + HOUR, stalled: false };
  // Within a channel the ceiling doesn't run out: even after an hour the next rung must lie below
  // it, and 1.5 M is not below 1.5 M.
  expect(step(down.w, later).move).toBeUndefined();
  // The server's record keeps it away from the next channel, and from any lower start than it stood.
  const noted = noteStall(record({ easy: 3 * M }), 1.5 * M, 0.8 * M, NOW);
  expect(noted).toMatchObject({ ...ceiling(0), easy: 0.8 * M });
  expect(begin(1, noted, NOW + 29 * MINUTE).ceiling).toBe(1.5 * M);
  // In the server's record the ceiling lasts less than 30 minutes, so at exactly 30 it is gone.
  expect(begin(1, noted, NOW + 30 * MINUTE).ceiling).toBe(Number.POSITIVE_INFINITY);
});

it('remembers loads, what plays easily, and starts afresh after a day', () => {
  const stream = { bw: 0, startBps: 1.5 * M, rungs: RUNGS };
  const quick = noteLoad(record(), { ...load(1.2345), ...stream }, NOW);
  // A rate of 0 means none was measured, and the old 4 M stays. A quick load alone doesn't raise
  // `easy` either.
  expect(quick).toMatchObject({ easy: 1.5 * M, bw: 4 * M, at: NOW });
  expect(quick.loads.at(-1)).toEqual({ ms: 1235, stalled: false });
  // A slow or stalled start at 1.5 M lowers `easy` to the next bitrate below it.
  expect(noteLoad(quick, { ...load(6), ...stream }, NOW).easy).toBe(0.8 * M);
  expect(noteLoad(quick, { ...load(1, true), ...stream }, NOW).easy).toBe(0.8 * M);
  // A stream without qualities tells only that the server is slow.
  expect(noteLoad(quick, { ...load(6), bw: 0, startBps: 0, rungs: [] }, NOW).easy).toBe(0);
  const many = Array.from({ length: 9 }).reduce<LoadRecord>(
    (kept) => noteLoad(kept, { ...load(1), ...stream }, NOW),
    quick,
  );
  expect(many.loads).toHaveLength(5);
  const old = noteSettled(record({ at: NOW - 25 * HOUR }), 0.8 * M, 2.4 * M, NOW);
  // The record was 25 hours old, so nothing of it is carried over, not even its loads.
  expect(old).toEqual({ loads: [], bw: 2.4 * M, easy: 0.8 * M, ceiling: 0, ceilingAt: 0, at: NOW });
});

it('keeps the servers used last', () => {
  // The shifted times make the order of the keys differ from that of the ages: `s31` gets exactly
  // NOW and is the oldest.
  const servers = Object.fromEntries(
    Array.from({ length: 61 }, (_, index) => [`s${index}`, record({ at: NOW + ((index + 30) % 61) })]),
  );
  // Of 62 records two must go: `ahead`, whose future time counts as oldest of all, and then `s31`.
  const kept = prune({ ...servers, ahead: record({ at: NOW + HOUR }) }, undefined, NOW + 61);
  expect(Object.keys(kept)).toHaveLength(60);
  expect(kept).not.toHaveProperty('s31');
});

// The port is not part of the key, and an unknown connection shares one with none at all.
it.each([
  ['https://tv.example:8080/a.m3u8', 'wifi', 'tv.example|wifi'],
  ['https://tv.example/b.m3u8', 'unknown', 'tv.example|any'],
  ['no address', undefined, '?|any'],
])('knows the server of %s over %s as %s', (address, connection, key) => {
  expect(bucket(address, connection)).toBe(key);
});

// Three quarters of the latency, held between 2 and 10 s: 30 would give 22.5 and is cut to 10, 6
// gives 4.5, and 2 would give 1.5 and is raised to 2.
it.each([
  ['not live', undefined, 10],
  ['far behind the live edge', 30, 10],
  ['6 s behind it', 6, 4.5],
  ['2 s behind it', 2, 2],
])('asks, %s, for enough loaded picture', (_what, latency, seconds) => {
  expect(aheadNeeded(latency)).toBe(seconds);
});

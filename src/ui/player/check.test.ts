/*
 * Drives one channel check with a bare video and stream object, while fake timers move both its
 * clock and its regular looks, and reads the lesson back from the store under the server's key.
 */
import type Hls from 'hls.js';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { get } from '../frame/store.ts';
import { createCheck } from './check.ts';
import type { LoadRecord } from './loadcheck.ts';

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('navigator', {});
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('blames a piece that came too slowly, not the lowest quality that loads in its place', () => {
  const buffered = { length: 1, start: () => 0, end: () => 20 };
  const video = { buffered, currentTime: 0 } as unknown as HTMLVideoElement;
  const check = createCheck(video, { isOn: () => true, onRung: () => {} });
  const hls = {
    levels: [{ bitrate: 1 }, { bitrate: 2 }, { bitrate: 4 }],
    currentLevel: 2,
    bandwidthEstimate: 9,
  };
  const record = () => get<Record<string, LoadRecord>>('loadCheck')?.['tv.example|any'];
  check.tries('https://tv.example/a.m3u8');
  check.follow(hls as unknown as Hls);
  check.plays();
  // Each step up needs ten calm seconds, so a minute reaches rung 2: half of the estimate is 4.5,
  // which carries 4.
  vi.advanceTimersByTime(60_000);
  check.drops(2);
  hls.currentLevel = 0;
  vi.advanceTimersByTime(3000);
  // This stop comes within ten seconds of the drop, so it is put down to it and uses that
  // allowance up.
  check.stalls();
  expect(record()?.ceiling).toBe(4);
  // The next stop is the lowest quality's own.
  vi.advanceTimersByTime(3000);
  check.stalls();
  expect(record()?.ceiling).toBe(1);
  check.end();
});

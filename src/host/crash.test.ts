/*
 * Checks how crashes are counted, kept, sent and cleared, with a clock, a saved state and a
 * server's answer that the tests set themselves. Calling start again builds a new recorder over
 * the same state, as another run of the program would. The recorder asks for now and status only
 * when it needs them, so a test can change both between two calls. The state has to be replaced
 * before start is called, because a recorder holds on to the object that it was given.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { createCrashes } from './crash.ts';
import type { SavedState } from './state.ts';

let now = 0;
let state: SavedState;
let sent: object[];
let status: number;
let save = vi.fn();

const start = (version = '1.2.0') =>
  createCrashes({
    file: { state, save },
    version,
    appId: 'app',
    sinceStart: () => now,
    post: async (report) => {
      sent.push(report);
      return status;
    },
  });

beforeEach(() => {
  vi.useFakeTimers();
  now = 0;
  state = {};
  sent = [];
  status = 200;
  save = vi.fn();
});
afterEach(() => vi.useRealTimers());

it('counts fatal crashes on start only, and for the running version only', () => {
  // Recorded in the last millisecond of the 30,000 that count as the start. At 30,000 a fatal
  // crash is no longer counted, so the number stays 1 below.
  now = 29_999;
  start().recordCrash(new TypeError('no'), true);
  expect(state.crash).toMatchObject({ crashes: 1, version: '1.2.0', lastError: 'TypeError: no' });
  expect(start().needsRescue()).toBe(true);
  now = 30_000;
  start().recordCrash('later', true);
  now = 10;
  // Early enough to count, but a screen error is recorded as not fatal: lastError changes, the
  // count doesn't.
  start().recordScreenError('in the screens', '');
  expect(state.crash).toMatchObject({ crashes: 1, lastError: 'ScreenError: in the screens' });

  const next = start('1.3.0');
  expect(next.needsRescue()).toBe(false);
  next.recordCrash(new Error('new'), true);
  expect(state.crash).toMatchObject({ crashes: 1, version: '1.3.0' });
  // Past the start window, yet the third argument overrules the clock and the count goes from 1 to
  // 2.
  now = 40_000;
  next.recordCrash(new Error('screens never came'), true, true);
  expect(state.crash?.crashes).toBe(2);
});

it.each([
  ['ready early: cleared at the half-minute mark', 5000, 25_000],
  ['ready late: cleared at once', 45_000, 0],
])('%s', (_name, readyAt, waits) => {
  const crashes = start();
  crashes.recordCrash(new Error('x'), true);
  now = readyAt;
  crashes.screensReady();
  // Ready at 5,000 leaves 25,000 of the window to wait; at 45,000 the wait is cut to 0 and ends
  // with the first tick. Advancing the timers doesn't move now.
  if (waits) {
    vi.advanceTimersByTime(waits - 1);
    expect(crashes.needsRescue()).toBe(true);
  }
  vi.advanceTimersByTime(1);
  expect(crashes.needsRescue()).toBe(false);
  expect(state.crash?.report).toBeDefined();
});

it.each([
  [200, false],
  [403, false],
  [408, true],
  [429, true],
  [503, true],
])('an answer with %i keeps the report: %s', async (answer, kept) => {
  const crashes = start();
  crashes.recordCrash(new Error('x'), false);
  status = answer;
  await crashes.sendSavedReport();
  expect(Boolean(state.crash?.report)).toBe(kept);
});

it('keeps a newer report than the one that was sent', async () => {
  const crashes = start();
  crashes.recordCrash(new Error('old'), false);
  // Not awaited yet: this call has already taken the old report when the new one replaces it. The
  // comparison after the answer then finds another object and leaves it in place.
  const sending = crashes.sendSavedReport();
  crashes.recordCrash(new Error('new'), false);
  await sending;
  expect(state.crash?.report).toMatchObject({ fields: { error: { stringValue: 'Error: new' } } });
});

it('sends the same screen error once a run, cut to what the crash list takes', () => {
  const crashes = start();
  for (let frame = 0; frame < 60; frame += 1) crashes.recordScreenError('drawing', 's'.repeat(9000));
  // Needs no await, since the report is posted before sendSavedReport first pauses.
  expect(sent).toHaveLength(1);
  expect(sent[0]).toMatchObject({
    fields: {
      code: { integerValue: '0' },
      error: { stringValue: 'ScreenError: drawing' },
      stack: { stringValue: 's'.repeat(8000) },
      time: { timestampValue: expect.stringMatching(/T\d\d:\d\d:\d\dZ$/) },
      onStart: { booleanValue: true },
    },
  });
});

/*
 * Plays an evening and the next morning through the usage counter by moving a fake clock, then
 * compares the seconds and opens of each day. Two earlier days are stored before the counter is
 * imported.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { set } from '../frame/store.ts';

const at = (day: number, time: string) => new Date(`2026-06-${day}T${time}`);
let features: typeof import('./features.ts');

beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: at(20, '20:00:00') });
  const entry = { list: { s: 1, o: 1 } };
  set('features.days', { '2026-06-12': entry, '2026-06-13': entry });
  features = await import('./features.ts');
});
afterEach(() => {
  vi.useRealTimers();
});

it('counts seconds and opens by day, but no time behind other windows or asleep', () => {
  // The list gets 10 s, then 5 s up to the moment the window goes back, then 30 s after its
  // return: 45. Using it again at 20:00:18 opens nothing, so it has two opens. The eleven hours of
  // sleep exceed the six-hour limit and are dropped.
  const steps: readonly [time: Date, step: () => void][] = [
    [at(20, '20:00:00'), () => features.use('list')],
    [at(20, '20:00:10'), () => features.use('library')],
    [at(20, '20:00:15'), () => features.use('list')],
    [at(20, '20:00:18'), () => features.use('list')],
    [at(20, '20:00:20'), () => features.setForeground(false)],
    [at(20, '21:00:00'), () => features.setForeground(true)],
    [at(20, '21:00:30'), () => features.use('full')],
    // The computer sleeps.
    [at(21, '08:00:00'), () => features.totals()],
    [at(21, '08:00:07'), () => features.totals()],
  ];
  for (const [time, step] of steps) {
    vi.setSystemTime(time);
    step();
  }
  const expected = {
    '2026-06-13': { list: { s: 1, o: 1 } },
    '2026-06-20': { list: { s: 45, o: 2 }, library: { s: 5, o: 1 }, full: { s: 0, o: 1 } },
    '2026-06-21': { full: { s: 7, o: 0 } },
  };
  expect(features.totals()).toEqual(expected);
  features.sent('2026-06-13');
  features.sent('2026-06-21');
  expect(Object.keys(features.totals())).toEqual(['2026-06-20', '2026-06-21']);
});

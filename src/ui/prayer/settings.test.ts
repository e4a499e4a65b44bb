/*
 * Runs the settings against the store itself, with only fetch replaced by prepared answers. What
 * one test keeps is still there in the next, so the look-up test comes first, while no place is
 * known. Listeners outlive a test too, so each test that adds some removes them.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { set as keep } from '../frame/store.ts';
import { onChange, refreshPlace, set, setMode, settings } from './settings.ts';

afterEach(() => vi.unstubAllGlobals());

it('finds the place once, keeps it, and keeps it when a later look-up brings nothing', async () => {
  // Each fetch takes one answer from the front, so their order is the order of the look-ups.
  const answers: unknown[] = [
    undefined,
    { latitude: '', longitude: '-79.4' },
    { latitude: '43.7', longitude: '-79.4', city: 'Toronto', country_code: 'CA' },
    { error: 'busy' },
  ];
  const fetch = vi.fn(async () => {
    const answer = answers.shift();
    // Stands for a lost connection; refreshPlace must still resolve.
    if (!answer) throw new TypeError('offline');
    return Response.json(answer);
  });
  vi.stubGlobal('fetch', fetch);
  const changed = vi.fn();
  const stop = onChange(changed);

  await refreshPlace();
  await refreshPlace();
  expect([settings().place, changed.mock.calls.length]).toEqual([null, 0]);
  const toronto = { latitude: 43.7, longitude: -79.4, city: 'Toronto', country: 'CA' };
  // The second call starts while the first look-up runs and shares it, so only one answer is used
  // up.
  await Promise.all([refreshPlace(), refreshPlace(true)]);
  expect(settings().place).toEqual(toronto);
  await refreshPlace();
  // Three fetches: two that brought nothing and the shared one. With the place known, the last
  // call asked for nothing.
  expect([fetch.mock.calls.length, changed.mock.calls.length]).toEqual([3, 1]);
  await refreshPlace(true);
  expect(settings().place).toEqual(toronto);
  stop();
});

it('reads what was never set, or is damaged, as nothing chosen', () => {
  // Written straight to the store, past set and its types, as damaged data would be.
  keep('quran.azan.place', { city: 'Toronto' });
  keep('quran.azan.volume', '80');
  set('method', 'Egypt');
  expect(settings()).toMatchObject({
    place: null,
    volume: 80,
    method: 'Egypt',
    asr: 'Shafi',
    voiceId: 'makkah',
  });
});

it('keeps the choice for one prayer when another gets its own', () => {
  setMode('Fajr', 'Azan');
  // All modes are kept as one record, so this write must carry Fajr's along.
  setMode('Isha', 'Off');
  expect(settings().modes).toMatchObject({ Fajr: 'Azan', Isha: 'Off' });
});

it('tells a change to those who listened before it, whatever the others do', () => {
  const heard: string[] = [];
  const stops = [
    onChange(() => {
      heard.push('first');
      stops[1]?.();
      // Kept in stops as well, so that the loop at the end removes it.
      stops.push(onChange(() => heard.push('new')));
    }),
    onChange(() => heard.push('removed meanwhile')),
    onChange(() => heard.push('last')),
  ];
  set('reminder', 10);
  expect(heard).toEqual(['first', 'last']);
  for (const stop of stops) stop();
});

/*
 * Runs the info loader on fake timers against a stubbed `fetch`, and checks how its list of alerts
 * follows the answers and that stopping it leaves no timer behind.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { MINUTE } from '../frame/util.ts';
import { type InfoData, loadInfo } from './data.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('takes a warning back when it has ended, and keeps it while the service is down', async () => {
  const warnings: unknown[] = [
    { features: [{ properties: { alert_name_en: 'wind warning', alert_type: 'warning' } }] },
    undefined,
    { features: [] },
  ];
  vi.stubGlobal('fetch', async (url: string) => {
    const toronto = { latitude: '43.65', longitude: '-79.38', country_code: 'CA' };
    // Each request for alerts uses up one entry in order. The undefined one fails as if offline,
    // and so does any address that is neither the place nor the alerts.
    const answer = url.includes('geo.json') ? toronto : url.includes('alerts') && warnings.shift();
    if (!answer) throw new Error('offline');
    return Response.json(answer);
  });
  const data: InfoData = { nearby: [], alerts: [], sec: 0 };
  const stop = loadInfo(data, () => {});
  const seen: unknown[] = [];
  for (let turn = 0; turn < 3; turn += 1) {
    await vi.advanceTimersByTimeAsync(turn ? 15 * MINUTE : 1000);
    seen.push(data.alerts);
  }
  expect(seen).toEqual([['Wind warning'], ['Wind warning'], []]);
  stop();
  expect(vi.getTimerCount()).toBe(0);
});

/*
 * Checks the short weather text by itself, then three calls of `now` in a row against a stubbed
 * `fetch`. The module keeps the place it has found, so the order of the answers matters.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { now, weatherText } from './now.ts';

afterEach(() => vi.unstubAllGlobals());

// Halves round upwards: 88.5 gives 89 and -2.5 gives -2. The -0 from -0.3 is written as "0".
it.each([
  [{ temperature_2m: 21.4, weather_code: 0, is_day: 1 }, 'ca', '☀️ 21°C'],
  [{ temperature_2m: 88.5, weather_code: 0, is_day: 0 }, 'us', '🌙 89°F'],
  [{ temperature_2m: -2.5, weather_code: 2, is_day: 0 }, '', '☁️ -2°C'],
  [{ temperature_2m: -0.3, weather_code: 86, is_day: 0 }, 'pk', '❄️ 0°C'],
  [{ temperature_2m: 7, weather_code: 44, is_day: 1 }, 'pk', '🌡️ 7°C'],
])('%o in %s reads %s', (current, country, text) => {
  expect(weatherText(current, country)).toBe(text);
});

it('asks for the place once it is known no more, and gives nothing while a service is silent', async () => {
  const asked: string[] = [];
  // Used up one per request: `null` fails the first look-up, the reply without `current` fails the
  // second call, and the third asks only for the weather.
  const answers: unknown[] = [
    null,
    { latitude: 43.7, longitude: -79.4, country_code: 'US' },
    { reason: 'no weather' },
    { current: { temperature_2m: 70, weather_code: 3, is_day: 1 } },
  ];
  vi.stubGlobal('fetch', async (url: string) => {
    asked.push(new URL(url).pathname);
    const answer = answers.shift();
    if (!answer) throw new Error('offline');
    return Response.json(answer);
  });
  expect([await now(), await now(), await now()]).toEqual([undefined, undefined, '☁️ 70°F']);
  expect(asked).toEqual(['/v1/ip/geo.json', '/v1/ip/geo.json', '/v1/forecast', '/v1/forecast']);
});

/*
 * Plays queued server answers, one by one, to repeated openings of the guide, and checks which
 * programmes each opening gets. The loaders keep their guide file and days at module level, so
 * every call builds on what the earlier ones left, and the order of answers and openings matters.
 */
import { expect, it, vi } from 'vitest';
import { lockedDays } from '../../../standin/tv/own.ts';
import { fetchFrom } from '../../../test/outside.ts';
import { channelOf } from '../channels/own.ts';
import { set } from '../frame/store.ts';
import { STATIONS } from '../schedule/stations.ts';
import { loadNewer, loadSources } from './sources.ts';

it("asks for a station's day until it has been answered", async () => {
  const now = Date.now();
  const channel = channelOf(STATIONS.find(({ yt }) => yt)!);
  const tomorrow = now + 86_400_000;
  const days = { body: lockedDays('dramas', now) };
  const answers = [
    { status: 503 },
    { body: '<p>Sign in to the hotel' },
    { body: {} },
    { body: lockedDays('dramas', now + 7 * 86_400_000) },
    days,
  ];
  vi.stubGlobal(
    'fetch',
    fetchFrom([({ path }) => (path.includes('/locked/') ? answers.shift() : undefined)]),
  );
  const found: boolean[] = [];
  // The first four openings use up the bad answers. The fifth takes the good one, and the sixth
  // finds the queue empty, so its programmes must come from the remembered day.
  for (let opening = 0; opening < 6; opening += 1) {
    const programmesOf = await loadSources([channel], now);
    found.push(programmesOf(channel, now, now + 3_600_000).length > 0);
  }
  expect(found).toEqual([false, false, false, false, true, true]);
  // The guide stays open, and the next day's is late.
  expect(await loadNewer([channel], tomorrow)).toBeUndefined();
  answers.push(days);
  const programmesOf = await loadNewer([channel], tomorrow);
  expect(programmesOf?.(channel, tomorrow, tomorrow + 3_600_000)).not.toHaveLength(0);
  // Tomorrow's day is already held, so nothing new arrives and there is nothing to redraw.
  expect(await loadNewer([channel], tomorrow)).toBeUndefined();
});

it('asks for the guide file until it has been answered', async () => {
  const now = Date.now();
  const channel = { name: 'Zee', url: 'https://zee', alternates: [], number: 101 };
  const fileOf = (title: string) => ({ channels: { zee: [[now / 1000, now / 1000 + 3600, title]] } });
  set('cache.guide:epg', fileOf('old'));
  // The last body is cut off: it passes the text check for listings but fails as JSON.
  const wrong = ['{}', '[]', 'null', '{"channels":{}}', '{"channels":{"zee":[['].map((body) => ({ body }));
  const answers = [{ status: 503 }, ...wrong, { body: fileOf('new') }, ...wrong];
  vi.stubGlobal('fetch', fetchFrom([() => answers.shift()]));
  const found: (string | undefined)[] = [];
  // Six failures leave "old", the seventh answer brings "new", and the eighth opening asks nothing
  // as the file is fresh. Two hours on it asks again, gets "{}" and keeps "new".
  for (const hours of [0, 0, 0, 0, 0, 0, 0, 0, 2]) {
    const programmesOf = await loadSources([channel], now + hours * 3_600_000);
    found.push(programmesOf(channel, now, now + 3_600_000)[0]?.title);
  }
  expect(found).toEqual(['old', 'old', 'old', 'old', 'old', 'old', 'new', 'new', 'new']);
});

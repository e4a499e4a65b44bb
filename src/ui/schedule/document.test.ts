/*
 * Reads broken documents into settings, then expands lists of videos against a stubbed fetch that
 * counts its calls. The clock is passed in as a number, so ten minutes go by without waiting.
 * Downloaded lists and known addresses stay in the module between calls, so the order of the calls
 * to expand matters.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { expand, readSettings } from './document.ts';
import { guide } from './lists.ts';
import { type ChannelSettings, whatsOn } from './schedule.ts';

afterEach(() => vi.unstubAllGlobals());

it('makes a broken document safe to play from', () => {
  const settings = readSettings({
    tz: 'Mars/Olympus',
    videos: [null, 'film', { id: 7, title: 'Film', url: 'http://film', secs: '600' }, { id: 'bare' }],
    slots: [null, { time: 12 }, { time: '12:00', video: 'gone', episodes: 'none' }],
    loop: [7, null, 'gone', 'bare'],
    fillers: 'none',
  });
  expect(settings).toMatchObject({ tz: 'America/Toronto', active: true, fillers: [] });
  // 13 minutes past midnight is 780 s: one round of the 600 s film and 180 s of the next, so the
  // missing and the empty entry take no time.
  const on = whatsOn(settings!, Date.parse('2026-06-10T00:13-04:00'));
  expect(on).toMatchObject({ video: { id: '7', secs: 600 }, offset: 180_000 });
  expect(['text', null, [], 5].map(readSettings)).toEqual([null, null, null, null]);
});

it.each([9e15, '1e999', 'long', -9e15])('reads no length out of %j, and the guide goes on', (secs) => {
  const settings = readSettings({ videos: [{ id: 'film', title: 'Film', secs }], loop: ['film'] });
  expect(settings?.videos?.[0]?.secs).toBe(0);
  // A length of 0 is open-ended, hence one entry up to Infinity.
  expect(guide(settings!, 0)).toMatchObject([{ at: 0, end: Infinity }]);
});

const film = { id: 'film', title: 'Film', url: 'http://tv.test/film.mp4', secs: 60 };
const list = (id: string, kind: string, url = `https://tv.test/lists/${id}.json`) => ({
  id,
  title: '',
  url,
  kind,
});
/**
 * The third repeats the first id and the last isn't 11 characters long: three places in the loop,
 * but two videos.
 */
const songs = ['0123456789a', '0123456789b', '0123456789a', 'short'].map((id, place) => ({
  id,
  title: `Song ${place}`,
  secs: 100 + place,
}));

it('plays lists of videos in the place of their entries', async () => {
  // 4.4 s rounds to 4, below the least of 5, while 4.5 rounds to 5 and 90 is cut to 60. Ids count
  // the dropped ads too, so those left are ads-2 and ads-3.
  const files: Record<string, unknown> = {
    music: { videos: [...songs, null, { id: '0123456789c', secs: 0 }] },
    ads: {
      ads: [
        { src: '/a.mp4', secs: 4.4 },
        { secs: 20 },
        { src: 'b.mp4', secs: 4.5, title: 'B' },
        { src: '/c.mp4', secs: 90 },
      ],
    },
  };
  const asked = vi.fn(async (url: string) => {
    const name = /(\w+)\.json$/.exec(url)?.[1] ?? '';
    return name in files ? Response.json(files[name]) : new Response('<p>Not found', { status: 404 });
  });
  vi.stubGlobal('fetch', asked);
  const settings: ChannelSettings = {
    name: 'Music',
    videos: [
      film,
      list('music', 'music'),
      list('ads', 'ads'),
      list('gone', 'trailers'),
      list('own', 'list', 'own.json'),
    ],
    loop: ['music', 'film', 'ads', 'gone', 'own', 'music'],
    slots: [
      { time: '9:00', video: 'music' },
      { time: '10:00', video: 'film' },
    ],
  };
  const now = Date.now();
  const expanded = await expand(settings, now);
  const music = ['music-0123456789a', 'music-0123456789b', 'music-0123456789a'];
  // The missing list leaves no place in the loop, the relative address isn't taken for a list, and
  // the 9:00 slot goes because it names one.
  expect(expanded).toMatchObject({
    name: 'Music',
    loop: [...music, 'film', 'ads-2', 'ads-3', 'own', ...music],
    slots: [{ time: '10:00' }],
  });
  expect(expanded.videos?.map(({ id, title, url, secs }) => [id, title, url, secs])).toEqual([
    ['film', 'Film', 'http://tv.test/film.mp4', 60],
    ['music-0123456789a', 'Song 0', 'https://www.youtube.com/watch?v=0123456789a', 100],
    ['music-0123456789b', 'Song 1', 'https://www.youtube.com/watch?v=0123456789b', 101],
    ['ads-2', 'B', 'https://tv.test/lists/b.mp4', 5],
    ['ads-3', 'Ad', 'https://tv.test/c.mp4', 60],
    ['own', '', 'own.json', undefined],
  ]);
  // Ten minutes long only the missing list is asked for again.
  await expand(settings, now + 599_000);
  // Three lists, then the missing one again, as only documents that came are kept. At exactly 600
  // 000 ms those are too old: three more.
  expect(asked).toHaveBeenCalledTimes(4);
  await expand(settings, now + 600_000);
  expect(asked).toHaveBeenCalledTimes(7);
  // One that was there is still meant when it can't be asked for.
  asked.mockRejectedValue(new TypeError('Failed to fetch'));
  await expect(expand(settings, now + 1_200_000)).rejects.toThrow('Failed to fetch');
  const plain = { videos: [film] };
  // Fetch still fails here, but without a list nothing is asked for.
  expect(await expand(plain)).toBe(plain);
});

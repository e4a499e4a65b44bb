/*
 * Runs `load` against a faked `fetch` whose files can be added between calls, to show when a load
 * is shared and when it is repeated.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { load } from './load.ts';

afterEach(() => vi.unstubAllGlobals());

it('loads once, and again while a list was missing', async () => {
  const files: Record<string, string> = {
    '/Free.m3u': '#EXTINF:-1 tvg-language="Hindi",Film\nhttp://a.test/1.mp4',
  };
  const asked = vi.fn(async (url: string) => {
    const body = files[new URL(url).pathname];
    return new Response(body ?? '', { status: body ? 200 : 404 });
  });
  vi.stubGlobal('fetch', asked);
  const films = async () => {
    const { shelves } = await load(false);
    return [shelves.URDU, shelves.HINDI].map(({ MOVIES }) => MOVIES.length);
  };
  expect(await Promise.all([films(), films()])).toEqual([
    [0, 1],
    [0, 1],
  ]);
  // Four lists, asked for once each: the two simultaneous calls shared one load.
  expect(asked).toHaveBeenCalledTimes(4);
  files['/Dramas.m3u'] = '#EXTINF:-1 tvg-language="Urdu",Film\nhttp://a.test/2.mp4';
  files['/More.m3u'] = '#EXTM3U';
  files['/NewsArchive.m3u'] = '#EXTM3U';
  expect([await films(), await films()]).toEqual([
    [1, 1],
    [1, 1],
  ]);
  // The retry asked for all four again, 4 + 4. Nothing was missing then, so the last call added
  // none.
  expect(asked).toHaveBeenCalledTimes(8);
});

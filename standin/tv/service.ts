// The maker's TV host, its channel host, and the pictures' host.
import { readOwn } from '../files.ts';
import type { Answer, Service } from '../server.ts';
import { streamOf } from './channels.ts';
import { guideFile } from './epg.ts';
import { FEATURED } from './featured.ts';
import { drawLogo, drawOwnLogo } from './logos.ts';
import { lockedDays, onNow, SCHEDULES, worldList } from './own.ts';
import { PLAYLISTS } from './playlists.ts';
import { videoOf } from './programmes.ts';

const LIST = { 'content-type': 'audio/x-mpegurl; charset=utf-8' };
const DRAWING = { 'content-type': 'image/svg+xml', 'cache-control': 'max-age=86400' };
const PAGE = { 'content-type': 'text/html; charset=utf-8' };
const SCRIPT = { 'content-type': 'text/javascript; charset=utf-8' };

/** What takes a while is made once; what tells the time of day, once in a while. */
const kept = new Map<string, { text: string; at: number }>();
const GUIDE_MS = 30 * 60_000;

function once(path: string, make: () => string, forMs = Number.POSITIVE_INFINITY): string {
  const old = kept.get(path);
  if (old && Date.now() - old.at < forMs) return old.text;
  const text = make();
  kept.set(path, { text, at: Date.now() });
  return text;
}

/** Files that each have one address. */
const FILES: Readonly<Record<string, () => Answer>> = {
  ...Object.fromEntries(
    Object.entries(PLAYLISTS).map(([path, write]) => [
      path,
      () => ({ headers: LIST, body: once(path, write) }),
    ]),
  ),
  ...Object.fromEntries(
    ['ytc', 'bollywood', 'yt', 'block', 'film'].map((page) => [
      `/channel/${page}.html`,
      () => ({ headers: PAGE, body: readOwn('pages/channel.html') }),
    ]),
  ),
  '/channel/channel.js': () => ({ headers: SCRIPT, body: readOwn('pages/channel.js') }),
  '/epg.json': () => ({
    headers: { 'content-type': 'application/json' },
    body: once('epg', () => JSON.stringify(guideFile(Date.now())), GUIDE_MS),
  }),
  '/channel/lists/world.json': () => ({ body: worldList() }),
  '/mta/live.json': () => ({ body: { 'MTA8 America': streamOf('lake', 'MTA8 America') } }),
};

/** Files of which there is one for each name. */
const NAMED: readonly [RegExp, (name: string) => Answer][] = [
  [/^\/channel\/logos\/([\w-]+)\.png$/, (name) => ({ headers: DRAWING, body: drawOwnLogo(name) })],
  [/^\/channel\/locked\/(\w+)\.json$/, (station) => ({ body: lockedDays(station, Date.now()) })],
  [/^\/channel\/on\/(\w+)\.json$/, (station) => ({ body: onNow(station, Date.now()) ?? {} })],
  [
    /^\/channel\/video\/([\w-]+)\.mp4$/,
    (id) => {
      const { scene, seconds } = videoOf(id);
      return { status: 302, headers: { location: streamOf(scene, id, `${seconds}.mp4`) } };
    },
  ],
];

export const tv: Service = ({ service, path }) => {
  if (service !== 'tv' && service !== 'channel') return undefined;
  if (Object.hasOwn(FILES, path)) return FILES[path]?.();
  if (Object.hasOwn(SCHEDULES, path)) return { body: SCHEDULES[path]!() };
  for (const [form, answer] of NAMED) {
    const name = form.exec(path)?.[1];
    if (name) return answer(name);
  }
  return undefined;
};

/** The built-in channels' own stream server sends its viewers on to another. */
export const mta: Service = ({ service, path }) => {
  const id = service === 'mta' && /\/prod_(\w+)\/[^/]+\/index-hls\.m3u8$/.exec(path)?.[1];
  return id ? { status: 302, headers: { location: streamOf('valley', id) } } : undefined;
};

const DRAWN = new Set(FEATURED.map(({ logo }) => logo).filter(Boolean));

export const pictures: Service = ({ service, path }) => {
  if (service !== 'pictures') return undefined;
  const [, name, drawing] = /^\/(?:logos\/)?(.+)\.(svg|png)$/.exec(path) ?? [];
  // A logo that lists still name, though it is gone.
  if (!name || name === 'gone') return undefined;
  const isOurs = drawing === 'svg' && DRAWN.has(name);
  return { headers: DRAWING, body: isOurs ? readOwn(`logos/${name}.svg`) : drawLogo(name) };
};

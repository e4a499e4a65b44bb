// The maker's TV host, its channel host, and the pictures' host.
import { readFont, readOwn } from '../files.ts';
import type { Answer, Service } from '../server.ts';
import { sendFilm, streams } from '../streams.ts';
import { streamOf } from './channels.ts';
import { guideFile } from './epg.ts';
import { FEATURED } from './featured.ts';
import { LIBRARY, PAINTED } from './library.ts';
import { drawLogo, drawOwnLogo } from './logos.ts';
import { lockedDays, onNow, SCHEDULES, worldList } from './own.ts';
import { PLAYLISTS } from './playlists.ts';
import { drawPoster } from './posters.ts';
import { videoOf } from './programmes.ts';

const LIST = { 'content-type': 'audio/x-mpegurl; charset=utf-8' };
/**
 * The drawings are SVG even where the address ends in .png, as the channel logos do; the content
 * type tells the browser how to read them.
 */
const DRAWING = { 'content-type': 'image/svg+xml', 'cache-control': 'max-age=86400' };
const PAGE = { 'content-type': 'text/html; charset=utf-8' };
const FONT = { 'content-type': 'font/woff2', 'cache-control': 'max-age=86400' };
const SCRIPT = { 'content-type': 'text/javascript; charset=utf-8' };

/** What takes a while is made once; what tells the time of day, once in a while. */
const kept = new Map<string, { text: string; at: number }>();
const GUIDE_MS = 30 * 60_000;
const LIBRARY_MS = 6 * 3_600_000;

/**
 * Without forMs a text stays for the life of the process. With it, a text of exactly that age is
 * made anew: one kept at 10:00 for half an hour is still given at 10:29 and rewritten on the first
 * request from 10:30 on. If make throws, nothing is stored and the next request tries again. Keys
 * share one map, so two files must not use the same key.
 */
function once(path: string, make: () => string, forMs = Number.POSITIVE_INFINITY): string {
  const old = kept.get(path);
  if (old && Date.now() - old.at < forMs) return old.text;
  const text = make();
  kept.set(path, { text, at: Date.now() });
  return text;
}

/** Writes the long channel list before anybody asks. */
export const writeChannels = () => void FILES['/AllChannels.m3u']?.();

/** Files that each have one address. */
const FILES: Readonly<Record<string, () => Answer>> = {
  ...Object.fromEntries(
    Object.entries(PLAYLISTS).map(([path, write]) => [
      path,
      () => ({ headers: LIST, body: once(path, write) }),
    ]),
  ),
  ...Object.fromEntries(
    Object.entries(LIBRARY).map(([path, write]) => [
      path,
      () => ({ headers: LIST, body: once(path, () => write(Date.now()), LIBRARY_MS) }),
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
const NAMED: readonly [RegExp, (name: string) => Answer | undefined][] = [
  [/^\/channel\/logos\/([\w-]+)\.png$/, (name) => ({ headers: DRAWING, body: drawOwnLogo(name) })],
  [
    /^\/channel\/fonts\/([\w-]+)\.woff2$/,
    (family) => {
      // An empty result is passed on as it is, so a family without a font gives no answer instead
      // of one with an empty body.
      const body = readFont(family);
      return body && { headers: FONT, body };
    },
  ],
  [/^\/channel\/locked\/(\w+)\.json$/, (station) => ({ body: lockedDays(station, Date.now()) })],
  [/^\/channel\/on\/(\w+)\.json$/, (station) => ({ body: onNow(station, Date.now()) ?? {} })],
  [
    /^\/channel\/video\/([\w-]+)\.mp4$/,
    (id) => {
      // The id alone carries scene and length, so nothing has to be looked up. One that begins
      // with "A021c" is sent on to 2640.mp4 in the first scene.
      const { scene, seconds } = videoOf(id);
      return { status: 302, headers: { location: streamOf(scene, id, `${seconds}.mp4`) } };
    },
  ],
];

/**
 * Exact addresses go first, then schedules, then patterns. The first pattern that yields a name
 * decides, even if its answer is undefined. Object.hasOwn keeps inherited object properties from
 * being taken for files.
 */
const tv: Service = ({ service, path }) => {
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
const mta: Service = ({ service, path }) => {
  // Becomes false for another service, undefined for a path that doesn't fit, and otherwise the
  // word after "prod_"; one test below covers all three. A path ending in
  // /prod_abc/x/index-hls.m3u8 gives "abc".
  const id = service === 'mta' && /\/prod_(\w+)\/[^/]+\/index-hls\.m3u8$/.exec(path)?.[1];
  return id ? { status: 302, headers: { location: streamOf('valley', id) } } : undefined;
};

/** The maker's own advertisements, with their seconds. */
const PROMOS: Readonly<Record<string, number>> = { 'ad-1': 30, 'ad-2': 44, 'ad-3': 60 };
const MONTAGE_SECONDS = 20;

/**
 * The pattern limits the names, so whatever is missing from PROMOS must be a montage: "ad-2" runs
 * 44 seconds, "montage-3" runs 20. The range header is handed on to sendFilm.
 */
const downloads: Service = ({ service, path, headers }) => {
  const name = service === 'downloads' && /^\/media\/plc-(ad-[123]|montage-[1-5])\.mp4$/.exec(path)?.[1];
  return name ? sendFilm('promo', PROMOS[name] ?? MONTAGE_SECONDS, headers.range) : undefined;
};

const JPEG = { 'content-type': 'image/jpeg' };
const WEBP = { 'content-type': 'image/webp' };
/** Pictures that somebody has made, by path. */
const MADE: ReadonlyMap<string, Answer['headers']> = new Map([
  ...['chai', 'lakes', 'bangles'].map((name) => [`/sponsors/${name}.jpg`, JPEG] as const),
  ...PAINTED.map((name) => [`/posters/${name}.webp`, WEBP] as const),
]);
/**
 * Entries without a logo are dropped, so the set holds only real names to compare with.
 */
const DRAWN = new Set(FEATURED.map(({ logo }) => logo).filter(Boolean));

/**
 * The order matters: a poster's .svg address would also fit the logo pattern further down, with
 * "posters/" as part of the name, and would come out as a logo. Painted posters and sponsors are
 * matched by their whole path before that.
 */
const pictures: Service = ({ service, path }) => {
  if (service !== 'pictures') return undefined;
  const made = MADE.get(path);
  if (made) return { headers: made, body: readOwn(path.slice(1)) };
  const title = /^\/posters\/(.+)\.svg$/.exec(path)?.[1];
  if (title) return { headers: DRAWING, body: drawPoster(title) };
  const [, name, drawing] = /^\/(?:logos\/)?(.+)\.(svg|png)$/.exec(path) ?? [];
  // A logo that lists still name, though it is gone.
  if (!name || name === 'gone') return undefined;
  // Only names from the featured list are read from disk, and only as svg; the same name asked for
  // as png is drawn like any other.
  const isOurs = drawing === 'svg' && DRAWN.has(name);
  return { headers: DRAWING, body: isOurs ? readOwn(`logos/${name}.svg`) : drawLogo(name) };
};

/**
 * The four services defined here answer undefined to a request for another host, so they can stand
 * side by side in one list.
 */
export const TELEVISION: readonly Service[] = [streams, tv, mta, downloads, pictures];

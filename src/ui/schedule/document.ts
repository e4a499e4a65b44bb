// Makes settings that the schedule can rely on from a document that somebody wrote elsewhere.
import { parseJson } from '../../body.ts';
import { download, getTexts, set } from '../frame/store.ts';
import { firstOfEach } from '../frame/util.ts';
import {
  type ChannelSettings,
  DEFAULT_ZONE,
  readLength,
  type ScheduleVideo,
  type TimeSlot,
} from './schedule.ts';

type Outside = Record<string, unknown>;

const isObject = (value: unknown): value is Outside =>
  typeof value === 'object' && value !== null && !Array.isArray(value);
const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);
const text = (value: unknown): string | undefined =>
  typeof value === 'string' || typeof value === 'number' ? String(value) : undefined;
const ids = (value: unknown): string[] => listOf(value).flatMap((id) => text(id) ?? []);

/** What stands for each zone that was named: to ask the engine takes a while. */
const zones = new Map<string, string>();

/** A zone that this computer knows. */
function zone(value: unknown): string | undefined {
  const name = text(value);
  if (!name) return undefined;
  let known = zones.get(name);
  if (!known) {
    try {
      new Intl.DateTimeFormat('en-US', { timeZone: name });
      known = name;
    } catch {
      known = DEFAULT_ZONE;
    }
    zones.set(name, known);
  }
  return known;
}

const readVideo = (video: Outside): ScheduleVideo => ({
  id: text(video.id) ?? '',
  title: text(video.title) ?? '',
  url: text(video.url) ?? '',
  secs: readLength(video.secs),
  kind: text(video.kind),
});

const readSlot = (slot: Outside): TimeSlot => ({
  day: text(slot.day),
  time: text(slot.time) ?? '',
  video: text(slot.video) ?? '',
  show: text(slot.show),
  episodes: slot.episodes === undefined ? undefined : ids(slot.episodes),
  since: text(slot.since),
});

/** The settings that a document holds, or null when it is no such document at all. */
export function readSettings(document: unknown): ChannelSettings | null {
  if (!isObject(document)) return null;
  return {
    id: text(document.id),
    name: text(document.name),
    logo: text(document.logo),
    logoCorner: text(document.logoCorner),
    active: document.active !== false,
    tz: zone(document.tz),
    timeRero: zone(document.timeRero),
    ticker: text(document.ticker),
    tickerOn: document.tickerOn !== false,
    bilingual: document.bilingual === true,
    videos: listOf(document.videos).filter(isObject).map(readVideo),
    slots: listOf(document.slots).filter(isObject).map(readSlot),
    loop: ids(document.loop),
    fillers: ids(document.fillers),
  };
}

const KNOWN = 'mychannels.known';
/** The addresses that had a document when they answered last: the settings that are kept were made with it. */
const known = new Set(getTexts(KNOWN));

function remember(url: string, isThere: boolean): void {
  if (known.has(url) === isThere) return;
  if (isThere) known.add(url);
  else known.delete(url);
  set(KNOWN, [...known]);
}

async function ask(url: string): Promise<unknown> {
  try {
    const document = parseJson(await download(url));
    remember(url, true);
    return document;
  } catch (error) {
    if (error instanceof Error && error.message === 'HTTP 404') remember(url, false);
    if (known.has(url)) throw error;
    return null;
  }
}

const running = new Map<string, Promise<unknown>>();

/**
 * The JSON at an address, null when none is there. Fails when one that was there can't be asked for: what was made
 * with it shall stay. Stations share documents: who asks for one that is on its way gets the same.
 */
export function fetchDocument(url: string): Promise<unknown> {
  let document = running.get(url);
  if (!document) {
    document = ask(url).finally(() => running.delete(url));
    running.set(url, document);
  }
  return document;
}

const LIST_KINDS = new Set(['trailers', 'music', 'list', 'ads']);
const KEPT_MS = 600_000;
/** In seconds. */
const SHORTEST_AD = 5;
const LONGEST_AD = 60;

/** The list documents downloaded lately, by address. */
const lists = new Map<string, { at: number; document: Outside }>();

async function readList(url: string, now: number): Promise<Outside> {
  const kept = lists.get(url);
  if (kept && now >= kept.at && now - kept.at < KEPT_MS) return kept.document;
  const document = await fetchDocument(url);
  if (!isObject(document)) return {};
  lists.set(url, { at: now, document });
  return document;
}

function readAds(entry: ScheduleVideo, document: Outside): ScheduleVideo[] {
  return listOf(document.ads ?? document.promos).flatMap((item, index) => {
    const src = isObject(item) && text(item.src);
    const secs = isObject(item) ? Math.min(Math.round(readLength(item.secs)), LONGEST_AD) : 0;
    if (!src || secs < SHORTEST_AD || !URL.canParse(src, entry.url)) return [];
    const title = (isObject(item) && text(item.title)) || entry.title || 'Ad';
    return { id: `${entry.id}-${index}`, title, url: new URL(src, entry.url).href, secs, kind: 'ad' };
  });
}

function readVideos(entry: ScheduleVideo, document: Outside): ScheduleVideo[] {
  return listOf(document.videos).flatMap((item) => {
    if (!isObject(item)) return [];
    const id = text(item.id) ?? '';
    const secs = readLength(item.secs);
    if (!/^[\w-]{11}$/.test(id) || secs <= 0) return [];
    const url = `https://www.youtube.com/watch?v=${id}`;
    return { id: `${entry.id}-${id}`, title: text(item.title) ?? '', url, secs, kind: 'programme' };
  });
}

/**
 * The settings with each entry that names a list of videos replaced by those; without any, the very same object.
 * Fails when a list that was there can't be asked for.
 */
export async function expand(settings: ChannelSettings, now: number = Date.now()): Promise<ChannelSettings> {
  const { videos = [], loop = [], slots = [] } = settings;
  const entries = videos.filter(({ kind, url }) => LIST_KINDS.has(kind ?? '') && /^https?:/.test(url));
  if (!entries.length) return settings;
  const found = new Map(
    await Promise.all(
      entries.map(async (entry): Promise<[ScheduleVideo, ScheduleVideo[]]> => {
        const document = await readList(entry.url, now);
        return [entry, entry.kind === 'ads' ? readAds(entry, document) : readVideos(entry, document)];
      }),
    ),
  );
  const places = new Map([...found].map(([entry, list]) => [entry.id, list.map(({ id }) => id)]));
  return {
    ...settings,
    // A list may name a video twice: that gives it two places in the loop.
    videos: videos.flatMap((video) => {
      const list = found.get(video);
      return list ? firstOfEach(list, ({ id }) => id) : video;
    }),
    loop: loop.flatMap((id) => places.get(id) ?? id),
    slots: slots.filter(({ video }) => !places.has(video)),
  };
}

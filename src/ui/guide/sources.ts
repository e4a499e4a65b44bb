// Where the guide's programmes come from: the guide file of the maker's server, the locked days of the own channels
// that run on the video service, and the other own channels' schedules.
import { configOf, isMine, stationOf } from '../channels/own.ts';
import type { Channel } from '../channels/playlist.ts';
import { download, fetchCached } from '../frame/store.ts';
import { guide } from '../schedule/lists.ts';
import {
  EPG_URL,
  type Listings,
  type LockedDay,
  listed,
  listFor,
  lockedDayUrl,
  lockedProgrammes,
  ours,
  type Programme,
  parse,
  parseLockedDay,
  torontoDay,
} from './guide.ts';

const FRESH_MS = 60 * 60_000;

/** The guide file, for the window's whole life. */
let file: { listings: Listings; at: number } | undefined;
/** Each station's day, asked for once a day; one that isn't there is asked for again at the next opening. */
let locked = { date: '', days: new Map<string, Promise<LockedDay | undefined>>() };
/** Counts the guide files and days that have come. */
let arrived = 0;

/** Whether the guide file is an hour old, another day's or an earlier run's. */
function isOld(now: number): boolean {
  // A file from later than now comes from a clock that was wrong.
  if (!file || file.at > now || now - file.at >= FRESH_MS) return true;
  return torontoDay(file.at).date !== torontoDay(now).date;
}

/** At least one channel's programmes. */
const hasListings = (text: string) => /"channels"\s*:\s*\{[^}]*?\[\s*\[/.test(text);

async function loadListings(now: number): Promise<Listings> {
  if (isOld(now)) {
    let at = now;
    // A kept copy is never fresh.
    const onOldCopy = () => {
      at = Number.NEGATIVE_INFINITY;
    };
    try {
      const options = { json: true, isGood: hasListings, onOldCopy } as const;
      file = { listings: parse(await fetchCached('guide:epg', EPG_URL, options)), at };
      if (at === now) arrived += 1;
    } catch {
      // The one from before serves on, and the next opening tries again.
    }
  }
  return file?.listings ?? new Map();
}

async function loadDays(stations: readonly string[], now: number): Promise<Map<string, LockedDay>> {
  const { date, startMs } = torontoDay(now);
  if (locked.date !== date) locked = { date, days: new Map() };
  const { days } = locked;
  async function load(station: string): Promise<LockedDay | undefined> {
    try {
      const day = parseLockedDay(await download(lockedDayUrl(station)), station, date, startMs);
      if (day) {
        arrived += 1;
        return day;
      }
    } catch {
      // As good as none.
    }
    days.delete(station);
    return undefined;
  }
  const loaded = await Promise.all(
    stations.map(async (station) => {
      const day = days.get(station) ?? load(station);
      days.set(station, day);
      return { station, day: await day };
    }),
  );
  return new Map(loaded.flatMap(({ station, day }) => (day ? [[station, day]] : [])));
}

/** Gives a channel's programmes between two moments; none for a channel that is simply live. */
export type ProgrammesOf = (channel: Channel, from: number, to: number) => Programme[];

export async function loadSources(channels: readonly Channel[], now: number): Promise<ProgrammesOf> {
  const onService = channels.flatMap((channel) => {
    const station = stationOf(channel);
    return station?.yt ? [station.id] : [];
  });
  const [listings, days] = await Promise.all([loadListings(now), loadDays(onService, now)]);
  // Few of the many channels have listings: finding that out for all of them takes longer than the rest.
  let withListings: ReadonlySet<Channel> | undefined;
  return (channel, from, to) => {
    withListings ??= new Set(channels.filter((one) => listFor(listings, one)));
    if (!isMine(channel)) return withListings.has(channel) ? listed(listings, channel, from, to) : [];
    const station = stationOf(channel);
    if (!station?.yt) return ours(configOf(channel), guide, from, to);
    const day = days.get(station.id);
    return day ? lockedProgrammes(day, from, to) : [];
  };
}

/** For a guide that stays open: what an opening would show by now, once anything newer has come. */
export async function loadNewer(
  channels: readonly Channel[],
  now: number,
): Promise<ProgrammesOf | undefined> {
  const before = arrived;
  const programmesOf = isOld(now) ? await loadSources(channels, now) : undefined;
  return arrived === before ? undefined : programmesOf;
}

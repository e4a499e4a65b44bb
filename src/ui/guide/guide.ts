// The rules of the programme guide: where a channel's programmes come from, and the reminders for them.
import { CONFIG } from '../../config.ts';
import type { Channel } from '../channels/playlist.ts';
import { get, set } from '../frame/store.ts';
import { DAY, HOUR, MINUTE, shorten } from '../frame/util.ts';
import { DEFAULT_ZONE, parts, readLength } from '../schedule/schedule.ts';

export interface Programme {
  start: number;
  end: number;
  title: string;
}

/** As the guide file has it: times in seconds. */
type Listing = Programme;
export type Listings = Map<string, Listing[]>;

/** One day's running order of an own channel that runs on the video service. */
export interface LockedDay {
  date: string;
  startMs: number;
  items: readonly LockedItem[];
}

interface LockedItem {
  secs: number;
  /** The video's. */
  id: string | undefined;
  /** Absent when it is no programme: an ad, a clip, a trailer. */
  title: string | undefined;
}

export interface Reminder extends Programme {
  /** The channel's address. */
  url: string;
  channel: string;
  number: number;
}

/** One column of the guide. */
export const HALF_HOUR = 30 * MINUTE;
/** Columns across the screen. */
export const SLOTS = 6;
/** How many half-hours after the current one the window may begin. */
export const MAX_LATER = 42;
/** A programme shorter than this joins its neighbours. */
export const SHORT_MS = 12 * MINUTE;
/** How long before its programme a reminder comes. */
export const AHEAD_MS = MINUTE;
/** How long after its programme's start a reminder still counts. */
export const LATE_MS = 5 * MINUTE;
/** Parts of one programme may lie this far apart. */
const SAME_MS = 5 * MINUTE;
const TITLE_LENGTH = 70;
const MOST_ENTRIES = 400;
const MOST_ITEMS = 5000;
const STORED = 'guide.reminders';

export const EPG_URL = `${CONFIG.tvHost}/epg.json`;
export const lockedDayUrl = (station: string) =>
  `${CONFIG.tvHost}/channel/locked/${encodeURIComponent(station)}.json`;

/** Words at the end of a name that other lists leave out. */
const DROP_TAIL = new Set('hd fhd uhd sd 4k tv channel pk in ca uk us usa east west'.split(' '));

/** A channel's key in the guide file. The server that writes the file follows the same rule. */
export function key(name: string): string {
  const text = name
    .normalize('NFKD')
    .replace(/[^\0-\x7f]/g, '')
    .toLowerCase()
    .replace(/\([^)]*\)|\[[^\]]*\]/g, ' ');
  const words = text.match(/[a-z0-9]+/g) ?? [];
  while (words.length > 1 && DROP_TAIL.has(words.at(-1) ?? '')) words.pop();
  return words.join('');
}

const read = (file: unknown): unknown => (typeof file === 'string' ? JSON.parse(file) : file);

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;

const field = (value: unknown, name: string): unknown => (isRecord(value) ? value[name] : undefined);

function listing(entry: unknown): Listing[] {
  if (!Array.isArray(entry)) return [];
  const [start, end, title] = entry;
  return typeof title === 'string' && title.trim() && readLength(end - start) > 0
    ? [{ start: Number(start), end: Number(end), title }]
    : [];
}

/** Reads the guide file, given as text or already as an object. */
export function parse(file: unknown): Listings {
  const channels = Object.entries(field(read(file), 'channels') ?? {});
  return new Map(
    channels.map(([name, entries]) => [
      name,
      Array.isArray(entries) ? entries.flatMap(listing).sort((a, b) => a.start - b.start) : [],
    ]),
  );
}

export function listFor(listings: Listings, channel: Channel): Listing[] | undefined {
  // A name in another script has no key, and would share its programmes with all others of that kind.
  const name = key(channel.name);
  return (
    (name ? listings.get(name) : undefined) ??
    (channel.tvgId ? listings.get(`id:${channel.tvgId.toLowerCase()}`) : undefined)
  );
}

/** The channel's programmes that overlap the window. */
export function listed(listings: Listings, channel: Channel, from: number, to: number): Programme[] {
  return (listFor(listings, channel) ?? [])
    .filter(({ start, end }) => end * 1000 > from && start * 1000 < to)
    .map(({ start, end, title }) => ({ start: start * 1000, end: end * 1000, title }));
}

/** Joins neighbouring short programmes: a row of slivers can't be read. */
export function collapseShort(programmes: readonly Programme[]): Programme[] {
  const joined: Programme[] = [];
  let run: Programme[] = [];
  const closeRun = () => {
    const [first] = run;
    if (first && run.length > 1) {
      joined.push({
        start: first.start,
        end: run.at(-1)?.end ?? first.end,
        title: `${first.title} and more`,
      });
    } else joined.push(...run);
    run = [];
  };
  for (const programme of programmes) {
    if (programme.end - programme.start < SHORT_MS) run.push(programme);
    else {
      closeRun();
      joined.push(programme);
    }
  }
  closeRun();
  return joined;
}

interface ScheduledEntry {
  at: number;
  end: number;
  video: { kind?: string | undefined; title?: string | undefined };
  show: string;
}

/** The programmes of an own channel, by its schedule. */
export function ours<Settings>(
  settings: Settings | undefined,
  guide: (settings: Settings, from: number, hours: number, most: number) => readonly ScheduledEntry[],
  from: number,
  to: number,
): Programme[] {
  if (!settings) return [];
  const hours = Math.ceil((to - from) / HOUR) + 1;
  const programmes: Programme[] = [];
  for (const { at, end, video, show } of guide(settings, from, hours, MOST_ENTRIES)) {
    if (at >= to) break;
    const title = show || video.title;
    if (!title || video.kind === 'ad' || video.kind === 'ident') continue;
    const until = Number.isFinite(end) ? end : to;
    const last = programmes.at(-1);
    if (last?.title === title && at - last.end < SAME_MS) last.end = until;
    else programmes.push({ start: at, end: until, title });
  }
  return collapseShort(programmes);
}

/** A video's title without what its channel adds behind it. */
export function shortTitle(title: string): string {
  const [first = ''] = title.split(/ [|｜#] ?| - | : /);
  return shorten(first.trim() || title, TITLE_LENGTH);
}

/** The own channels' day: its date, and the moment it began by the clock on the wall. */
export function torontoDay(now: number = Date.now()): { date: string; startMs: number } {
  const { date, hour, minute } = parts(now, DEFAULT_ZONE);
  return { date, startMs: now - (now % MINUTE) - (hour * 60 + minute) * MINUTE };
}

function lockedItem(item: Record<string, unknown>, station: string): LockedItem {
  const { kind, v: video, clip, trailer, slot, secs } = item;
  const [id, title] = [field(video, 'id'), field(video, 'title')];
  const isProgramme = kind === 'video' && video && !clip && (!trailer || station === 'trailers');
  const short = isProgramme && typeof title === 'string' ? shortTitle(title) : '';
  return {
    secs: Math.max(0, readLength(secs)),
    id: typeof id === 'string' ? id : undefined,
    title: short ? `${slot ? `★ ${slot} · ` : ''}${short}` : undefined,
  };
}

export function parseLockedDay(
  file: unknown,
  station: string,
  date: string,
  startMs: number,
): LockedDay | undefined {
  const order = field(field(read(file), 'days'), date);
  if (!Array.isArray(order)) return undefined;
  const items = order.filter(isRecord).map((item) => lockedItem(item, station));
  return items.some(({ secs }) => secs > 0) ? { date, startMs, items } : undefined;
}

/** The running order repeats from the day's start until the day is over. */
export function lockedProgrammes(day: LockedDay, from: number, to: number): Programme[] {
  const begin = Math.max(from, day.startMs);
  const stop = Math.min(to, day.startMs + DAY);
  if (begin >= stop) return [];
  const pass = day.items.reduce((sum, { secs }) => sum + secs * 1000, 0);
  const programmes: Programme[] = [];
  let lastId: string | undefined;
  let at = begin - ((begin - day.startMs) % pass);
  for (let step = 0; at < stop && step < MOST_ITEMS; step += 1) {
    const { secs, id, title } = day.items[step % day.items.length]!;
    const start = at;
    at += secs * 1000;
    if (!title || !secs || at <= begin) continue;
    const last = programmes.at(-1);
    if (last && id && id === lastId && start - last.end < SAME_MS) last.end = at;
    else programmes.push({ start, end: at, title });
    lastId = id;
  }
  return collapseShort(programmes);
}

export function windowStart(now: number, later = 0): number {
  return (Math.floor(now / HALF_HOUR) + later) * HALF_HOUR;
}

export const reminderId = ({ url, start }: Pick<Reminder, 'url' | 'start'>) => `${url}|${start}`;

/** The reminders still to come, the earliest first. */
export function reminders(now: number = Date.now()): Reminder[] {
  const stored = get<unknown>(STORED);
  if (!Array.isArray(stored)) return [];
  return stored.filter((reminder) => reminder?.url && reminder.start > now - LATE_MS);
}

export const hasReminder = (id: string, now?: number) =>
  reminders(now).some((reminder) => reminderId(reminder) === id);

export function removeReminder(id: string, now?: number): void {
  set(
    STORED,
    reminders(now).filter((reminder) => reminderId(reminder) !== id),
  );
}

/** Sets the reminder, or takes it off; true when it is set now, and undefined when there is no room for it. */
export function toggleReminder(reminder: Reminder, now?: number): boolean | undefined {
  const id = reminderId(reminder);
  if (hasReminder(id, now)) {
    removeReminder(id, now);
    return false;
  }
  const all = [...reminders(now), reminder].sort((a, b) => a.start - b.start);
  return set(STORED, all) || undefined;
}

export function dueReminder(list: readonly Reminder[], now: number): Reminder | undefined {
  return list.find(({ start }) => now >= start - AHEAD_MS && now <= start + LATE_MS);
}

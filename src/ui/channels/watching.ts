// How long each channel is watched in a day and, on own channels, each programme and hour. The maker's
// statistics add the totals of all devices up.
import { dayTotals } from '../frame/days.ts';
import { HOUR, javaHashHex, SECOND, shorten, today } from '../frame/util.ts';
import { DEFAULT_ZONE, parts, whatsOn } from '../schedule/schedule.ts';
import { configOf, isMine, stationOf, webPage } from './own.ts';
import type { Channel } from './playlist.ts';

// The entries are named as in the cloud project's records.

interface ChannelTotal {
  /** The channel's name, country, group and genre. */
  n: string;
  c: string;
  g: string;
  t: string;
  /** Seconds watched. */
  s: number;
}

interface ProgrammeTotal {
  /** The programme's title, its station, and the show that it belongs to. */
  t: string;
  st: string;
  sh: string;
  s: number;
}

export interface WatchTotals {
  day: string;
  channels: Record<string, ChannelTotal>;
  programmes: Record<string, ProgrammeTotal>;
  /** Seconds, by "station|weekday-hour" in the station's time zone. */
  hours: Record<string, number>;
}

/** A longer stretch without a sign of life means that the computer slept or its clock was set. */
const LONGEST_MS = 6 * HOUR;
const MOST_STEPS = 500;
const TITLE_LENGTH = 80;
const GROUP_LENGTH = 60;
const GENRE_LENGTH = 40;

const channelDays = dayTotals<ChannelTotal>('watching.days');
const programmeDays = dayTotals<ProgrammeTotal>('watching.programmes');
const hourDays = dayTotals<number>('watching.hours');
const ALL_DAYS = [channelDays, programmeDays, hourDays];

const save = () => {
  for (const totals of ALL_DAYS) totals.save();
};

/** What each screen shows; the newest screen is the last. */
const screens = new Map<object, Channel>();
let current: Channel | undefined;
/** Up to when the seconds are counted. */
let since = 0;
let isInFront = true;
let last: { name: string; at: number } | undefined;

const secondsBetween = (from: number, to: number) => Math.floor((to - from) / SECOND);

/** Adds to the entry of a key, made with what describes it when it is the day's first. */
function addTo<Entry extends { s: number }>(
  entries: Record<string, Entry>,
  key: string,
  seconds: number,
  make: () => Entry,
): void {
  const entry = entries[key] ?? make();
  entry.s += seconds;
  entries[key] = entry;
}

function addProgrammes(channel: Channel, from: number, to: number): void {
  const settings = configOf(channel);
  const station = stationOf(channel)?.id;
  if (!settings || !station || webPage(channel)) return;
  const day = today(from);
  const tz = settings.tz || settings.timeRero || DEFAULT_ZONE;
  let at = from;
  for (let step = 0; step < MOST_STEPS && at < to; step += 1) {
    const on = whatsOn(settings, at);
    // The clocks of all zones that own channels use pass into a new hour together.
    const hourEnd = (Math.floor(at / HOUR) + 1) * HOUR;
    const answerEnd = on.off ? (on.nextAt ?? Infinity) : on.until;
    const end = Math.max(Math.min(hourEnd, to, answerEnd), at + SECOND);
    const seconds = secondsBetween(at, Math.min(end, to));
    if (!on.off && seconds > 0) {
      const { title } = on.video;
      const key = javaHashHex(`${station}|${title.slice(0, TITLE_LENGTH)}`);
      addTo(programmeDays.of(day), key, seconds, () => ({
        t: shorten(title, TITLE_LENGTH),
        st: station,
        sh: shorten(on.show ?? '', TITLE_LENGTH),
        s: 0,
      }));
      const { weekday, hour } = parts(at, tz);
      const hours = hourDays.of(day);
      const slot = `${station}|${weekday}-${String(hour).padStart(2, '0')}`;
      hours[slot] = (hours[slot] ?? 0) + seconds;
    }
    at = end;
  }
}

/** Counts a stretch within one day. */
function addPiece(channel: Channel, from: number, to: number): void {
  if (to - from >= LONGEST_MS) return;
  addTo(channelDays.of(today(from)), javaHashHex(channel.url), secondsBetween(from, to), () => ({
    n: shorten(channel.name, TITLE_LENGTH),
    c: channel.country ?? '',
    g: shorten(channel.group ?? '', GROUP_LENGTH),
    t: shorten(channel.category ?? '', GENRE_LENGTH),
    s: 0,
  }));
  if (isMine(channel)) addProgrammes(channel, from, to);
}

/** Counts up to now. */
function add(): void {
  const now = Date.now();
  if (current && isInFront) {
    last = { name: shorten(current.name, TITLE_LENGTH), at: now };
    let from = since || now;
    while (from < now) {
      const to = Math.min(new Date(from).setHours(24, 0, 0, 0), now);
      addPiece(current, from, to);
      from = to;
    }
  }
  since = now;
}

/** The newest screen's channel counts from now on. */
function choose(): void {
  current = [...screens.values()].at(-1);
}

/** A screen shows a channel now. */
export function watch(screen: object, channel: Channel): void {
  add();
  screens.delete(screen);
  screens.set(screen, channel);
  choose();
  if (isInFront) last = { name: shorten(channel.name, TITLE_LENGTH), at: since };
}

/** A screen shows nothing any more. */
export function stop(screen: object): void {
  if (!screens.has(screen)) return;
  add();
  screens.delete(screen);
  choose();
}

/** The last channel on the screen, and whether it is still there. */
export function now(): { name: string; at: number; live: boolean } | undefined {
  add();
  return last && { ...last, live: Boolean(current && isInFront) };
}

/** Nothing counts while the window is hidden. */
export function setForeground(on: boolean): void {
  add();
  isInFront = on;
  if (!on) save();
}

/** Every day that is kept, up to this moment. */
export function totals(): WatchTotals[] {
  add();
  save();
  const days = new Set(ALL_DAYS.flatMap((totals) => Object.keys(totals.days)));
  return [...days].sort().map((day) =>
    structuredClone({
      day,
      channels: channelDays.days[day] ?? {},
      programmes: programmeDays.days[day] ?? {},
      hours: hourDays.days[day] ?? {},
    }),
  );
}

/** The usage report has sent a day. */
export function sent(day: string): void {
  for (const totals of ALL_DAYS) totals.sent(day);
}

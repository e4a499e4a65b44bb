// What an own channel plays at any moment: booked slots, and a loop of videos that fills the rest of the day.
// The maker's website and TV app follow the same rules, so that all of them agree on the programme.

import { DAY, HOUR, MINUTE, SECOND } from '../frame/util.ts';

export interface ScheduleVideo {
  id: string;
  title: string;
  /** What the player plays: a file, a stream or a YouTube link. */
  url: string;
  /** Its length in seconds; none for a live video or an unknown length. */
  secs?: number | undefined;
  /** "ad" and "ident" are breaks; anything else is a programme. */
  kind?: string | undefined;
}

export interface TimeSlot {
  /** Every day when empty, a word of `DAYS`, or a date "yyyy-mm-dd". */
  day?: string | undefined;
  /** H:MM. */
  time: string;
  video: string;
  /** The programme's name, shown in place of the video's title. */
  show?: string | undefined;
  /** Makes it a serial: the airings go through these videos, one each. */
  episodes?: readonly string[] | undefined;
  /** The date on which the first episode airs. */
  since?: string | undefined;
}

/** An own channel's schedule document. It is never changed in place: what is worked out from it is kept. */
export interface ChannelSettings {
  /** The station's id. */
  id?: string | undefined;
  name?: string | undefined;
  logo?: string | undefined;
  /** "tl", "tr" (when none is given), "bl", "br" or "off". */
  logoCorner?: string | undefined;
  /** False when the owner switched the channel off. */
  active?: boolean | undefined;
  /** The time zone in which slots and midnight are read. */
  tz?: string | undefined;
  /** An old name of `tz` that the viewing totals still read. */
  timeRero?: string | undefined;
  /** A line that scrolls over the picture, unless it is switched off. */
  ticker?: string | undefined;
  tickerOn?: boolean | undefined;
  /** The cards print their fixed words in English and Urdu. */
  bilingual?: boolean | undefined;
  videos?: readonly ScheduleVideo[] | undefined;
  slots?: readonly TimeSlot[] | undefined;
  /** Video ids, in playing order. */
  loop?: readonly string[] | undefined;
  /** Ids of short videos for a programme that ends early. */
  fillers?: readonly string[] | undefined;
}

export interface SlotStart {
  at: number;
  video: ScheduleVideo;
  /** Booked for one date. */
  dated: boolean;
  show: string;
}

export interface Playing {
  off?: undefined;
  video: ScheduleVideo;
  /** How far into the video the moment is, in milliseconds. */
  offset: number;
  /** When this answer stops holding; Infinity when nothing ends it. */
  until: number;
  slot: boolean;
  /** A slot's show name. */
  show?: string | undefined;
  /** For a loop video with a length: its place among `timedLoop`, and the next slot's start. */
  loopIndex?: number | undefined;
  nextAt?: number | undefined;
}

interface OffAir {
  off: true;
  next: ScheduleVideo | null;
  nextAt: number | null;
}

export type OnNow = Playing | OffAir;

export const DEFAULT_ZONE = 'America/Toronto';

/** Nothing lasts a year. Behind far longer lengths lie moments that no calendar has. */
const LONGEST_S = (365 * DAY) / SECOND;

/** A length in seconds, as somebody wrote it elsewhere; 0 for one that can't be. */
export function readLength(value: unknown): number {
  const length = Number(value);
  return Math.abs(length) <= LONGEST_S ? length : 0;
}

/** The weekdays that a slot's `day` names, 0 for Sunday. */
const DAYS = new Map<string, readonly number[]>([
  ['all', [0, 1, 2, 3, 4, 5, 6]],
  ['weekdays', [1, 2, 3, 4, 5]],
  ['weekend', [0, 6]],
  ...['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'].map((word, day) => [word, [day]] as const),
]);

interface Zone {
  reader: Intl.DateTimeFormat;
  offsets: Map<number, number>;
}

/** A reader is dear to build and not cheap to ask: each is built once, and its answers are kept. */
const zones = new Map<string, Zone>();
const MOST_OFFSETS = 20_000;

/** How far a zone's clocks are ahead of UTC. They change on whole minutes only. */
function offsetAt(moment: number, tz: string): number {
  let zone = zones.get(tz);
  if (!zone) {
    const reader = new Intl.DateTimeFormat('en-US', { timeZone: tz, timeZoneName: 'longOffset' });
    zone = { reader, offsets: new Map() };
    zones.set(tz, zone);
  }
  const minute = Math.floor(moment / MINUTE);
  let offset = zone.offsets.get(minute);
  if (offset === undefined) {
    const [, sign, hours, minutes] = /GMT([+-])(\d\d):(\d\d)/.exec(zone.reader.format(moment)) ?? [];
    offset = (sign === '-' ? -1 : 1) * (Number(hours ?? 0) * HOUR + Number(minutes ?? 0) * MINUTE);
    if (zone.offsets.size >= MOST_OFFSETS) zone.offsets.clear();
    zone.offsets.set(minute, offset);
  }
  return offset;
}

/** The days since 1970-01-01 of the date that a zone's clocks show. */
const dayAt = (moment: number, tz: string) => Math.floor((moment + offsetAt(moment, tz)) / DAY);

const dateOf = (day: number) => new Date(day * DAY).toISOString().slice(0, 10);

/** 1970-01-01 was a Thursday. */
const weekdayOf = (day: number) => (((day + 4) % 7) + 7) % 7;

interface WallClock {
  /** "yyyy-mm-dd". */
  date: string;
  /** 0 for Sunday. */
  weekday: number;
  hour: number;
  minute: number;
}

/** What the clocks of a zone show. */
export function parts(moment: number, tz: string): WallClock {
  const shown = new Date(moment + offsetAt(moment, tz));
  return {
    date: shown.toISOString().slice(0, 10),
    weekday: shown.getUTCDay(),
    hour: shown.getUTCHours(),
    minute: shown.getUTCMinutes(),
  };
}

/** A date's days since 1970-01-01, or null for another text. */
export function dayNumber(date: string | undefined): number | null {
  const [, year, month, day] = /^(\d{4})-(\d\d)-(\d\d)$/.exec(date ?? '') ?? [];
  return year ? Date.UTC(Number(year), Number(month) - 1, Number(day)) / DAY : null;
}

/** The moment at which the clocks of a zone show a date and time; hours past 23 run on into the next day. */
export function zonedTime(date: string, hour: number, minute: number, tz: string): number {
  const wanted = (dayNumber(date) ?? Number.NaN) * DAY + hour * HOUR + minute * MINUTE;
  // Two steps, no more and no fewer, also where the clocks change: so the others place times that don't exist.
  const near = wanted - offsetAt(wanted, tz);
  return wanted - offsetAt(near, tz);
}

/** Whether a slot's day is a date with this weekday. */
export function onDay(day: string | undefined, date: string, weekday: number): boolean {
  return DAYS.get(day || 'all')?.includes(weekday) ?? day === date;
}

/** How often a weekly show has aired from its first date up to, not counting, another. */
export function airingsBefore(day: string | undefined, since: string | undefined, date: string): number {
  const first = dayNumber(since);
  const last = dayNumber(date);
  const weekdays = DAYS.get(day || 'all');
  if (first === null || last === null || last <= first || !weekdays) return 0;
  const weeks = Math.floor((last - first) / 7);
  let airings = weeks * weekdays.length;
  for (let one = first + weeks * 7; one < last; one += 1) if (weekdays.includes(weekdayOf(one))) airings += 1;
  return airings;
}

/** What a slot plays on a date. */
export function episodeOn(
  slot: TimeSlot,
  date: string,
  videos: ReadonlyMap<string, ScheduleVideo>,
): ScheduleVideo | undefined {
  const episodes = (slot.episodes ?? []).filter((id) => videos.has(id));
  const turn = episodes.length && airingsBefore(slot.day, slot.since, date) % episodes.length;
  return videos.get(episodes[turn] ?? slot.video);
}

/** In whole milliseconds; a video without a length plays on until something else begins. */
export const lengthOf = ({ secs = 0 }: ScheduleVideo) => (secs > 0 ? Math.round(secs * SECOND) : Infinity);

interface Plan {
  tz: string;
  videos: ReadonlyMap<string, ScheduleVideo>;
  slots: readonly { slot: TimeSlot; hour: number; minute: number }[];
  timed: readonly ScheduleVideo[];
  total: number;
  /** What the loop plays when nothing in it has a length. */
  live: ScheduleVideo | undefined;
  /** The slot starts worked out last, and the days they are for. */
  days: string;
  midnight: number;
  starts: readonly SlotStart[];
}

const plans = new WeakMap<ChannelSettings, Plan>();

function makePlan(settings: ChannelSettings): Plan {
  const videos = new Map(settings.videos?.map((video) => [video.id, video]));
  const loop = (settings.loop ?? []).flatMap((id) => videos.get(id) ?? []);
  const timed = loop.filter(({ secs = 0 }) => secs > 0);
  return {
    tz: settings.tz || DEFAULT_ZONE,
    videos,
    slots: (settings.slots ?? []).flatMap((slot) => {
      const [, hour, minute] = /^(\d\d?):(\d\d)$/.exec(slot.time) ?? [];
      return hour ? { slot, hour: Number(hour), minute: Number(minute) } : [];
    }),
    timed,
    total: timed.reduce((sum, video) => sum + lengthOf(video), 0),
    live: loop[0],
    days: '',
    midnight: 0,
    starts: [],
  };
}

function planOf(settings: ChannelSettings): Plan {
  let plan = plans.get(settings);
  if (!plan) {
    plan = makePlan(settings);
    plans.set(settings, plan);
  }
  return plan;
}

/** The plan with the slot starts round a moment. */
function planAt(settings: ChannelSettings, moment: number): Plan {
  const plan = planOf(settings);
  const { tz, videos, slots } = plan;
  const yesterday = dayAt(moment - DAY, tz);
  const today = dayAt(moment, tz);
  const tomorrow = dayAt(moment + DAY, tz);
  const days = `${yesterday} ${today} ${tomorrow}`;
  if (plan.days === days) return plan;

  const starts = [yesterday, today, tomorrow].flatMap((day) => {
    const date = dateOf(day);
    return slots.flatMap(({ slot, hour, minute }): SlotStart | [] => {
      const video = onDay(slot.day, date, weekdayOf(day)) && episodeOn(slot, date, videos);
      if (!video) return [];
      const dated = slot.day?.length === 10;
      return { at: zonedTime(date, hour, minute, tz), video, dated, show: slot.show ?? '' };
    });
  });
  starts.sort((a, b) => a.at - b.at || Number(b.dated) - Number(a.dated));
  plan.starts = starts.filter(({ at }, index) => at !== starts[index - 1]?.at);
  plan.midnight = zonedTime(dateOf(today), 0, 0, tz);
  plan.days = days;
  return plan;
}

/** The slots' airings of yesterday, today and tomorrow, in order; at most one at any moment. */
export function starts(settings: ChannelSettings, moment: number): readonly SlotStart[] {
  return planAt(settings, moment).starts;
}

/** The loop's videos that have a length, in playing order. */
export function timedLoop(settings: ChannelSettings): readonly ScheduleVideo[] {
  return planOf(settings).timed;
}

export function whatsOn(settings: ChannelSettings, now: number = Date.now()): OnNow {
  const { starts, midnight, timed, total, live } = planAt(settings, now);
  const current = starts.findLast(({ at }) => at <= now);
  const next = starts.find(({ at }) => at > now);
  const nextAt = next?.at ?? Infinity;
  if (current && now < current.at + lengthOf(current.video)) {
    const { at, video, show } = current;
    return { video, offset: now - at, until: Math.min(at + lengthOf(video), nextAt), slot: true, show };
  }

  if (total > 0) {
    // The loop begins at midnight and stands still while slots play.
    let anchor = midnight;
    for (const [index, { at, video }] of starts.entries()) {
      if (at >= now) break;
      const end = Math.min(at + lengthOf(video), starts[index + 1]?.at ?? Infinity, now);
      anchor += Math.max(0, end - Math.max(at, midnight));
    }
    let offset = (((now - anchor) % total) + total) % total;
    let loopIndex = 0;
    for (const video of timed) {
      const length = lengthOf(video);
      if (offset < length) {
        return {
          video,
          offset,
          until: Math.min(now - offset + length, nextAt),
          slot: false,
          loopIndex,
          nextAt,
        };
      }
      offset -= length;
      loopIndex += 1;
    }
  }
  if (live) return { video: live, offset: 0, until: nextAt, slot: false };
  return { off: true, next: next?.video ?? null, nextAt: next?.at ?? null };
}

// What follows on an own channel: the guide, the next programmes, fillers and runs of YouTube videos.
import { firstOfEach, HOUR, MINUTE, SECOND, youtubeId } from '../frame/util.ts';
import {
  type ChannelSettings,
  DEFAULT_ZONE,
  lengthOf,
  type OnNow,
  parts,
  type ScheduleVideo,
  starts,
  timedLoop,
  whatsOn,
  zonedTime,
} from './schedule.ts';

export interface GuideEntry {
  at: number;
  /** Infinity for a live video with nothing after it. */
  end: number;
  video: ScheduleVideo;
  slot: boolean;
  show: string;
  /** The rest of a programme that a slot interrupted. */
  resumed: boolean;
}

export interface ComingShow {
  at: number;
  title: string;
  /** It airs in a time slot. */
  booked: boolean;
  /** How often the same title airs again today. */
  more: number;
}

/** YouTube videos that play one after another. */
export interface VideoRun {
  videos: ScheduleVideo[];
  start: number;
  /** The last one's end, or the slot that cuts the run short. */
  end: number;
}

/** A filler's greatest length, in seconds. */
const LONGEST_FILLER = 660;

export const isBreak = ({ kind }: ScheduleVideo) => kind === 'ad' || kind === 'ident';

/** What is on from a moment on, one answer after the other, to the first that nothing ends. */
export function* walk(settings: ChannelSettings, from: number): Generator<{ at: number; on: OnNow }> {
  let at = from;
  for (;;) {
    const on = whatsOn(settings, at);
    yield { at, on };
    const next = on.off ? (on.nextAt ?? Infinity) : Math.max(on.until, at + SECOND);
    if (next === Infinity) return;
    at = next;
  }
}

export function guide(
  settings: ChannelSettings,
  from: number = Date.now(),
  hours = 12,
  most = 60,
): GuideEntry[] {
  const entries: GuideEntry[] = [];
  for (const { at, on } of walk(settings, from)) {
    if (at >= from + hours * HOUR || entries.length >= most) break;
    if (on.off) continue;
    const { video, offset, until: end, slot, show = '' } = on;
    const last = entries.at(-1);
    // A loop that repeats one video reads as one long entry.
    if (last?.end === at && last.video.id === video.id && !slot) last.end = end;
    else if (last) entries.push({ at, end, video, slot, show, resumed: offset > SECOND });
    else entries.push({ at: at - offset, end, video, slot, show, resumed: false });
  }
  return entries;
}

export function upNext(settings: ChannelSettings, now: number = Date.now(), count = 2): ComingShow[] {
  const lines: ComingShow[] = [];
  let steps = 0;
  for (const { at, on } of walk(settings, now)) {
    if (lines.length >= count || steps >= 120 || at >= now + 24 * HOUR) break;
    steps += 1;
    if (on.off || isBreak(on.video)) continue;
    const start = at - on.offset;
    if (start <= now || start === lines.at(-1)?.at) continue;
    lines.push({ at: start, title: on.show || on.video.title, booked: on.slot, more: 0 });
  }
  return lines;
}

/** Today's booked shows from now on, each title once; with few of them, the next programmes too. */
export function todaysShows(settings: ChannelSettings, now: number = Date.now(), most = 7): ComingShow[] {
  const dateAt = (moment: number) => parts(moment, settings.tz || DEFAULT_ZONE).date;
  const today = dateAt(now);
  const booked = starts(settings, now).filter(({ at }) => dateAt(at) === today);
  if (!booked.length) return upNext(settings, now, most);

  const latest = booked.findLastIndex(({ at }) => at <= now);
  const playing = booked[latest];
  const end = playing ? playing.at + lengthOf(playing.video) : 0;
  // A live video has begun and never ends: it is no news any more.
  const rest = booked.slice(end > now && end < Infinity ? latest : latest + 1);
  const lines = new Map<string, ComingShow>();
  for (const { at, video, show } of rest) {
    const title = show || video.title;
    const line = lines.get(title);
    if (line) line.more += 1;
    else if (lines.size < most) lines.set(title, { at, title, booked: true, more: 0 });
  }
  for (const line of lines.size < 3 ? upNext(settings, now, 4) : []) {
    if (lines.size < 3 && !lines.has(line.title) && dateAt(line.at) === today) lines.set(line.title, line);
  }
  return [...lines.values()].sort((a, b) => a.at - b.at);
}

/** A short video for what is left of a programme that ended early. */
export function fillerFor(
  settings: ChannelSettings,
  left: number,
  now: number = Date.now(),
  justPlayed: string | null = null,
): ScheduleVideo | null {
  const { videos = [], fillers = [] } = settings;
  const named = fillers.flatMap((id) => videos.findLast((video) => video.id === id) ?? []);
  const candidates = named.length ? named : videos.filter(({ kind }) => kind === 'ad');
  const pool = firstOfEach(candidates, ({ url }) => url).filter(
    ({ secs = 0, url }) => secs >= 1 && secs <= LONGEST_FILLER && !youtubeId(url),
  );
  if (!pool.length) return null;
  const turn = Math.floor(now / MINUTE) % pool.length;
  const rotated = [...pool.slice(turn), ...pool.slice(0, turn)];
  const rest = rotated.filter(({ url }) => url !== justPlayed);
  const shortest = [...rest].sort((a, b) => lengthOf(a) - lengthOf(b))[0];
  return rest.find((video) => lengthOf(video) <= left) ?? shortest ?? rotated[0] ?? null;
}

/** When the loop's live video came on: after the last slot, or with the day. It has no beginning of its own. */
function liveSince(settings: ChannelSettings, now: number): number {
  const slot = starts(settings, now).findLast(({ at }) => at <= now);
  if (slot) return slot.at + lengthOf(slot.video);
  const tz = settings.tz || DEFAULT_ZONE;
  return zonedTime(parts(now, tz).date, 0, 0, tz);
}

/** The run of YouTube videos that is on, or null. It never goes on from the loop's end to its beginning. */
export function blockAt(settings: ChannelSettings, now: number = Date.now()): VideoRun | null {
  const on = whatsOn(settings, now);
  if (on.off || !youtubeId(on.video.url)) return null;
  const began = now - on.offset;
  if (on.loopIndex === undefined) {
    return { videos: [on.video], start: on.slot ? began : liveSince(settings, now), end: on.until };
  }

  const loop = timedLoop(settings);
  const isRun = (index: number) => youtubeId(loop[index]?.url) !== null;
  let first = on.loopIndex;
  while (isRun(first - 1)) first -= 1;
  let last = on.loopIndex;
  while (isRun(last + 1)) last += 1;
  const length = (from: number, to: number) =>
    loop.slice(from, to).reduce((sum, video) => sum + lengthOf(video), 0);
  return {
    videos: loop.slice(first, last + 1),
    start: began - length(first, on.loopIndex),
    end: Math.min(began + length(on.loopIndex, last + 1), on.nextAt ?? Infinity),
  };
}

/*
 * Checks the guide, the next programmes, today's shows, fillers and YouTube runs against fixed
 * moments, so that results do not hang on the real clock. Most lists are turned into short strings
 * of clock time and title and compared whole. The expected times follow from a loop that starts at
 * midnight and stands still while slots play.
 */
import { expect, it } from 'vitest';
import { blockAt, fillerFor, guide, todaysShows, upNext } from './lists.ts';
import type { ChannelSettings, ScheduleVideo } from './schedule.ts';

const tz = 'America/Toronto';
/**
 * The offset is written out: Toronto is four hours behind UTC on this June date, not all year.
 */
const at = (time: string) => Date.parse(`2026-06-10T${time}-04:00`);
const clock = (moment: number) =>
  new Date(moment).toLocaleTimeString('en-GB', { timeZone: tz, hour: '2-digit', minute: '2-digit' });

function video(
  id: string,
  minutes: number,
  kind = 'programme',
  url = `https://files.test/${id}`,
): ScheduleVideo {
  return { id, title: id, url, secs: minutes * 60, kind };
}
/**
 * Pads the id to eleven characters, the length of a YouTube id, so that `youtubeId` can find one
 * in the link.
 */
const youtube = (id: string, minutes: number) =>
  video(id, minutes, 'programme', `https://youtu.be/${id.padEnd(11, '0')}`);

const [A, B, C] = [video('A', 10), video('B', 20), video('C', 30)];
const news = { time: '12:05', video: 'news', show: 'The News' };
const day: ChannelSettings = {
  tz,
  videos: [A, B, C, video('news', 15)],
  loop: ['A', 'B', 'C'],
  slots: [news],
};

it('lists the guide with what a slot interrupts', () => {
  const entries = guide(day, at('11:58'), 2).map(({ at, end, video, show, resumed }) =>
    [clock(at), clock(end), show || video.id, ...(resumed ? ['resumed'] : [])].join(' '),
  );
  // At 11:58 the 60-minute loop is 28 minutes into C, so the first entry is dated back to 11:30.
  // The last C starts before the two hours end at 13:58, so it keeps its full length.
  expect(entries).toEqual([
    '11:30 12:00 C',
    '12:00 12:05 A',
    '12:05 12:20 The News',
    '12:20 12:25 A resumed',
    '12:25 12:45 B',
    '12:45 13:15 C',
    '13:15 13:25 A',
    '13:25 13:45 B',
    '13:45 14:15 C',
  ]);
  expect(guide(day, at('11:58'), 2, 3)).toHaveLength(3);
});

it('joins what repeats, and ends with what nothing ends', () => {
  const repeating = { tz, videos: [A, B], loop: ['A'], slots: [{ time: '23:00', video: 'B' }] };
  expect(guide(repeating, at('01:00'), 24).map(({ at, end }) => `${clock(at)} ${clock(end)}`)).toEqual([
    '01:00 23:00',
    '23:00 23:20',
    '23:20 01:00',
  ]);
  const live = { videos: [video('live', 0)], loop: ['live'] };
  // Without a length nothing ends the video, so `walk` stops after one answer.
  expect(guide(live, at('01:00'))).toMatchObject([{ end: Infinity }]);
  expect(upNext(live, at('01:00'))).toEqual([]);
  expect(guide({}, at('01:00'))).toEqual([]);
});

const lines = (shows: ReturnType<typeof upNext>) =>
  shows.map(({ at, title, booked, more }) =>
    [clock(at), title, ...(booked ? ['booked'] : []), ...(more ? [more] : [])].join(' '),
  );

it('names the next programmes, without breaks', () => {
  expect(lines(upNext(day, at('12:10')))).toEqual(['12:15 A', '12:25 B']);
  const breaks = {
    tz,
    videos: [A, video('ad', 1, 'ad'), video('ident', 1, 'ident')],
    loop: ['A', 'ad', 'ident'],
  };
  expect(lines(upNext(breaks, at('00:05')))).toEqual(['00:12 A', '00:24 A']);
});

it("names each of today's shows once, with how often it comes again", () => {
  const hours = Array.from({ length: 24 }, (_, hour) => ({
    time: `${hour}:00`,
    video: 'news',
    show: 'News',
  }));
  const full: ChannelSettings = {
    tz,
    videos: [A, B, video('news', 5), video('film', 90)],
    loop: ['A', 'B'],
    slots: [...hours, { time: '20:30', video: 'film' }],
  };
  // By 14:30 fifteen airings of News have taken 75 minutes: the loop stands at 795 % 30 = 15, five
  // minutes into B, and A follows at 14:45. It is listed because two booked titles are fewer than
  // three.
  expect(lines(todaysShows(full, at('14:30')))).toEqual([
    '14:45 A',
    '15:00 News booked 8',
    '20:30 film booked',
  ]);
  expect(lines(todaysShows(full, at('22:10')))).toEqual(['22:25 A', '22:35 B', '23:00 News booked']);
  expect(lines(todaysShows(full, at('20:45')))[0]).toBe('20:30 film booked');
  expect(lines(todaysShows({ ...full, slots: [] }, at('14:31'), 1))).toEqual(['14:40 B']);
});

it('fills what is left of a programme that ended early', () => {
  const fillers = [video('30', 0.5), video('90', 1.5), video('200', 200 / 60)];
  const settings = { videos: fillers, fillers: fillers.map(({ id }) => id) };
  const minute = 60_000 * 31;
  // Minute 31 % 3 = 1 turns the order to 90, 200, 30. Of these only 30 fits into 60 seconds, while
  // 90 is the first to fit into 300. Nothing fits into 10, so the shortest that has not just
  // played is taken.
  expect(fillerFor(settings, 60_000, minute)?.id).toBe('30');
  expect(fillerFor(settings, 300_000, minute)?.id).toBe('90');
  expect(fillerFor(settings, 10_000, minute, 'https://files.test/30')?.id).toBe('90');
  const only = { videos: [youtube('Y', 1), video('long', 12, 'ad'), video('ad', 1, 'ad')] };
  // The twelve-minute ad is over `LONGEST_FILLER`, which leaves one candidate, and that may
  // repeat.
  expect(fillerFor(only, 10_000, minute, 'https://files.test/ad')?.id).toBe('ad');
  expect(fillerFor({ videos: only.videos.slice(0, 2) }, 10_000, minute)).toBeNull();
});

it('finds the run of YouTube videos that is on', () => {
  const settings: ChannelSettings = {
    tz,
    videos: [youtube('Y1', 5), youtube('Y2', 3), video('F', 2), youtube('Y3', 10), youtube('Y4', 1)],
    loop: ['Y1', 'Y2', 'F', 'Y3'],
    slots: [{ time: '00:15', video: 'Y4' }],
  };
  const run = (time: string) => {
    const found = blockAt(settings, at(time));
    return found && `${found.videos.map(({ id }) => id)} ${clock(found.start)} ${clock(found.end)}`;
  };
  // At 00:17 the slot has held the loop up for a minute, so Y3 is dated 00:11 instead of 00:10. F
  // parts it from Y1 and Y2.
  expect(['00:06', '00:09', '00:12', '00:15', '00:17'].map(run)).toEqual([
    'Y1,Y2 00:00 00:08',
    null,
    'Y3 00:10 00:15',
    'Y4 00:15 00:16',
    'Y3 00:11 00:21',
  ]);
  // A live one stays the same run for as long as it is on.
  const live = { ...settings, videos: [youtube('L', 0), youtube('Y4', 1)], loop: ['L'] };
  // The first two moments come before the day's slot, so their run goes back to the end of
  // yesterday's, at the same clock time.
  const runs = ['00:05', '00:14', '00:17', '23:50'].map((time) => blockAt(live, at(time)));
  expect(runs.map((found) => clock(found!.start))).toEqual(['00:16', '00:16', '00:16', '00:16']);
});

// The maker's own channels: their days on the video service, and the schedules of their files.
import { lockedDayUrl, torontoDay } from '../../src/ui/guide/guide.ts';
import type { ChannelSettings, ScheduleVideo } from '../../src/ui/schedule/schedule.ts';
import { type Chance, chanceOf } from './chance.ts';
import { streamOf } from './channels.ts';
import { PROGRAMMES, type Programme, type Topic, videoId } from './programmes.ts';

/**
 * By station name, as runningOrder gets it. A station that is not listed, the trailer ones among
 * them, is given films.
 */
const TOPICS: Readonly<Record<string, readonly Topic[]>> = {
  dramas: ['drama', 'dramaUrdu'],
  musicur: ['music'],
  cookingur: ['cooking'],
  shayari: ['poetry'],
  foreignur: ['drama'],
  comedyur: ['comedy'],
  hindidramas: ['dramaHindi', 'drama'],
  cooking: ['cooking'],
  kavi: ['poetry'],
  kidshi: ['kids'],
  kids: ['kids'],
  teenshi: ['comedy', 'sports'],
  teens: ['comedy', 'music'],
  comedy: ['comedy'],
  comedyen: ['comedy'],
  comedypa: ['comedy'],
  autohi: ['cars'],
  auto: ['cars'],
  wrestling: ['wrestling'],
  sports: ['sports'],
  travel: ['travel'],
  sur: ['music'],
  sufi: ['music'],
  gurbani: ['music'],
  hits: ['filmSongs'],
  news: ['news'],
};

const DAY_MS = 86_400_000;
const secondsOf = ({ minutes }: Programme) => minutes * 60;

/**
 * Each item draws its place once, before the sort, so that comparisons agree with each other; a
 * draw inside the comparison would not ensure that. The list passed in stays as it was, which
 * matters because it may be shared.
 */
function shuffled<Item>(items: readonly Item[], chance: Chance): Item[] {
  return items
    .map((item) => ({ item, place: chance.below(1e6) }))
    .sort((a, b) => a.place - b.place)
    .map(({ item }) => item);
}

/**
 * One step of a running order. Clips and trailers are marked by a flag, and a programme has
 * neither.
 */
interface LockedItem {
  kind: string;
  v?: { id: string; title: string };
  clip?: boolean;
  trailer?: boolean;
  slot?: string;
  secs: number;
}

/**
 * The length goes into the id as well as into secs, so both come from the same argument and cannot
 * drift apart.
 */
const video = (title: string, secs: number, scene: string) => ({
  kind: 'video',
  v: { id: videoId(title, secs, scene), title },
  secs,
});

/** A day's running order: programmes with a short clip or a trailer between them. It repeats until midnight. */
function runningOrder(station: string, date: string): LockedItem[] {
  // lockedDays and onNow both come through here with a station and a date, so the published day
  // and the current programme are built from the same seed.
  const chance = chanceOf(`${station} ${date}`);
  const programmes = (TOPICS[station] ?? ['cinema']).flatMap((topic) => PROGRAMMES[topic]);
  const isTrailers = station.startsWith('trailers');
  return shuffled(programmes, chance).flatMap((programme, index): LockedItem[] => {
    const { title, scene } = programme;
    // A trailer station has a single item of 150 seconds for each programme and nothing in
    // between.
    if (isTrailers) return [{ ...video(`${title} | Official trailer`, 150, scene), trailer: true }];
    const shown = video(title, secondsOf(programme), scene);
    // About half the gaps get a clip of 60 seconds, the others a trailer of 90. Either is made
    // from the programme just shown.
    const between = chance.percent(50)
      ? { ...video(`${title} - the best minute`, 60, scene), clip: true }
      : { ...video(`${title} | Trailer`, 90, scene), trailer: true };
    // The third programme after shuffling carries the slot's name. With fewer than three
    // programmes there is no such item.
    return [index === 2 ? { ...shown, slot: 'Prime time' } : shown, between];
  });
}

/** The file of a station's days: yesterday's to the day after tomorrow's. */
export function lockedDays(station: string, now: number) {
  // Days change by Toronto's calendar and not by UTC, so each moment is turned into a date there.
  const dates = [-1, 0, 1, 2].map((days) => torontoDay(now + days * DAY_MS).date);
  return { station, days: Object.fromEntries(dates.map((date) => [date, runningOrder(station, date)])) };
}

/** What a station's page shows at the moment, and how far into it. */
export function onNow(station: string, now: number) {
  const { date, startMs } = torontoDay(now);
  const items = runningOrder(station, date);
  const length = items.reduce((sum, { secs }) => sum + secs, 0);
  // The order starts again when it is through. If it lasts 10,000 seconds and the day is 25,000
  // seconds old, the viewer is 5,000 seconds into the third round.
  let offset = ((now - startMs) / 1000) % length;
  for (const { secs, v, clip, trailer } of items) {
    // Walks along until the rest fits into an item. With items of 1200 and 60 seconds, an offset
    // of 1230 passes the first and ends 30 seconds into the second. Clips and trailers are
    // reported without their title.
    if (offset < secs) return { id: v?.id, title: clip || trailer ? '' : v?.title, offset, secs };
    offset -= secs;
  }
  // Reached only when the order is empty; otherwise the remainder is less than the sum of the
  // lengths and some item holds it.
  return undefined;
}

const file = ({ title, scene }: Programme, id: string, secs: number, kind = 'programme'): ScheduleVideo => ({
  id,
  title,
  url: streamOf(scene, title, `${secs}.mp4`),
  secs,
  kind,
});

/** A schedule of files: all programmes of some topics round the clock, an ad now and then, evenings booked. */
function schedule(
  name: string,
  topics: readonly Topic[],
  more: Partial<ChannelSettings> = {},
): ChannelSettings {
  const programmes = topics.flatMap((topic) => PROGRAMMES[topic]);
  // The ids p0, p1 and so on come from the position, and the loop and the slots refer to videos by
  // them.
  const videos = programmes.map((programme, index) => file(programme, `p${index}`, secondsOf(programme)));
  // The ads are made from the first three programmes and last 30, 45 and 60 seconds. They keep the
  // programmes' titles, so a title alone does not tell an ad from a programme.
  const short = programmes.slice(0, 3).map((one, index) => file(one, `ad${index}`, 30 + index * 15, 'ad'));
  // Sorted as a copy: the loop and the weekday slot still need the videos in their first order.
  const longest = [...videos].sort((a, b) => (b.secs ?? 0) - (a.secs ?? 0));
  // An ad follows each programme, and the ads take turns: p0, ad0, p1, ad1, p2, ad2, p3, ad0. The
  // slots need at least two programmes, as they book the longest and the second longest. Fields
  // passed in by the caller replace whole fields here and are not merged with them.
  return {
    name,
    tz: 'America/Toronto',
    videos: [...videos, ...short],
    loop: videos.flatMap(({ id }, index) => [id, short[index % short.length]!.id]),
    slots: [
      { day: 'all', time: '20:00', video: longest[0]!.id, show: `Tonight: ${longest[0]!.title}` },
      { day: 'weekend', time: '14:00', video: longest[1]!.id },
      {
        day: 'weekdays',
        time: '18:30',
        video: videos[0]!.id,
        show: videos[0]!.title,
        episodes: videos.slice(0, 5).map(({ id }) => id),
        since: '2026-01-05',
      },
    ],
    fillers: short.map(({ id }) => id),
    ...more,
  };
}

/** The video list that the news channel ends its hours with. */
const WORLD_LIST = `${new URL(lockedDayUrl('x')).origin}/channel/lists/world.json`;

/**
 * The id is made from the plain title, while the shown title has words added. The 240 seconds are
 * the four minutes that it speaks of.
 */
export const worldList = () => ({
  videos: PROGRAMMES.travel.map(({ title, scene }) => ({
    id: videoId(title, 240, scene),
    title: `${title} in four minutes`,
    secs: 240,
  })),
});

export function newsSchedule(): ChannelSettings {
  const base = schedule('News', ['news']);
  // Programmes stand before ads in the list, so this finds the programme even if an ad has the
  // same title. Without a programme called "Headlines" it throws.
  const headlines = base.videos!.find(({ title }) => title === 'Headlines')!.id;
  const everyHour = Array.from({ length: 24 }, (_, hour) => ({
    day: 'all',
    time: `${hour}:00`,
    video: headlines,
    show: 'Headlines',
  }));
  // The hourly headlines take the place of all the booked slots of the base, evenings included.
  // The id "world" has to be the same in videos and in the loop, where it comes last, after the
  // programmes and ads.
  return {
    ...base,
    logo: new URL('/channel/logos/plc-news.png', WORLD_LIST).href,
    ticker:
      'Lions take the second T20 by three wickets  •  Lake ferries run late into the night for the lantern fair  •  First snow on the high passes',
    videos: [...base.videos!, { id: 'world', title: 'World', url: WORLD_LIST, kind: 'list' }],
    loop: [...base.loop!, 'world'],
    slots: everyHour,
  };
}

/** The ready-made schedules, by path on the channel host. */
export const SCHEDULES: Readonly<Record<string, () => ChannelSettings>> = {
  '/channel/filmein-schedule.json': () => schedule('Cinema', ['cinema']),
  '/channel/sur-schedule.json': () => schedule('Music', ['music', 'poetry']),
  '/channel/comedy-schedule.json': () => schedule('Comedy', ['comedy']),
  '/channel/kids-schedule.json': () => schedule('Kids', ['kids']),
  '/channel/sports-schedule.json': () => schedule('Sports', ['sports', 'cars']),
  '/channel/travel-schedule.json': () => schedule('Travel', ['travel']),
  '/channel/gurbani-schedule.json': () => schedule('Gurbani', ['music']),
  '/channel/news-schedule.json': newsSchedule,
  '/channel/test-schedule.json': () => schedule('TV1', ['cinema', 'travel']),
  '/channel/play/pone.json': () => schedule('One', ['cinema', 'drama']),
};

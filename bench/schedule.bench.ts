// The guide of all own channels, each with a full week of bookings.
import { guide } from '../src/ui/schedule/lists.ts';
import type { ChannelSettings } from '../src/ui/schedule/schedule.ts';
import { median, report, times } from './report.ts';

const CHANNELS = 40;
const HOURS = 4;
const RUNS = 15;
const ZONES = ['America/Toronto', 'Asia/Karachi', 'Europe/London'];
const DAYS = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun', 'weekdays', 'weekend', 'all'];

/** Short videos in the loop, and a show at every half-hour. */
function channel(place: number): ChannelSettings {
  const videos = Array.from({ length: 200 }, (_, id) => ({
    id: `${id}`,
    title: `Programme ${id}`,
    url: `https://files.test/${id}.mp4`,
    secs: 60 + ((id * 37 + place) % 300),
    kind: id % 5 ? 'programme' : 'ad',
  }));
  const slots = DAYS.flatMap((day, turn) =>
    Array.from({ length: 24 }, (_, hour) => ({
      day,
      time: `${hour}:${turn % 2 ? '30' : '00'}`,
      video: `${(hour + turn) % 200}`,
      episodes: ['1', '2', '3'],
      since: '2026-01-05',
    })),
  );
  return { tz: ZONES[place % ZONES.length], videos, loop: videos.map(({ id }) => id), slots };
}

// Settings that were just loaded each time: nothing is worked out yet.
const loads = Array.from({ length: RUNS + 1 }, () =>
  Array.from({ length: CHANNELS }, (_, place) => channel(place)),
);
const from = Date.UTC(2026, 5, 10, 17);
const [drawing = []] = times(RUNS, () => {
  for (const settings of loads.pop() ?? []) guide(settings, from, HOURS, Number.POSITIVE_INFINITY);
});
report({
  what: `the guide of 40 own channels, ${HOURS} hours`,
  value: median(drawing),
  unit: 'ms',
  limit: 100,
});

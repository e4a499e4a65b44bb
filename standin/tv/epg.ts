// The programme guide: listings round the clock for a few hundred channels.
import { key } from '../../src/ui/guide/guide.ts';
import { chanceOf } from './chance.ts';
import { allStations, guideIdOf, type Station } from './channels.ts';
import { PROGRAMMES, type Topic } from './programmes.ts';
import type { Genre } from './words.ts';

/**
 * An upper limit for the whole guide. The counts per country add up to just this, 80 + 80 + 40 +
 * 50 + 50 = 300, so the cut takes effect only if one of them grows.
 */
const LISTED = 300;
/** Listings exist where most viewers are. */
const PER_COUNTRY = { pk: 80, in: 80, ca: 40, uk: 50, us: 50 };

const TOPICS: Readonly<Record<Genre, readonly Topic[]>> = {
  General: ['news', 'drama', 'cooking', 'travel', 'comedy'],
  News: ['news'],
  Entertainment: ['drama', 'comedy', 'music'],
  Music: ['music', 'poetry'],
  Sports: ['sports', 'wrestling', 'cars'],
  Movies: ['cinema'],
  Series: ['drama'],
  Kids: ['kids'],
  Documentary: ['travel'],
  Religious: ['poetry', 'music'],
  Culture: ['poetry', 'travel'],
  Education: ['kids', 'travel'],
  Cooking: ['cooking'],
  Travel: ['travel'],
  Business: ['news', 'cars'],
};

/**
 * A channel whose name starts with one of these words gets programmes of this topic alone,
 * whatever its genre says.
 */
const IN_SCRIPT: Readonly<Record<string, Topic>> = {
  چراغ: 'dramaUrdu',
  دریچہ: 'dramaUrdu',
  किस्सा: 'dramaHindi',
};

/**
 * The guide counts in seconds, though guideFile is given milliseconds.
 */
const HOUR = 3600;
const DAY = 24 * HOUR;
/** How much of the guide a file holds. */
const SPAN = { before: 4 * HOUR, after: 36 * HOUR };

type Entry = [start: number, end: number, title: string];

/** A channel's day, in seconds since 1970; each programme begins on a full five minutes. */
function dayOf(station: Station, day: number): Entry[] {
  // The seed holds the address and the day but not the moment, so files made at different times
  // draw a shared day from the same seed.
  const chance = chanceOf(`${station.url} ${day}`);
  const inScript = Object.entries(IN_SCRIPT).find(([word]) => station.name.startsWith(word))?.[1];
  const topics = inScript ? [inScript] : TOPICS[station.genre];
  const entries: Entry[] = [];
  for (let at = day * DAY; at < (day + 1) * DAY; ) {
    const { title, minutes } = chance.pick(PROGRAMMES[chance.pick(topics)]);
    // Lengths are rounded up to five minutes: 41 minutes give ceil(8.2) = 9 steps, or 2700
    // seconds. The last programme is cut at midnight UTC, because the next day is drawn by itself
    // from there.
    const end = Math.min((day + 1) * DAY, at + Math.ceil(minutes / 5) * 300);
    // The same title twice in a row becomes one longer entry. This works within a day only, not
    // across midnight.
    if (entries.at(-1)?.[2] !== title) entries.push([at, end, title]);
    else entries.at(-1)![1] = end;
    at = end;
  }
  return entries;
}

export function guideFile(now: number) {
  const from = now / 1000 - SPAN.before;
  const to = now / 1000 + SPAN.after;
  // The window of 40 hours touches two or three UTC days. At 10:00 it runs from 06:00 to 22:00 on
  // the next day, which is two; at 02:00 it begins at 22:00 on the day before, which makes three.
  const days = Array.from(
    { length: Math.floor(to / DAY) - Math.floor(from / DAY) + 1 },
    (_, index) => Math.floor(from / DAY) + index,
  );
  const listed = Object.entries(PER_COUNTRY).flatMap(([code, count]) =>
    allStations()
      .filter(({ country }) => country.code === code)
      .slice(0, count),
  );
  // Whole days are drawn first and then filtered. A programme that is running at the edge of the
  // window stays, with its full times.
  return {
    channels: Object.fromEntries(
      listed.slice(0, LISTED).map((station, index) => [
        // Some channels are known by their id only.
        (index % 3 && key(station.name)) || `id:${guideIdOf(station).toLowerCase()}`,
        days.flatMap((day) => dayOf(station, day)).filter(([start, end]) => end > from && start < to),
      ]),
    ),
  };
}

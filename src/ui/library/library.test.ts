/*
 * Checks the library's filing from the smallest step to the whole: episodes become a show, other
 * videos go into groups, a shelf is split into sections, and several lists become one library. The
 * videos come from the `video` fixture, with just the fields that a case is about. The days are
 * fixed, so the results don't depend on when the tests run.
 */
import { describe, expect, it } from 'vitest';
import { video } from './fixture.ts';
import {
  builtIn,
  DRAMAS_URL,
  FREE_SOURCES_URL,
  folders,
  library,
  MTA_VIDEOS_URL,
  NEWS_ARCHIVE_URL,
  newCount,
  newSince,
  newTagSince,
  shelf,
  shelfSize,
  shows,
} from './library.ts';
import type { Video } from './videos.ts';

const names = (titles: readonly { name: string }[]) => titles.map(({ name }) => name);

it('makes one show of its episodes, in order, with what most of them share', () => {
  // Episodes 3 and 4 begin with a small "the", so the four make one show only if capitals don't
  // count.
  const episode = (number: number, fields: Partial<Video>) =>
    video(`${number > 2 ? 'the' : 'The'} Glass Bangle Ep ${number}`, fields);
  const [show, ...others] = shows([
    episode(4, { mins: 60, genres: ['Drama'], added: '2026-06-12', desc: 'The newest' }),
    episode(1, { mins: 40, genres: ['Drama', 'Romance'], pub: '2024-03-01', added: '2026-06-01' }),
    episode(3, { mins: 45, logo: 'third.jpg', year: 2025, pub: '2024-02-01' }),
    episode(2, { mins: 42, genres: ['Drama'], year: 2024, trailer: 'aB3_-678901' }),
  ]);
  expect(others).toEqual([]);
  expect(show?.episodes.map(({ number }) => number)).toEqual([1, 2, 3, 4]);
  // The name comes from the first video given, episode 4. The lengths 40, 42, 45 and 60 have their
  // median at index 2, which is 45. Drama is in three of four episodes and stays, Romance in one
  // and goes. `firstPub` is the earliest day, though it belongs to episode 3.
  expect(show).toMatchObject({
    name: 'the Glass Bangle',
    logo: 'third.jpg',
    added: '2026-06-12',
    year: 2024,
    firstPub: '2024-02-01',
    trailer: 'aB3_-678901',
    desc: 'The newest',
    episodeMins: 45,
    genres: ['Drama'],
  });
});

it('puts videos without episodes into their groups, the newest first', () => {
  const [first, second] = folders([
    video('Beta', { group: 'Ghazals' }),
    video('alpha', { group: 'Ghazals', added: '2026-06-01' }),
    video('New', { group: 'Ghazals', added: '2026-06-12' }),
    video('Alone'),
  ]);
  expect(first).toMatchObject({ name: '', group: undefined });
  // Beta has no day, which counts as older than any day.
  expect(second?.episodes.map(({ channel }) => channel.name)).toEqual(['New', 'alpha', 'Beta']);
});

it('files a shelf by section', () => {
  // Several videos fit more than one section: the expected result puts Cooking before Kids, and
  // Kids before comedy. Cooking shows its groups, hence "Street food" and not "Biryani".
  const filed = shelf([
    video('Biryani', { section: 'Cooking', category: 'Kids', group: 'Street food' }),
    video('Funny Ep 1', { category: 'Kids', comedy: true }),
    video('Laughs Ep 1', { comedy: true }),
    video('Morning with Sana Ep 1'),
    video('Bangle Ep 1', { group: 'TV show dramas' }),
    video('b film'),
    video('A film'),
  ]);
  const shown = Object.entries(filed).flatMap(([section, titles]) =>
    titles.length ? [[section, ...names(titles)]] : [],
  );
  expect(Object.fromEntries(shown.map(([section, ...titles]) => [section, titles]))).toEqual({
    MOVIES: ['A film', 'b film'],
    SERIES: ['Bangle'],
    SHOWS: ['Morning with Sana'],
    COMEDY: ['Laughs'],
    KIDS: ['Funny'],
    COOKING: ['Street food'],
  });
});

describe('the library', () => {
  it('keeps the first copy of a video and of a title, and one in each language', async () => {
    const shared = video('Shared', { language: 'Urdu', logo: 'dramas' });
    const data = await library([
      { url: DRAMAS_URL, videos: [shared, video('Film', { language: 'Urdu', logo: 'first' })] },
      {
        url: FREE_SOURCES_URL,
        videos: [
          { ...shared, logo: 'free' },
          video('Film (2020)', { language: 'Urdu' }),
          video('Film [dubbed]', { language: 'Hindi' }),
          video('constructor', { language: 'Urdu' }),
          video('Live', { url: 'https://x.test/live.m3u8' }),
        ],
      },
      { url: NEWS_ARCHIVE_URL, videos: [shared] },
      { url: MTA_VIDEOS_URL, videos: [video('Film', { url: 'https://vimeo.com/123456' })] },
    ]);
    // "Film (2020)" counts as the same title as "Film" and gives way to the earlier one.
    // "constructor" is a name that every plain object inherits, so it would trip a lookup by title
    // in one.
    expect(data.shelves.URDU.MOVIES.map(({ name, logo }) => [name, logo])).toEqual([
      ['constructor', undefined],
      ['Film', 'first'],
      ['Shared', 'dramas'],
    ]);
    expect(names(data.shelves.HINDI.MOVIES)).toEqual(['Film [dubbed]']);
    // The news archive's only video was already taken from the first list, so its folder isn't
    // made. MTA's film stays despite its title, because folders are compared apart from the
    // languages.
    expect(Object.keys(data.folders)).toEqual(['MTA']);
  });
  it("asks for MTA's list only when MTA is on", () => {
    expect([builtIn(false).includes(MTA_VIDEOS_URL), builtIn(true).at(-1)]).toEqual([false, MTA_VIDEOS_URL]);
  });
});

it('counts titles with something new', () => {
  const now = new Date(2026, 5, 12, 12).getTime();
  const since = newSince(now);
  // Today is one of the days counted: seven days back from June 12 begin on June 6, two on June
  // 11.
  expect([since, newTagSince(now)]).toEqual(['2026-06-06', '2026-06-11']);
  const filed = shelf([
    video('Old', { added: '2026-06-05' }),
    video('New', { added: since }),
    video('Show Ep 1', { added: '2026-06-10' }),
    video('Show Ep 2', { added: '2026-06-11' }),
  ]);
  // The show counts once, by its newest episode, and with "New" that makes two. "Old" is a day too
  // early, but still one of the three titles.
  expect([newCount(filed, since), shelfSize(filed), newCount(undefined, since)]).toEqual([2, 3, 0]);
});

import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { get, storage } from '../frame/store.ts';
import { address, playlist, start } from './fixture.ts';

const HOUR = 3_600_000;
const NOON = new Date(2026, 4, 10, 12).getTime();

beforeEach(() => {
  storage.clear();
  vi.useFakeTimers({ now: NOON, toFake: ['Date'] });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/** News (Urdu) and Hits (Hindi) lead these; each number after them is 101 and on. */
const LIST = [
  'Toronto Live | CA | English | General | 480',
  'Geo News | PK | Urdu | News | 720',
  'Paris | FR | French | Music | 1080',
  'Zee | IN | Hindi | Music',
  'Hidden | PK | Urdu | Geo-blocked | 2160',
];

async function open(kept: Record<string, unknown> = {}, list = LIST) {
  const mychannels = { news: { videos: [{ id: 'a', url: 'http://a', secs: 60 }] } };
  const files = { '/AllChannels.m3u': playlist(...list) };
  const started = await start(files, { mychannels, mta: true, ...kept });
  const named = (name: string) => {
    const found = started.state.channels.find((channel) => channel.name === name);
    if (!found) throw new Error(`No channel "${name}"`);
    return found;
  };
  const shown = () => started.visibleChannels().map(({ name }) => name.replace(/^MTA.*/, 'MTA'));
  return { ...started, named, shown: () => [...new Set(shown())].join(', ') };
}

it('filters by the chips', async () => {
  const { chips, pressChip, selectedChips, shown, watched, named, setQuery } = await open();
  watched(named('Paris'));
  watched(named('News'));
  expect(chips().join(', ')).toBe(
    'All, Favorites, 🕘 Recent, 📅 Guide, ParluneDudav, MTA, Urdu, Punjabi, Hindi, English, Religious, Music, News, General',
  );
  const all = 'News, Hits, MTA, Toronto Live, Geo News, Paris, Zee, Hidden';
  const presses: [chip: string, picked: string[], shown: string][] = [
    ['📅 Guide', ['All'], all],
    ['Urdu', ['Urdu'], 'Geo News, Hidden'],
    ['ParluneDudav', ['ParluneDudav', 'Urdu'], 'News'],
    ['Urdu', ['ParluneDudav'], 'News, Hits'],
    ['ParluneDudav', ['All'], all],
    ['Music', ['Music'], 'Paris, Zee'],
    ['Hindi', ['Hindi', 'Music'], 'Zee'],
    ['All', ['All'], all],
    ['MTA', ['MTA'], 'MTA'],
    ['🕘 Recent', ['🕘 Recent'], 'News, Paris'],
  ];
  for (const [chip, picked, expected] of presses) {
    pressChip(chip);
    expect([chip, [...selectedChips()].sort(), shown()]).toEqual([chip, picked.sort(), expected]);
  }
  pressChip('All');
  setQuery('  nEWs ');
  expect(shown()).toBe('News, Geo News');
});

it('keeps a chip that is on when its last channel has gone, until it is pressed again', async () => {
  const { chips, pressChip, toggleFavorite, shown, named } = await open();
  for (const name of ['Zee', 'Toronto Live']) toggleFavorite(named(name));
  for (const chip of ['Favorites', 'Music']) pressChip(chip);
  toggleFavorite(named('Zee'));
  expect([chips().slice(-2), shown()]).toEqual([['Music', 'General'], '']);
  pressChip('Music');
  expect([chips().includes('Music'), shown()]).toEqual([false, 'Toronto Live']);
});

it('hides what is not ticked in Settings, but never what leads the list or was not measured', async () => {
  const { setLanguages, setQualities, shown, allLanguages, qualityCounts, state } = await open();
  expect(allLanguages()).toEqual(['Urdu', 'English', 'Hindi', 'Arabic', 'French']);
  expect([...qualityCounts()]).toEqual([
    ['4K', 1],
    ['Full HD', 1],
    ['HD', 1],
    ['SD', 1],
  ]);
  setQualities(new Set(['HD']));
  expect(shown()).toBe('News, Hits, MTA, Geo News, Zee');
  setLanguages(new Set(['Urdu']));
  expect(shown()).toBe('News, Hits, MTA, Geo News');
  setQualities(new Set(['SD', 'HD', 'Full HD', '4K']));
  expect(state.qualityFilter.size).toBe(0);

  const { shown: later } = await open();
  expect(later()).toBe('News, Hits, MTA, Geo News, Hidden');
});

it('shows favorites by country with numbers of their own, which typing follows', async () => {
  const names = ['Paris', 'Toronto Live', 'Zee', 'Geo News', 'Hits'];
  const { toggleFavorite, setFilter, visibleChannels, byNumber, listSection, named, state } = await open();
  for (const name of names) toggleFavorite(named(name));
  const rows = () => visibleChannels().map(({ number, name }) => `${number} ${name}`);
  expect(rows().slice(10)).toEqual([
    '101 Toronto Live',
    '102 Geo News',
    '103 Paris',
    '104 Zee',
    '105 Hidden',
  ]);
  setFilter('Favorites');
  expect(rows()).toEqual(['2 Hits', '101 Geo News', '102 Zee', '103 Toronto Live', '104 Paris']);
  const typed = (...digits: string[]) => digits.map((text) => byNumber(text)?.name ?? 'none').join(', ');
  expect(typed('101', '0000', '105', 'x1', '')).toBe('Geo News, Hits, none, none, none');
  setFilter('ParluneDudav');
  expect(typed('105')).toBe('Hidden');
  const headings = new Set(state.channels.map((channel) => listSection(channel, new Set())));
  expect([...headings].join(', ')).toBe(
    'ParluneDudav Urdu, ParluneDudav Hindi, ZED EZ, Canada, Pakistan, France, India',
  );
  expect(listSection(named('Paris'))).toBe('Favorites');
});

it('keeps at most 200 favorites, moves those of gone channels, and keeps them all', async () => {
  const others = Array.from({ length: 198 }, (_, place) => address(`${place}`));
  const { state, toggleFavorite, named } = await open({
    favorites: ['mychannel://gurbani', 'mychannel://sufi', ...others],
    recentChannels: ['mychannel://ads', '', 'mychannel://dramas'],
  });
  expect([...state.favorites]).toEqual(['mychannel://moviespa', ...others]);
  expect(get('favorites')).toEqual([...state.favorites]);
  expect(state.recent).toEqual(['mychannel://dramas']);
  expect(toggleFavorite(named('Zee'))).toBeUndefined();
  expect(toggleFavorite(named('Paris'))).toBe('Favorites is full (200 channels). Remove one to add another.');
  expect(toggleFavorite(named('Zee'))).toBeUndefined();
  expect(get('favorites')).toHaveLength(199);
  const full = vi.spyOn(storage, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError');
  });
  expect(toggleFavorite(named('Paris'))).toMatch(/no room/);
  expect(state.favorites.size).toBe(199);
  full.mockRestore();
});

it('hides a channel that would not start for half a day, unless it is a favorite', async () => {
  const { hideSlow, named, shown, toggleFavorite } = await open();
  toggleFavorite(named('Zee'));
  for (const name of ['Paris', 'News', 'Zee']) hideSlow(named(name));
  expect(shown()).toBe('News, Hits, MTA, Zee, Toronto Live, Geo News, Hidden');
  toggleFavorite(named('Paris'));
  expect(shown()).toBe('News, Hits, MTA, Paris, Zee, Toronto Live, Geo News, Hidden');
  for (const name of ['Paris', 'Zee']) toggleFavorite(named(name));
  expect(shown()).toBe('News, Hits, MTA, Toronto Live, Geo News, Zee, Hidden');
  const after = async (hours: number) => {
    vi.setSystemTime(NOON + hours * HOUR);
    return (await open()).shown().includes('Paris');
  };
  expect([await after(11), await after(13), await after(-1)]).toEqual([false, true, true]);
});

it('skips five channels in quick succession, and then none for a minute', async () => {
  const { maySkipSlow } = await open();
  const may = (...seconds: number[]) => seconds.map((second) => maySkipSlow(NOON + second * 1000)).join();
  expect(may(0, 50, 100, 101, 102)).toBe('true,true,true,true,true');
  expect(may(103, 162, 163)).toBe('false,false,true');
});

it('goes round the list that is watched', async () => {
  const { next, named, setQuery } = await open();
  const names = (...steps: [name: string, step: 1 | -1][]) =>
    steps.map(([name, step]) => next(named(name), step)?.name);
  expect(names(['Hidden', 1], ['News', -1], ['Paris', 1])).toEqual(['News', 'Hidden', 'Zee']);
  setQuery('e');
  expect(next(named('Paris'), 1)?.name).toBe('News');
  expect(next(undefined, -1)?.name).toBe('Zee');
  setQuery('nothing');
  expect(names(['Paris', 1])).toEqual(['Zee']);
});

it('steps through the channels as they stood when the viewer came', async () => {
  const { hideSlow, next, named, watched, toggleFavorite, setFilter, startRound, byNumber, state } =
    await open();
  const walk = (from: string, steps: number) => {
    const names: (string | undefined)[] = [];
    for (let channel = named(from); names.length < steps; names.push(channel.name)) {
      channel = next(channel, 1)!;
      watched(channel);
    }
    return names.join(', ');
  };
  for (const name of ['Hidden', 'Zee', 'Paris', 'Geo News']) watched(named(name));
  setFilter('🕘 Recent');
  expect(walk('Geo News', 4)).toBe('Paris, Zee, Hidden, Geo News');

  setFilter('All');
  toggleFavorite(named('Paris'));
  hideSlow(named('Zee'));
  expect(walk('Paris', 1)).toBe('Hidden');
  startRound();
  expect(walk('Paris', 1)).toBe('Toronto Live');

  // The strip's channels and numbers, whatever the chips say.
  setFilter('Favorites');
  startRound(() => state.channels);
  expect([walk('Geo News', 1), byNumber('105')?.name]).toEqual(['Paris', 'Hidden']);
  // By its number one gets past a group of the strip, and goes on there.
  startRound(() => [named('News'), named('Paris')]);
  expect([byNumber('102')?.name, walk('Geo News', 2)]).toEqual(['Geo News', 'Paris, Hidden']);

  // A number that shows leads to its channel.
  for (const name of ['Geo News', 'Hidden']) toggleFavorite(named(name));
  startRound();
  toggleFavorite(named('Geo News'));
  const { name, number } = next(named('Geo News'), 1)!;
  expect(byNumber(String(number))?.name).toBe(name);
});

/*
 * Checks how stations are filtered, trimmed, described and sorted into places, using invented
 * stations and a small table of regions. Entries are built in the directory's form, and slim turns
 * them into what match expects. Its result is then read for the place of a single station, or
 * given to near to see which stations it picks. The expected values lean on the limits in the two
 * modules, such as 8, 60 and 120 stations, so a change to those limits has to be followed here.
 */
import { expect, it } from 'vitest';
import type { AddressPlace } from '../../../frame/outside.ts';
import { type Matched, match, near, norm, placesOf, type Region } from './matching.ts';
import { clean, type Listed, type Station, slim, where } from './station.ts';

/**
 * The name serves as the id too. Whatever is in more comes last and overrides the defaults.
 */
const station = (name: string, more: Partial<Listed> = {}): Listed => ({
  stationuuid: name,
  name,
  url_resolved: `https://radio.example/${name}`,
  codec: 'MP3',
  ...more,
});

/**
 * Each has a use: Ayr is below the four letters a town needs to be found in a text, Montréal has
 * an accent, and New Brunswick has two words.
 */
const REGIONS: readonly Region[] = [
  [
    'Ontario',
    [
      ['Toronto', 43.7, -79.42],
      ['Ottawa', 45.41, -75.7],
      ['Ayr', 43.29, -80.45],
    ],
  ],
  ['Quebec', [['Montréal', 45.51, -73.59]]],
  ['New Brunswick', [['Moncton', 46.12, -64.8]]],
  ['Yukon', [['Whitehorse', 60.72, -135.05]]],
];

function matched(list: readonly Station[]): Matched {
  // The places are made anew for each call, because match pushes stations into them and a second
  // run would find those of the first.
  const steps = match(list, placesOf(REGIONS));
  // Runs the generator to its end without pauses; the Matched object is the value that comes with
  // done.
  for (;;) {
    const { done, value } = steps.next();
    if (done) return value;
  }
}

/** Where a station was put, as "region/town". */
function placeOf(one: Listed): string {
  const { provinces, other } = matched([slim(one)]);
  if (other.length) return 'other';
  // Only regions with stations are listed, so a single station leaves one region here at most.
  const [province] = provinces;
  return `${province?.name}/${province?.cities.find(({ stations }) => stations.length)?.name ?? ''}`;
}

// "New" fits because "new brunswick" begins with "new " and its space, while "ontario" doesn't
// begin with "ont ". In the case with two regions the state wins: only Quebec's towns are
// measured, and Montréal is 1.81 degrees north of the position, beyond the 0.37 allowed.
it.each<[what: string, station: Listed, place: string]>([
  ['a region, however it is written', station('A', { state: 'Province of ONTARIO' }), 'Ontario/'],
  ['a region with more words', station('A', { state: 'Quebec, Canada' }), 'Quebec/'],
  ["a region's first word", station('A', { state: 'New' }), 'New Brunswick/'],
  ['no part of a word', station('A', { state: 'Ont' }), 'other'],
  ['a town in place of the region', station('A', { state: 'Montreal' }), 'Quebec/Montréal'],
  ['a position near a town', station('A', { geo_lat: 45.5, geo_long: -75.7 }), 'Ontario/Ottawa'],
  ['a position near none', station('A', { geo_lat: 50, geo_long: -90 }), 'other'],
  [
    'a position in another region',
    station('A', { state: 'Quebec', geo_lat: 43.7, geo_long: -79.4 }),
    'Quebec/',
  ],
  [
    'a position that somebody left at zero',
    station('Moncton FM', { geo_lat: 0, geo_long: 0 }),
    'New Brunswick/Moncton',
  ],
  ["a town in the station's name", station('Radio Toronto 99', { state: 'Ontario' }), 'Ontario/Toronto'],
  ['a name that only begins like a town', station('Torontonian'), 'other'],
  ['a short town name, which may mean anything', station('Ayr FM'), 'other'],
  ['nothing at all', station('A'), 'other'],
])('finds the place by %s', (_, one, place) => {
  expect(placeOf(one)).toBe(place);
});

it('writes names without what people write in different ways', () => {
  const keys = [
    'State of Uttar Pradesh',
    'São Paulo',
    'Kırıkkale',
    'United States',
    'Lahore Division',
    '東京',
  ].map(norm);
  // The dotless ı has no plain letter to fall back on and becomes a space. "States" stays since
  // only the whole word "state" is removed, and a name without Latin letters or digits leaves an
  // empty key.
  expect(keys).toEqual(['uttar pradesh', 'sao paulo', 'k r kkale', 'united states', 'lahore', '']);
});

it('keeps the stations that can be played, one of each name', () => {
  const list = [
    station('Radio One', { hls: 1 }),
    station(' radio one '),
    station('RADIO ONE', { codec: 'AAC' }),
    station('Two', { codec: 'aac+' }),
    station('Three', { codec: '' }),
    station('Four', { codec: 'FLAC' }),
    station('Five', { url_resolved: '' }),
    { ...station('Six'), name: null } as unknown as Listed,
    station('Seven'.repeat(200_000)),
    station('Eight', { state: 'x'.repeat(9000) }),
  ];
  // The first entry is refused for its hls before its name is noted, so the second may still take
  // "radio one"; the third then comes too late. "Seven" has a million letters and "Eight" 9000 in
  // its state, both over 5000.
  expect(clean(list).map((one) => slim(one).name)).toEqual(['radio one', 'Two']);
  const [kept, nowhere] = [
    slim(station('A', { geo_lat: 0, geo_long: 5 })),
    slim(station('B', { geo_lat: null })),
  ];
  // A zero is kept as a number, while null gives way to the missing lat.
  expect([kept.lat, kept.lon, nowhere.lat]).toEqual([0, 5, undefined]);
  // A kept station has no geo_lat, so its lat and lon carry over when it goes through slim again.
  expect(slim(kept)).toEqual(kept);
});

it('tells the place in few words', () => {
  const about = { country: 'Pakistan', countrycode: 'PK', bitrate: 64 };
  expect(where(station('A', { ...about, state: 'Punjab' }))).toBe('Punjab · 64 kbps');
  // This state has 32 letters, over the limit, so the country stands in for it.
  expect(where(station('A', { ...about, state: 'somewhere between here and there' }))).toBe(
    'Pakistan · 64 kbps',
  );
  // The country has 26 letters and there is no state, which leaves the code; a bitrate of 0 is
  // left out.
  expect(where(station('A', { country: 'The Former Republic of All', countrycode: 'XX', bitrate: 0 }))).toBe(
    'XX',
  );
});

it('looks further afield for stations near the viewer only while there are few', () => {
  const here: AddressPlace = {
    latitude: 43.65,
    longitude: -79.36,
    city: 'Toronto',
    region: 'Ontario',
    country: 'Canada',
    countryCode: 'CA',
  };
  const many = (name: string, count: number, more: Partial<Listed>) =>
    Array.from({ length: count }, (_, place) => slim(station(`${name} ${place}`, more)));
  const around = many('Near', 3, { geo_lat: 43.9, geo_long: -79.0 });
  const inTown = many('Town', 4, { state: 'Toronto' });
  const inRegion = many('Region', 5, { state: 'Ontario' });
  const elsewhere = many('Far', 200, { state: 'Quebec' });
  const names = (list: readonly Station[], place = here) =>
    [...new Set(near(matched(list), place).map(({ name }) => name.split(' ')[0]))].join();
  // Three around and four in town make 7, one short of 8, so the region is added. That makes 12,
  // and Quebec stays out. The order is that of the list, not the order of finding.
  expect(names([...elsewhere, ...inRegion, ...inTown, ...around])).toBe('Region,Town,Near');
  // Eight in town are enough, so the region is not asked.
  expect(names([...inRegion, ...many('Town', 8, { state: 'Toronto' })])).toBe('Town');
  // No station was put in Ontario, so the first 60 of the country, all from Quebec, join the three
  // nearby.
  expect(names([...elsewhere, ...around])).toBe('Far,Near');
  // NaN counts as false, so no distance is measured, and the empty names match nothing; only the
  // country's first 60 are left.
  const unknown = { ...here, latitude: Number.NaN, longitude: Number.NaN, city: '', region: '' };
  expect(near(matched(elsewhere), unknown)).toHaveLength(60);
  expect(near(matched(many('Town', 130, { state: 'Toronto' })), here)).toHaveLength(120);
});

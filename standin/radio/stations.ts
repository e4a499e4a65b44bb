// The world's radio as the stand-in makes it up: thousands of stations in the form of a community directory, which
// many people fill in, each in another way.
import { hash } from '../../src/chance.ts';
import table from '../../src/ui/radio/page/stations/places.json' with { type: 'json' };
import { type Chance, chanceOf } from '../tv/chance.ts';
import { PICTURES } from '../tv/channels.ts';
import { COUNTRIES, type Country } from '../tv/countries.ts';
import { wordsOf } from '../tv/words.ts';

/** A station as the directory sends it; the fields that anybody reads. */
export interface Listed {
  stationuuid: string;
  name: string;
  url_resolved: string;
  favicon: string;
  tags: string;
  country: string;
  countrycode: string;
  state: string;
  language: string;
  codec: string;
  bitrate: number;
  hls: 0 | 1;
  geo_lat: number | null;
  geo_long: number | null;
  clickcount: number;
}

/** What a station plays, with what it adds to its name and the words it is found by. */
const KINDS = [
  ['pop', '', 'pop,hits'],
  ['news', 'News', 'news,talk'],
  ['dhol', 'Folk', 'folk,traditional'],
  ['pop', 'Film Songs', 'bollywood,film music'],
  ['ghazal', 'Ghazal', 'ghazal,urdu poetry'],
  ['chill', 'Lounge', 'chillout,lounge'],
  ['rock', 'Rock', 'rock,classic rock'],
  ['strings', 'Classical', 'classical,orchestra'],
  ['jazz', 'Jazz', 'jazz,swing'],
  ['news', 'Talk', 'talk,culture'],
  ['crowd', 'Sports', 'sports,cricket'],
  ['ghazal', 'Naat', 'quran,naat'],
] as const;

type Row = readonly [name: string, state: string, bitrate: number, logo: string, sound: string, tags: string];

/** The stations that a listener meets first. */
const FEATURED: Readonly<Record<string, readonly Row[]>> = {
  CA: [
    ['Chiragh FM 101.3', 'Ontario', 128, 'chiragh', 'ghazal', 'ghazal,urdu'],
    ['Lakeshore Jazz 88.1', 'Ontario', 256, '', 'jazz', 'jazz'],
    ['آواز ٹورنٹو', 'Ontario', 64, '', 'pop', 'bollywood,urdu'],
    ['Northlight News Radio', 'Ontario', 96, 'north', 'news', 'news'],
    ['Patang Kids Radio', 'Ontario', 128, 'patang', 'chill', 'kids'],
    ['Brampton Desi Beats', 'Ontario', 192, '', 'dhol', 'folk,bhangra'],
    ['Harbour Lights Folk', 'Ontario', 48, 'harbour', 'strings', 'folk'],
  ],
  GB: [
    ['Subh Radio London', 'England', 128, 'subh', 'pop', 'bollywood,urdu'],
    ['Thames Jazz 102.2', 'England', 256, '', 'jazz', 'jazz'],
    ['آواز لندن', 'England', 64, '', 'ghazal', 'ghazal,urdu'],
    ['Puddle Jump Kids', 'England', 128, 'puddle', 'dhol', 'kids'],
    ['Fieldside Sports', 'England', 96, 'field', 'crowd', 'sports,cricket'],
    ['Southall Desi Beats', 'England', 192, '', 'dhol', 'folk,bhangra'],
    ['Safarnama Lounge', 'England', 128, 'safar', 'chill', 'chillout,lounge'],
  ],
  PK: [
    ['Dareecha FM 94 Lahore', 'Punjab', 128, 'dareecha', 'pop', 'bollywood,pop'],
    ['Mehfil Ghazal Radio', 'Sindh', 128, 'mehfil', 'ghazal', 'ghazal'],
    ['محفل ریڈیو لاہور', 'Punjab', 128, 'mehfil', 'ghazal', 'ghazal'],
    ['ریڈیو مہران حیدرآباد', 'Sindh', 64, '', 'dhol', 'folk,sindhi'],
    ['Khabar Chowk 98.6', 'Punjab', 96, 'khabar', 'news', 'news'],
    ['Vaadi Radio', '', 64, 'vaadi', 'chill', 'chillout'],
    ['Rasoi on Air', 'Punjab', 96, 'rasoi', 'news', 'talk'],
  ],
  IN: [
    ['Old Reel Film Songs', 'Maharashtra', 128, 'reel', 'pop', 'bollywood,classic'],
    ['रेडियो झरोखा', 'Rajasthan', 64, 'jharokha', 'dhol', 'folk'],
    ['Studio Nau Lounge', 'Delhi', 128, 'studio9', 'chill', 'chillout,lounge'],
  ],
};

/** Where the first ones of a country are, for those who look around them. */
const TOWNS: Readonly<Record<string, readonly [north: number, east: number]>> = {
  CA: [43.65, -79.38],
  GB: [51.51, -0.13],
};

/** What a listener finds out only by trying. Nobody checks each of thousands of stations every day. */
const DEAD: readonly Row[] = [['Radio Khamosh', 'Punjab', 64, '', 'gone', 'pop']];

const SERVERS = 200;
/** A browser talks to each server over a few lines only, so there are many. */
function streamOf(name: string, way: string, sound: string): string {
  const number = hash(name);
  // Most small stations have never had a certificate.
  const scheme = number % 3 ? 'http' : 'https';
  return `${scheme}://stations-${number % SERVERS}.standin.test/${way}/${sound}/${encodeURIComponent(name)}`;
}

const codeOf = ({ code }: Country) => (code === 'uk' ? 'GB' : code.toUpperCase());
/** A country has about twice as many radio stations as television channels. */
export const countOf = ({ channels }: Country) => Math.round(channels * 2.17);

type Region = readonly [
  name: string,
  towns: readonly (readonly [name: string, north: number, east: number])[],
];
const PLACES = table.places as unknown as Readonly<Record<string, readonly Region[]>>;

/** The first ones are the likeliest: stations are where people are. */
const early = <Item>(chance: Chance, items: readonly Item[]): Item | undefined =>
  items[Math.min(chance.below(items.length), chance.below(items.length), chance.below(items.length))];

/** What somebody writes into the free field for the region. */
function stateOf(chance: Chance, region: string, town: string): string {
  const way = chance.below(20);
  if (way < 11) return region;
  if (way < 14) return town;
  if (way < 15) return `${region} Province`;
  if (way < 16) return `${town}, ${region}`;
  return '';
}

function made(country: Country, place: number): Listed {
  const code = codeOf(country);
  const chance = chanceOf(`radio ${code} ${place}`);
  const language = chance.percent(70) ? country.languages[0]! : chance.pick(country.languages);
  const brand = chance.pick(wordsOf(language).brands);
  const [sound, genre, tags] = KINDS[Math.min(chance.below(KINDS.length), chance.below(KINDS.length))]!;
  const region = early(chance, PLACES[code] ?? []);
  const town = region && early(chance, region[1]);
  const number = (87.5 + chance.below(205) / 10).toFixed(1);
  const name = [
    () => `${brand} ${genre || 'FM'} ${number}`,
    () => `Radio ${brand} ${genre}`.trim(),
    () => `${town?.[0] ?? brand} FM ${number}`,
    () => `${brand} ${genre} ${town?.[0] ?? ''}`.replace(/ +/g, ' ').trim(),
  ][chance.below(4)]!();
  const isHere = town && chance.percent(35);
  return {
    ...station(country, name, place),
    state: region && town ? stateOf(chance, region[0], town[0]) : '',
    favicon: chance.percent(35)
      ? `${PICTURES}/logos/${encodeURIComponent(name)}.${chance.percent(90) ? 'png' : 'gif'}`
      : '',
    url_resolved: streamOf(name, chance.percent(96) ? 'live' : 'gone', sound),
    tags,
    language: language.toLowerCase(),
    codec: chance.pick(['AAC', 'AAC', 'AAC', 'aac+', 'MP3', 'MP3', 'MP3', 'FLAC']),
    bitrate: chance.pick([0, 32, 48, 64, 64, 96, 128, 128, 128, 192, 256, 320]),
    hls: chance.percent(6) ? 1 : 0,
    geo_lat: isHere ? town[1] + chance.below(100) / 1000 : null,
    geo_long: isHere ? town[2] + chance.below(100) / 1000 : null,
  };
}

function station(country: Country, name: string, place: number): Listed {
  return {
    stationuuid: `${codeOf(country)}-${hash(name).toString(16)}-${place}`,
    name,
    url_resolved: '',
    favicon: '',
    tags: '',
    country: country.title,
    countrycode: codeOf(country),
    state: '',
    language: country.languages[0]!.toLowerCase(),
    codec: 'AAC',
    bitrate: 0,
    hls: 0,
    geo_lat: null,
    geo_long: null,
    clickcount: Math.round((40 * country.channels) / (place + 8)),
  };
}

const kept = new Map<string, readonly Listed[]>();

/** A country's stations, the most clicked first. */
export function stationsOf(country: Country): readonly Listed[] {
  const code = codeOf(country);
  const before = kept.get(code);
  if (before) return before;
  const rows = [...(FEATURED[code] ?? []), ...(code === 'PK' ? DEAD : [])];
  const first = rows.map(([name, state, bitrate, logo, sound, tags], place) => ({
    ...station(country, name, place),
    url_resolved: streamOf(name, sound === 'gone' ? 'gone' : 'live', sound === 'gone' ? 'pop' : sound),
    favicon: logo && `${PICTURES}/logos/${logo}.svg`,
    clickcount: 90_000 - 1000 * place - country.channels,
    state,
    bitrate,
    tags,
    geo_lat: TOWNS[code]?.[0] ?? null,
    geo_long: TOWNS[code]?.[1] ?? null,
  }));
  const rest = Array.from({ length: countOf(country) - first.length }, (_, index) =>
    made(country, first.length + index),
  );
  const all = [...first, ...rest];
  kept.set(code, all);
  return all;
}

export const countries = () =>
  COUNTRIES.map((country) => ({
    name: country.title,
    iso_3166_1: codeOf(country),
    stationcount: countOf(country),
  })).sort((a, b) => b.stationcount - a.stationcount);

/** Those that the search's words allow, the most clicked first. */
export function search(asked: URLSearchParams): readonly Listed[] {
  const [code, tag, language] = ['countrycode', 'tag', 'language'].map((name) =>
    asked.get(name)?.toLowerCase(),
  );
  const where = COUNTRIES.filter((country) => !code || codeOf(country).toLowerCase() === code);
  return where
    .flatMap(stationsOf)
    .filter((found) => (!tag || found.tags.includes(tag)) && (!language || found.language.includes(language)))
    .sort((a, b) => b.clickcount - a.clickcount)
    .slice(0, Number(asked.get('limit') ?? 100_000));
}

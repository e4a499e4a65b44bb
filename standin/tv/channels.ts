// The world's television as the stand-in makes it up: thousands of channels, always the same ones.
import { hash } from '../../src/chance.ts';
import type { Chance } from './chance.ts';
import { chanceOf } from './chance.ts';
import { COUNTRIES, type Country } from './countries.ts';
import { FEATURED } from './featured.ts';
import { GENRES, type Genre, TOWNS, wordsOf } from './words.ts';

export interface Station {
  name: string;
  url: string;
  logo?: string;
  country: Country;
  language: string;
  genre: Genre;
  height?: number;
  userAgent?: string;
  referrer?: string;
}

/** What a channel shows, by what it is about. */
const SCENES: Readonly<Record<Genre, readonly string[]>> = {
  General: ['valley', 'lane', 'lake', 'studio'],
  News: ['studio'],
  Entertainment: ['stage', 'lane', 'kitchen'],
  Music: ['stage'],
  Sports: ['cricket'],
  Movies: ['lane', 'lake'],
  Series: ['lane'],
  Kids: ['meadow'],
  Documentary: ['lake', 'valley'],
  Religious: ['valley', 'lake'],
  Culture: ['lane', 'valley'],
  Education: ['meadow', 'valley'],
  Cooking: ['kitchen'],
  Travel: ['valley', 'lake'],
  Business: ['studio'],
};

/** General stations are the most frequent, then news, and so on down the list. */
function genreFor(chance: Chance): Genre {
  return GENRES[Math.min(chance.below(GENRES.length), chance.below(GENRES.length))]!;
}

const slug = (name: string) =>
  name
    .normalize('NFKD')
    .replace(/[^\w ]/g, '')
    .trim()
    .replace(/ +/g, '-')
    .toLowerCase();

export const PICTURES = 'https://pictures.standin.test';

/** One of many, as in real life: a browser talks to each server over a few lines only. */
const serverOf = (name: string) => `https://streams-${hash(name) % 500}.standin.test`;

/** The address of a stream; see `streams.ts`. */
export const streamOf = (
  scene: string,
  name: string,
  file = 'index.m3u8',
  way = 'live',
  server = serverOf(name),
) => `${server}/${way}/${scene}/${slug(name) || 'channel'}/${file}`;

const logoOf = (name: string) => `${PICTURES}/logos/${encodeURIComponent(name)}.svg`;

function nameFor(country: Country, language: string, genre: Genre, chance: Chance): string {
  if (country.code === 'us' && language === 'English' && chance.percent(60)) {
    const letters = Array.from({ length: 3 }, () => chance.pick([...'ABDFGHJKLMNPQRTVXZ'])).join('');
    const town = `${chance.pick(TOWNS.first)} ${chance.pick(TOWNS.last)}`;
    return `${chance.pick(['K', 'W'])}${letters} ${chance.below(50) + 2} ${town}`;
  }
  const { brands, genres } = wordsOf(language);
  const name = `${chance.pick(brands)} ${genres[GENRES.indexOf(genre)]}`;
  return chance.percent(25) ? `${name} ${chance.pick(['HD', '2', '3', '+1', 'Extra', 'Gold'])}` : name;
}

function createStation(country: Country, taken: Set<string>, chance: Chance): Station {
  const language = chance.percent(75) ? country.languages[0]! : chance.pick(country.languages);
  const genre = genreFor(chance);
  let name = nameFor(country, language, genre, chance);
  for (let more = 2; taken.has(name); more += 1) {
    name = more < 6 ? nameFor(country, language, genre, chance) : `${name.replace(/ \d+$/, '')} ${more}`;
  }
  taken.add(name);
  const scene = chance.pick(SCENES[genre]);
  // Most countries' channels come from a server of their own, some still without a secured line.
  const server = `${chance.percent(12) ? 'http' : 'https'}://streams-${country.code}.standin.test`;
  const file = chance.pick(['index.m3u8', 'index.m3u8', 'index.m3u8', 'index.m3u8', 'stream.ts', 'play']);
  return {
    name,
    url: streamOf(scene, name, file, 'live', server),
    logo: chance.percent(88) ? logoOf(name) : undefined,
    country,
    language,
    genre,
    height: chance.percent(85) ? chance.pick([1080, 1080, 720, 720, 720, 576, 480, 2160]) : undefined,
  };
}

function create(): Station[] {
  const taken = new Set(FEATURED.map(({ name }) => name));
  return COUNTRIES.flatMap((country) => {
    const chance = chanceOf(country.code);
    const featured = FEATURED.filter(({ code }) => code === country.code).map(
      ({ name, logo, language, genre, scene }) => ({
        name,
        url: streamOf(scene, logo ?? name),
        logo: logo ? `${PICTURES}/logos/${logo}.svg` : logoOf(name),
        country,
        language,
        genre,
        height: 1080,
      }),
    );
    const others = Array.from({ length: country.channels }, () => createStation(country, taken, chance));
    return [...featured, ...others];
  });
}

/** What the playlists and the guide file know a channel by, beside its name. */
export const guideIdOf = ({ url, country }: Station) => `${url.split('/')[5]}.${country.code}`;

let stations: readonly Station[] | undefined;

export function allStations(): readonly Station[] {
  stations ??= create();
  return stations;
}

// The channel playlists, written as such lists are in real life: mostly sound, with everything in them that
// people and programs leave behind.
import { KEYED } from '../streams.ts';
import { chanceOf } from './chance.ts';
import { allStations, guideIdOf, type Station, streamOf } from './channels.ts';

const quoted = (attributes: Readonly<Record<string, string | number | undefined>>) =>
  Object.entries(attributes)
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => ` ${name}="${value}"`)
    .join('');

function entry(station: Station, changed: { name?: string; genre?: string; language?: string } = {}): string {
  const { name, url, logo, country, language, genre, height } = station;
  const attributes = {
    'tvg-id': guideIdOf(station),
    'tvg-logo': logo,
    'tvg-country': country.code.toUpperCase(),
    'tvg-language': changed.language ?? language,
    'tvg-genre': changed.genre ?? genre,
    'group-title': country.title,
    quality: height,
  };
  return `#EXTINF:-1${quoted(attributes)},${changed.name ?? name}\n${url}`;
}

/** What goes wrong in one entry out of several. */
const MESS: readonly ((station: Station) => string)[] = [
  (station) => entry(station, { name: `${station.name} (720p) [Not 24/7]` }),
  (station) => entry(station, { name: `${station.name} [Geo-blocked]`, genre: 'Geo-blocked' }),
  (station) => entry(station, { genre: 'Undefined', language: 'Undefined' }),
  (station) => entry(station, { genre: `${station.genre};Public`, language: `${station.language};English` }),
  (station) => entry(station, { language: '' }),
  (station) => entry(station, { name: `  ${station.name}, the "best" of ${station.country.title}  ` }),
  (station) => entry(station, { name: `${station.name} &amp; Friends` }),
  (station) => entry(station, { name: `<b>${station.name}</b> 📺` }),
  (station) => entry(station).replace('\n', '\r\n\r\n'),
  // The same channel twice.
  (station) => `${entry(station)}\n${entry(station, { name: `${station.name} (backup)` })}`,
  (station) => `#EXTINF:-1 tvg-country='${station.country.code}',${station.name}\n${station.url}`,
  (station) => `#EXTINF:-1,${station.name}\n#EXTGRP:${station.country.title}\n${station.url}`,
  (station) => `# ${station.name}\n${station.url}`,
  (station) => entry({ ...station, logo: 'https://pictures.standin.test/gone.png', height: undefined }),
];

const sceneOf = (station: Station) => new URL(station.url).pathname.split('/')[2] ?? '';

/** Servers that want to be asked in a certain way, and such as have gone since the list was made. */
const SERVERS: readonly ((station: Station) => string)[] = [
  (station) => {
    const url = streamOf(sceneOf(station), station.name, 'index.m3u8', 'keyed');
    const options = `#EXTVLCOPT:http-user-agent=${KEYED.userAgent}\n#EXTVLCOPT:http-referrer=${KEYED.referrer}`;
    return entry({ ...station, url }).replace('\n', `\n${options}\n`);
  },
  (station) => {
    const url = streamOf(sceneOf(station), station.name, 'index.m3u8', 'keyed');
    const keys = quoted({ 'http-user-agent': KEYED.userAgent, 'http-referrer': KEYED.referrer });
    return entry({ ...station, url }).replace('#EXTINF:-1', `#EXTINF:-1${keys}`);
  },
  (station) => entry({ ...station, url: streamOf(sceneOf(station), station.name, 'index.m3u8', 'refused') }),
  (station) => entry({ ...station, url: streamOf(sceneOf(station), station.name, 'index.m3u8', 'silent') }),
];

/** The first channels of a list are always in order: they are what a viewer sees first. */
const SOUND = 16;

function messy(stations: readonly Station[]): string {
  const chance = chanceOf('playlist');
  const entries = stations.map((station, index) => {
    if (index < SOUND || chance.percent(93)) return entry(station);
    return chance.pick(chance.percent(75) ? MESS : SERVERS)(station);
  });
  return `\uFEFF#EXTM3U url-tvg=""\n#PLAYLIST: All channels\n\n${entries.join('\n')}\n`;
}

/** The shorter list: five countries, a part of each. */
const SHORT: Readonly<Record<string, number>> = { pk: 190, in: 420, ca: 180, uk: 220, us: 280 };

function mix(): Station[] {
  const all = allStations();
  return Object.entries(SHORT).flatMap(([code, count]) =>
    all.filter(({ country }) => country.code === code).slice(0, count),
  );
}

/** Pakistani channels that broadcast live on YouTube: they take the place of their streams. */
const LIVE = ['Sitara News', 'Manzil News', 'Roshni TV', 'Lehar 24', 'Kinara Sports'];

function pakistaniLive(): string {
  const entries = LIVE.map((name) => {
    const id = `live${name.replace(/\W/g, '')}____`.slice(0, 11);
    const attributes = quoted({ 'tvg-country': 'PK', 'tvg-language': 'Urdu', 'tvg-genre': 'News' });
    return `#EXTINF:-1${attributes},${name}\nhttps://www.youtube.com/watch?v=${id}`;
  });
  return `#EXTM3U\n${entries.join('\n')}\n`;
}

/** By path on the maker's TV host. */
export const PLAYLISTS: Readonly<Record<string, () => string>> = {
  '/AllChannels.m3u': () => messy(allStations()),
  '/Orbvue.m3u': () => messy(mix()),
  '/PakistanLive.m3u': pakistaniLive,
};

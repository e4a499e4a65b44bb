// The maker's own channels: which are on, their settings, and the locked pages that play them.
import { parseJson } from '../../body.ts';
import { CONFIG } from '../../config.ts';
import { doc, fields, type RawDocument } from '../cloud/client.ts';
import { FIREBASE } from '../cloud/project.ts';
import { get, PREFIX, write } from '../frame/store.ts';
import { listeners, youtubeId } from '../frame/util.ts';
import { expand, fetchDocument, readSettings } from '../schedule/document.ts';
import { blockAt } from '../schedule/lists.ts';
import type { ChannelSettings } from '../schedule/schedule.ts';
import { type OwnStation, STATIONS as TABLE } from '../schedule/stations.ts';
import type { Channel } from './playlist.ts';

export const SCHEME = 'mychannel://';
/** Hits, the one own channel that is addressed by its page. */
export const BOLLYWOOD_URL = `${CONFIG.tvHost}/channel/bollywood.html`;
export const URL = `${SCHEME}main`;
export const ADS_URL = `${SCHEME}ads`;
export const GURBANI_URL = `${SCHEME}gurbani`;

/** The own channels' languages, in the order of the list. */
export const LANGUAGES: readonly string[] = ['Urdu', 'Punjabi', 'Hindi', 'English'];

/** Own channels are numbered from 1, the others from here. */
export const MTA_FIRST = 81;
export const OTHERS_FIRST = 101;

/** Raised with a changed page, so that it is fetched afresh. */
export const PAGE_VERSION = 'pc2';
/** Raised when the logos are redrawn at the same addresses. */
export const LOGO_VERSION = 11;
/** Tells the maker's pages to show these channels' names and logos. */
export const BRAND = '&brand=brimo';
export const WRESTLING_NAME = /^\s*(wwe|aew|tna)\b/i;
const HITS_NUMBER = 23;

/** What takes over a gone channel's place among the favourites and as the last channel watched. */
export const MOVED: ReadonlyMap<string, string> = new Map(
  Object.entries({ latest: 'hindi', ads: 'dramas', gurbani: 'moviespa', sufi: 'moviespa' }).map(
    ([gone, now]) => [SCHEME + gone, SCHEME + now],
  ),
);

/** The rows of zeros that people typed for an own channel before it had a number. */
const OLD_DIALS: ReadonlyMap<string, string> = new Map([
  ['0', URL],
  ['00', `${SCHEME}filmein`],
  ['000', `${SCHEME}sur`],
  ['0000', BOLLYWOOD_URL],
  ['00000', `${SCHEME}kids`],
  ['000000', `${SCHEME}sports`],
  ['0000000', `${SCHEME}travel`],
  ['00000000', `${SCHEME}comedy`],
]);

const CLOSED = new Set(['pone', 'ads', 'latest', 'gurbani', 'sufi']);

/** The stations whose settings are loaded. */
export const STATIONS: readonly OwnStation[] = TABLE.filter(
  ({ id, dial }) => !CLOSED.has(id) && /^\d+$/.test(dial) && Number(dial) > 0,
);
const byAddress = new Map(STATIONS.map((station) => [SCHEME + station.id, station]));

/** A station's language, from its number on the maker's website. */
export function langOf(dial: string | number): string {
  const number = Number(dial);
  if (number > 60) return 'Punjabi';
  if (number > 40) return 'English';
  return number > 20 ? 'Hindi' : 'Urdu';
}

/** A language's place in the list; other languages come last. */
export function listRank(language: string | undefined): number {
  const place = LANGUAGES.indexOf(language ?? '');
  return place < 0 ? LANGUAGES.length : place;
}

export const groupOf = (language: string) => `ParluneDudav ${language}`;

/** A name without the brand in front of it. */
export const brand = (name: string) => name.replace(/^(?:Quenlo|Brimo|ParluneDudav)(?: TV)? (?=\S)/, '');

export const nameOf = ({ id, name }: Pick<OwnStation, 'id' | 'name'>) =>
  id === 'main' ? 'TV1' : brand(name);

/** The present address of a logo; saved settings still hold older ones. */
export function freshLogo(address: string | undefined): string | undefined {
  if (!address?.includes('/channel/logos/') || address.includes('?')) return address;
  const renamed = address
    .replace('/channel/logos/quenlo-', '/channel/logos/brimo-')
    .replace('/channel/logos/latest-movies.png', '/channel/logos/brimo-latest.png')
    .replace('/channel/logos/brimo-', '/channel/logos/plc-');
  return `${renamed}?v=${LOGO_VERSION}`;
}

const HITS: Channel = {
  name: 'Hits',
  url: BOLLYWOOD_URL,
  logo: freshLogo(`${CONFIG.tvHost}/channel/logos/brimo-hits.png`),
  number: HITS_NUMBER,
  language: 'Hindi',
  group: groupOf('Hindi'),
  alternates: [],
};

/** The settings of the stations that are on, by station id. */
let settings = new Map<string, ChannelSettings>();
const KEPT = 'mychannels';

const changed = listeners();
/** Hears of changed settings. */
export const onChange = changed.add;

const isUsable = (one: ChannelSettings | null): one is ChannelSettings =>
  one !== null && one.active !== false && Boolean(one.videos?.length);

const textOf = (map: ReadonlyMap<string, ChannelSettings>) => JSON.stringify(Object.fromEntries(map));

/** Takes the settings of the last run, so that the channels are there before the network answers. */
export function init(): void {
  const kept = Object.entries(get<Record<string, unknown>>(KEPT, {}));
  settings = new Map(
    kept.flatMap(([id, document]) => {
      const one = readSettings(document);
      return isUsable(one) ? [[id, one]] : [];
    }),
  );
}

/** What the owner saved for a station, or null. */
async function readSaved(id: string): Promise<ChannelSettings | null> {
  const document = await fetchDocument(`${doc(`channel/${id}`)}?key=${FIREBASE.apiKey}`);
  const { data } = fields(document as RawDocument | null);
  try {
    return readSettings(parseJson(String(data)));
  } catch {
    // Empty, or damaged.
    return null;
  }
}

async function load(station: OwnStation): Promise<ChannelSettings> {
  const saved = await readSaved(station.id);
  const found = saved ?? readSettings(await fetchDocument(station.ready));
  if (!found) throw new Error(`The schedule of ${station.id} is none`);
  const logo = !saved && station.backup ? station.logo : found.logo;
  return { ...(await expand(found)), id: station.id, name: nameOf(station), logo: freshLogo(logo) };
}

/** Loads every station's settings again. Never fails: a station that can't be read keeps what it had. */
export async function refresh(): Promise<void> {
  if (!settings.size) init();
  const loads = await Promise.allSettled(STATIONS.map(load));
  const fresh = new Map(settings);
  for (const [index, { id }] of STATIONS.entries()) {
    const load = loads[index];
    if (load?.status !== 'fulfilled') continue;
    if (isUsable(load.value)) fresh.set(id, load.value);
    else fresh.delete(id);
  }
  const text = textOf(fresh);
  const isNew = text !== textOf(settings);
  settings = fresh;
  write(PREFIX + KEPT, text);
  if (isNew) changed.tell();
}

export function channelOf(station: OwnStation, own?: ChannelSettings | null): Channel {
  const language = langOf(station.dial);
  return {
    name: nameOf(station),
    url: SCHEME + station.id,
    logo: freshLogo(own?.logo || station.logo),
    number: Number(station.dial),
    language,
    group: groupOf(language),
    alternates: [],
  };
}

/** The own channels that are on, numbered from 1 without gaps. */
export function channels(): Channel[] {
  const rows = STATIONS.flatMap((station) => {
    const own = settings.get(station.id);
    return own && station.id !== 'main' ? channelOf(station, own) : [];
  });
  return [...rows, HITS]
    .sort((a, b) => listRank(a.language) - listRank(b.language) || a.number - b.number)
    .map((channel, index) => ({ ...channel, number: index + 1 }));
}

type Addressed = Pick<Channel, 'url'>;

export function isMine(channel: Addressed | null | undefined): boolean {
  return channel?.url.startsWith(SCHEME) || channel?.url === BOLLYWOOD_URL;
}

/** The station of an own channel; Hits has none. */
export const stationOf = (channel: Addressed): OwnStation | undefined => byAddress.get(channel.url);

/** An own channel's schedule, once it is known. */
export function configOf(channel: Addressed): ChannelSettings | undefined {
  const station = stationOf(channel);
  return station && settings.get(station.id);
}

/** The own channel that an old row of zeros reaches. */
export function byDial(digits: string): Channel | undefined {
  const url = OLD_DIALS.get(digits);
  return url === undefined ? undefined : channels().find((channel) => channel.url === url);
}

const stationPage = (id: string) => `${CONFIG.tvHost}/channel/ytc.html?c=${id}&app=1${BRAND}`;

/** The locked page of an own station that runs on YouTube. */
export function webPage(channel: Addressed): string | undefined {
  const station = stationOf(channel);
  return station?.yt ? stationPage(station.id) : undefined;
}

function barePage(channel: Channel): string | undefined {
  const numbered = `&v=${PAGE_VERSION}${channel.number > 0 ? `&num=${channel.number}` : ''}`;
  const own = webPage(channel);
  if (own) return own + numbered;
  if (channel.url === BOLLYWOOD_URL) return `${BOLLYWOOD_URL}?app=1${BRAND}${numbered}`;
  const video = youtubeId(channel.url);
  if (!video) return undefined;
  if (WRESTLING_NAME.test(channel.name)) return stationPage('wrestling') + numbered;
  const name = encodeURIComponent(channel.name);
  return `${CONFIG.tvHost}/channel/yt.html?app=1&v=${video}&name=${name}&ver=${PAGE_VERSION}`;
}

/** The locked page that plays a channel, or none when the player plays it itself. */
export function pageFor(channel: Channel | null | undefined): string | undefined {
  const page = channel && barePage(channel);
  if (!page) return undefined;
  // While it loads, the page shows this card.
  const logo = channel.logo?.startsWith('https://') ? `&logo=${encodeURIComponent(channel.logo)}` : '';
  return `${page}&card=1&cardname=${encodeURIComponent(channel.name)}${logo}`;
}

/** The page that plays the run of YouTube videos on now in an own channel's schedule. */
export function blockPage(channel: Addressed, now: number = Date.now()): string | undefined {
  const own = configOf(channel);
  const run = own && !stationOf(channel)?.yt && blockAt(own, now);
  if (!run) return undefined;
  const query = new URLSearchParams({
    app: '1',
    at: String(run.start),
    until: String(run.end),
    ids: run.videos.map(({ url }) => youtubeId(url)).join(','),
    secs: run.videos.map(({ secs = 0 }) => secs).join(','),
    name: own.name || 'TV1',
    brand: 'brimo',
    corner: 'off',
    ...(own.logo ? { logo: own.logo } : {}),
    ver: PAGE_VERSION,
  });
  return `${CONFIG.tvHost}/channel/block.html?${query}`;
}

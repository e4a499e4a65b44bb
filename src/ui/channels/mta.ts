// The eight channels of Muslim Television Ahmadiyya, which the program brings with it.
import { CONFIG } from '../../config.ts';
import type { Channel } from './playlist.ts';

const ROWS: readonly [name: string, stream: string, language: string, logo: string][] = [
  ['MTA1 World', 'mta1_world_main', 'Urdu', 'bYiRfAg.png'],
  ['MTA2 Europe', 'mta2_europe', 'Urdu', 'aVts0sz.png'],
  ['MTA3 Al-Arabia', 'mta3_alarabia', 'Arabic', 'm3PEldJ.png'],
  ['MTA4 Africa', 'mta4_africa', 'English', 'lmVeQQX.png'],
  ['MTA5 Africa', 'mta5_africa', 'English', '9Cobb2i.png'],
  ['MTA6 Asia', 'mta6_asia', 'Urdu', 'nhCNPJI.png'],
  ['MTA7 Asia', 'mta7_asia', 'Urdu', '3Nl8Tpu.png'],
  ['MTA8 America', 'mta8_america', 'English', 'CF6X9wB.png'],
];

export const CHANNELS: readonly Channel[] = ROWS.map(([name, stream, language, logo]) => ({
  name,
  url: `${CONFIG.mtaHost}/out/v1/prod-mtai-live-shared/prod_${stream}/prod_${stream}-origin-v1/index-hls.m3u8`,
  logo: `${CONFIG.imageHost}/${logo}`,
  group: 'MTA',
  language,
  category: 'Religious',
  country: 'uk',
  alternates: [],
  number: 0,
}));

/** Moves the channels' addresses without a new version: an object with addresses under the channels' names. */
export const LINKS_URL = `${CONFIG.tvHost}/mta/live.json`;

/** The channels as they play now. */
export let live: readonly Channel[] = CHANNELS;
let addresses: ReadonlySet<string> = new Set(CHANNELS.map(({ url }) => url));

function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

/** Takes the newer links of a file, as text or parsed. What is no such file changes nothing. */
export function useLinks(file: unknown): void {
  const links = typeof file === 'string' ? parse(file) : file;
  if (typeof links !== 'object' || links === null) return;
  const found = new Map<string, unknown>(Object.entries(links));
  live = CHANNELS.map((channel) => {
    const url = found.get(channel.name);
    return typeof url === 'string' && url.startsWith('https://') ? { ...channel, url } : channel;
  });
  addresses = new Set([...CHANNELS, ...live].map(({ url }) => url));
}

export function isMta(channel: Pick<Channel, 'url'> | null | undefined): boolean {
  return channel ? addresses.has(channel.url) : false;
}

const OLD_STARTS = CONFIG.mtaOldHosts.flatMap((host) => [`http://${host}/`, `https://${host}/`]);

/** An address that the channels left: there they are refused, or all show the first one. */
export const isOldLink = (url: string) => OLD_STARTS.some((start) => url.startsWith(start));

// The community directory that all stations come from: its mirrors, asked one after the other, and its lists.
import { CONFIG } from '../../../../config.ts';
import { addressPlace } from '../../../frame/outside.ts';
import { kit } from '../kit.ts';
import { clean, type Listed, type Station, slim } from './station.ts';

const { domain, hosts } = CONFIG.radioDirectory;
const API = `.api.${domain}`;
const addressOf = (name: string) => `https://${name}${API}`;
const MAIN = addressOf(hosts[0]!);

/** In the order in which they are asked. */
let SERVERS: readonly string[] = hosts.map(addressOf);

/** The answer of the first mirror that has one. */
export async function api(path: string): Promise<unknown> {
  const servers = SERVERS;
  for (const [place, server] of servers.entries()) {
    try {
      const answer = await kit.feed(server + path);
      // Those that failed where this one didn't are asked last from now on: a silent one costs seconds each time.
      const failed = servers.slice(0, place);
      if (place) SERVERS = [...SERVERS.filter((one) => !failed.includes(one)), ...failed];
      return answer;
    } catch {
      // The next one may know.
    }
  }
  throw new Error('offline');
}

/** Asks once which mirrors there are today. */
export async function renewServers(): Promise<void> {
  const listed = await kit.feed(`${MAIN}/json/servers`).catch(() => []);
  const names = (Array.isArray(listed) ? listed : [])
    .map((server) => String(Object(server).name))
    .filter((name) => name.endsWith(API) && /^[a-z0-9-]+$/.test(name.slice(0, -API.length)))
    .map((name) => `https://${name}`);
  if (names.length) SERVERS = [...new Set([MAIN, ...names])];
}

/** Answers each question once. One that failed is asked again the next time. */
export function keepAnswers<Value>(ask: (question: string) => Promise<Value>) {
  const answers = new Map<string, Promise<Value>>();
  return (question: string): Promise<Value> => {
    const kept = answers.get(question);
    if (kept) return kept;
    const asked = ask(question);
    answers.set(question, asked);
    asked.catch(() => answers.delete(question));
    return asked;
  };
}

const COMMON = 'hidebroken=true&order=clickcount&reverse=true';

/** A search for stations: what they have in common, and how many at most. */
export const searchPath = (which: string, limit: number) =>
  `/json/stations/search?${which && `${which}&`}${COMMON}&limit=${limit}`;

export const stationsFor = keepAnswers(async (path): Promise<readonly Station[]> => {
  const list = (await api(path)) as readonly Listed[];
  return clean(list).map(slim);
});

export interface Country {
  iso_3166_1: string;
  name: string;
  stationcount: number;
}

const FEWEST_STATIONS = 3;
/** A longer name is a mistake, and would stop the window. */
const LONGEST_NAME = 200;
const COUNTRIES = '/json/countries?order=stationcount&reverse=true&hidebroken=true';

const askCountries = keepAnswers(async (path) =>
  ((await api(path)) as readonly Country[]).filter(
    ({ iso_3166_1, name, stationcount }) =>
      /^[A-Z]{2}$/.test(iso_3166_1) && String(name).length <= LONGEST_NAME && stationcount >= FEWEST_STATIONS,
  ),
);
/** Those with some stations, most stations first. */
export const countries = () => askCountries(COUNTRIES);

/** The directory counts who listens to what. */
export function countPlay({ stationuuid }: Station): void {
  api(`/json/url/${encodeURIComponent(stationuuid)}`).catch(() => {});
}

/** False when neither a mirror nor another service answers: then the connection is lost, not one station. */
export const isReachable = (): Promise<boolean> =>
  api('/json/servers')
    .catch(addressPlace)
    .then(
      () => true,
      () => false,
    );

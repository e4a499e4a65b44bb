// Which sites the browser offers, what it keeps of the viewer's own, and which address somebody means who types.
import { CONFIG } from '../../config.ts';
import { get, NOT_KEPT, set } from '../frame/store.ts';
import { shorten } from '../frame/util.ts';

export type SitePair = readonly [title: string, url: string];

/** A page that the viewer has been on. */
interface HistoryEntry {
  url: string;
  title: string;
  /** Visits. */
  n: number;
  /** Time of the last one. */
  at: number;
}

const SITES = 'browser.sites';
const HISTORY = 'browser.history';
const MOST_SITES = 40;
const MOST_PAGES = 200;
/** A longer one holds what a page notes for itself, and leads nowhere another day. */
const LONGEST_ADDRESS = 2000;
const LONGEST_TITLE = 100;
const LONGEST_NAME = 28;
const MOST_FILM_SITES = 20;
const LONGEST_FILM_NAME = 24;

const SECURED = 'https://';
const { tvHost, oldTvHost, appsHost, oldAppsHost, controlHost, makerDomain, everydaySites } = CONFIG;

export const { videoSites: VIDEO_SITES, filmSites: FREE_MOVIES, webSearch: SEARCH } = CONFIG;
export const FREE_MOVIES_URL = `${tvHost}/browser/free-movies.json`;

const DEFAULT_SITES: readonly SitePair[] = [
  ['Google', everydaySites.google],
  ['Tovella', `${tvHost}/tovella/`],
  ['Storiva', `${appsHost}/`],
  ['Weather', everydaySites.weather],
  ['Cricket scores', everydaySites.cricket],
  ['BBC Urdu', everydaySites.urduNews],
  ['Wikipedia', everydaySites.wikipedia],
  ['Recipes', everydaySites.recipes],
  ['Corvanta', `${tvHost}/rero/`],
];

/** The address under which a page of the maker's is to be had today. */
function working(url: string): string {
  if (url.startsWith(`${oldTvHost}/control`)) return `${controlHost}/`;
  if (url.startsWith(`${oldTvHost}/`)) return tvHost + url.slice(oldTvHost.length);
  if (url.startsWith(`${oldAppsHost}/`)) return appsHost + url.slice(oldAppsHost.length);
  const bare = url.replace(/\/+$/, '');
  if (bare === SECURED + makerDomain || bare === `${SECURED}www.${makerDomain}`) return `${tvHost}/rero/`;
  return url === oldTvHost ? `${tvHost}/` : url;
}

/** The address to open for what was typed: a page, or a search for the words. Null for nothing. */
export function addressOf(input: string): string | null {
  const text = input.trim();
  if (!text) return null;
  if (/^https:\/\//i.test(text)) return working(text);
  if (/^http:\/\//i.test(text)) return working(SECURED + text.slice('http://'.length));
  const isAddress = !/\s/.test(text) && text.includes('.');
  return working(isAddress ? SECURED + text : SEARCH + encodeURIComponent(text));
}

const textOf = (value: unknown) => String(value ?? '').trim();

/** The sites of the maker's list; none when it is no such list. */
export function freeMovies(o: unknown): SitePair[] {
  const { sites: listed } = Object(o) as { sites?: unknown };
  if (!Array.isArray(listed)) return [];
  return listed
    .map((entry) => {
      const { title, url } = Object(entry) as Record<string, unknown>;
      return [shorten(textOf(title), LONGEST_FILM_NAME), textOf(url)] as const;
    })
    .filter(([title, url]) => title && url.startsWith(SECURED))
    .slice(0, MOST_FILM_SITES);
}

/** The viewer's own sites, the earliest first. */
export const sites = () => get<readonly SitePair[]>(SITES, DEFAULT_SITES);

const saveSites = (list: readonly SitePair[]) => set(SITES, list.slice(0, MOST_SITES));

/** Keeps a page among the viewer's sites, and says what came of it. */
export function saveSite(title: string, url: string): string {
  const kept = sites();
  if (kept.some(([, other]) => other === url)) return 'Already on your start page.';
  if (kept.length >= MOST_SITES) {
    return `Your start page is full (${MOST_SITES} sites). Hold Enter on one of your sites to make room.`;
  }
  const name = shorten(title.trim(), LONGEST_NAME) || (URL.canParse(url) ? new URL(url).host : url);
  return saveSites([...kept, [name, url]]) ? `Saved "${name}" on your start page.` : NOT_KEPT;
}

export function removeSite(url: string): void {
  saveSites(sites().filter(([, other]) => other !== url));
}

const isUsable = (url: string) => url.startsWith(SECURED) && url.length <= LONGEST_ADDRESS;
const history = () => get<readonly HistoryEntry[]>(HISTORY, []).filter((page) => isUsable(String(page?.url)));

/** Counts a visit. */
export function remember(url: string, title: string): void {
  if (!isUsable(url)) return;
  const before = history();
  const known = before.find((page) => page.url === url);
  const name = shorten(title || known?.title || url, LONGEST_TITLE);
  const page = { url, title: name, n: (known?.n ?? 0) + 1, at: Date.now() };
  set(HISTORY, [page, ...before.filter((other) => other !== known)].slice(0, MOST_PAGES));
}

export function mostVisited(limit = 5): SitePair[] {
  return [...history()]
    .sort((a, b) => b.n - a.n || b.at - a.at)
    .slice(0, limit)
    .map(({ title, url }) => [title, url]);
}

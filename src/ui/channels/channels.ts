// The channel list: what is loaded, what the viewer chose of it, and what is shown.
import { NOT_KEPT, set } from '../frame/store.ts';
import { count } from '../frame/util.ts';
import { countryHeading, countryRank, SOURCE_ALL } from './countries.ts';
import { isMta, live } from './mta.ts';
import { byDial, isMine, LANGUAGES, OTHERS_FIRST } from './own.ts';
import type { Channel } from './playlist.ts';
import {
  type ChannelListState,
  change,
  FILTER_ALL,
  FILTER_BRIMO,
  FILTER_FAVORITES,
  FILTER_GUIDE,
  FILTER_MTA,
  FILTER_RECENT,
  type Filter,
  onChange,
  readSlow,
  state,
} from './state.ts';

export {
  FILTER_ALL,
  FILTER_BRIMO,
  FILTER_FAVORITES,
  FILTER_GUIDE,
  FILTER_MTA,
  FILTER_RECENT,
  onChange,
  state,
} from './state.ts';

export const MAX_FAVORITES = 200;
export const MAX_RECENT = 20;
/** How long a channel may take to show a picture in the full view. */
export const SLOW_START_MS = 4000;
/** More failures than this in a row are the connection's fault, not the channels'. */
const MOST_SKIPS = 5;
const SKIPS_MS = 60_000;

const GEO_BLOCKED = 'Geo-blocked';

/** Works a value out again only when something that it is made from was replaced. */
function kept<Value>(parts: () => readonly unknown[], make: () => Value): () => Value {
  let last: { parts: readonly unknown[]; value: Value } | undefined;
  return () => {
    const now = parts();
    if (!last?.parts.every((part, place) => part === now[place])) last = { parts: now, value: make() };
    return last.value;
  };
}

export const find = (url: string | undefined): Channel | undefined =>
  state.channels.find((channel) => channel.url === url);

/** The channels that lead the list, whatever is ticked in Settings. */
const leads = (channel: Channel) => isMine(channel) || isMta(channel);

// ---- Picture quality ----

/** The best first. */
export const QUALITIES = ['4K', 'Full HD', 'HD', 'SD'] as const;
export type Quality = (typeof QUALITIES)[number];

const HEIGHTS: readonly [least: number, quality: Quality][] = [
  [2160, '4K'],
  [1080, 'Full HD'],
  [720, 'HD'],
  [1, 'SD'],
];

/** None when the channel was not measured. */
export function qualityOf({ height = 0, url }: Channel): Quality | undefined {
  if (height > 0) return HEIGHTS.find(([least]) => height >= least)?.[1];
  return /youtube\.com\/|youtu\.be\//.test(url) ? 'HD' : undefined;
}

export function qualityCounts(): Map<Quality, number> {
  const counts = count(state.channels.map(qualityOf));
  return new Map(QUALITIES.map((quality) => [quality, counts.get(quality) ?? 0]));
}

// ---- What is shown ----

const FILTERS: Readonly<Record<Filter, (channel: Channel) => boolean>> = {
  [FILTER_ALL]: () => true,
  [FILTER_FAVORITES]: ({ url }) => state.favorites.has(url),
  [FILTER_BRIMO]: isMine,
  [FILTER_MTA]: isMta,
  [FILTER_RECENT]: ({ url }) => state.recent.includes(url),
};

/** It would not start lately. The viewer's own choice shows all the same. */
const isHidden = ({ url }: Channel) => state.slowHidden.has(url) && !state.favorites.has(url);

/** Whether a channel shows where nothing but Settings chooses. */
export function isShown(channel: Channel): boolean {
  const { languageFilter, qualityFilter } = state;
  if (leads(channel)) return true;
  if (isHidden(channel)) return false;
  if (languageFilter.size && !languageFilter.has(channel.language ?? '')) return false;
  const quality = qualityFilter.size ? qualityOf(channel) : undefined;
  return !quality || qualityFilter.has(quality);
}

/** What the filter chip and Settings leave, before the other chips and the search. */
const filtered = kept(
  () => [
    state.channels,
    state.filter,
    state.favorites,
    state.filter === FILTER_RECENT && state.recent,
    state.languageFilter,
    state.qualityFilter,
    state.slowHidden,
    live,
  ],
  () => {
    const passes = FILTERS[state.filter];
    return state.channels.filter((channel) => passes(channel) && isShown(channel));
  },
);

function sorted(channels: readonly Channel[]): Channel[] {
  const { filter, favorites, recent } = state;
  if (filter === FILTER_RECENT) {
    const places = new Map(recent.map((url, place) => [url, place]));
    const placeOf = ({ url }: Channel) => places.get(url) ?? 0;
    return [...channels].sort((a, b) => placeOf(a) - placeOf(b));
  }
  const [own, mta, favorite, others]: [Channel[], Channel[], Channel[], Channel[]] = [[], [], [], []];
  for (const channel of channels) {
    if (isMine(channel)) own.push(channel);
    else if (isMta(channel)) mta.push(channel);
    else (favorites.has(channel.url) ? favorite : others).push(channel);
  }
  if (filter !== FILTER_FAVORITES) return [...own, ...mta, ...favorite, ...others];
  const groupOf = ({ group, country }: Channel) => group ?? country ?? '';
  favorite.sort(
    (a, b) => countryRank(a) - countryRank(b) || groupOf(a).localeCompare(groupOf(b)) || a.number - b.number,
  );
  return [
    ...own,
    ...mta,
    ...favorite.map((channel, place) => ({ ...channel, number: OTHERS_FIRST + place })),
  ];
}

/** The shown channels in their order, with the numbers shown. The same list as long as nothing changed in it. */
export const visibleChannels: () => readonly Channel[] = kept(
  () => [filtered(), state.category, state.language, state.query.trim().toLowerCase()],
  () => {
    const { filter, category, language } = state;
    const query = state.query.trim().toLowerCase();
    const onlyOthers = filter === FILTER_ALL && (category || language);
    return sorted(
      filtered().filter(
        (channel) =>
          !(onlyOthers && leads(channel)) &&
          (!language || channel.language === language) &&
          (!category || channel.category === category) &&
          channel.name.toLowerCase().includes(query),
      ),
    );
  },
);

// ---- What the viewer steps through ----

type Shown = () => readonly Channel[];

/** What shows where the viewer is. */
let place: { channels: Shown } = { channels: visibleChannels };

/**
 * The channels that the viewer steps through, in the order in which they stood when he came: he would go in circles
 * if those that he watches and stars on his way moved in it.
 */
export const round: Shown = kept(
  () => [
    place,
    state.channels,
    state.filter,
    state.category,
    state.language,
    state.query,
    state.languageFilter,
    state.qualityFilter,
  ],
  () => place.channels(),
);
onChange(round);

/** The viewer comes to a place or leaves one. It may show channels of its own in place of the list. */
export function startRound(channels: Shown = visibleChannels): void {
  place = { channels };
  round();
}

// ---- The chips ----

const inOrder = (a: string, b: string) => (a < b ? -1 : Number(a > b));

/** The most frequent first, and one that says little at the end. */
function byFrequency(values: Iterable<string | undefined>, last: string): string[] {
  const counts = count(values);
  const names = [...counts.keys()].filter((name): name is string => Boolean(name?.trim()));
  const weight = (name: string) => (name === last ? 0 : (counts.get(name) ?? 0));
  return names.sort((a, b) => weight(b) - weight(a) || inOrder(a, b));
}

const categories = kept(
  () => [filtered(), state.category],
  () => {
    const found = filtered().map(({ category }) => category);
    // What is on goes on choosing when its last channel has gone: it must be there to be pressed again.
    if (!found.includes(state.category)) found.push(state.category);
    return byFrequency(found, 'General').filter((name) => name !== GEO_BLOCKED);
  },
);

export function chips(): string[] {
  const row = [
    FILTER_ALL,
    FILTER_FAVORITES,
    state.recent.length ? FILTER_RECENT : [],
    FILTER_GUIDE,
    FILTER_BRIMO,
    state.showMta ? FILTER_MTA : [],
    LANGUAGES,
    categories(),
  ];
  return [...new Set(row.flat())];
}

export function selectedChips(): Set<string> {
  const { filter, category, language } = state;
  const chosen = [filter === FILTER_ALL ? undefined : filter, category, language].filter(
    (chip) => chip !== undefined,
  );
  return new Set(chosen.length ? chosen : [FILTER_ALL]);
}

const filterValues = (filter: Filter): Partial<ChannelListState> => ({
  filter,
  category: undefined,
  ...(filter === FILTER_ALL ? { language: undefined } : {}),
});

export const setFilter = (filter: Filter) => change(filterValues(filter));
export const setLanguage = (language: string | undefined) => change({ language });
export const setCategory = (category: string | undefined) => change({ category });
export const setQuery = (query: string) => change({ query });

const isFilter = (chip: string): chip is Filter => Object.hasOwn(FILTERS, chip);

export function pressChip(chip: string): void {
  if (chip === FILTER_GUIDE) return;
  if (isFilter(chip)) setFilter(chip === state.filter ? FILTER_ALL : chip);
  else if (LANGUAGES.includes(chip)) setLanguage(chip === state.language ? undefined : chip);
  else setCategory(chip === state.category ? undefined : chip);
}

// ---- Settings ----

export const allLanguages = (): string[] =>
  byFrequency(
    state.channels.map(({ language }) => language),
    'Other',
  );

export function setLanguages(languages: ReadonlySet<string>): void {
  set('languages', [...languages]);
  change({ languageFilter: new Set(languages), category: undefined });
}

export function setQualities(qualities: ReadonlySet<string>): void {
  // All of them means channels that were not measured as well.
  const chosen = QUALITIES.every((quality) => qualities.has(quality)) ? [] : qualities;
  set('qualities', [...chosen]);
  change({ qualityFilter: new Set(chosen), category: undefined });
}

// ---- What is watched ----

/** Answers a message when that can't be. */
export function toggleFavorite({ url }: Pick<Channel, 'url'>): string | undefined {
  const favorites = new Set(state.favorites);
  if (!favorites.delete(url)) {
    if (favorites.size >= MAX_FAVORITES)
      return `Favorites is full (${MAX_FAVORITES} channels). Remove one to add another.`;
    favorites.add(url);
  }
  if (!set('favorites', [...favorites])) return NOT_KEPT;
  change({ favorites });
  return undefined;
}

/** Notes the channel that plays now. */
export function watched({ url }: Pick<Channel, 'url'>): void {
  const recent = [url, ...state.recent.filter((other) => other !== url)].slice(0, MAX_RECENT);
  set('lastChannel', url);
  set('recentChannels', recent);
  change({ lastWatchedId: url, recent });
}

/** Hides a channel that would not start, for half a day. The viewer's own choice stays. */
export function hideSlow(channel: Channel, now: number = Date.now()): void {
  if (leads(channel) || state.favorites.has(channel.url)) return;
  const slowHidden = readSlow(now).set(channel.url, now);
  set('slowHidden', Object.fromEntries(slowHidden));
  change({ slowHidden });
}

let skips = 0;
let lastSkip = Number.NEGATIVE_INFINITY;

/** Whether one more channel may be skipped because it would not start. Each yes counts. */
export function maySkipSlow(now: number = Date.now()): boolean {
  if (now - lastSkip > SKIPS_MS || now < lastSkip) skips = 0;
  if (skips >= MOST_SKIPS) return false;
  skips += 1;
  lastSkip = now;
  return true;
}

// ---- Numbers, neighbours and headings ----

export function byNumber(digits: string): Channel | undefined {
  const old = byDial(digits);
  if (old) return old;
  const number = Number(/^\d+/.exec(digits)?.[0] ?? Number.NaN);
  const numbered = (channels: readonly Channel[]) => channels.find((channel) => channel.number === number);
  const hasOwnNumbers = place.channels === visibleChannels && state.filter === FILTER_FAVORITES;
  const here = numbered(round());
  if (here || hasOwnNumbers) return here;
  const elsewhere = numbered(state.channels);
  // From there the viewer goes on past what the strip shows.
  if (elsewhere && place.channels !== visibleChannels) startRound(() => state.channels);
  return elsewhere;
}

/** The length of the longest number, so that all names can begin behind it. */
export const mostDigits = (channels: readonly Channel[]): number =>
  String(channels.reduce((most, { number }) => Math.max(most, number), 0)).length;

/** The neighbour in the viewer's round, past those that are hidden or named. */
export function next(
  channel: Pick<Channel, 'url'> | null | undefined,
  step: 1 | -1,
  without: readonly Channel[] = [],
): Channel | undefined {
  const channels = round().length ? round() : state.channels;
  const isPassed = (other: Channel) => isHidden(other) || without.some(({ url }) => url === other.url);
  const list = channels.filter((other) => other.url === channel?.url || !isPassed(other));
  const found = list.findIndex(({ url }) => url === channel?.url);
  const place = found < 0 ? list.length - 1 : found;
  return list[(place + step + list.length) % list.length];
}

/** The heading under which a channel stands in the list. */
export function listSection(channel: Channel, favorites = state.favorites): string | undefined {
  if (isMine(channel)) return channel.group;
  if (isMta(channel)) return 'ZED EZ';
  if (favorites.has(channel.url)) return FILTER_FAVORITES;
  return countryHeading(channel) ?? 'Others';
}

export const title = () => (state.source === SOURCE_ALL ? 'All countries' : 'Parlune Dudav');

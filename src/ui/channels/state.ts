// The channel list's state: what is loaded, and what the viewer chose, also in earlier runs.
import { get, getTexts, set } from '../frame/store.ts';
import { listeners } from '../frame/util.ts';
import { SOURCE_ALL } from './countries.ts';
import { MOVED } from './own.ts';
import type { Channel } from './playlist.ts';

export const FILTER_ALL = 'All';
export const FILTER_FAVORITES = 'Favorites';
export const FILTER_BRIMO = 'ParluneDudav';
export const FILTER_MTA = 'MTA';
export const FILTER_RECENT = '🕘 Recent';
/** Filters nothing: it opens the programme guide. */
export const FILTER_GUIDE = '📅 Guide';

export type Filter =
  | typeof FILTER_ALL
  | typeof FILTER_FAVORITES
  | typeof FILTER_BRIMO
  | typeof FILTER_MTA
  | typeof FILTER_RECENT;

const SLOW_HIDDEN_MS = 12 * 3_600_000;

/** Its values are replaced, never changed in place. */
export interface ChannelListState {
  loading: boolean;
  error: string | undefined;
  /** All channels, the own ones first, each with its number. */
  channels: readonly Channel[];
  /** Addresses, as in all of the following. */
  favorites: ReadonlySet<string>;
  query: string;
  filter: Filter;
  /** The genre chip that is on. */
  category: string | undefined;
  /** The language chip that is on. */
  language: string | undefined;
  /** What is ticked in Settings; nothing ticked means everything. */
  languageFilter: ReadonlySet<string>;
  qualityFilter: ReadonlySet<string>;
  /** When each channel that would not start was hidden. */
  slowHidden: ReadonlyMap<string, number>;
  /** The key of the chosen list. */
  source: string;
  lastWatchedId: string | undefined;
  /** The newest first. */
  recent: readonly string[];
  showMta: boolean;
}

const moved = (url: string) => MOVED.get(url) ?? url;

function readFavorites(): Set<string> {
  const kept = getTexts('favorites');
  const favorites = new Set(kept.map(moved));
  if ([...favorites].join() !== kept.join()) set('favorites', [...favorites]);
  return favorites;
}

/** A moment later than now comes from a clock that was wrong: it would never get old. */
export function readSlow(now: number): Map<string, number> {
  const kept = Object.entries(get<Record<string, unknown>>('slowHidden', {}));
  return new Map(
    kept.flatMap(([url, at]) =>
      typeof at === 'number' && at <= now && now - at < SLOW_HIDDEN_MS ? [[url, at]] : [],
    ),
  );
}

const current: ChannelListState = {
  loading: true,
  error: undefined,
  channels: [],
  favorites: readFavorites(),
  query: '',
  filter: FILTER_ALL,
  category: undefined,
  language: undefined,
  languageFilter: new Set(getTexts('languages')),
  qualityFilter: new Set(getTexts('qualities')),
  slowHidden: readSlow(Date.now()),
  source: get('source', SOURCE_ALL) || SOURCE_ALL,
  lastWatchedId: moved(get('lastChannel', '')) || undefined,
  recent: [...new Set(getTexts('recentChannels').map(moved))],
  showMta: get<unknown>('mta') === true,
};
export const state: Readonly<ChannelListState> = current;

const changed = listeners();
export const onChange = changed.add;

/** For the channel list's own modules: screens have a function for each change. */
export function change(values: Partial<ChannelListState>): void {
  Object.assign(current, values);
  changed.tell();
}

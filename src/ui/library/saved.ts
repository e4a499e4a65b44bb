// What the viewer likes and has begun: lists of title keys, the newest first, kept on this computer. A title that
// is missing from today's lists keeps its key, and shows again when it comes back.
import { toast } from '../frame/dom.ts';
import { get, getTexts, NOT_KEPT, set } from '../frame/store.ts';
import {
  builtIn,
  FOLDERS,
  type FolderId,
  type LibraryData,
  SHOW_SECTIONS,
  type Shelf,
  type Show,
  shelf,
  showKey,
} from './library.ts';
import { LANGUAGES, type LanguageId, language, movieKey, type ShowSectionId, type Video } from './videos.ts';

const FAVORITES = 'vod.favorites';
const RECENT = 'vod.recent';
const MOST_RECENT = 30;

/** A shelf's owner: a language, or one of the main page's folders. */
export type PlaceId = LanguageId | FolderId;

interface Place {
  key: string;
  place: PlaceId;
}
interface SavedFilm extends Place {
  film: Video;
}
export interface SavedShow extends Place {
  section: ShowSectionId;
  show: Show;
}
/** A saved title as today's lists have it, and where. */
export type SavedTitle = SavedFilm | SavedShow;

export const favorites = () => getTexts(FAVORITES);
export const recent = () => getTexts(RECENT);

const without = (list: readonly string[], key: string) => list.filter((other) => other !== key);

export function toggleFav(key: string): void {
  const before = favorites();
  const isNew = !before.includes(key);
  const isKept = set(FAVORITES, isNew ? [key, ...before] : without(before, key));
  const done = isNew ? '★ Added to Favorites' : 'Removed from Favorites';
  toast(isKept ? done : NOT_KEPT);
}

/** A favourite that is used comes to the front. */
export function touchFav(key: string): void {
  const before = favorites();
  if (before.includes(key)) set(FAVORITES, [key, ...without(before, key)]);
}

export const started = (key: string) => set(RECENT, [key, ...without(recent(), key)].slice(0, MOST_RECENT));
export const finished = (key: string) => set(RECENT, without(recent(), key));

/** Notes the episode that plays, and once more when it has played to its end. */
export function markEpisode(series: string, { url }: Pick<Video, 'url'>, hasEnded: boolean): void {
  set(`vod.resume.${series}`, url);
  set(`vod.ended.${series}`, hasEnded);
}

/** The episode at which a series goes on. */
export function nextEpisode(series: string, { episodes }: Show): Video | undefined {
  const last = get<unknown>(`vod.resume.${series}`);
  const place = episodes.findIndex(({ channel }) => channel.url === last);
  const following = get(`vod.ended.${series}`) === true ? episodes[place + 1] : undefined;
  return (place < 0 ? episodes[0] : (following ?? episodes[place]))?.channel;
}

const isLanguage = (place: PlaceId): place is LanguageId => LANGUAGES.some(({ id }) => id === place);

const EMPTY = shelf([]);

/** What the library holds before its lists are there: every place, and nothing in it. */
export function emptyLibrary(mta: boolean): LibraryData {
  const urls = builtIn(mta);
  return {
    shelves: Object.fromEntries(LANGUAGES.map(({ id }) => [id, EMPTY])) as LibraryData['shelves'],
    folders: Object.fromEntries(FOLDERS.filter(({ url }) => urls.includes(url)).map(({ id }) => [id, EMPTY])),
  };
}

/** A folder that today's lists don't have is empty. */
export const shelfOf = ({ shelves, folders }: LibraryData, place: PlaceId): Shelf =>
  isLanguage(place) ? shelves[place] : (folders[place] ?? EMPTY);

/** A show on a folder's page is in its own language. */
export const keyOfShow = (show: Show, place: PlaceId): string =>
  showKey(show, isLanguage(place) ? place : language(show.episodes[0]!.channel));

const PLACES: readonly { id: PlaceId; label: string }[] = [...LANGUAGES, ...FOLDERS];
export const labelOf = (place: PlaceId) => PLACES.find(({ id }) => id === place)?.label ?? '';

function* everyTitle(data: LibraryData): Generator<SavedTitle> {
  for (const { id: place } of PLACES) {
    const titles = shelfOf(data, place);
    for (const film of titles.MOVIES) yield { key: movieKey(film), place, film };
    for (const { id: section } of SHOW_SECTIONS) {
      for (const show of titles[section]) yield { key: keyOfShow(show, place), place, section, show };
    }
  }
}

/** Every title by its key, made when the first one is looked for. */
const indexes = new WeakMap<LibraryData, Map<string, SavedTitle>>();

function indexOf(data: LibraryData): Map<string, SavedTitle> {
  let index = indexes.get(data);
  if (!index) {
    index = new Map();
    for (const title of everyTitle(data)) if (!index.has(title.key)) index.set(title.key, title);
    indexes.set(data, index);
  }
  return index;
}

/** The saved titles that today's lists have. */
export function favoriteItems(data: LibraryData, saved: readonly string[] = favorites()): SavedTitle[] {
  return saved.length ? saved.flatMap((key) => indexOf(data).get(key) ?? []) : [];
}

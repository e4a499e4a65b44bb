// The library's filing: which lists there are, how episodes become shows, and how all titles stand on shelves by
// language and section.
import { CONFIG } from '../../config.ts';
import { atOnce, inSteps, passing } from '../frame/steps.ts';
import { count, DAY, firstOfEach, groupBy, isFirst, today } from '../frame/util.ts';
import {
  episodeName,
  kind,
  LANGUAGES,
  type LanguageId,
  language,
  SECTIONS,
  type SectionId,
  type ShowSectionId,
  sameTitleKey,
  sectionOf,
  showName,
  showTitle,
  titleKey,
  type Video,
} from './videos.ts';

export const DRAMAS_URL = `${CONFIG.tvHost}/Dramas.m3u`;
export const FREE_SOURCES_URL = `${CONFIG.tvHost}/Free.m3u`;
export const MORE_URL = `${CONFIG.tvHost}/More.m3u`;
export const NEWS_ARCHIVE_URL = `${CONFIG.tvHost}/NewsArchive.m3u`;
export const MTA_VIDEOS_URL = `${CONFIG.tvHost}/MTA.m3u`;

/** The lists' addresses. Their order decides which copy of a video stays. */
export function builtIn(mta: boolean): string[] {
  const lists = [DRAMAS_URL, FREE_SOURCES_URL, MORE_URL, NEWS_ARCHIVE_URL];
  return mta ? [...lists, MTA_VIDEOS_URL] : lists;
}

/** The main page's folders beside the languages, each with its list. */
export const FOLDERS = [
  { id: 'NEWS', label: 'ParluneDudav', url: NEWS_ARCHIVE_URL },
  { id: 'MTA', label: 'MTA', url: MTA_VIDEOS_URL },
] as const;
export type FolderId = (typeof FOLDERS)[number]['id'];

export const folderOf = (url: string): FolderId | null =>
  FOLDERS.find((folder) => folder.url === url)?.id ?? null;

export interface Episode {
  channel: Video;
  season: number | null;
  number: number | null;
}

export interface Show {
  name: string;
  logo: string | undefined;
  group: string | undefined;
  /** In the order in which they are played. */
  episodes: Episode[];
  /** The newest episode's day. */
  added: string | undefined;
  year: number | undefined;
  /** The day the first episode went online. */
  firstPub: string | undefined;
  trailer: string | undefined;
  desc: string | undefined;
  /** The usual length of an episode. */
  episodeMins: number | undefined;
  genres: string[];
}

export type Shelf = { MOVIES: Video[] } & Record<ShowSectionId, Show[]>;

export interface LibraryData {
  shelves: Record<LanguageId, Shelf>;
  folders: Partial<Record<FolderId, Shelf>>;
}

const collator = new Intl.Collator();

/** A to Z, whatever the capitals. What is in order already costs one comparison each. */
export function byName<Title extends { name: string }>(titles: readonly Title[]): Title[] {
  return titles
    .map((title) => ({ title, name: title.name.toLowerCase() }))
    .sort((a, b) => collator.compare(a.name, b.name))
    .map(({ title }) => title);
}

/** A series', show's or folder's place among the viewer's favourites and in what is to be continued. */
export const showKey = ({ name }: Pick<Show, 'name'>, spoken: LanguageId) =>
  `s|${spoken}|${titleKey(name) || name}`;

const sortedDays = (days: readonly (string | undefined)[]) => days.filter((day) => day !== undefined).sort();

function median(lengths: readonly (number | undefined)[]): number | undefined {
  const sorted = lengths.filter((length) => length !== undefined).sort((a, b) => a - b);
  return sorted[Math.floor(sorted.length / 2)];
}

/** At most two genres that most episodes share, so that one odd episode names nothing. */
function sharedGenres(videos: readonly Video[]): string[] {
  const genres = videos.flatMap(({ genres = [] }) => [...new Set(genres)]);
  return [...count(genres)]
    .filter(([, times]) => times * 2 >= videos.length)
    .sort(([, a], [, b]) => b - a)
    .slice(0, 2)
    .map(([genre]) => genre);
}

function showOf(videos: readonly Video[]): Show {
  const episodes = videos
    .map((channel): Episode => {
      const { season = null, number = null } = episodeName(channel) ?? {};
      return { channel, season, number };
    })
    .sort(
      (a, b) =>
        (a.season ?? 0) - (b.season ?? 0) ||
        (a.number ?? 0) - (b.number ?? 0) ||
        collator.compare(a.channel.name, b.channel.name),
    );
  const played = episodes.map(({ channel }) => channel);
  return {
    name: videos[0] ? showName(videos[0]) : '',
    logo: videos.find(({ logo }) => logo)?.logo,
    group: videos.find(({ group }) => group)?.group,
    episodes,
    added: sortedDays(videos.map(({ added }) => added)).at(-1),
    year: played.find(({ year }) => year)?.year,
    firstPub: sortedDays(videos.map(({ pub }) => pub))[0],
    trailer: played.find(({ trailer }) => trailer)?.trailer,
    desc: played.findLast(({ desc }) => desc)?.desc,
    episodeMins: median(videos.map(({ mins }) => mins)),
    genres: sharedGenres(videos),
  };
}

function* showing(videos: readonly Video[]): Generator<undefined, Show[]> {
  const made: Show[] = [];
  for (const episodes of groupBy(videos, showTitle).values()) {
    made.push(showOf(episodes));
    yield;
  }
  return byName(made);
}

export const shows = (videos: readonly Video[]): Show[] => atOnce(showing(videos));

/** Videos that have no episode numbers, as songs, under the groups of their list: the newest first. */
export function folders(videos: readonly Video[]): Show[] {
  const made = [...groupBy(videos, ({ group = '' }) => group)].map(([name, inside]): Show => {
    const newestFirst = byName(inside).sort(({ added: a = '' }, { added: b = '' }) =>
      a === b ? 0 : a < b ? 1 : -1,
    );
    return {
      name,
      logo: inside.find(({ logo }) => logo)?.logo,
      group: inside[0]?.group,
      episodes: newestFirst.map((channel) => ({ channel, season: null, number: null })),
      added: newestFirst[0]?.added,
      year: undefined,
      firstPub: sortedDays(inside.map(({ pub }) => pub))[0],
      trailer: undefined,
      desc: undefined,
      episodeMins: median(inside.map(({ mins }) => mins)),
      genres: [],
    };
  });
  return byName(made);
}

/** The shelf's sections that hold shows. */
export const SHOW_SECTIONS = SECTIONS.filter((section) => section.id !== 'MOVIES');

function* shelving(videos: readonly Video[]): Generator<undefined, Shelf> {
  const sections = new Map<SectionId, Video[]>(SECTIONS.map(({ id }) => [id, []]));
  for (const video of videos) {
    sections.get(sectionOf(video))?.push(video);
    yield;
  }
  const filed: Partial<Shelf> = { MOVIES: byName(sections.get('MOVIES') ?? []) };
  for (const { id, extra } of SHOW_SECTIONS) {
    yield;
    const found = sections.get(id) ?? [];
    filed[id as ShowSectionId] = extra ? folders(found) : yield* showing(found);
  }
  return filed as Shelf;
}

export const shelf = (videos: readonly Video[]): Shelf => atOnce(shelving(videos));

interface List {
  url: string;
  videos: readonly Video[];
}

function* filing(lists: readonly List[]): Generator<undefined, LibraryData> {
  const isNewcomer = isFirst<Video>(({ url }) => url);
  const folders: LibraryData['folders'] = {};
  const common: Video[][] = [];
  for (const { url, videos } of lists) {
    const newcomers = yield* passing(videos, (video) => kind(video) !== 'LIVE' && isNewcomer(video));
    const folder = folderOf(url);
    if (!folder) common.push(newcomers);
    else if (newcomers.length) folders[folder] = yield* shelving(firstOfEach(newcomers, sameTitleKey));
  }
  const filed = yield* passing(common.flat(), isFirst(sameTitleKey));
  const shelves: Partial<LibraryData['shelves']> = {};
  for (const { id } of LANGUAGES) {
    shelves[id] = yield* shelving(filed.filter((video) => language(video) === id));
  }
  return { shelves: shelves as LibraryData['shelves'], folders };
}

/** Files the lists, given in the order of `builtIn`. */
export const library = (lists: readonly List[]): Promise<LibraryData> => inSteps(filing(lists));

const NEW_DAYS = 7;
const NEW_TAG_DAYS = 2;

/** The first day of "Added this week". */
export const newSince = (now: number = Date.now()) => today(now - (NEW_DAYS - 1) * DAY);
/** The first day that gets the NEW mark. */
export const newTagSince = (now: number = Date.now()) => today(now - (NEW_TAG_DAYS - 1) * DAY);

export const isNew = ({ added }: Pick<Video, 'added'>, since: string) => Boolean(added && added >= since);

export const newEpisodes = ({ episodes }: Show, since: string) =>
  episodes.filter(({ channel }) => isNew(channel, since)).length;

/** Films and shows with something new. */
export function newCount(shelf: Shelf | undefined, since: string): number {
  if (!shelf) return 0;
  const titles = [shelf.MOVIES, ...SHOW_SECTIONS.map(({ id }) => shelf[id])];
  return titles.reduce((sum, titles) => sum + titles.filter((title) => isNew(title, since)).length, 0);
}

/** The names of some titles, the newest first. */
export function someNames(shelf: Shelf, since: string, most: number): string[] {
  const titles = SECTIONS.flatMap(({ id }): readonly (Video | Show)[] => shelf[id]);
  const fresh = titles
    .filter((title) => isNew(title, since))
    .sort(({ added: a = '' }, { added: b = '' }) => Number(a < b) - Number(a > b));
  const names = [...fresh, ...titles.slice(0, most)].map(({ name }) => name);
  return [...new Set(names)].slice(0, most);
}

/** Titles, not episodes. */
export const shelfSize = (shelf: Shelf | undefined) =>
  shelf ? SECTIONS.reduce((sum, { id }) => sum + shelf[id].length, 0) : 0;

export const shelfEmpty = (shelf: Shelf | undefined) => shelfSize(shelf) === 0;

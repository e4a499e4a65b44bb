// The library's words on tiles, rows and chips, and the orders in which its titles stand.
import { counted, durationText } from '../frame/util.ts';
import { byName, type Episode, newCount, type Shelf, type Show, shelfSize } from './library.ts';
import { SECTIONS, type SectionId, type Video } from './videos.ts';

const MONTHS = 'Jan Feb Mar Apr May Jun Jul Aug Sep Oct Nov Dec'.split(' ');

/**
 * Splits a date written as year, month and day; other text, a missing date or a time after the day
 * gives null. The pattern lets through only months 01 to 12, so the index into MONTHS stays within
 * 0 to 11.
 */
function dateParts(day: string | undefined): { month: string; day: number; year: string } | null {
  const [, year, month, date] = /^(\d{4})-(0[1-9]|1[0-2])-(\d{2})$/.exec(day ?? '') ?? [];
  return year ? { month: MONTHS[Number(month) - 1] ?? '', day: Number(date), year } : null;
}

export function addedLabel(added: string | undefined): string | null {
  const date = dateParts(added);
  return date && `Added ${date.month} ${date.day}`;
}

export function day(text: string | undefined): string | null {
  const date = dateParts(text);
  return date && `${date.month} ${date.day}, ${date.year}`;
}

/**
 * A year of 0 counts as unknown, as a missing one does, and the online date is used instead.
 */
export function released(year: number | undefined, pub: string | undefined): string | null {
  if (year) return `Released ${year}`;
  const date = dateParts(pub);
  return date && `Online since ${date.month} ${date.year}`;
}

/**
 * Null for 0 as well as for a missing value, so an unrated title shows no star.
 */
export const rating = (value: number | undefined) => (value ? `★ ${value.toFixed(1)}` : null);

export const length = (mins = 0) => durationText(Math.round(mins)) || null;

/** The known ones of a line's parts. */
export const line = (...parts: readonly (string | null | undefined | false)[]) =>
  parts.filter(Boolean).join(' · ');

export const titleCount = (count: number) => counted(count, 'title');

const isExtra = (section: SectionId) => SECTIONS.some(({ id, extra }) => extra && id === section);

/**
 * Songs have a word of their own, so they are told apart before the other extra sections, which
 * count videos.
 */
export function unit(section: SectionId, count: number): string {
  if (section === 'SONGS') return counted(count, 'song');
  return counted(count, isExtra(section) ? 'video' : 'episode');
}

/**
 * An extra section's folders aren't shows, so the chip sums what is in them: folders of 12 and 30
 * songs give "Songs (42 songs)", while Series would give "Series (2)".
 */
export function chipLabel(section: SectionId, label: string, shows: readonly Show[]): string {
  const episodes = shows.reduce((sum, show) => sum + show.episodes.length, 0);
  return `${label} (${isExtra(section) ? unit(section, episodes) : shows.length})`;
}

/**
 * With nothing new the second part is false, and line drops it together with its dot.
 */
export function countLine(shelf: Shelf | undefined, since: string): string {
  const fresh = newCount(shelf, since);
  return line(titleCount(shelfSize(shelf)), fresh > 0 && `${fresh} newly added`);
}

/**
 * The number is tested first, since a season without one can't name an episode; the channel's own
 * name then stands in.
 */
export function episodeLabel({ channel, season, number }: Episode): string {
  if (number === null) return channel.name;
  return season === null ? `Episode ${number}` : `S${season} E${number}`;
}

/** A country's dubbed dramas, as "Korean dramas", have a folder of their own. */
export const isCountryFolder = (group: string) => /^\p{L}+(?:ish|ean|ese|ian|ai|ic|i) dramas$/iu.test(group);

type SortKey = 'name' | 'added' | 'release' | 'rating';

/** In the order in which the chip steps through them. */
export const SORTS = [
  { id: 'ADDED', label: 'Date added: newest', key: 'added', down: true },
  { id: 'ADDED_OLD', label: 'Date added: oldest', key: 'added', down: false },
  { id: 'AZ', label: 'A to Z', key: 'name', down: false },
  { id: 'ZA', label: 'Z to A', key: 'name', down: true },
  { id: 'NEWEST', label: 'Release: newest', key: 'release', down: true },
  { id: 'OLDEST', label: 'Release: oldest', key: 'release', down: false },
  { id: 'RATING', label: 'Top rated', key: 'rating', down: true },
] as const satisfies readonly { id: string; label: string; key: SortKey; down: boolean }[];
export type SortId = (typeof SORTS)[number]['id'];

/** Shows have no rating of their own. */
export const shownSort = (sort: SortId, areFilms: boolean): SortId =>
  sort === 'RATING' && !areFilms ? 'ADDED' : sort;

/**
 * Steps only through the sorts that shownSort leaves as they are. For shows that takes out RATING,
 * so OLDEST is the last of six: place 5 gives 6 % 6 = 0, back to ADDED.
 */
export function nextSort(sort: SortId, areFilms: boolean): SortId {
  const offered = SORTS.filter(({ id }) => shownSort(id, areFilms) === id);
  const place = offered.findIndex(({ id }) => id === sort);
  return offered[(place + 1) % offered.length]?.id ?? 'ADDED';
}

type Title = Video | Show;

/**
 * Gives text that sorts by time: the year is padded to four digits so that 987 becomes "0987" and
 * stands before "1999". A bare "2020" sorts before "2020-03-01". Only a show has episodes, which
 * tells the two types apart.
 */
function release(title: Title): string | undefined {
  if (title.year) return String(title.year).padStart(4, '0');
  return 'episodes' in title ? title.firstPub : title.pub;
}

export function sortTitles<Item extends Title>(
  titles: readonly Item[],
  sort: SortId,
  areFilms: boolean,
): Item[] {
  // Turning RATING into ADDED for shows also keeps the cast to Video below valid: the rating is
  // read only when areFilms is true.
  const { key, down } = SORTS.find(({ id }) => id === shownSort(sort, areFilms)) ?? SORTS[0];
  // Names first: titles that are equal in all else stay A to Z.
  const named = byName(titles);
  // The reversal works in place on the list that byName returned.
  if (key === 'name') return down ? named.reverse() : named;
  const keyOf = (title: Title): string | number | undefined => {
    if (key === 'release') return release(title);
    return key === 'added' ? title.added : (title as Video).rating;
  };
  // Each key is worked out once here, not again in every comparison.
  const keyed = named.map((title) => ({ title, key: keyOf(title) }));
  const isKnown = ({ key }: { key: unknown }) => key !== undefined;
  const known = keyed.filter(isKnown) as { title: Item; key: string | number }[];
  // The sort is stable, so 0 for equal keys keeps the order by name, even when the keys run
  // downwards.
  known.sort((a, b) => (a.key === b.key ? 0 : a.key < b.key === down ? 1 : -1));
  // Titles without the key come last in both directions, still A to Z.
  return [...known, ...keyed.filter((entry) => !isKnown(entry))].map(({ title }) => title);
}

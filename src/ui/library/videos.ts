// What each entry of the library's lists is: a film, an episode or a live stream, its language and its section, and
// the keys under which copies of it are found.
import type { Channel } from '../channels/playlist.ts';
import { isServicePage } from './links.ts';

/** An entry of a library list. It is never changed in place. */
export type Video = Channel;

export const LANGUAGES = [
  { id: 'URDU', label: 'Urdu', words: ['urdu', 'urd', 'pakistani', 'pakistan'] },
  { id: 'HINDI', label: 'Hindi', words: ['hindi', 'hin', 'bollywood', 'dubbed', 'indian'] },
  { id: 'PUNJABI', label: 'Punjabi', words: ['punjabi', 'panjabi', 'pan'] },
  { id: 'ENGLISH', label: 'English', words: ['english', 'eng'] },
] as const;
export type LanguageId = (typeof LANGUAGES)[number]['id'];

/** The extra ones hold folders of videos that aren't counted in episodes. */
export const SECTIONS = [
  { id: 'MOVIES', label: 'Movies', extra: false },
  { id: 'SERIES', label: 'Series', extra: false },
  { id: 'SHOWS', label: 'Shows', extra: false },
  { id: 'COMEDY', label: 'Comedy shows', extra: false },
  { id: 'KIDS', label: 'Kids', extra: false },
  { id: 'SONGS', label: 'Songs', extra: true },
  { id: 'COOKING', label: 'Cooking', extra: true },
  { id: 'ISLAMIC', label: 'Islamic', extra: true },
  { id: 'DOCUMENTARIES', label: 'Documentaries', extra: true },
  { id: 'LEARNING', label: 'Learning', extra: true },
  { id: 'PODCASTS', label: 'Podcasts', extra: true },
  { id: 'TRAVEL', label: 'Travel', extra: true },
] as const;
export type Section = (typeof SECTIONS)[number];
export type SectionId = Section['id'];
/** The sections whose titles are shows. */
export type ShowSectionId = Exclude<SectionId, 'MOVIES'>;
type ExtraSectionId = Extract<Section, { extra: true }>['id'];

const SHOW_WORDS =
  /\b(?:shows?|reality|talk|game show|tamasha|jeeto|hasna mana|podcast|morning|ramzan|ramadan|transmission|quiz|comedy night)\b/i;
const SERIES_WORDS = /series|serial|drama|season|tv show|episode/;
const VIDEO_FILE = /\.(?:mp4|mkv|avi|mov|webm|m4v|wmv|flv|mpg|mpeg)$/;

/** Where a video keeps the answers known of it, one place for each question. A weak map takes twice as long. */
const ANSWERS = Symbol('answers');
let questions = 0;

/** Answers from memory from the second time on: there are tens of thousands of videos, each asked about often. */
function once<Answer extends string | object | null>(
  read: (video: Video) => Answer,
): (video: Video) => Answer {
  const question = questions;
  questions += 1;
  return (video: Video & { [ANSWERS]?: unknown[] }) => {
    let known = video[ANSWERS];
    if (!known) {
      known = Array(questions);
      video[ANSWERS] = known;
    }
    if (known[question] === undefined) known[question] = read(video);
    return known[question] as Answer;
  };
}

const SEPARATOR = /[\s._:|-]/;
const EPISODE_FORMS = [
  /(?<![\p{L}\p{N}_])S(?<season>\d{1,2})[\s._-]*E(?<number>\d{1,3})(?![\p{L}\p{N}_])/iu,
  /[\s._:|-](?<season>\d{1,2})x(?<number>\d{1,3})(?![\p{L}\p{N}_])/iu,
  /[\s._:|-](?:Episode\s*|Ep\.?\s*|E)(?<number>\d{1,4})(?![\p{L}\p{N}_])/iu,
];

interface EpisodeName {
  show: string;
  season: number | null;
  number: number;
}

/** Reads a name such as "Name S02E05", "Name 2x05" or "Name Ep. 31". */
export function parse(name: string): EpisodeName | null {
  const text = name.trim();
  for (const form of EPISODE_FORMS) {
    const found = form.exec(text);
    if (!found) continue;
    let end = found.index;
    while (end > 0 && SEPARATOR.test(text.charAt(end - 1))) end -= 1;
    const { season, number } = found.groups ?? {};
    return { show: text.slice(0, end), season: season ? Number(season) : null, number: Number(number) };
  }
  return null;
}

export const episodeName = once(({ name }) => parse(name));

const extraByName = new Map(
  SECTIONS.flatMap((section) => (section.extra ? [[section.label.toLowerCase(), section.id] as const] : [])),
);

export function extraSection({ section, category }: Video): ExtraSectionId | null {
  return extraByName.get((section || category || '').trim().toLowerCase()) ?? null;
}

const isEpisodeCategory = new Map([
  ['movies', false],
  ['movie', false],
  ['series', true],
  ['shows', true],
  ['kids', true],
]);

export function isEpisode(video: Video): boolean {
  if (extraSection(video)) return true;
  const byCategory = isEpisodeCategory.get((video.category ?? '').toLowerCase());
  return byCategory ?? (episodeName(video) !== null || SERIES_WORDS.test((video.group ?? '').toLowerCase()));
}

export const kind = once((video): 'LIVE' | 'MOVIE' | 'EPISODE' => {
  const path = (video.url.split(/[?#]/)[0] ?? '').toLowerCase();
  if (!isServicePage(video.url)) {
    const isStream = path.endsWith('.m3u8');
    if (path.includes('/series/') && !isStream) return 'EPISODE';
    if (path.includes('/movie/') && !isStream) return 'MOVIE';
    if (!VIDEO_FILE.test(path)) return 'LIVE';
  }
  return isEpisode(video) ? 'EPISODE' : 'MOVIE';
});

const longWords = (words: readonly string[]) => words.filter((word) => word.length > 3);
const LANGUAGE_RULES = LANGUAGES.map(({ id, words }) => ({
  id,
  isNamed: (value: string) =>
    words.some((word) => value === word) || longWords(words).some((word) => value.startsWith(word)),
  inText: new RegExp(`(?<![a-z])(?:${longWords(words).join('|')})(?![a-z])`),
}));

export const language = once((video): LanguageId => {
  const { group = '', category = '', name } = video;
  const named = (video.language ?? '').trim().toLowerCase();
  const text = `${group} ${category} ${name}`.toLowerCase();
  const rule =
    LANGUAGE_RULES.find(({ isNamed }) => isNamed(named)) ??
    LANGUAGE_RULES.find(({ inText }) => inText.test(text));
  return rule?.id ?? 'ENGLISH';
});

export const isKids = ({ category }: Video) => /kids|cartoon/i.test(category ?? '');

export function isShow(video: Video): boolean {
  const { category = '', group = '', name } = video;
  if (/show/i.test(category)) return true;
  if (/series|drama/i.test(category)) return false;
  return SHOW_WORDS.test(group.replace('TV show', '')) || SHOW_WORDS.test(episodeName(video)?.show ?? name);
}

/** A title without what lists write in different ways. */
export function titleKey(name: string): string {
  return name
    .toLowerCase()
    .replace(/\([^)]*\)|\[[^\]]*\]/g, ' ')
    .replace(/\b(?:the|full movie|full episode|hd|4k)\b/g, ' ')
    .replace(/[^\p{L}\p{N}]/gu, '');
}

/** A film's place among the viewer's favourites and in what is to be continued. */
export const movieKey = once((film) => `m|${language(film)}|${titleKey(film.name) || film.url}`);

/** Equal for two copies of one film or episode; the same film in two languages stays two. */
export const sameTitleKey = once((video): string => {
  if (kind(video) !== 'EPISODE') return movieKey(video);
  const found = episodeName(video);
  const show = titleKey(found?.show ?? '');
  return found && show ? `e|${language(video)}|${found.season ?? 1}|${found.number}|${show}` : video.url;
});

/** The show that an episode belongs to. */
export const showName = once((video) => episodeName(video)?.show || video.group || video.name);

/** Equal for all episodes of one show. */
export const showTitle = once((video) => titleKey(showName(video)) || showName(video));

export function sectionOf(video: Video): SectionId {
  const extra = extraSection(video);
  if (extra) return extra;
  if (kind(video) !== 'EPISODE') return 'MOVIES';
  if (isKids(video)) return 'KIDS';
  if (video.comedy) return 'COMEDY';
  return isShow(video) ? 'SHOWS' : 'SERIES';
}

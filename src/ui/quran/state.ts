// What the Quran section keeps in the window's store: the viewer's choices, the learners, and how far each has come.

import { type Language, language } from '../frame/language.ts';
import { get, remove, set } from '../frame/store.ts';
import { chosenTranslations } from './translations.ts';

export interface Learner {
  id: string;
  /** Empty for one who is only counted. */
  name: string;
  /** A place in `COLOURS`, which repeat. */
  color: number;
}

/** A passage that a learner knows by heart. Days are counted from 1 January 1970, on the local calendar. */
export interface HifzItem {
  surah: number;
  from: number;
  to: number;
  learnedOn: number;
  lastReview: number;
  level?: number;
  weak?: boolean;
}

export interface Preferences {
  lang: Language;
  reciterId: string;
  /** The teacher's voice for children. */
  kidsReciterId: string;
  /** Languages of the translations under each ayah, in the order picked; at most three. */
  translations: readonly string[];
  /** Of the Arabic text, in pixels. */
  textSize: number;
  /** 0 normal, 1 wide, 2 wider. */
  lineSpacing: number;
  /** Surah and ayah where reading stopped. */
  lastRead: readonly [surah: number, ayah: number] | undefined;
}

export interface State extends Preferences {
  profiles: readonly Learner[];
  /** The one who learns now. */
  profile: Learner;
  /** That learner's best result for each lesson of the letters primer: 1 to 3 stars. */
  stars: Readonly<Record<string, number>>;
  /** What that learner knows by heart. */
  hifz: readonly HifzItem[];
}

export const COLOURS = [
  '#26A69A',
  '#EF6C00',
  '#7E57C2',
  '#29B6F6',
  '#EC407A',
  '#9CCC65',
  '#FFA726',
  '#5C6BC0',
] as const;
export const colourOf = (place: number) => COLOURS[place % COLOURS.length]!;

export const within = (least: number, value: number, most: number) => Math.min(Math.max(least, value), most);

export const TEXT_SIZES = { least: 20, most: 64, step: 4 };
export const LONGEST_NAME = 24;
const SURAHS = 114;

const KEYS: Readonly<Record<keyof Preferences, string>> = {
  lang: 'language',
  reciterId: 'reciter',
  kidsReciterId: 'kidsReciter',
  translations: 'translations',
  textSize: 'textSize',
  lineSpacing: 'lineSpacing',
  lastRead: 'lastRead',
};

const starsKey = ({ id }: Learner) => `quran.stars.${id}`;
const hifzKey = ({ id }: Learner) => `quran.hifz.${id}`;

const newId = () =>
  globalThis.crypto?.randomUUID?.() ?? `${Date.now()}-${Math.random().toString(16).slice(2)}`;

function readLearner(row: unknown): Learner | undefined {
  const { id, name, color } = Object(row) as Partial<Learner>;
  if (typeof id !== 'string' || !id) return undefined;
  return {
    id,
    name: typeof name === 'string' ? name : '',
    color: Number.isInteger(color) ? Math.abs(color!) : 0,
  };
}

function readLearners(): readonly Learner[] {
  const kept = get<unknown[]>('quran.profiles', []).map(readLearner);
  const learners = kept.filter((learner) => learner !== undefined);
  if (learners.length) return learners;
  const first = [{ id: newId(), name: '', color: 0 }];
  set('quran.profiles', first);
  return first;
}

function readLastRead(): Preferences['lastRead'] {
  const [surah, ayah] = get<unknown[]>('quran.lastRead', []);
  return Number.isInteger(surah) && Number.isInteger(ayah) ? [surah as number, ayah as number] : undefined;
}

export function readState(): State {
  const profiles = readLearners();
  const chosen = get('quran.profile', '');
  const state: State = {
    lang: language(),
    reciterId: get('quran.reciter', 'dervan_muallim'),
    kidsReciterId: get('quran.kidsReciter', 'dervan_muallim'),
    translations: chosenTranslations(),
    textSize: within(TEXT_SIZES.least, get('quran.textSize', 30), TEXT_SIZES.most),
    lineSpacing: within(0, get('quran.lineSpacing', 0), 2),
    lastRead: readLastRead(),
    profiles,
    profile: profiles[0]!,
    stars: {},
    hifz: [],
  };
  selectProfile(state, profiles.find(({ id }) => id === chosen) ?? profiles[0]!);
  return state;
}

export function setPref<Field extends keyof Preferences>(
  state: State,
  field: Field,
  value: State[Field],
): void {
  state[field] = value;
  set(`quran.${KEYS[field]}`, value);
}

/** Remembers where reading stopped. */
export const markRead = (state: State, surah: number, ayah: number) =>
  setPref(state, 'lastRead', [surah, ayah]);

function readPassage(row: unknown): HifzItem | undefined {
  const { surah, from, to, learnedOn, lastReview, level, weak } = Object(row) as HifzItem;
  const isWhole = [surah, from, to, learnedOn, lastReview].every(Number.isInteger);
  if (!isWhole || surah < 1 || surah > SURAHS || from < 1 || to < from) return undefined;
  return { surah, from, to, learnedOn, lastReview, level: Number(level) || 0, weak: weak === true };
}

export function selectProfile(state: State, learner: Learner): void {
  state.profile = learner;
  set('quran.profile', learner.id);
  state.stars = get(starsKey(learner), {});
  state.hifz = get<unknown[]>(hifzKey(learner), [])
    .map(readPassage)
    .filter((passage) => passage !== undefined);
}

function setProfiles(state: State, profiles: readonly Learner[]): boolean {
  state.profiles = profiles;
  return set('quran.profiles', profiles);
}

/** Renames a learner, or adds one and selects it. False when there is no room for it. */
export function saveProfile(state: State, learner: Learner | undefined, typed: string): boolean {
  const name = typed.trim().slice(0, LONGEST_NAME);
  if (learner) {
    const renamed = { ...learner, name };
    if (state.profile.id === learner.id) state.profile = renamed;
    return setProfiles(
      state,
      state.profiles.map((other) => (other.id === learner.id ? renamed : other)),
    );
  }
  const added = { id: newId(), name, color: state.profiles.length % COLOURS.length };
  const isKept = setProfiles(state, [...state.profiles, added]);
  selectProfile(state, added);
  return isKept;
}

/** Removes a learner with all that is kept of it, unless it is the only one. */
export function deleteProfile(state: State, learner: Learner): void {
  const rest = state.profiles.filter(({ id }) => id !== learner.id);
  if (!rest.length) return;
  setProfiles(state, rest);
  remove(starsKey(learner));
  remove(hifzKey(learner));
  if (state.profile.id === learner.id) selectProfile(state, rest[0]!);
}

/** Keeps the learner's best result for a lesson. */
export function recordStars(state: State, lesson: number, stars: number): void {
  if (stars <= (state.stars[lesson] ?? 0)) return;
  state.stars = { ...state.stars, [lesson]: stars };
  set(starsKey(state.profile), state.stars);
}

/** Keeps what the learner knows by heart. False when there is no room for it. */
export function saveHifz(state: State, hifz: readonly HifzItem[]): boolean {
  state.hifz = hifz;
  return set(hifzKey(state.profile), hifz);
}

// The translations under the ayahs: two come with the program, the others are downloaded when they are first picked
// and then kept on the computer.
import { CONFIG } from '../../config.ts';
import { download, fetchCached, get, getTexts } from '../frame/store.ts';
import type { Translation } from './text.ts';

export interface TranslationLanguage {
  code: string;
  /** Its name in English, and its own. */
  en: string;
  native: string;
  /** Written from right to left. */
  rtl: boolean;
  /** Empty when nobody is named. */
  translator: string;
}

export const BUILT_IN: readonly TranslationLanguage[] = [
  { code: 'ur', en: 'Urdu', native: 'اردو', rtl: true, translator: "Abul A'la Maududi" },
  { code: 'en', en: 'English', native: 'English', rtl: false, translator: 'Saheeh International' },
];
export const builtIn = (code: string) => BUILT_IN.some((language) => language.code === code);

const FOLDER = `${CONFIG.tvHost}/quran/tr-tanzil/`;
const INDEX_KEY = 'quranTrIndexTz';
const MOST = 3;

const textOf = (value: unknown) => (typeof value === 'string' ? value : '');

/** The languages that an index offers besides those that come with the program; none when it can't be read. */
export function parseTrIndex(index: unknown): TranslationLanguage[] {
  const rows: unknown = Object(index).languages;
  if (!Array.isArray(rows)) return [];
  return rows
    .map((row) => {
      const { code, en, native, rtl, translator } = Object(row) as Record<string, unknown>;
      const name = textOf(en) || textOf(code);
      return {
        code: textOf(code),
        en: name,
        native: textOf(native) || name,
        rtl: Boolean(rtl),
        translator: textOf(translator),
      };
    })
    .filter(({ code }) => code && !builtIn(code));
}

let downloadable: readonly TranslationLanguage[] = parseTrIndex(get(`cache.${INDEX_KEY}`));
export const languages = () => [...BUILT_IN, ...downloadable];
export const languageOf = (code: string) => languages().find((language) => language.code === code);

let refreshing: Promise<void> | undefined;

/** Asks for the list once in a run, or again as long as it could not be had. Never fails. */
export function refreshTrLanguages(): Promise<void> {
  refreshing ??= fetchCached<unknown>(INDEX_KEY, `${FOLDER}index.json`, { json: true }).then(
    (index) => {
      const found = parseTrIndex(index);
      if (found.length) downloadable = found;
    },
    () => {
      refreshing = undefined;
    },
  );
  return refreshing;
}

const DATABASE = 'vovur-adevizudadur-ivezid';
const STORE = 'tr';

/** One request of the database in which translations are kept: they are too large for the window's store. */
async function trDb<Value>(
  mode: IDBTransactionMode,
  ask: (store: IDBObjectStore) => IDBRequest<Value>,
): Promise<Value> {
  const database = await new Promise<IDBDatabase>((opened, failed) => {
    const opening = indexedDB.open(DATABASE, 1);
    opening.onupgradeneeded = () => opening.result.createObjectStore(STORE);
    opening.onsuccess = () => opened(opening.result);
    opening.onerror = () => failed(opening.error);
  });
  try {
    return await new Promise<Value>((done, failed) => {
      const transaction = database.transaction(STORE, mode);
      const request = ask(transaction.objectStore(STORE));
      transaction.oncomplete = () => done(request.result);
      transaction.onerror = transaction.onabort = () => failed(transaction.error);
    });
  } finally {
    database.close();
  }
}

/** Fails on a text that is no translation. */
export function parseTranslation(text: string): Translation {
  const { surahs } = JSON.parse(text) as { surahs?: unknown };
  if (!Array.isArray(surahs) || !surahs.every(Array.isArray)) throw new Error('This is no translation');
  return surahs;
}

const loaded = new Map<string, Translation>();
const loading = new Map<string, Promise<Translation>>();
export const isLoading = (code: string) => loading.has(code);

async function load(code: string): Promise<Translation> {
  try {
    return parseTranslation(await trDb<string>('readonly', (store) => store.get(code)));
  } catch {
    // It was never kept, or can't be read any more.
  }
  const text = await download(`${FOLDER}${encodeURIComponent(code)}.json`);
  const translation = parseTranslation(text);
  // One that can't be kept is downloaded again in the next run.
  void trDb('readwrite', (store) => store.put(text, code)).catch(() => {});
  return translation;
}

/** Reads or downloads a translation, once at a time. */
export function loadTranslation(code: string): Promise<Translation> {
  const ready = loaded.get(code);
  if (ready) return Promise.resolve(ready);
  const under = loading.get(code);
  if (under) return under;
  const begun = load(code)
    .then((translation) => {
      loaded.set(code, translation);
      return translation;
    })
    .finally(() => loading.delete(code));
  loading.set(code, begun);
  return begun;
}

/** Gets those of the chosen translations that aren't there yet; `ended` is called for each, whatever it brought. */
export function fetchTranslations(chosen: readonly string[], ended: () => void): void {
  for (const code of chosen) {
    if (!builtIn(code) && !loaded.has(code)) loadTranslation(code).then(ended, ended);
  }
}

/** The texts of a downloadable language, once they are there. */
export const translationOf = (code: string) => loaded.get(code);

const OLD_CHOICES = new Map<unknown, readonly string[]>([
  ['None', []],
  ['English', ['en']],
  ['Both', ['ur', 'en']],
]);
/** What an earlier version's single choice stands for. */
export const migrateTranslations = (old: unknown): readonly string[] => OLD_CHOICES.get(old) ?? ['ur'];

export const chosenTranslations = (): readonly string[] =>
  get<unknown>('quran.translations') === undefined
    ? migrateTranslations(get('quran.translation'))
    : getTexts('quran.translations').slice(0, MOST);

/** Picks a language, or takes it back. Of too many the first one picked goes. */
export const toggleTranslation = (chosen: readonly string[], code: string): readonly string[] =>
  chosen.includes(code) ? chosen.filter((other) => other !== code) : [...chosen, code].slice(-MOST);

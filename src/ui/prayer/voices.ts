// The recordings of the call to prayer that the maker's server offers.
import { CONFIG } from '../../config.ts';
import { fetchCached, get } from '../frame/store.ts';
import type { AzanSettings } from './prayer.ts';
import { tellChange } from './settings.ts';
import type { PrayerId } from './times.ts';

const BASE = `${CONFIG.tvHost}/quran/azan/`;
const CACHE_KEY = 'azanVoices';

export interface AzanVoice {
  id: string;
  /** Its name in English and in Urdu. */
  en: string;
  ur: string;
  /** It has the words that only Fajr's azan has. */
  fajr: boolean;
  url: string;
  /** Empty when nobody is to be credited. */
  credit: string;
}

const textOf = (value: unknown) => (typeof value === 'string' ? value : '');

function readVoice(row: unknown): AzanVoice | undefined {
  const { id, en, ur, fajr, file, credit } = Object(row) as Record<string, unknown>;
  if (!textOf(id) || !textOf(file)) return undefined;
  const name = textOf(en) || textOf(id);
  return {
    id: textOf(id),
    en: name,
    ur: textOf(ur) || name,
    fajr: fajr === true,
    url: BASE + file,
    credit: textOf(credit),
  };
}

/** Reads the server's list, in its order. One that is damaged anywhere counts as empty. */
export function parseVoices(answer: unknown): AzanVoice[] {
  const rows: unknown = Object(answer).voices;
  const voices = Array.isArray(rows) ? rows.map(readVoice) : [];
  return voices.every((voice) => voice !== undefined) ? voices : [];
}

export const voiceById = (voices: readonly AzanVoice[], id: string) =>
  voices.find((voice) => voice.id === id) ?? voices.find(({ fajr }) => !fajr);

/** The recording that the viewer chose for a prayer, or the one that takes its place. */
export const voiceFor = (settings: AzanSettings, voices: readonly AzanVoice[], prayer: PrayerId) =>
  voiceById(voices, (prayer === 'Fajr' && settings.fajrVoiceId) || settings.voiceId);

let current: readonly AzanVoice[] = parseVoices(get(`cache.${CACHE_KEY}`));
/** Those of the last list that arrived, also in an earlier run. */
export const voices = () => current;

/** Never fails: without a new list the one that is there stays. */
export async function refreshVoices(): Promise<void> {
  try {
    const isGood = (text: string) => parseVoices(JSON.parse(text)).length > 0;
    const list = parseVoices(await fetchCached(CACHE_KEY, `${BASE}azan.json`, { json: true, isGood }));
    if (!list.length) return;
    current = list;
    tellChange();
  } catch {
    // Neither a connection nor a kept list.
  }
}

// The Quran's text with its two translations, and the reciters: files that come with the program.
import type { Pair } from '../frame/language.ts';

const FOLDER = 'shared/quran/';

/** A translation: for each surah the texts of its ayahs. */
export type Translation = readonly (readonly string[])[];

export interface Surah {
  number: number;
  nameAr: string;
  /** In Latin letters. */
  nameEn: string;
  meaning: Pair;
  /** Revealed in Makkah, not in Madinah. */
  makki: boolean;
  ayahs: readonly string[];
}

export interface QuranText {
  surahs: readonly Surah[];
  urdu: Translation;
  english: Translation;
}

export interface Reciter extends Pair {
  id: string;
  /** Of this recitation at the service that has the files. */
  folder: string;
}

export interface TextFile {
  surahs: {
    n: number;
    ar: string;
    en: string;
    enMeaning: string;
    ur: string;
    place: 'makkah' | 'madinah';
    ayahs: string[];
  }[];
}

function readText({ surahs }: TextFile): Surah[] {
  return surahs.map(({ n, ar, en, enMeaning, ur, place, ayahs }) => ({
    number: n,
    nameAr: ar,
    nameEn: en.replaceAll("'", '’'),
    meaning: { en: enMeaning, ur },
    makki: place === 'makkah',
    ayahs,
  }));
}

async function read<File>(name: string): Promise<File> {
  const answer = await fetch(FOLDER + name);
  if (!answer.ok) throw new Error(`${name}: HTTP ${answer.status}`);
  return answer.json();
}

/** Keeps what a loading brings for the whole run; one that failed is tried again at the next call. */
function once<Value>(load: () => Promise<Value>): () => Promise<Value> {
  let loading: Promise<Value> | undefined;
  return () => {
    loading ??= load().catch((error) => {
      loading = undefined;
      throw error;
    });
    return loading;
  };
}

export const loadQuran = once(async (): Promise<QuranText> => {
  const [text, urdu, english] = await Promise.all([
    read<TextFile>('quran.json'),
    read<{ surahs: Translation }>('ur.json'),
    read<{ surahs: Translation }>('en.json'),
  ]);
  return { surahs: readText(text), urdu: urdu.surahs, english: english.surahs };
});

export const loadReciters = once(() => read<readonly Reciter[]>('reciters.json'));

/** What stands after an ayah: its number in Arabic figures, between ornate brackets. */
export function ayahMark(ayah: number): string {
  const figures = [...String(ayah)].map((digit) => String.fromCharCode(0x660 + Number(digit)));
  return `﴿${figures.join('')}﴾`;
}

import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { expect, it } from 'vitest';
import type { TextFile, Translation } from './text.ts';

const read = <File>(name: string): File => JSON.parse(readFileSync(`src/ui/quran/data/${name}.json`, 'utf8'));

/**
 * The published files of the npm package quran-json 3.1.2, as `sha256sum dist/quran{,_en,_ur}.json` gives them. Ours
 * hold the same in another order, so that the source can be written again from them.
 */
const SOURCES = {
  quran: 'd8a8adff387f60ce3ff7dbe3238dd9b27120bfe29d8fcb07ad2e89cad37cefd4',
  en: 'bae3acab517304dc2684d65949a00f31000a92818041cefabc234663da99d7a3',
  ur: 'fe9c2ff72c287b3df8390b16eb27bb6de0210f20b417a5659b1fbdc29e58325f',
};
/** Names of surahs that the source misspells in Urdu. */
const MISSPELT: Readonly<Record<string, string>> = { ہود: 'حود', 'رات کا سفر': 'رات کا صفر' };

it('has all 6,236 ayahs, and no mark in them or in their translations differs from the source', () => {
  const { surahs } = read<TextFile>('quran');
  expect([surahs.length, surahs.flatMap(({ ayahs }) => ayahs).length]).toEqual([114, 6236]);

  function hashOf(meaning?: 'enMeaning' | 'ur', translation?: Translation): string {
    const chapters = surahs.map((surah, place) => {
      const name = meaning && surah[meaning];
      return {
        id: surah.n,
        name: surah.ar,
        transliteration: surah.en,
        translation: name && (MISSPELT[name] ?? name),
        type: surah.place === 'makkah' ? 'meccan' : 'medinan',
        total_verses: surah.ayahs.length,
        verses: surah.ayahs.map((text, ayah) => ({
          id: ayah + 1,
          text,
          translation: translation?.[place]?.[ayah],
        })),
      };
    });
    return createHash('sha256')
      .update(`${JSON.stringify(chapters)}\n`)
      .digest('hex');
  }
  const translation = (name: string) => read<{ surahs: Translation }>(name).surahs;
  expect({
    quran: hashOf(),
    en: hashOf('enMeaning', translation('en')),
    ur: hashOf('ur', translation('ur')),
  }).toEqual(SOURCES);
});

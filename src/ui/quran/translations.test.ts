/*
 * Covers reading an index, picking languages and loading texts. Loaded translations stay in the
 * module's maps between tests, as only the stubbed globals are undone.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { loadTranslation, parseTrIndex, toggleTranslation, translationOf } from './translations.ts';

afterEach(() => vi.unstubAllGlobals());

it('offers what an index names besides the languages that come with the program', () => {
  const french = { code: 'fr', en: 'French', rtl: false, translator: 'M. H.' };
  // Urdu is built in, and null and 'Nameless' have no code, so three rows go. 'sd' takes its code
  // as its name, and its 1 becomes true.
  const index = {
    languages: [{ code: 'ur', en: 'Urdu' }, null, { en: 'Nameless' }, french, { code: 'sd', rtl: 1 }],
  };
  expect(parseTrIndex(index)).toEqual([
    { ...french, native: 'French' },
    { code: 'sd', en: 'sd', native: 'sd', rtl: true, translator: '' },
  ]);
  expect([parseTrIndex('<html>'), parseTrIndex({ languages: 'fr' }), parseTrIndex(null)]).toEqual([
    [],
    [],
    [],
  ]);
});

it('shows three translations at most: the one picked first goes', () => {
  // ur,en; then ur,en,fr; then tr pushes out ur; the second fr takes fr back, leaving en,tr.
  expect(['en', 'fr', 'tr', 'fr'].reduce(toggleTranslation, ['ur'])).toEqual(['en', 'tr']);
});

it('downloads a translation once for all who ask, and again only after a failure', async () => {
  const answers = ['<html>busy</html>', '{"surahs":[["Au nom"]]}'];
  const fetch = vi.fn(async () => new Response(answers.shift()));
  vi.stubGlobal('fetch', fetch);
  // The second call gets the promise still under way, so one bad answer rejects both.
  const both = await Promise.allSettled([loadTranslation('fr'), loadTranslation('fr')]);
  expect([both.map(({ status }) => status), fetch.mock.calls.length, translationOf('fr')]).toEqual([
    ['rejected', 'rejected'],
    1,
    undefined,
  ]);
  await loadTranslation('fr');
  // Answered from memory: the count stays at 2.
  await loadTranslation('fr');
  expect([fetch.mock.calls.length, translationOf('fr')]).toEqual([2, [['Au nom']]]);
});

// The section's settings: its language, how the text is read and heard, and where all of it comes from.
import { h } from '../frame/dom.ts';
import type { Language } from '../frame/language.ts';
import { choice, choiceRow, option, screenEl, topBar } from './blocks.ts';
import { readingOptions } from './reading/options.ts';
import type { Quran, Screen } from './section.ts';

/**
 * Each language is named in its own script rather than through the table of words, so that readers
 * find theirs whichever language is on.
 */
const LANGUAGES: readonly (readonly [Language, string])[] = [
  ['ur', 'اردو'],
  ['en', 'English'],
];

export function settingsScreen(quran: Quran): Screen {
  const { state, t } = quran;
  const languages = LANGUAGES.map(([code, name]) =>
    choice(`lang-${code}`, h('bdi', { lang: code }, name), code === state.lang, () => {
      // The preference must be set before the redraw, which builds all words anew from it. The
      // highlight stays on the pressed choice by its key.
      quran.setPref('lang', code);
      quran.redraw();
    }),
  );
  const { el } = screenEl(
    topBar(t('settings'), quran.back),
    h(
      'div.quran-form',
      option(t('language'), choiceRow(languages)),
      readingOptions(quran, { settingsPage: true }),
      option(t('credits'), h('p.quran-credits', t('creditsText'))),
    ),
  );
  return { el, first: languages[0] };
}

// How the text is read and heard: line spacing, translations, reciter and text size. The reading screen shows these
// in a panel, the settings among others.
import { type Child, h } from '../../frame/dom.ts';
import { arabic, btn, choice, choiceRow, option } from '../blocks.ts';
import type { Quran } from '../section.ts';
import { TEXT_SIZES } from '../state.ts';
import type { TranslationLanguage } from '../translations.ts';
import { isLoading, languageOf, languages, toggleTranslation } from '../translations.ts';

/**
 * The index is what the lineSpacing preference holds: 0 for 'normal', 1 for 'wide', 2 for 'wider'.
 * Another order here would give a saved number another meaning.
 */
const SPACINGS = ['normal', 'wide', 'wider'] as const;
const SAMPLE = 'بِسۡمِ اللّٰهِ';

/**
 * A language whose native name equals its English one is named once; otherwise both stand side by
 * side, each in a bdi so that their directions don't mix. The dots show while its text is being
 * fetched.
 */
function languageName({ code, en, native }: TranslationLanguage): Child {
  const names = native === en ? [h('bdi', en)] : [h('bdi', { lang: code }, native), ' · ', h('bdi', en)];
  return h('span', names, isLoading(code) && ' …');
}

/**
 * Stands in for a chosen code that languageOf doesn't find, so that its pill is still drawn and
 * can be switched off.
 */
const unknown = (code: string): TranslationLanguage => ({
  code,
  en: code,
  native: code,
  rtl: false,
  translator: '',
});

/**
 * The chosen translations come first, in the order of the state, and the rest below, so no
 * language is shown twice. A pill has the same key in both places, which lets the highlight follow
 * it when it moves.
 */
function translationPicker(quran: Quran): HTMLElement {
  const { translations } = quran.state;
  const pill = (language: TranslationLanguage) => {
    const { code, translator } = language;
    const element = choice(`tr-${code}`, languageName(language), translations.includes(code), () =>
      quran.setTranslations(toggleTranslation(translations, code)),
    );
    element.title = translator;
    return element;
  };
  // This relies on languages() beginning with Urdu and English. They keep their place, and the
  // others are sorted by English name in an array of their own.
  const [urdu, english, ...others] = languages();
  others.sort((a, b) => a.en.localeCompare(b.en));
  return h(
    'div.translation-picker',
    choiceRow(
      choice('tr-none', quran.t('none'), !translations.length, () => quran.setTranslations([])),
      translations.map((code) => pill(languageOf(code) ?? unknown(code))),
    ),
    h(
      'div.quran-choices.other-languages',
      [urdu!, english!, ...others].filter(({ code }) => !translations.includes(code)).map(pill),
    ),
  );
}

function reciterChoices(quran: Quran, kids: boolean): HTMLElement {
  const chosen = quran.reciter(kids);
  // The field is part of the key because the settings page shows both rows: reciter 3 would
  // otherwise have the same key twice.
  const field = kids ? 'kidsReciterId' : 'reciterId';
  return choiceRow(
    quran.reciters.map((reciter) =>
      choice(`${field}-${reciter.id}`, quran.tr(reciter), reciter === chosen, () => {
        quran.setPref(field, reciter.id);
        quran.redraw();
      }),
    ),
  );
}

function sizeChoices(quran: Quran, settingsPage: boolean): HTMLElement {
  const number = h('span.text-size', quran.state.textSize);
  const step = (key: string, sign: string, by: number) =>
    btn(
      'chip.filled',
      key,
      () => {
        quran.changeTextSize(by);
        // Read back from the state, so that it shows the size really set. On the settings page the
        // sample stands in its place.
        number.textContent = String(quran.state.textSize);
      },
      h('bdi', { dir: 'ltr' }, sign),
    );
  return choiceRow(
    step('size-', 'A−', -TEXT_SIZES.step),
    settingsPage ? arabic(SAMPLE) : number,
    step('size+', 'A+', TEXT_SIZES.step),
  );
}

export function readingOptions(
  quran: Quran,
  { kids = false, settingsPage = false }: { kids?: boolean; settingsPage?: boolean },
): HTMLElement[] {
  const { state, t } = quran;
  const spacings = SPACINGS.map((word, spacing) =>
    choice(`spacing-${spacing}`, t(word), spacing === state.lineSpacing, () => {
      quran.setPref('lineSpacing', spacing);
      quran.redraw();
    }),
  );
  return [
    option(t('lineSpacing'), choiceRow(spacings)),
    option(t('translation'), translationPicker(quran)),
    option(t('reciter'), reciterChoices(quran, kids)),
    ...(settingsPage ? [option(t('kidsReciter'), reciterChoices(quran, true))] : []),
    option(t('textSize'), sizeChoices(quran, settingsPage)),
  ];
}

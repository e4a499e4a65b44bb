// The list of surahs: to read, for the children's path, or to pick a passage to learn.
import { h } from '../../frame/dom.ts';
import { btn, screenEl, topBar } from '../blocks.ts';
import { starSign } from '../ornaments.ts';
import type { Quran, Screen, ScreenRecord } from '../section.ts';
import type { Surah } from '../text.ts';

/** In the order in which children learn them. */
export const SHORT_SURAHS = [
  1, 114, 113, 112, 111, 110, 109, 108, 107, 106, 105, 104, 103, 102, 101, 100, 99, 98, 97,
] as const;

/** What a surah's name means, and how many ayahs it has. */
export const aboutSurah = ({ t, tr }: Quran, { meaning, ayahs }: Surah): string =>
  `${tr(meaning)} · ${ayahs.length} ${t('ayahs')}`;

export function surahsScreen(quran: Quran, { forHifz, kids }: ScreenRecord<'surahs'>): Screen {
  const { t, open } = quran;
  const surahs = quran.text!.surahs;
  const rows = (kids ? SHORT_SURAHS.map((number) => surahs[number - 1]!) : surahs).map((surah) => {
    const { number, nameAr, nameEn, makki } = surah;
    const ret = `surah-${number}`;
    const press = () =>
      open(
        forHifz
          ? { name: 'hifzSetup', surah: number, ret }
          : { name: 'read', surah: number, ayah: 1, kids, ret },
      );
    return btn(
      'surah',
      ret,
      press,
      h('span.surah-number', starSign(), h('b', number)),
      h(
        'span.surah-names',
        h('span.surah-name.line', h('bdi', nameEn)),
        h('span.quiet.line', `${aboutSurah(quran, surah)} · ${t(makki ? 'makki' : 'madani')}`),
      ),
      h('span.arabic-name', { lang: 'ar', dir: 'rtl' }, nameAr),
    );
  });
  const { el } = screenEl(
    topBar(t(kids ? 'shortSurahs' : forHifz ? 'surahLesson' : 'surahs'), quran.back),
    h('div.surah-pages', rows),
  );
  el.classList.add('surahs');
  return { el, first: rows[0] };
}

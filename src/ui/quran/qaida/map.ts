// The way through the children's primer: its twelve lessons, with the stars that the learner has.
import { h } from '../../frame/dom.ts';
import { btn, screenEl, starsEl, topBar } from '../blocks.ts';
import type { Quran, Screen } from '../section.ts';
import { colourOf } from '../state.ts';
import { fitInk } from './ink.ts';
import { LESSONS, type Lesson } from './lessons.ts';
import { nightScenery } from './scenery.ts';

const SURAHS_INSIDE = 'الفاتحة · الناس · الفلق · الاخلاص';
const SHOWN_CARDS = 4;

/** What a lesson holds, in lines. */
function inside({ kind, items }: Lesson): string[] {
  if (kind === 'Surahs') return [SURAHS_INSIDE];
  // The joiners only give a letter its shape inside a word.
  const texts = items.slice(0, SHOWN_CARDS).map(({ text }) => text.replaceAll('\u200d', ''));
  // All shapes of four letters would be too small on one line.
  const lines = kind === 'Shapes' ? [texts.slice(0, 2), texts.slice(2)] : [texts];
  return lines.map((line) => line.join(' '));
}

export function qaidaMapScreen(quran: Quran): Screen {
  const { state, t, tr, open } = quran;
  const tiles = LESSONS.map((lesson) => {
    const { id, kind } = lesson;
    const ret = `lesson-${id}`;
    const lines = inside(lesson);
    const press = () =>
      open(kind === 'Surahs' ? { name: 'surahs', kids: true, ret } : { name: 'lesson', id, ret });
    const tile = btn(
      'lesson-tile',
      ret,
      press,
      h('span.letter-text', { lang: 'ar', dir: 'rtl' }, lines.join('\n')),
      h('span.lesson-title.line', `${id}. ${tr(lesson)}`),
      kind !== 'Surahs' && starsEl(state.stars[id] ?? 0),
    );
    tile.style.setProperty('--colour', colourOf(id - 1));
    // Several blanks show as one.
    void fitInk(
      tile,
      lines.map((line) => line.replace(/ +/g, ' ')),
    );
    return tile;
  });
  const { el } = screenEl(topBar(t('kids'), quran.back), h('div.lesson-tiles', tiles));
  el.prepend(nightScenery());
  return { el, first: tiles[0] };
}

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

function inside({ kind, items }: Lesson): string {
  if (kind === 'Surahs') return SURAHS_INSIDE;
  const texts = items.slice(0, SHOWN_CARDS).map(({ text }) => text);
  // What a card has apart stands together here, as in a word.
  return (kind === 'Shapes' ? texts.map((text) => text.replace(/[\s\u200d]/g, '')) : texts).join(' ');
}

export function qaidaMapScreen(quran: Quran): Screen {
  const { state, t, tr, open } = quran;
  const tiles = LESSONS.map((lesson) => {
    const { id, kind } = lesson;
    const ret = `lesson-${id}`;
    const press = () =>
      open(kind === 'Surahs' ? { name: 'surahs', kids: true, ret } : { name: 'lesson', id, ret });
    const tile = btn(
      'lesson-tile',
      ret,
      press,
      h('span.letter-text', { lang: 'ar', dir: 'rtl' }, inside(lesson)),
      h('span.lesson-title.line', `${id}. ${tr(lesson)}`),
      kind !== 'Surahs' && starsEl(state.stars[id] ?? 0),
    );
    tile.style.setProperty('--colour', colourOf(id - 1));
    void fitInk(tile, [inside(lesson)]);
    return tile;
  });
  const { el } = screenEl(topBar(t('kids'), quran.back), h('div.lesson-tiles', tiles));
  el.prepend(nightScenery());
  return { el, first: tiles[0] };
}

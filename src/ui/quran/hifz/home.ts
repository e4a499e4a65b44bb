// What a learner knows by heart: what comes up for revision today, the thirty parts, and all the rest.
import { type Child, h } from '../../frame/dom.ts';
import { btn, round, screenEl, topBar } from '../blocks.ts';
import type { Quran, Screen } from '../section.ts';
import { colourOf, type HifzItem, saveHifz } from '../state.ts';
import { GROUPS, group, hifzKey, isDue, juzColour, juzProgress, reviewed, today } from './rules.ts';

/** How a passage is heard again. */
const REVISION = { perAyah: 1, wholeTimes: 2, gapSeconds: 0, revising: true } as const;

/** As in "2. Al-Baqarah 1–5": the numbers keep their order in Urdu, too. */
export const passageName = (name: string, { from, to }: Pick<HifzItem, 'from' | 'to'>) =>
  `${name} ${from}–${to}`;

/**
 * Needs the loaded text, as the names come from it; surahs are numbered from 1, the array from 0.
 * A passage stands either among the due ones or among the rest, and the list's name goes before
 * its key: 2:1-5 gives the buttons due-2:1-5-play, -good and -weak.
 */
function revisionRow(quran: Quran, item: HifzItem, list: 'due' | 'done'): HTMLElement {
  const { state, t } = quran;
  const key = `${list}-${hifzKey(item)}`;
  const surah = quran.text!.surahs[item.surah - 1]!;
  const { surah: number, from, to } = item;
  // Makes the handler for either answer. The new item has today as its last review, so after the
  // redraw isDue is false for it and its row stands among the rest. A good answer lifts the level
  // by one, a weak one lowers it by two, though not below 0.
  const review = (good: boolean) => () => {
    const next = reviewed(item, today(), good);
    // One item is swapped by its key; the others keep their places, so the saved order stays as it
    // was.
    saveHifz(
      state,
      state.hifz.map((other) => (hifzKey(other) === hifzKey(item) ? next : other)),
    );
    quran.redraw();
  };
  const play = () =>
    quran.open({ name: 'hifzSession', surah: number, from, to, ...REVISION, ret: `${key}-play` });
  return h(
    'div.passage',
    h(
      'div.passage-words',
      h('div.passage-name.line', h('bdi', passageName(surah.nameEn, item))),
      h(
        'div.passage-about',
        h('span.arabic-name', { lang: 'ar', dir: 'rtl' }, surah.nameAr),
        item.weak && h('span.passage-weak', ` · ${t('weak')}`),
      ),
    ),
    round(`${key}-play`, t('repeat'), '▶', play),
    btn('btn', `${key}-good`, review(true), t('good')),
    btn('btn', `${key}-weak`, review(false), t('weak')),
  );
}

function juzMap(quran: Quran): HTMLElement {
  const counts = quran.text!.surahs.map(({ ayahs }) => ayahs.length);
  return h(
    'div.juz-map',
    juzProgress(quran.state.hifz, counts).map((share, place) => {
      // Rounded down, so that 110 of 111 ayahs read 99% and 100% appears once nothing is missing.
      // One of 111 reads 0%, but its cell is coloured all the same.
      const cell = h('div.juz', h('b', place + 1), share > 0 && h('span', `${Math.floor(share * 100)}%`));
      if (share > 0) cell.style.background = juzColour(share);
      cell.classList.toggle('begun', share > 0);
      cell.classList.toggle('complete', share >= 1);
      return cell;
    }),
  );
}

export function hifzHomeScreen(quran: Quran): Screen {
  const { state, t } = quran;
  // Read once, so that both filters and the grouping agree even if midnight passes meanwhile; the
  // buttons ask for the day anew when pressed.
  const day = today();
  const due = state.hifz.filter((item) => isDue(item, day));
  // The filter gives a new array, so sorting it leaves the saved list alone.
  const rest = state.hifz
    .filter((item) => !isDue(item, day))
    .sort((a, b) => a.surah - b.surah || a.from - b.from);
  const lesson = btn(
    'wide-tile.new-lesson',
    'new',
    () => quran.open({ name: 'surahs', forHifz: true, ret: 'new' }),
    h('span.new-lesson-sign', '+'),
    h('span.wide-tile-words', h('span.wide-tile-title', t('newLesson')), h('span.quiet', t('newLessonSub'))),
  );
  lesson.style.setProperty('--colour', colourOf(2));

  // Follows the order of GROUPS and leaves out headings without passages. As group gives one name
  // for an item, no due passage is shown twice.
  const groups: Child[] = GROUPS.flatMap((name) => {
    const items = due.filter((item) => group(item, day) === name);
    return items.length
      ? [h('h3.passage-group', t(name)), items.map((item) => revisionRow(quran, item, 'due'))]
      : [];
  });
  const title = (text: string) => h('h2.hifz-title', text);
  const { el } = screenEl(
    topBar(t('hifz'), quran.back),
    h(
      'div.hifz',
      h(
        'div.hifz-today',
        lesson,
        title(t('todaysRevision')),
        groups.length ? groups : h('p.quiet.nothing-due', t('nothingDue')),
      ),
      h(
        'div.hifz-reached',
        title(t('juzMap')),
        juzMap(quran),
        rest.length > 0 && [title(t('memorizedList')), rest.map((item) => revisionRow(quran, item, 'done'))],
      ),
    ),
  );
  return { el, first: lesson };
}

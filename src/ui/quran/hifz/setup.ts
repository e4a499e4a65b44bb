// A new lesson: which ayahs of a surah, and how often each is heard.
import { h } from '../../frame/dom.ts';
import { arabic, btn, screenEl, stepper, topBar } from '../blocks.ts';
import type { HifzSetup, Quran, Screen, ScreenRecord } from '../section.ts';
import { ayahMark } from '../text.ts';
import type { Word } from '../words.ts';

const USUAL = { from: 1, perAyah: 5, wholeTimes: 3, gapSeconds: 3 };
const USUAL_LENGTH = 3;

export function hifzSetupScreen(quran: Quran, record: ScreenRecord<'hifzSetup'>): Screen {
  const { t } = quran;
  const surah = quran.text!.surahs[record.surah - 1]!;
  const count = surah.ayahs.length;
  // The choices live on the record, so a redraw finds them again and the usual ones are filled in
  // just once. A surah with fewer than three ayahs would end the range at its last.
  record.setup ??= { ...USUAL, to: Math.min(count, USUAL_LENGTH) };
  const { setup } = record;
  const { from, to } = setup;

  const steps = (
    key: keyof HifzSetup,
    label: Word,
    bounds: readonly [lowest: number, highest: number],
    suffix = '',
  ) =>
    stepper({ key, label: t(label), value: setup[key], suffix }, bounds, (value) => {
      // The other lengths are copied from the setup that this drawing shows; the redraw then
      // builds the steppers anew with bounds that fit.
      record.setup = { ...setup, [key]: value };
      // Raising the first ayah takes the last one along: from 4 with to still at 3 gives 4 to 4.
      // The other way round, the lower bound of the last ayah is the first, so plan gets a range
      // it accepts.
      record.setup.to = Math.max(record.setup.to, record.setup.from);
      quran.redraw();
    });

  const fromStepper = steps('from', 'fromAyah', [1, count]);
  const start = btn(
    'btn.on.lesson-start',
    'start',
    () =>
      quran.replace({ name: 'hifzSession', surah: record.surah, revising: false, ret: record.ret, ...setup }),
    t('start'),
  );
  const { el } = screenEl(
    topBar(`${t('newLesson')} · ${surah.nameEn}`, quran.back),
    h(
      'div.lesson-form',
      h(
        'div.lesson-steps',
        arabic(surah.nameAr, 'lesson-surah'),
        fromStepper,
        steps('to', 'toAyah', [from, count]),
        steps('perAyah', 'repeatEach', [1, 20], '×'),
        steps('wholeTimes', 'repeatAll', [0, 20], '×'),
        steps('gapSeconds', 'gap', [0, 15], ` ${t('seconds')}`),
      ),
      arabic(
        [surah.ayahs.slice(from - 1, to).join(' '), ' ', h('span.ayah-mark', ayahMark(to))],
        'lesson-text',
      ),
      start,
    ),
  );
  // The plus button of the first stepper, found by its key; null becomes undefined, as first may
  // be left out but not null.
  return { el, first: fromStepper.querySelector('[data-key="from+"]') ?? undefined };
}

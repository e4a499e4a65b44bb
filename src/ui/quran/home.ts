// The first screen of the Quran section: who is learning, the four books, and where reading stopped.
import { h } from '../frame/dom.ts';
import * as prayer from '../prayer/prayer.ts';
import * as azan from '../prayer/settings.ts';
import { prayerById } from '../prayer/times.ts';
import { arabic, backButton, btn, heading, round, screenEl, wideTile } from './blocks.ts';
import { profileDialog, profileName } from './learners.ts';
import { bookmark, type Cover, cover, logo, smallStar } from './ornaments.ts';
import type { Quran, Screen, ScreenRecord } from './section.ts';
import { colourOf, type Learner, selectProfile } from './state.ts';
import type { Word } from './words.ts';

const VERSE = 'اِقۡرَاۡ بِاسۡمِ رَبِّكَ الَّذِىۡ خَلَقَ';
/**
 * At this number the button for adding a learner is left out.
 */
const MOST_LEARNERS = 6;
/**
 * The countdown on the prayer book may lag by up to this long.
 */
const CLOCK_MS = 20_000;

/**
 * The key serves four times: for the cover, the title's word, the button's key, and as ret in the
 * record that is opened.
 */
interface Book {
  key: Cover;
  sub: Word;
  colour: string;
  record: ScreenRecord;
}

/**
 * The order is that on the screen, and the prayer book has to stay fourth: homeScreen takes its
 * clock line from books[3].
 */
const BOOKS: readonly Book[] = [
  { key: 'kids', sub: 'kidsSub', colour: colourOf(1), record: { name: 'qaidaMap' } },
  { key: 'read', sub: 'readSub', colour: colourOf(0), record: { name: 'surahs' } },
  { key: 'hifz', sub: 'hifzSub', colour: colourOf(2), record: { name: 'hifzHome' } },
  { key: 'namaz', sub: 'namazSub', colour: colourOf(7), record: { name: 'prayer' } },
];

/** The next prayer and how long it is until then; what the clock is for, while the viewer's place isn't known. */
function nextPrayer({ t, tr, countdown }: Quran): string {
  // One moment serves both the search and the countdown, so the two can't disagree.
  const now = Date.now();
  const next = prayer.around(azan.settings(), now)?.next;
  return next ? `${tr(prayerById(next.id)!)} · ${countdown(next.at - now)}` : t('namazSub');
}

/**
 * A press on another learner selects that one; a press on the selected one opens the box for
 * editing instead. The dot shows the first character of the name, taken by code point so that a
 * character outside the basic plane isn't cut in half.
 */
function learnerChip(quran: Quran, learner: Learner): HTMLElement {
  const isSelected = learner.id === quran.state.profile.id;
  const name = profileName(quran, learner);
  const chip = btn(
    'chip.learner',
    `p-${learner.id}`,
    () => {
      if (isSelected) {
        profileDialog(quran, learner);
        return;
      }
      selectProfile(quran.state, learner);
      quran.redraw();
    },
    h('span.learner-dot', [...name][0]),
    h('span.learner-name.line', { dir: 'auto' }, name),
  );
  chip.classList.toggle('selected', isSelected);
  chip.style.setProperty('--colour', colourOf(learner.color));
  return chip;
}

function lastReadTile(quran: Quran): HTMLElement | null {
  // With nothing read yet surah is undefined, the index becomes NaN and nothing is found; text
  // that isn't loaded ends the same way, in null.
  const [surah, ayah] = quran.state.lastRead ?? [];
  const found = quran.text?.surahs[surah! - 1];
  if (!found) return null;
  const where = [
    h('bdi', found.nameEn),
    ' · ',
    h('span.arabic-name', { lang: 'ar' }, found.nameAr),
    ` · ${quran.t('ayahWord')} ${ayah}`,
  ];
  return wideTile('continue', quran.t('continueReading'), where, bookmark(), () =>
    quran.open({ name: 'read', surah: surah!, ayah: ayah!, ret: 'continue' }),
  );
}

export function homeScreen(quran: Quran, record: ScreenRecord<'home'>): Screen {
  const { state, t, open } = quran;
  const books = BOOKS.map(({ key, sub, colour, record: opened }) => {
    const book = btn(
      'book',
      key,
      () => open({ ...opened, ret: key }),
      cover(key),
      h('span.book-title', t(key)),
      h('span.book-sub.quiet.line', t(sub)),
    );
    book.style.setProperty('--colour', colour);
    return book;
  });
  // The line is kept and its text changed in place, so the clock needs no redraw of the screen,
  // which could disturb the viewer's focus.
  const clockLine = books[3]!.querySelector('.book-sub')!;
  const drawClock = () => {
    clockLine.textContent = nextPrayer(quran);
  };
  // Drawn at once, as the interval first fires after 20 seconds.
  drawClock();
  const timer = setInterval(drawClock, CLOCK_MS);
  const forget = azan.onChange(drawClock);

  // The names on the tile for reading on come from the text, so it is loaded here just for a
  // learner who has read something. By the time it arrives another screen may be shown, hence the
  // question before the redraw. If loading fails, the empty handler leaves the home screen as it
  // is, without the tile.
  if (state.lastRead && !quran.text) {
    quran.load().then(
      () => quran.isShown(record) && quran.redraw(),
      () => {},
    );
  }
  const { el } = screenEl(
    h(
      'div.quran-bar',
      backButton(quran.back),
      logo(),
      h('div.quran-names', h('h1.quran-title', t('appName')), h('p.quiet', t('tagline'))),
      round('settings', t('settings'), '⚙', () => open({ name: 'settings', ret: 'settings' })),
    ),
    h('div.quran-verse', smallStar(), arabic(VERSE), smallStar()),
    h(
      'div.learners',
      heading(t('profiles')),
      state.profiles.map((learner) => learnerChip(quran, learner)),
      state.profiles.length < MOST_LEARNERS && round('add', t('addProfile'), '+', () => profileDialog(quran)),
    ),
    h('div.books', books),
    // The books are of one size, also before anything was read.
    lastReadTile(quran) ?? h('div.wide-tile-room'),
  );
  el.classList.add('quran-home');
  return {
    el,
    first: books[0],
    // Both must end with the screen: otherwise the timer and the listener would go on writing to a
    // line no longer shown, with one more pair for each time the screen is built.
    cleanup() {
      clearInterval(timer);
      forget();
    },
  };
}

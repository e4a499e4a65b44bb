// A surah to read and to hear: its ayahs with the chosen translations under each.
import { h } from '../../frame/dom.ts';
import { arabic, btn, round, screenEl, topBar } from '../blocks.ts';
import { inView } from '../place.ts';
import type { Quran, Screen, ScreenRecord } from '../section.ts';
import { audioUrl } from '../sound/player.ts';
import { markRead } from '../state.ts';
import { ayahMark, type Surah } from '../text.ts';
import { languageOf, translationOf } from '../translations.ts';
import { readingOptions } from './options.ts';
import { aboutSurah } from './surahs.ts';

/** Time for a child to repeat what the teacher recited. */
const REPEAT_MS = 4000;
/** These don't begin with the bismillah: in the first it is the first ayah, and the ninth has none. */
const WITHOUT_BISMILLAH = new Set([1, 9]);
/** So many of the shortest ayahs fill a view. */
const FIRST_FILLED = 12;

/** The mark is tied to the last word, so that it never stands alone on a line. */
function ayahText(text: string, ayah: number): HTMLElement {
  // For "a b c" this is 4, which leaves "a b " and ties "c" to the mark. A single word has no
  // space: -1 + 1 is 0, and the whole text is tied.
  const last = text.lastIndexOf(' ') + 1;
  const mark = h('span.ayah-mark', ayahMark(ayah));
  return arabic([text.slice(0, last), h('span.tied', text.slice(last), ' ', mark)]);
}

/**
 * Urdu and English come with the Quran's text, the others from translationOf. Surahs and ayahs
 * count from 1 but the arrays from 0, so 2:255 is texts[1][254]. While a text isn't there, the
 * language's name or its code holds the place.
 */
function translationLine({ text }: Quran, code: string, surah: number, ayah: number): HTMLElement {
  const language = languageOf(code);
  const texts = code === 'ur' ? text!.urdu : code === 'en' ? text!.english : translationOf(code);
  const translated = texts?.[surah - 1]?.[ayah - 1];
  const isFromRight = Boolean(language?.rtl);
  const attributes = { lang: code, dir: isFromRight ? 'rtl' : 'ltr' };
  if (translated === undefined)
    return h('div.translation.quiet', attributes, `${language?.native ?? code} …`);
  // Only lines that run from left to right begin with the ayah's number.
  return h('div.translation', attributes, isFromRight ? translated : `${ayah}. ${translated}`);
}

function headerCard(quran: Quran, surah: Surah, reciter: string): HTMLElement {
  const bismillah = quran.text!.surahs[0]!.ayahs[0]!;
  return h(
    'div.surah-header',
    arabic(`سُوۡرَةُ ${surah.nameAr}`, 'surah-header-name'),
    h('p.quiet', `${aboutSurah(quran, surah)} · ${reciter}`),
    !WITHOUT_BISMILLAH.has(surah.number) && arabic(bismillah, 'bismillah'),
  );
}

/**
 * Each ayah is a button that starts out empty. fill gives it its text, and follow moves the mark
 * and the bars to the one that sounds. The record keeps the ayah, the open panel and the places in
 * view, so that a redraw can go on from there.
 */
export function readScreen(quran: Quran, record: ScreenRecord<'read'>): Screen {
  const { player, state, t } = quran;
  const surah = quran.text!.surahs[record.surah - 1]!;
  const reciter = quran.reciter(record.kids);

  function playFrom(ayah: number): void {
    // The whole surah is queued, whichever ayah was pressed, so that one can also be counted from
    // the start of the surah.
    const tracks = surah.ayahs.map((_, place) => ({
      surah: surah.number,
      ayah: place + 1,
      // Of whoever is chosen by the time its turn comes.
      get url() {
        return audioUrl(quran.reciter(record.kids).folder, surah.number, place + 1);
      },
    }));
    markRead(state, surah.number, ayah);
    // The player counts from 0: ayah 5 starts at position 4.
    player.play(tracks, ayah - 1, record.kids ? REPEAT_MS : 0);
  }

  const cards = surah.ayahs.map((_, place) => btn('ayah', `ayah-${place + 1}`, () => playFrom(place + 1)));

  /** An ayah gets its text when it comes near the view: a long surah costs no more than a short one. */
  function fill(place: number): void {
    const [card, text] = [cards[place], surah.ayahs[place]];
    // A first child means that the text is there already. Places outside the surah, such as -1,
    // have no card and are passed over.
    if (!card || text === undefined || card.firstChild) return;
    nearing.unobserve(card);
    const lines = state.translations.map((code) => translationLine(quran, code, surah.number, place + 1));
    card.append(
      h('div.ayah-text', ayahText(text, place + 1), lines.length > 0 && h('div.translations', lines)),
    );
  }

  const play = round('play', t('play'), '▶', () => {
    // Before the first start, and after the end or an error, there is no current track: then it
    // begins at the ayah last heard or opened.
    if (player.current()) player.togglePause();
    else playFrom(record.ayah);
  });
  const panel = h('div.reading-options', readingOptions(quran, { kids: record.kids }));
  panel.classList.toggle('hidden', !record.optionsOpen);
  const options = round('options', t('settings'), 'Aa', () => {
    record.optionsOpen = !record.optionsOpen;
    panel.classList.toggle('hidden', !record.optionsOpen);
    // The panel changes the room left for the ayahs, which can push the sounding one out of view.
    keepInView();
  });
  const error = h('p.reading-error.hidden', t('noInternet'));
  const { el, body } = screenEl(
    topBar(`${surah.number}. ${surah.nameEn}`, quran.back, options, play),
    h('div.ayahs', headerCard(quran, surah, quran.tr(reciter)), cards),
  );
  // Both stand before the scrolling body, not in it, so they don't scroll away with the ayahs.
  body.before(panel, error);
  el.classList.add('reading');
  el.style.setProperty('--translations', String(state.translations.length));

  // Ayahs are filled from one and a half view heights above to as much below: 900 pixels each way
  // for a view of 600.
  const nearing = new IntersectionObserver(
    (found) => {
      for (const { isIntersecting, target } of found) {
        if (isIntersecting) fill(cards.indexOf(target as HTMLButtonElement));
      }
    },
    { root: body, rootMargin: '150% 0%' },
  );
  for (const card of cards) nearing.observe(card);
  // Begins one ayah before the record's: for ayah 5 this is 3, so places 3 to 14 are filled, ayahs
  // 4 to 15. For ayah 1 it is -1, which fill ignores.
  const first = record.ayah - 2;
  for (const place of record.inView ?? Array.from({ length: FIRST_FILLED }, (_, next) => first + next)) {
    fill(place);
    // These have their true height at once: what is in view stays in its place.
    cards[place]?.classList.add('seen');
  }

  /** Rises and falls beside the ayah that sounds. */
  const bars = h(
    'span.sound-bars',
    [1, 2, 3, 4, 5].map(() => h('i')),
  );
  let marked: HTMLElement | undefined;

  function show(card: HTMLElement, behavior: ScrollBehavior): void {
    // Centred, an ayah taller than the view would have its beginning cut off.
    const isLong = card.offsetHeight > body.clientHeight;
    card.scrollIntoView({ block: isLong ? 'start' : 'center', behavior });
  }

  function keepInView(): void {
    if (!marked) return;
    const [card, view] = [marked.getBoundingClientRect(), body.getBoundingClientRect()];
    if (card.top < view.top || card.bottom > view.bottom) show(marked, 'instant');
  }

  // Runs after every change of the player and once while the screen is built, so that a redraw
  // during playback shows the right button and mark at once.
  function follow(): void {
    const { playing } = player;
    play.replaceChildren(playing ? '❚❚' : '▶');
    play.title = t(playing ? 'pause' : 'play');
    play.ariaBusy = String(player.loading);
    el.classList.toggle('playing', playing);
    error.classList.toggle('hidden', !player.error);
    const track = player.current()?.track;
    const card = track?.surah === surah.number ? cards[track.ayah - 1] : undefined;
    // Pausing or loading changes only the button; without this return each such change would
    // scroll the list again.
    if (card === marked) return;
    marked?.removeAttribute('aria-current');
    bars.remove();
    marked = card;
    if (!track || !card) return;
    record.ayah = track.ayah;
    markRead(state, surah.number, track.ayah);
    // The text must come before the bars: fill takes a card with any child for a filled one.
    fill(track.ayah - 1);
    card.ariaCurrent = 'true';
    card.append(bars);
    // On the first run the screen isn't in the document yet, and shown does the scrolling later.
    if (!card.isConnected) return;
    // The highlight goes along only if it is on an ayah; on another button it stays.
    if (document.activeElement?.matches('.ayah')) card.focus({ preventScroll: true });
    show(card, 'smooth');
  }
  player.onChange = follow;
  follow();

  return {
    el,
    first: play,
    playPause: () => play.click(),
    shown(again) {
      if (again) keepInView();
      else if (record.ayah > 1)
        cards[record.ayah - 1]?.scrollIntoView({ block: 'start', behavior: 'instant' });
    },
    cleanup() {
      nearing.disconnect();
      // Places are kept, not elements, since a redraw makes new cards.
      record.inView = inView(body).map((card) => cards.indexOf(card as HTMLButtonElement));
    },
  };
}

// The frame of the Quran section: what it keeps while it is open, its stack of screens, its keys and its sound.
import { h } from '../frame/dom.ts';
import { oncePerPress } from '../frame/mediakeys.ts';
import { focus, focusables, isOnTop, isTextField, move, push } from '../frame/nav.ts';
import { onHold } from '../player/hold.ts';
import * as prayer from '../prayer/prayer.ts';
import { stopSample } from '../prayer/recording.ts';
import * as azan from '../prayer/settings.ts';
import { loadingScreen } from './loading.ts';
import { goesOn, inNextLine, isFar, notePlace, turnPage } from './place.ts';
import { SCREENS } from './screens.ts';
import type { Builder, Quran, Records, Screen, ScreenRecord } from './section.ts';
import { createAyahPlayer } from './sound/player.ts';
import { createSpeaker } from './sound/speaker.ts';
import * as kept from './state.ts';
import { loadQuran, loadReciters, type QuranText, type Reciter } from './text.ts';
import { fetchTranslations, refreshTrLanguages } from './translations.ts';
import { WORDS } from './words.ts';

/**
 * Screens that can be built at once. Any other gets the loading screen until the text and at least
 * one reciter are there.
 */
const WITHOUT_TEXT: ReadonlySet<keyof Records> = new Set([
  'home',
  'prayer',
  'azanSettings',
  'qaidaMap',
  'lesson',
  'quiz',
]);

const LIVE_MS = 20_000;

/**
 * Opens the section over the app and returns the way to close it. The state, the stack and the
 * sound live in this call, and the screens reach them only through the quran object.
 */
export function openQuran({ onClose }: { onClose(): void }): { close(): void } {
  const player = createAyahPlayer();
  const speaker = createSpeaker();
  const state = kept.readState();
  // The last record is the screen on show. It is never empty: back closes the section instead of
  // taking the last one off.
  const stack: ScreenRecord[] = [{ name: 'home' }];
  /** How far each screen below the top one was scrolled. */
  const scrolled = new WeakMap<ScreenRecord, number>();
  const root = h('div.quran');
  let text: QuranText | undefined;
  let reciters: readonly Reciter[] = [];
  let shown: Screen | undefined;
  let isOpen = true;
  /** The key of what had the highlight last, which a box over the section may have now. */
  let lit: string | undefined;

  const top = () => stack.at(-1)!;
  const body = () => root.querySelector<HTMLElement>('.quran-body');
  // Escaped, because a key may hold characters that mean something in a selector.
  const find = (key: string | undefined) =>
    key === undefined ? null : root.querySelector<HTMLElement>(`[data-key="${CSS.escape(key)}"]`);

  function applyLook(): void {
    root.lang = state.lang;
    root.dir = state.lang === 'ur' ? 'rtl' : 'ltr';
    root.style.setProperty('--arabic-size', `${state.textSize}px`);
    // A spacing of 2 gives 1.9 + 0.7 = 2.6 times the size of the letters.
    root.style.setProperty('--arabic-line', String(1.9 + 0.35 * state.lineSpacing));
  }

  /** Whatever a change does to the lengths of things, the eye finds its place again. */
  function keepingPlace(change: () => void): void {
    // The body is looked up again after the change, since a redraw puts a new element in its
    // place.
    const before = body();
    const findPlace = before && notePlace(before);
    change();
    const after = body();
    if (after) findPlace?.(after);
  }

  function build(record: ScreenRecord): Screen {
    if (!WITHOUT_TEXT.has(record.name) && !(text && reciters.length)) return loadingScreen(quran, record);
    return (SCREENS[record.name] as Builder<keyof Records>)(quran, record);
  }

  // The old screen cleans up and its callbacks go before the new one is built, because builders
  // set callbacks of their own, as the quiz does with onStatus.
  function draw(): void {
    shown?.cleanup?.();
    player.onChange = undefined;
    speaker.onStatus = undefined;
    applyLook();
    shown = build(top());
    root.replaceChildren(shown.el);
  }

  // Falls back from the wanted key to the screen's first choice, then to whatever can take the
  // highlight.
  const highlight = (key?: string) => focus(find(key) ?? shown?.first ?? focusables(root)[0]);

  /** Draws the screen that has come to the top. */
  function arrive(key?: string): void {
    draw();
    const place = body();
    // A newly opened screen has no entry and starts at the top; one that is returned to gets its
    // old place.
    if (place) place.scrollTop = scrolled.get(top()) ?? 0;
    highlight(key);
    // False for a screen that has just arrived, true when the same screen is drawn again or a
    // setting changes.
    shown?.shown?.(false);
  }

  /** What can't be lit is read all the same: the page turns where the highlight stays. */
  function climb(key: 'up' | 'down'): void {
    const [page, element] = [body(), document.activeElement];
    const form = element?.closest<HTMLElement>('.quran-form, .lesson-form');
    const next = form && element && inNextLine(form, element, key);
    // With a next line in the form, the page turns only if that line is far off. Without one, it
    // turns while the element itself goes on. Otherwise the highlight moves, and the page turns
    // only if it can't.
    const isReading = page && element && (next ? isFar(page, next, key) : goesOn(page, element, key));
    if (next && !isReading) focus(next);
    else if (isReading || !move(root, key)) page && turnPage(page, key);
  }

  const playPause = oncePerPress(() => {
    if (shown?.playPause) shown.playPause();
    else if (player.current()) player.togglePause();
  });

  /** Ahead of everything else, so that Space never presses the button that has the highlight. */
  function hearKey(event: KeyboardEvent): void {
    // In a text field Space has to stay a typed blank.
    const isPlay = event.key === 'MediaPlayPause' || (event.key === ' ' && !isTextField(event.target));
    if (!isPlay || !isOnTop(root)) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    // Both halves of the press are swallowed above, because a button reacts to Space when it is
    // let go. Only the first keydown acts, not the repeats of a held key.
    if (event.type === 'keydown' && !event.repeat) playPause.key();
  }

  function setMediaKeys(action: (() => void) | null): void {
    for (const name of ['play', 'pause'] as const) navigator.mediaSession?.setActionHandler(name, action);
  }

  const quran: Quran = {
    state,
    // A getter, because the text arrives after this object is made; a plain field would stay
    // undefined.
    get text() {
      return text;
    },
    get reciters() {
      return reciters;
    },
    player,
    speaker,
    open(record) {
      quran.quiet();
      // Has to come before the push, after which top() would be the new screen.
      scrolled.set(top(), body()?.scrollTop ?? 0);
      stack.push(record);
      arrive();
    },
    // The old record leaves the stack, so back goes past it. That is why the quiz takes over the
    // ret of the lesson it replaces.
    replace(record) {
      quran.quiet();
      stack.splice(-1, 1, record);
      arrive();
    },
    back() {
      quran.quiet();
      if (stack.length === 1) close();
      else arrive(stack.pop()?.ret);
    },
    redraw() {
      if (!isOpen) return;
      // Taken before drawing, as moving the highlight changes lit.
      const before = lit;
      // The place is found last: the highlight may be far from what is being read.
      keepingPlace(() => {
        draw();
        highlight(before);
      });
      // What had it is gone: where the highlight went comes into view.
      if (before && !find(before)) highlight();
      shown?.shown?.(true);
    },
    // Compares the record itself, not its name: a second screen of the same kind is a different
    // one.
    isShown: (record) => isOpen && record === top(),
    quiet() {
      player.stop();
      speaker.stop();
      stopSample();
    },
    async load() {
      // Assigned together: if either fails, both stay as they were and the caller gets the error.
      [text, reciters] = await Promise.all([loadQuran(), loadReciters()]);
    },
    setPref(field, value) {
      kept.setPref(state, field, value);
      keepingPlace(applyLook);
      shown?.shown?.(true);
    },
    changeTextSize(step) {
      const { least, most } = kept.TEXT_SIZES;
      quran.setPref('textSize', kept.within(least, state.textSize + step, most));
    },
    setTranslations(codes) {
      // Comes first, because getTranslations asks for the languages that the state holds.
      quran.setPref('translations', codes);
      getTranslations();
      quran.redraw();
    },
    t: (word) => WORDS[word][state.lang],
    tr: (pair) => pair[state.lang],
    reciter(kids = false) {
      const chosen = kids ? state.kidsReciterId : state.reciterId;
      // A kept id that is no longer in the list gives the first reciter. The list must not be
      // empty, which build sees to for screens that need the text.
      return reciters.find(({ id }) => id === chosen) ?? reciters[0]!;
    },
    // Redraws every 20 seconds and when the azan settings change. The caller has to call what it
    // returns when its screen goes, or the redraws continue on other screens.
    live() {
      const forget = azan.onChange(quran.redraw);
      const timer = setInterval(quran.redraw, LIVE_MS);
      return () => {
        forget();
        clearInterval(timer);
      };
    },
    countdown: (ms) =>
      prayer.countdown(ms, quran.t('minutesShort'), state.lang === 'ur' ? 'گھنٹے' : undefined),
  };

  function redrawIf(...names: (keyof Records)[]): void {
    if (names.includes(top().name)) quran.redraw();
  }

  // Translations may arrive when the learner is elsewhere, so only the screens that show them are
  // drawn again.
  const getTranslations = () => fetchTranslations(state.translations, () => redrawIf('read', 'settings'));

  function close(): void {
    if (!isOpen) return;
    // Set before anything else, so that a second call does nothing and whatever loads late no
    // longer redraws.
    isOpen = false;
    shown?.cleanup?.();
    player.onChange = undefined;
    speaker.onStatus = undefined;
    quran.quiet();
    speaker.close();
    // The last argument has to be the same as when they were added, or the listeners would stay.
    for (const name of ['keydown', 'keyup'] as const) removeEventListener(name, hearKey, true);
    setMediaKeys(null);
    removeEventListener('azan-start', quran.quiet);
    forgetHold();
    removeLayer();
    root.remove();
    onClose();
  }

  document.getElementById('app')?.append(root);
  // Hears only what happens inside the section, so lit keeps its value while a box outside has the
  // highlight.
  root.addEventListener('focusin', ({ target }) => {
    lit = (target as Element).closest<HTMLElement>('[data-key]')?.dataset.key;
  });
  const removeLayer = push(root, (key) => {
    if (key === 'back') quran.back();
    else if (key === 'fullscreen') pc?.fullscreen?.('toggle');
    else if (key === 'up' || key === 'down') climb(key);
    else return false;
    // True marks the key as used; false above leaves it to others.
    return true;
  });
  for (const name of ['keydown', 'keyup'] as const) addEventListener(name, hearKey, true);
  setMediaKeys(playPause.action);
  addEventListener('azan-start', quran.quiet);
  // The player is told of both the start and the end of a hold. The speaker and the sample are
  // only stopped, and nothing here starts them again.
  const forgetHold = onHold((isHeld) => {
    player.hold(isHeld);
    if (!isHeld) return;
    speaker.stop();
    stopSample();
  });

  void refreshTrLanguages().then(() => redrawIf('settings'));
  getTranslations();
  // The screens that need the text tell when it can't be had.
  quran.load().catch(() => {});
  // Doesn't wait for the text, so the home screen shows at once.
  arrive();
  return { close };
}

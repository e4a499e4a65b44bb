// The frame of the Quran section: what it keeps while it is open, its stack of screens, its keys and its sound.
//
// How to add a screen:
//
// 1. Name it in `Records`, with the values that its record holds. The record lives as long as the screen is on the
//    stack, so the screen may keep there what a redraw must not lose. Name it in `WITHOUT_TEXT` too, if it needs
//    neither the Quran's text nor the reciters; otherwise both are there when it is built.
// 2. Write its builder: a function that gets this section (`Quran`) and its record and returns a `Screen`. It is made
//    of the blocks in blocks.ts. Whatever can take the highlight has a key of its own there (`btn`, `choice`, ...).
// 3. Put the builder into the table in screens.ts. Elsewhere the screen is opened by
//    `quran.open({ name, ret, ...values })`, where `ret` is the key to highlight when Back comes back.
//
// What holds for every screen:
//
// - A change is drawn by `quran.redraw()`, which builds the whole screen anew. The element that has the highlight keeps
//   it by its key, what is in view stays where it is, and sound goes on. What changes often (a clock, the ayah that
//   sounds) is changed in place instead.
// - `cleanup` runs before the next drawing, a redraw included: timers and listeners end there. `player.onChange` and
//   `speaker.onStatus` are the screen's own to set, and are cleared by themselves.
// - `open`, `replace` and `back` silence everything.
// - Words come from the table in words.ts by `quran.t('play')`, names with two texts by `quran.tr(surah.meaning)`. In
//   Urdu all runs from right to left: styles say "inline-start", never "left"; Latin names and times go into a `bdi`.
// - The learners and what they have reached are in state.ts, the box that names them in learners.ts.
// - What arrives late asks `quran.isShown(record)` before it draws.
import { h } from '../frame/dom.ts';
import { focus, focusables, isOnTop, isTextField, type Key, push } from '../frame/nav.ts';
import * as prayer from '../prayer/prayer.ts';
import { stopSample } from '../prayer/recording.ts';
import * as azan from '../prayer/settings.ts';
import type { Pair } from './language.ts';
import { loadingScreen } from './loading.ts';
import { notePlace } from './place.ts';
import { SCREENS } from './screens.ts';
import { type AyahPlayer, createAyahPlayer } from './sound/player.ts';
import { createSpeaker, type Speaker } from './sound/speaker.ts';
import * as kept from './state.ts';
import { loadQuran, loadReciters, type QuranText, type Reciter } from './text.ts';
import { fetchTranslations, refreshTrLanguages } from './translations.ts';
import { WORDS, type Word } from './words.ts';

/** The screens, each with the values of its record. */
export interface Records {
  home: object;
  settings: object;
  surahs: { forHifz?: boolean; kids?: boolean };
  read: {
    surah: number;
    ayah: number;
    kids?: boolean;
    optionsOpen?: boolean;
    /** The places of the ayahs that were in view before a redraw. */
    inView?: readonly number[];
  };
  prayer: object;
  azanSettings: object;
  qaidaMap: object;
  lesson: { id: number };
  quiz: { id: number };
  hifzHome: object;
  hifzSetup: { surah: number; setup?: HifzSetup };
  hifzSession: { surah: number; from: number; to: number; revising: boolean } & HifzSetup;
}

/** How a passage is to be learned. */
export interface HifzSetup {
  from: number;
  to: number;
  perAyah: number;
  wholeTimes: number;
  gapSeconds: number;
}

const WITHOUT_TEXT: ReadonlySet<keyof Records> = new Set([
  'home',
  'prayer',
  'azanSettings',
  'qaidaMap',
  'lesson',
  'quiz',
]);

/** A place on the stack of screens. */
export type ScreenRecord<Name extends keyof Records = keyof Records> = {
  [Each in Name]: { name: Each; ret?: string } & Records[Each];
}[Name];

export interface Screen {
  el: HTMLElement;
  /** What is highlighted first; otherwise the first element that can be. */
  first?: Element | undefined;
  /** Gets every key but Back and full screen first; true when it used the key. */
  key?(key: Key): boolean;
  /** What the Play/Pause key does here; otherwise it pauses what plays. */
  playPause?(): void;
  /** Called once the screen is laid out; `again` when that was after a redraw or in another size. */
  shown?(again: boolean): void;
  cleanup?(): void;
}

export type Builder<Name extends keyof Records> = (quran: Quran, record: ScreenRecord<Name>) => Screen;

/** One opening of the section. */
export interface Quran {
  readonly state: Readonly<kept.State>;
  /** None until the files are read. */
  readonly text: QuranText | undefined;
  readonly reciters: readonly Reciter[];
  readonly player: AyahPlayer;
  readonly speaker: Speaker;
  open(record: ScreenRecord): void;
  /** Takes the place of the screen on top. */
  replace(record: ScreenRecord): void;
  back(): void;
  redraw(): void;
  /** Whether this is the screen on top of an open section. */
  isShown(record: ScreenRecord): boolean;
  /** Ends all sound. */
  quiet(): void;
  /** Reads the files, which the frame does by itself for all screens that need them. */
  load(): Promise<void>;
  setPref<Field extends keyof kept.Preferences>(field: Field, value: kept.State[Field]): void;
  changeTextSize(step: number): void;
  /** Shows these translations, and gets those that aren't there yet. */
  setTranslations(codes: readonly string[]): void;
  t(word: Word): string;
  tr(pair: Pair): string;
  /** The voice of the children's path, or of all else. */
  reciter(kids?: boolean): Reciter;
  /** Redraws with the azan's settings and every 20 seconds, until the function returned is called. */
  live(): () => void;
  countdown(ms: number): string;
}

const LIVE_MS = 20_000;
/** One press of a media key may arrive twice: as a key, and from the system. */
const SAME_PRESS_MS = 300;

export function openQuran({ onClose }: { onClose(): void }): { close(): void } {
  const player = createAyahPlayer();
  const speaker = createSpeaker();
  const state = kept.readState();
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
  let lastPress = Number.NEGATIVE_INFINITY;

  const top = () => stack.at(-1)!;
  const body = () => root.querySelector<HTMLElement>('.quran-body');
  const find = (key: string | undefined) =>
    key === undefined ? null : root.querySelector<HTMLElement>(`[data-key="${CSS.escape(key)}"]`);

  function applyLook(): void {
    root.lang = state.lang;
    root.dir = state.lang === 'ur' ? 'rtl' : 'ltr';
    root.style.setProperty('--arabic-size', `${state.textSize}px`);
    root.style.setProperty('--arabic-line', String(1.9 + 0.35 * state.lineSpacing));
  }

  /** Whatever a change does to the lengths of things, the eye finds its place again. */
  function keepingPlace(change: () => void): void {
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

  function draw(): void {
    shown?.cleanup?.();
    player.onChange = undefined;
    speaker.onStatus = undefined;
    applyLook();
    shown = build(top());
    root.replaceChildren(shown.el);
  }

  const highlight = (key?: string) => focus(find(key) ?? shown?.first ?? focusables(root)[0]);

  /** Draws the screen that has come to the top. */
  function arrive(key?: string): void {
    draw();
    const place = body();
    if (place) place.scrollTop = scrolled.get(top()) ?? 0;
    highlight(key);
    shown?.shown?.(false);
  }

  function playPause(): void {
    const now = performance.now();
    if (now - lastPress < SAME_PRESS_MS) return;
    lastPress = now;
    if (shown?.playPause) shown.playPause();
    else if (player.current()) player.togglePause();
  }

  /** Ahead of everything else, so that Space never presses the button that has the highlight. */
  function hearKey(event: KeyboardEvent): void {
    const isPlay = event.key === 'MediaPlayPause' || (event.key === ' ' && !isTextField(event.target));
    if (!isPlay || !isOnTop(root)) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    if (event.type === 'keydown' && !event.repeat) playPause();
  }

  function setMediaKeys(action: (() => void) | null): void {
    for (const name of ['play', 'pause'] as const) navigator.mediaSession?.setActionHandler(name, action);
  }

  const quran: Quran = {
    state,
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
      scrolled.set(top(), body()?.scrollTop ?? 0);
      stack.push(record);
      arrive();
    },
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
      // The place is found last: the highlight may be far from what is being read.
      keepingPlace(() => {
        draw();
        highlight(lit);
      });
      shown?.shown?.(true);
    },
    isShown: (record) => isOpen && record === top(),
    quiet() {
      player.stop();
      speaker.stop();
      stopSample();
    },
    async load() {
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
      quran.setPref('translations', codes);
      getTranslations();
      quran.redraw();
    },
    t: (word) => WORDS[word][state.lang],
    tr: (pair) => pair[state.lang],
    reciter(kids = false) {
      const chosen = kids ? state.kidsReciterId : state.reciterId;
      return reciters.find(({ id }) => id === chosen) ?? reciters[0]!;
    },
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

  const getTranslations = () => fetchTranslations(state.translations, () => redrawIf('read', 'settings'));

  function close(): void {
    if (!isOpen) return;
    isOpen = false;
    shown?.cleanup?.();
    player.onChange = undefined;
    speaker.onStatus = undefined;
    quran.quiet();
    speaker.close();
    for (const name of ['keydown', 'keyup'] as const) removeEventListener(name, hearKey, true);
    setMediaKeys(null);
    removeEventListener('azan-start', quran.quiet);
    removeLayer();
    root.remove();
    onClose();
  }

  document.getElementById('app')?.append(root);
  root.addEventListener('focusin', ({ target }) => {
    lit = (target as Element).closest<HTMLElement>('[data-key]')?.dataset.key;
  });
  const removeLayer = push(root, (key) => {
    if (key === 'back') quran.back();
    else if (key === 'fullscreen') pc?.fullscreen?.('toggle');
    else return shown?.key?.(key);
    return true;
  });
  for (const name of ['keydown', 'keyup'] as const) addEventListener(name, hearKey, true);
  setMediaKeys(playPause);
  addEventListener('azan-start', quran.quiet);

  void refreshTrLanguages().then(() => redrawIf('settings'));
  getTranslations();
  // The screens that need the text tell when it can't be had.
  quran.load().catch(() => {});
  arrive();
  return { close };
}

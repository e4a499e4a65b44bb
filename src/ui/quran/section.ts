// What a screen of the Quran section is, and what the section gives it.
//
// How to add a screen:
//
// 1. Name it in `Records`, with the values that its record holds. The record lives as long as the screen is on the
//    stack, so the screen may keep there what a redraw must not lose. Name it in `WITHOUT_TEXT` in quran.ts, too, if
//    it needs neither the Quran's text nor the reciters; otherwise both are there when it is built.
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
import type { Pair } from '../frame/language.ts';
import type { AyahPlayer } from './sound/player.ts';
import type { Speaker } from './sound/speaker.ts';
import type { Preferences, State } from './state.ts';
import type { QuranText, Reciter } from './text.ts';
import type { Word } from './words.ts';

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

/** A place on the stack of screens. */
export type ScreenRecord<Name extends keyof Records = keyof Records> = {
  [Each in Name]: { name: Each; ret?: string } & Records[Each];
}[Name];

export interface Screen {
  el: HTMLElement;
  /** What is highlighted first; otherwise the first element that can be. */
  first?: Element | undefined;
  /** What the Play/Pause key does here; otherwise it pauses what plays. */
  playPause?(): void;
  /** Called once the screen is laid out; `again` when that was after a redraw or in another size. */
  shown?(again: boolean): void;
  cleanup?(): void;
}

export type Builder<Name extends keyof Records> = (quran: Quran, record: ScreenRecord<Name>) => Screen;

/** One opening of the section. */
export interface Quran {
  readonly state: Readonly<State>;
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
  setPref<Field extends keyof Preferences>(field: Field, value: State[Field]): void;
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

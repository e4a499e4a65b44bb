// The games kit: one script that every canvas game's page loads before the game's own. It leaves the global `Kit`.
//
// To add a game, make a folder ../<id>/ with
//      game.json  its title, the page's colour before the first frame, and what the page loads: "kit" for this one and
//                 a canvas, "own" for a page that the game builds by itself (3D games, which stand on
//                 ../three/kit3d.ts; games of page elements);
//      rules.ts   the game itself. It knows no page, no clock and no chance of its own: they are arguments;
//      look.ts    draws what the rules hold; several files when that is much;
//      play.ts    the entry: joins rules, keys, pointer and look, as below;
//      bench.ts   its busiest moment, as ../../../bench/scene.ts says;
// and its tests: rules.test.ts for the rules, play.test.ts for whole games, as ../../../test/gamepage.ts says. The
// build makes the page, and test/gamepages.test.ts opens it. Nothing outside the folder is touched.
//
// play.ts begins, in short, like this (../colorpour/ is a whole example):
//
//      const play: Screen = {
//        key(key, repeat) {…},
//        down(p) {…},
//        update(dt) {…},
//        draw(c, t) {…},
//      };
//      Kit.onResize((W, H) => {…});           // lay out; called before the first frame, too
//      const screens = startScreens({ menu, play }, 'menu', (c, t) => Kit.background(c, t, …));
//      if (best > 0) Kit.record('<id>', best);
//
// A game reaches the kit through `Kit` and imports nothing but types from this folder: an import would put a second
// kit into the game's own script. What lies in ../base/ and ../shared/ may be imported.
//
// Sizes and places are page pixels, times are seconds. A frame only copies, strokes and writes: blur and gradients
// go into pictures (../base/pictures.ts), and a turned or scaled picture takes ten times as long to copy as a
// straight one. A message never lies where the player acts next.
//
// The arrows run one way: ../base/ needs no kit, the kit imports only from there, and ../shared/ holds what several
// games share, in groups by subject.
//
// To look at it:
//      node scripts/game.js <id>                           opens it in the program's window, anew with every change;
//      node scripts/gamepictures.js <id> 0.5 Enter 1 …     plays it and takes pictures, in a wide and a tall window;
//      node scripts/gamepieces.js                          takes pictures of all that games share;
//      npm run bench -- <id>                               measures its frames.

import { hash, rng } from '../base/chance.ts';
import { rgba, shade } from '../base/colours.ts';
import { type Book, book, dayKey, MONTHS, prettyDay, today } from '../base/days.ts';
import { loadFonts } from '../base/fonts.ts';
import { exit, record, standalone, store, touchFirst } from '../base/host.ts';
import { clamp, ease, lerp } from '../base/numbers.ts';
import { background } from './background.ts';
import { type Calendar, type CalendarOptions, calendar } from './calendar.ts';
import {
  type ButtonOptions,
  button,
  DARK,
  FONT,
  type GlassOptions,
  glass,
  roundRect,
  type TitleOptions,
  title,
  UI,
} from './drawing.ts';
import {
  burst,
  confetti,
  drawTexts,
  effects,
  type FloatOptions,
  float,
  type LightOptions,
  light,
  settle,
} from './effects.ts';
import {
  type GameKey,
  hit,
  type KeyHandler,
  listenToKeys,
  listenToPointer,
  listenToReleases,
  nav,
  onBack,
  type Point,
  type PointerHandlers,
  type Rect,
} from './input.ts';
import {
  canvas,
  ctx,
  type Draw,
  onResize,
  type ResizeHook,
  shake,
  size,
  startLoop,
  type Update,
} from './loop.ts';
import {
  isMuted,
  type NoiseOptions,
  noise,
  sfx,
  type ToneOptions,
  toggleMute,
  tone,
  wake,
} from './sounds.ts';

type Context = CanvasRenderingContext2D;

/** What nearly all games stand on: a change here touches them. No member uses `this`, so each can be taken out. */
export interface Kit {
  readonly canvas: HTMLCanvasElement;
  readonly ctx: Context;
  /** The canvas's size in page pixels; right once `run` has returned. Read them from the kit each time. */
  readonly W: number;
  readonly H: number;
  /** Hooks are called in their order with every size, before the first frame and on each change. */
  onResize(hook: ResizeHook): void;
  /**
   * Starts the frames, once. `update` gets the step (at most 0.05 s) and the sum of all steps, `draw` the context
   * and that sum. `draw` paints the whole canvas: nothing clears it. An exception in either stops the page for good.
   */
  run(update: Update, draw: Draw): void;

  /** Presses and repeats of the remote's keys. Back never arrives: see `onBack`. */
  onKeys(handler: KeyHandler): void;
  /** The keys let go. A remote may never tell: see ../shared/screens/held.ts. */
  onRelease(handler: (key: GameKey) => void): void;
  onPointer(handlers: PointerHandlers): void;
  /** The one hook for Back; true when the game took it. Otherwise the kit leaves the game. */
  onBack(hook: () => boolean | undefined): void;
  /** The nearest item in a direction, for the highlight; the current one when there is none. */
  nav(items: readonly Rect[], current: number, direction: string): number;
  /** The item under a point, or −1. */
  hit(items: readonly Rect[], p: Point): number;
  /** Shakes the whole picture: page pixels and seconds. A weaker one never ends a stronger one. */
  shake(amp?: number, t?: number): void;

  clamp(value: number, low: number, high: number): number;
  lerp(a: number, b: number, t: number): number;
  /** Curves from exactly 0 to exactly 1 over t from 0 to 1. */
  readonly ease: Readonly<Record<'out' | 'inOut' | 'back' | 'elastic', (t: number) => number>>;
  /** A "#rgb" or "#rrggbb" colour made lighter (above 0) or darker (below), as "#rrggbb". */
  shade(colour: string, amount: number): string;
  rgba(colour: string, alpha: number): string;
  /** Begins a new path on any context; the caller fills, strokes or clips it. */
  roundRect(c: Context, x: number, y: number, w: number, h: number, r: number): void;

  /** JSON in the storage that all pages share: begin a key with the game's id and a dot. Neither call throws. */
  readonly store: {
    /** A kept null comes back as null, not as the fallback. What is kept may be damaged: check its shape. */
    get<Value>(key: string, fallback: Value): Value;
    set(key: string, value: unknown): void;
  };
  /** Tells the host the game's record: at the start when there is one, and whenever it improves. */
  record(id: string, value: number): void;
  /** Leaves the game. Only the kit itself calls it. */
  exit(): void;
  /** True when texts should speak of tapping, not of keys. */
  touchFirst(): boolean;
  /** True in the maker's separate games app only. */
  readonly standalone: boolean;

  /** Font lists for canvas texts: titles and numbers; labels and help lines. */
  readonly FONT: string;
  readonly UI: string;
  /** The page's own colour at the depth of a shadow, as "#rrggbb", for what dims and outlines. */
  readonly dark: string;
  glass(c: Context, x: number, y: number, w: number, h: number, r: number, options?: GlassOptions): void;
  /** y is the middle of the text. */
  title(c: Context, text: string, x: number, y: number, size: number, options?: TitleOptions): void;
  button(c: Context, rect: Rect, label: string, options?: ButtonOptions): void;
  /** Covers the whole canvas with soft moving light. */
  background(c: Context, t: number, top: string, bottom: string, glow: string): void;
  /** Shards fly, and a large burst lights up what is round it. */
  burst(x: number, y: number, colour: string, n?: number, speed?: number): void;
  /** A light that flares up and dies: round, or as wide as what it runs along. */
  light(x: number, y: number, colour: string, options?: LightOptions): void;
  confetti(n?: number, colours?: readonly string[]): void;
  /** A text that pops up over the game, rises and fades. Cards and panels lie over it. */
  float(text: string, x: number, y: number, options?: FloatOptions): void;
  /** Draws those texts, and tells whether there are any: called between the game and what lies over it. */
  drawTexts(c: Context): boolean;
  /** Ends all that flies: the player has left the game for its menu. */
  settle(): void;

  tone(freq: number, options?: ToneOptions): void;
  noise(options?: NoiseOptions): void;
  readonly sfx: {
    move(): void;
    pick(): void;
    drop(): void;
    nope(): void;
    clear(lines?: number, combo?: number): void;
    pour(seconds?: number): void;
    chime(): void;
    win(): void;
    over(): void;
  };
  /** Flips the switch that all games share, and returns whether sound is off now. */
  toggleMute(): boolean;
  readonly muted: boolean;

  readonly daily: {
    /** The key of the present day, "YYYY-MM-DD". */
    today(): string;
    dayKey(date: Date): string;
    /** "Dec 21" */
    prettyDay(key: string): string;
    /** The seed that a text names. */
    hash(text: string): number;
    /** Numbers in [0, 1), the same for the same seed. */
    rng(seed: number): () => number;
    readonly MONTHS: readonly string[];
    book<Info = unknown>(id: string): Book<Info>;
    calendar(options: CalendarOptions): Calendar;
  };
}

declare global {
  var Kit: Kit;
}

loadFonts();

globalThis.Kit = {
  canvas,
  ctx,
  get W() {
    return size.W;
  },
  get H() {
    return size.H;
  },
  onResize,
  run: (update, draw) => startLoop(update, draw, effects),
  onKeys: listenToKeys({ wakeSound: wake, exit }),
  onRelease: listenToReleases,
  onPointer: listenToPointer(canvas, wake),
  onBack,
  nav,
  hit,
  shake,
  clamp,
  lerp,
  ease,
  shade,
  rgba,
  roundRect,
  store,
  record,
  exit,
  touchFirst,
  standalone,
  FONT,
  UI,
  dark: DARK,
  glass,
  title,
  button,
  background,
  burst,
  light,
  confetti,
  float,
  drawTexts,
  settle,
  tone,
  noise,
  sfx,
  toggleMute,
  get muted() {
    return isMuted();
  },
  daily: { today, dayKey, prettyDay, hash, rng, MONTHS, book, calendar },
};

// The screens of a game, one shown at a time: it hears the keys and the pointer and draws itself. What all screens
// have in common is here: the switch of the sound, the way back, the game's time and the page's focus. A fault in one
// of them is reported, and the game goes on.

import { tick } from '../../base/clock.ts';
import { guarded, guardedDrawing } from '../../base/guard.ts';
import type { GameKey, Pointer } from '../../kit/input.ts';
import { drawLayers } from './behind.ts';
import { drawSpeaker, inCorner, pressSpeaker, type SpeakerPlace } from './speaker.ts';

type Context = CanvasRenderingContext2D;
export type ScreenKey = Exclude<GameKey, 'mute'>;

export interface Screen {
  /** Called whenever the screen comes up. */
  enter?(): void;
  update?(dt: number): void;
  draw(c: Context, t: number): void;
  /** What lies over the speaker and over the texts that float: cards and panels. */
  drawOver?(c: Context, t: number): void;
  /** A key that is held comes again and again, then with `repeat`. */
  key(key: ScreenKey, repeat: boolean): void;
  release?(key: ScreenKey): void;
  down(p: Pointer): void;
  move?(p: Pointer): void;
  up?(p: Pointer, cancelled?: boolean): void;
  /** The page is out of sight: no frames come until it is back. */
  hidden?(): void;
  /** Without it, Back leaves the game. */
  back?(): void;
}

interface Screens<Name> {
  readonly shown: Name;
  show(name: Name): void;
}

/**
 * Starts the game's frames with the `first` screen, the menu where there is one: what still flies ends when the player
 * comes back to it. `background` covers the canvas before each drawing; `speaker` is where its box
 * stands.
 */
export function startScreens<Name extends string>(
  screens: Readonly<Record<Name, Screen>>,
  first: NoInfer<Name>,
  background: (c: Context, t: number) => void,
  speaker: SpeakerPlace = inCorner,
): Screens<Name> {
  let shown = first;
  const screen = (): Screen => screens[shown];
  screen().enter?.();

  Kit.onKeys(
    guarded((key, repeat) => {
      if (key === 'mute') Kit.toggleMute();
      else screen().key(key, repeat);
    }),
  );
  Kit.onRelease(
    guarded((key) => {
      if (key !== 'mute') screen().release?.(key);
    }),
  );
  Kit.onPointer({
    down: guarded((p) => {
      if (!pressSpeaker(p, speaker())) screen().down(p);
    }),
    move: guarded((p) => screen().move?.(p)),
    up: guarded((p, cancelled) => screen().up?.(p, cancelled)),
  });
  document.addEventListener(
    'visibilitychange',
    guarded(() => {
      if (document.hidden) screen().hidden?.();
    }),
  );
  Kit.onBack(() => {
    const { back } = screen();
    back?.();
    return back !== undefined;
  });
  Kit.run(
    guarded((dt, time) => {
      tick(time);
      screen().update?.(dt);
    }),
    guardedDrawing((c, t) => {
      const game = () => {
        background(c, t);
        screen().draw(c, t);
        drawSpeaker(c, speaker());
        return Kit.drawTexts(c);
      };
      drawLayers(game, () => screen().drawOver?.(c, t));
    }),
  );
  Kit.canvas.focus();
  window.addEventListener('load', () => Kit.canvas.focus());

  return {
    get shown() {
      return shown;
    },
    show(name) {
      shown = name;
      if (name === first) Kit.settle();
      screen().enter?.();
    },
  };
}

// The remote's keys and the pointer, as games hear them, and the highlight's way among rectangles.
import { nearest } from '../base/nearest.ts';

export type Direction = 'up' | 'down' | 'left' | 'right';
export type GameKey = Direction | 'ok' | 'undo' | 'restart' | 'mute';
export type KeyHandler = (key: GameKey, repeat: boolean) => void;

export interface Point {
  x: number;
  y: number;
}
export interface Pointer extends Point {
  /** A finger or a pen, not a mouse. */
  touch: boolean;
}
export interface PointerHandlers {
  down?(p: Pointer): void;
  /** Also while nothing is pressed. */
  move?(p: Pointer): void;
  up?(p: Pointer, cancelled?: boolean): void;
}

/** Page pixels. One that is off is neither chosen nor hit. */
export interface Rect {
  x: number;
  y: number;
  w: number;
  h: number;
  off?: boolean;
}

const KEYS: Readonly<Record<GameKey | 'back', readonly string[]>> = {
  up: ['ArrowUp', 'Up', 'w', 'W'],
  down: ['ArrowDown', 'Down', 's', 'S'],
  left: ['ArrowLeft', 'Left', 'a', 'A'],
  right: ['ArrowRight', 'Right', 'd', 'D'],
  ok: ['Enter', ' ', 'NumpadEnter', 'Select'],
  back: ['Escape', 'Backspace', 'BrowserBack', 'GoBack'],
  undo: ['u', 'U', 'z', 'Z'],
  restart: ['r', 'R'],
  mute: ['m', 'M'],
};
/** For remotes whose keys have no names; 23 is the middle of the cross. */
const CODES: Readonly<Record<number, GameKey | 'back'>> = {
  38: 'up',
  40: 'down',
  37: 'left',
  39: 'right',
  13: 'ok',
  23: 'ok',
  32: 'ok',
  27: 'back',
  8: 'back',
};
const NAMES = new Map(
  Object.entries(KEYS).flatMap(([key, names]) => names.map((name) => [name, key as GameKey | 'back'])),
);

const keyOf = (event: KeyboardEvent) => NAMES.get(event.key) ?? CODES[event.keyCode];

let backHook: (() => boolean | undefined) | undefined;

export const onBack = (hook: () => boolean | undefined): void => {
  backHook = hook;
};

interface InputParts {
  /** A sound may only start after a press. */
  wakeSound(): void;
  exit(): void;
}

export function listenToKeys({ wakeSound, exit }: InputParts) {
  /** Back is heard once a press, however long it is held and however many listen to the other keys. */
  let heardBack: KeyboardEvent | undefined;
  return (handler: KeyHandler): void =>
    // An ordinary listener, added only now: games put their own before it.
    window.addEventListener('keydown', (event) => {
      const key = keyOf(event);
      if (!key) return;
      event.preventDefault();
      wakeSound();
      if (key !== 'back') handler(key, event.repeat);
      else if (!event.repeat && heardBack !== event) {
        heardBack = event;
        if (backHook?.() !== true) exit();
      }
    });
}

const place = (event: PointerEvent): Pointer => ({
  x: event.clientX,
  y: event.clientY,
  touch: event.pointerType !== 'mouse',
});

export const listenToReleases = (handler: (key: GameKey) => void): void =>
  window.addEventListener('keyup', (event) => {
    const key = keyOf(event);
    if (!key) return;
    event.preventDefault();
    if (key !== 'back') handler(key);
  });

export const listenToPointer =
  (canvas: HTMLCanvasElement, wakeSound: () => void) =>
  ({ down, move, up }: PointerHandlers): void => {
    canvas.addEventListener('pointerdown', (event) => {
      wakeSound();
      // A press whose default action is prevented doesn't bring the keys back to the page by itself.
      canvas.focus();
      try {
        canvas.setPointerCapture(event.pointerId);
      } catch {
        // The pointer is gone already.
      }
      down?.(place(event));
      event.preventDefault();
    });
    canvas.addEventListener('pointermove', (event) => move?.(place(event)));
    canvas.addEventListener('pointerup', (event) => up?.(place(event)));
    canvas.addEventListener('pointercancel', (event) => up?.(place(event), true));
  };

const SIDE_WEIGHT = 2.5;

const middleOf = ({ x, y, w, h }: Rect): Point => ({ x: x + w / 2, y: y + h / 2 });

/** The nearest item that way from the current one, by the centres; the current one when there is none. */
export function nav(items: readonly Rect[], current: number, direction: string): number {
  if (!items[current]) return 0;
  const isOff = (index: number) => Boolean(items[index]?.off);
  return nearest(items.map(middleOf), current, direction, { sideWeight: SIDE_WEIGHT, isOff });
}

/** The first item under the point, its edges included, or −1. */
export const hit = (items: readonly Rect[], { x, y }: Point): number =>
  items.findIndex(
    (item) => !item.off && x >= item.x && x <= item.x + item.w && y >= item.y && y <= item.y + item.h,
  );

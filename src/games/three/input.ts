// Keys that are held, the stick and the buttons of touch screens, and the highlight's way about a calendar.
import { wallNow } from '../base/clock.ts';
import { nearestElement } from '../shared/page/focus.ts';
import type { Sound3D } from './sounds.ts';

export type Key3D = 'left' | 'right' | 'up' | 'down' | 'ok';
export type KeyListener = (key: Key3D, kind: 'down' | 'up') => void;

export interface Input3D {
  /** The keys held now. Steer with it: a release that got lost on the way never lets a key stick here. */
  readonly held: { has(key: Key3D): boolean };
  /** Each press is told once, however long it is held, and its release. */
  on(listener: KeyListener): void;
  emit(key: Key3D, kind: 'down' | 'up'): void;
  /** Written by the touch stick: −1 to 1 to the right and down, and whether a finger is on it. */
  readonly stick: { x: number; y: number; active: boolean };
}

const KEYS: Readonly<Record<string, Key3D>> = {
  ArrowLeft: 'left',
  a: 'left',
  A: 'left',
  ArrowRight: 'right',
  d: 'right',
  D: 'right',
  ArrowUp: 'up',
  w: 'up',
  W: 'up',
  ArrowDown: 'down',
  s: 'down',
  S: 'down',
  Enter: 'ok',
  ' ': 'ok',
  NumpadEnter: 'ok',
};

/** The middle key of some remotes has a number only. */
const OK_CODES = [23, 66];

export const keyOf = ({ key, keyCode }: KeyboardEvent): Key3D | undefined =>
  KEYS[key] ?? (OK_CODES.includes(keyCode) ? 'ok' : undefined);

/** Seconds after which keys count as let go on a remote that never tells: after a first press, and after a repeat. */
const [PRESS_S, REPEAT_S] = [0.75, 0.36];

export function makeInput(): Input3D {
  const held = new Set<Key3D>();
  let tells = false;
  /** Any press speaks for all held keys, for a keyboard repeats only the last one. */
  let lostAt = Number.POSITIVE_INFINITY;
  const areLost = () => !tells && wallNow() > lostAt;
  /** As the page names it. Only where its release was never told does it go down again without being a repeat. */
  let lastDown: string | undefined;
  const listeners: KeyListener[] = [];
  const emit: KeyListener = (key, kind) => {
    for (const listener of listeners) listener(key, kind);
  };

  addEventListener('keydown', (event) => {
    const key = keyOf(event);
    if (!key) return;
    event.preventDefault();
    const isPressed = !event.repeat && event.key === lastDown;
    // A repeat that comes late brings them back.
    if (areLost() && !event.repeat) held.clear();
    const wasHeld = held.has(key);
    const isNew = isPressed || (!wasHeld && !(key === 'ok' && event.repeat));
    lastDown = event.key;
    lostAt = wallNow() + (wasHeld || event.repeat ? REPEAT_S : PRESS_S);
    held.add(key);
    if (isNew) emit(key, 'down');
  });
  addEventListener('keyup', (event) => {
    const key = keyOf(event);
    if (!key) return;
    lastDown = undefined;
    tells = true;
    held.delete(key);
    emit(key, 'up');
  });
  addEventListener('blur', () => held.clear());

  return {
    held: { has: (key) => !areLost() && held.has(key) },
    on: (listener) => void listeners.push(listener),
    emit,
    stick: { x: 0, y: 0, active: false },
  };
}

/** The knob's farthest way from the middle, in page pixels. */
const REACH = 50;

/** A stick that appears wherever a finger goes down in the left share of the window. */
export function attachStick(input: Input3D, { area = 1 } = {}): HTMLElement {
  const stick = document.createElement('div');
  stick.className = 'stick';
  const knob = stick.appendChild(document.createElement('i'));
  document.body.append(stick);
  let finger: number | undefined;
  let [left, top] = [0, 0];

  const move = (x: number, y: number) => {
    const far = Math.max(1, Math.hypot(x, y) / REACH);
    Object.assign(input.stick, { x: x / far / REACH, y: y / far / REACH });
    knob.style.translate = `${x / far}px ${y / far}px`;
  };

  addEventListener('pointerdown', ({ pointerId, clientX, clientY, target }) => {
    if (finger !== undefined || clientX > innerWidth * area) return;
    if (target instanceof Element && target.closest('button, .tbtn, .card')) return;
    finger = pointerId;
    [left, top] = [clientX, clientY];
    Object.assign(stick.style, { left: `${left}px`, top: `${top}px` });
    stick.classList.add('on');
    input.stick.active = true;
    move(0, 0);
  });
  addEventListener('pointermove', ({ pointerId, clientX, clientY }) => {
    if (pointerId === finger) move(clientX - left, clientY - top);
  });
  const letGo = ({ pointerId }: PointerEvent) => {
    if (pointerId !== finger) return;
    finger = undefined;
    stick.classList.remove('on');
    move(0, 0);
    input.stick.active = false;
  };
  addEventListener('pointerup', letGo);
  addEventListener('pointercancel', letGo);
  return stick;
}

/** A round button for a thumb. `press` hears true when it goes down and false when it is let go. */
export function touchButton(
  label: string,
  style: Partial<CSSStyleDeclaration>,
  background: string,
  press: (down: boolean) => void,
): HTMLElement {
  const button = document.createElement('div');
  button.className = 'tbtn';
  button.textContent = label;
  Object.assign(button.style, style, { background });
  document.body.append(button);
  button.addEventListener('pointerdown', (event) => {
    event.preventDefault();
    event.stopPropagation();
    button.classList.add('on');
    press(true);
  });
  const letGo = () => {
    if (!button.classList.contains('on')) return;
    button.classList.remove('on');
    press(false);
  };
  for (const type of ['pointerup', 'pointerleave', 'pointercancel']) button.addEventListener(type, letGo);
  return button;
}

const SIDEWAYS = 2.5;

/** Moves the highlight among the buttons of the screen "daily", or presses the one that has it. */
export function calendarFocus(key: Key3D, sound: Sound3D): void {
  const buttons = [...document.querySelectorAll<HTMLButtonElement>('#daily button:enabled')];
  const current = buttons.find((button) => button === document.activeElement);
  if (key === 'ok') {
    current?.click();
    return;
  }
  if (!current) {
    document.getElementById('calPlay')?.focus();
    return;
  }
  const reached = nearestElement(buttons, current, key, SIDEWAYS, 2);
  if (reached === current) return;
  reached.focus();
  sound.beep(600, 0.04, 'square', 0.04);
}

// The keyboard as a TV remote: keys become names and go to the topmost layer. What that layer leaves, the
// arrows and OK do by themselves: the highlight is the page's focus, moved by where things stand on the screen.

export type Direction = 'up' | 'down' | 'left' | 'right';
export type Digit = '0' | '1' | '2' | '3' | '4' | '5' | '6' | '7' | '8' | '9';
export type Key =
  | Direction
  | 'ok'
  /** OK held down, or a right click. */
  | 'okhold'
  | 'back'
  | 'chup'
  | 'chdown'
  | 'fullscreen'
  | `digit:${Digit}`
  /** The phone remote only: back to the channel before. */
  | 'last';

/** The keyboard's event, or nothing to speak of when the key came from a web view or the phone. */
type KeyEvent = Partial<KeyboardEvent>;
/** True when it used the key. */
export type KeyHandler = (key: Key, event: KeyEvent) => boolean | undefined;

export interface Layer {
  root: Element;
  handler: KeyHandler | undefined;
  height: number;
  /** What asked for the highlight while another layer lay over this one. */
  waiting?: HTMLElement | undefined;
}

/** What lies over what, whichever opened last: screens and boxes come under all that is named after them. */
export const HEIGHT = { screen: 0, signIn: 1, azan: 2 } as const;

export const KEYMAP: Readonly<Record<string, Key>> = {
  ArrowUp: 'up',
  ArrowDown: 'down',
  ArrowLeft: 'left',
  ArrowRight: 'right',
  Enter: 'ok',
  NumpadEnter: 'ok',
  Escape: 'back',
  Backspace: 'back',
  BrowserBack: 'back',
  PageUp: 'chup',
  MediaTrackNext: 'chup',
  PageDown: 'chdown',
  MediaTrackPrevious: 'chdown',
  F11: 'fullscreen',
};

/** The keys that keep their meaning as a remote's while somebody types. */
const REMOTE_IN_TEXT = new Set(['ArrowUp', 'ArrowDown', 'Escape', 'Enter', 'PageUp', 'PageDown']);
const DIRECTIONS = new Set<Key>(['up', 'down', 'left', 'right']);
export const isDirection = (key: Key): key is Direction => DIRECTIONS.has(key);
const LONG_PRESS_MS = 600;

const FOCUSABLE = '[data-focus]';
const layers: Layer[] = [];
const top = () => layers.at(-1);

let pressedAt = Number.NEGATIVE_INFINITY;
/** Milliseconds since a key or a button was pressed last, here, in a web view or on the phone. */
export const sincePress = () => performance.now() - pressedAt;
/** Called for what was pressed where the window doesn't hear it, too. */
export function notePress(): void {
  pressedAt = performance.now();
}

/** Whether keys reach this layer first: no box lies over it. */
export const isOnTop = (root: Element) => top()?.root === root;

/** The call to prayer has the window to itself. */
export const isAzanOn = () => top()?.height === HEIGHT.azan;

/**
 * Puts a layer over all others of its height. A part of a screen comes over that screen and its other parts alone: a
 * box that lies there already stays on top. The function returned takes it away again, wherever it then stands.
 */
export function push(root: Element, handler?: KeyHandler, height: number = HEIGHT.screen): () => void {
  const layer: Layer = { root, handler, height };
  const screen = layers.find((other) => other.root.contains(root))?.root;
  const isBelow = (other: Layer) => (screen ? screen.contains(other.root) : other.height <= height);
  layers.splice(layers.findLastIndex(isBelow) + 1, 0, layer);
  return () => {
    const place = layers.indexOf(layer);
    if (place >= 0) layers.splice(place, 1);
  };
}

const show = (element: Element) => element.scrollIntoView({ block: 'nearest', inline: 'nearest' });

/** In so many frames all that came near the view has its true size. */
const SETTLING_FRAMES = 30;

function scrolled(element: Element): number {
  let pixels = 0;
  for (let box = element.parentElement; box; box = box.parentElement)
    pixels += box.scrollTop + box.scrollLeft;
  return pixels;
}

/** Rows that are laid out late would push the highlight out of the view again. Whoever scrolls on or presses ends it. */
function keepInView(element: Element, frames = SETTLING_FRAMES, since = pressedAt): void {
  const before = scrolled(element);
  requestAnimationFrame(() => {
    if (!frames || since !== pressedAt || document.activeElement !== element) return;
    if (scrolled(element) !== before) return;
    show(element);
    keepInView(element, frames - 1, since);
  });
}

/**
 * Highlights an element and brings it into view by the shortest way. A screen that lies under another one, or
 * under a box, doesn't get the highlight before that has closed.
 */
export function focus(element: Element | null | undefined): void {
  if (!(element instanceof HTMLElement)) return;
  const owner = layers.findLast(({ root }) => root.contains(element));
  const isCovered = owner !== top();
  if (owner) owner.waiting = isCovered ? element : undefined;
  if (owner && isCovered) return;
  element.focus({ preventScroll: true });
  show(element);
  keepInView(element);
}

function canTakeFocus(element: Element): boolean {
  return element.isConnected && !(element as HTMLButtonElement).disabled && !element.closest('.hidden');
}

/** So many pixels of the highlight are enough to see it, or half of it when it is small. */
const ENOUGH = 24;

/** Whether the boxes around an element, as they are scrolled now, leave enough of it in view. */
function isInView(element: Element): boolean {
  const { left, right, top, bottom } = element.getBoundingClientRect();
  const isCut = (from: number, to: number, start: number, end: number) =>
    Math.min(to, end) - Math.max(from, start) < Math.min(ENOUGH, (to - from) / 2);
  for (let box = element.parentElement; box; box = box.parentElement) {
    const view = box.getBoundingClientRect();
    const isOut = isCut(left, right, view.left, view.right) || isCut(top, bottom, view.top, view.bottom);
    if (isOut && getComputedStyle(box).overflow !== 'visible') return false;
  }
  return true;
}

/** Brings a highlight back that the viewer has scrolled away from; false when there was nothing to scroll back. */
export function bringBack(lit: HTMLElement | undefined): boolean {
  if (!lit || isInView(lit)) return false;
  const before = scrolled(lit);
  focus(lit);
  return scrolled(lit) !== before;
}

/** Once a layer has gone: back to where the highlight was, or else to what has asked for it meanwhile. */
export function focusAgain(before: Element | null): void {
  if (before && before !== document.body && canTakeFocus(before)) focus(before);
  if (!top()?.root.contains(document.activeElement)) focus(top()?.waiting);
}

function isSeen(element: Element): boolean {
  const { width, height } = element.getBoundingClientRect();
  return width > 0 && height > 0 && canTakeFocus(element);
}

export const focusables = (root: Element): HTMLElement[] =>
  [...root.querySelectorAll<HTMLElement>(FOCUSABLE)].filter(isSeen);

type Box = Omit<DOMRect, 'toJSON'>;

/** Distance along the direction and to its side, or null when B doesn't lie wholly beyond A. */
function distance(a: Box, b: Box, direction: Direction): number | null {
  const dx = b.left + b.width / 2 - (a.left + a.width / 2);
  const dy = b.top + b.height / 2 - (a.top + a.height / 2);
  switch (direction) {
    case 'left':
      return b.right <= a.left + 1 ? -dx + 2 * Math.abs(dy) : null;
    case 'right':
      return b.left >= a.right - 1 ? dx + 2 * Math.abs(dy) : null;
    case 'up':
      return b.bottom <= a.top + 1 ? -dy + 2 * Math.abs(dx) : null;
    case 'down':
      return b.top >= a.bottom - 1 ? dy + 2 * Math.abs(dx) : null;
  }
}

/** No screen has as many elements side by side: the nearest one of a long list is never further away. */
const FAR = 100;

/** The nearest element that way. Of those beside it in its own list, only so many places before and behind count. */
function nearest(root: Element, from: Element, direction: Direction, reach = FAR): Element | undefined {
  // A plain copy: it is looked at for every other element, and the engine's own box answers more slowly.
  const box: Box = from.getBoundingClientRect().toJSON();
  const all = [...root.querySelectorAll(FOCUSABLE)];
  const place = all.indexOf(from);
  // Each box is read once. Whether something hides an element is asked of the likely winners only: with
  // thousands of rows that question costs more than all the rest.
  const found: { element: Element; score: number }[] = [];
  for (const [index, element] of all.entries()) {
    if (Math.abs(index - place) > reach && element.parentElement === from.parentElement) continue;
    const other = element.getBoundingClientRect();
    const score = distance(box, other, direction);
    if (score !== null && element !== from && other.width && other.height) found.push({ element, score });
  }
  while (found.length) {
    let best = 0;
    for (let index = 1; index < found.length; index += 1) {
      if (found[index]!.score < found[best]!.score) best = index;
    }
    const { element } = found[best]!;
    if (canTakeFocus(element)) return element;
    found.splice(best, 1);
  }
  // All that is near may be hidden.
  return reach < all.length ? nearest(root, from, direction, all.length) : undefined;
}

/** What has the highlight inside the root. */
function litIn(root: Element): HTMLElement | undefined {
  const lit = document.activeElement;
  const isLit = lit instanceof HTMLElement && lit !== root && root.contains(lit) && lit.matches(FOCUSABLE);
  return isLit ? lit : undefined;
}

/** Moves the highlight inside the root to the nearest element that way; false when there is none. */
export function move(root: Element, direction: Direction): boolean {
  const from = litIn(root);
  const next = from && isSeen(from) ? nearest(root, from, direction) : focusables(root)[0];
  focus(next);
  return Boolean(next);
}

/** Hands a key to the topmost layer; true when it was used. */
export function dispatch(key: Key, event: KeyEvent = {}): boolean {
  notePress();
  const layer = top();
  if (!layer) return false;
  // Held a little too long, it would close one thing after the other.
  if (key === 'back' && event.repeat) return true;
  // A foreign page's film that fills the window becomes small first, but not from under the call to prayer. The
  // keyboard's Escape sees to that by itself.
  if (key === 'back' && document.fullscreenElement && !isAzanOn()) {
    void document.exitFullscreen();
    return true;
  }
  // Nobody means what he can't see: the next press counts.
  if ((key === 'ok' || key === 'okhold') && bringBack(litIn(layer.root))) return true;
  if (layer.handler?.(key, event) === true) return true;
  const lit = litIn(layer.root);
  if (isDirection(key)) {
    // At the end of a list its last rows may still be growing.
    if (!move(layer.root, key)) focus(lit);
    return true;
  }
  if (key === 'ok' && lit) {
    lit.click();
    // A field that listens for the Enter key itself has heard the keyboard's, but not the phone's.
    const unheard = isTextField(lit) && !event.key ? ['keydown', 'keyup'] : [];
    for (const type of unheard) lit.dispatchEvent(new KeyboardEvent(type, { key: 'Enter' }));
    return true;
  }
  if (key === 'fullscreen') {
    pc?.fullscreen?.('toggle');
    return true;
  }
  return false;
}

function keyOf(name: string): Key | undefined {
  if (/^\d$/.test(name)) return `digit:${name as Digit}`;
  if (name === 'f' || name === 'F') return 'fullscreen';
  return Object.hasOwn(KEYMAP, name) ? KEYMAP[name] : undefined;
}

export function isTextField(target: EventTarget | null): target is HTMLInputElement | HTMLTextAreaElement {
  if (target instanceof HTMLTextAreaElement) return true;
  return (
    target instanceof HTMLInputElement &&
    !/^(button|checkbox|color|file|image|radio|range|reset|submit)$/.test(target.type)
  );
}

/** Whether the keyboard is in a foreign page that people type in: what they press there isn't heard here. */
export function isInPage(): boolean {
  const lit = document.activeElement;
  // One that doesn't answer gets it back as soon as it does, unless something else has taken it.
  if (lit === document.body) return document.querySelector('.typed-page:not(.away)') !== null;
  return lit !== null && lit.closest('.typed-page') !== null;
}

/** Lets Left and Right leave a text field, where the caret can go no further. */
export function leaveSideways(field: HTMLInputElement): void {
  const places = () => [field.selectionStart, field.selectionEnd].join();
  field.addEventListener('keydown', (event) => {
    const key = KEYMAP[event.key];
    if ((key !== 'left' && key !== 'right') || event.repeat || event.shiftKey) return;
    const before = places();
    // Letters of some languages run the other way: only the caret itself tells.
    setTimeout(() => document.activeElement === field && places() === before && dispatch(key, event));
  });
}

/** Listens to the keyboard, the right click and the keys that web views hand over. Called once. */
export function install(): void {
  /** The press of OK that is under way: its layer, its beginning, and whether it has become a long one. */
  let press: { layer: Layer | undefined; since: number; isLong: boolean } | undefined;

  const read = (event: KeyboardEvent) => {
    const isTyping = isTextField(event.target);
    const isTogether = event.ctrlKey || event.metaKey || event.altKey;
    // From one field to the next, as in every form.
    if (isTyping && event.key === 'Tab' && !isTogether) return event.shiftKey ? 'up' : 'down';
    if (isTyping && !REMOTE_IN_TEXT.has(event.key)) return undefined;
    // Whoever writes in a page takes back a letter, not the page, while it can't hear it.
    if (event.key === 'Backspace' && isInPage()) return undefined;
    // With Ctrl a letter is a shortcut.
    return event.key.length === 1 && isTogether ? undefined : keyOf(event.key);
  };

  document.addEventListener('keydown', (event) => {
    notePress();
    const key = read(event);
    // The engine's own press by the space bar would reach a button that another layer covers, or that nobody sees.
    if (event.key === ' ' && !isTextField(event.target)) {
      const root = top()?.root;
      const isReached = root?.contains(document.activeElement) && !bringBack(litIn(root));
      if (event.repeat || !isReached) event.preventDefault();
    }
    // A remote has no such key: it would take the highlight to a list that scrolls, or into a page.
    if (event.key === 'Tab') event.preventDefault();
    if (!key) return;
    if (key !== 'ok') {
      if (dispatch(key, event)) event.preventDefault();
      return;
    }
    // OK counts when it is let go, so that holding it can mean something else.
    event.preventDefault();
    if (!event.repeat) press = { layer: top(), since: performance.now(), isLong: false };
    else if (press && !press.isLong && performance.now() - press.since > LONG_PRESS_MS) {
      press.isLong = true;
      if (press.layer === top()) dispatch('okhold', event);
    }
  });

  document.addEventListener('keyup', (event) => {
    if (read(event) !== 'ok') return;
    const done = press;
    press = undefined;
    // A box that opened meanwhile must not take a press that was not meant for it.
    if (done && !done.isLong && done.layer === top()) dispatch('ok', event);
  });

  document.addEventListener('mousedown', (event) => {
    notePress();
    // A click beside everything would take the highlight off the screen.
    if (!(event.target as Element | null)?.closest(`${FOCUSABLE},input,textarea`)) event.preventDefault();
  });

  document.addEventListener('contextmenu', (event) => {
    const element = (event.target as Element | null)?.closest(FOCUSABLE);
    // The engine's own menu offers to go back, to load anew and to print. In a text it helps.
    if (element || !isTextField(event.target)) event.preventDefault();
    if (!element) return;
    focus(element);
    dispatch('okhold', event as unknown as KeyEvent);
  });

  pc?.on?.('web-key', ({ key: name, repeat }) => {
    const key = keyOf(name);
    if (key) dispatch(key, { repeat });
  });
}

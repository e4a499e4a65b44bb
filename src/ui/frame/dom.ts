// Builds what screens are made of: elements, buttons, the message line and boxes that ask something.
import { focus, focusAgain, focusables, isDirection, type KeyHandler, move, push } from './nav.ts';
import { deafAtFirst } from './unasked.ts';

export interface Attributes {
  /** Event names with their listeners. */
  on?: { [Name in keyof HTMLElementEventMap]?: (event: HTMLElementEventMap[Name]) => void };
  /** Lets the element take the highlight. */
  focus?: boolean;
  text?: string | number;
  /** For fixed markup of the program's own only; anything that comes from outside is `text`. */
  html?: string;
  style?: Partial<CSSStyleDeclaration> | Record<string, string | number> | string;
  [name: string]: unknown;
}
export type Child = Node | string | number | null | undefined | false | readonly Child[];

function isAttributes(value: unknown): value is Attributes {
  return typeof value === 'object' && value !== null && !(value instanceof Node) && !Array.isArray(value);
}

function setAttribute(element: HTMLElement, name: string, value: unknown): void {
  if (name === 'on') {
    for (const [event, listener] of Object.entries(value as object))
      element.addEventListener(event, listener);
  } else if (name === 'focus') {
    element.setAttribute('data-focus', '');
    element.tabIndex = -1;
  } else if (name === 'text') element.textContent = String(value);
  else if (name === 'html') element.innerHTML = String(value);
  else if (name === 'style' && typeof value === 'object') {
    for (const [property, setting] of Object.entries(value as object)) {
      if (property.startsWith('--')) element.style.setProperty(property, String(setting));
      else (element.style as unknown as Record<string, string>)[property] = String(setting);
    }
  } else if (name in element && typeof value !== 'string') {
    (element as unknown as Record<string, unknown>)[name] = value;
  } else element.setAttribute(name, value === true ? '' : String(value));
}

function appendAll(element: HTMLElement, children: readonly Child[]): void {
  for (const child of children) {
    if (child === null || child === undefined || child === false) continue;
    if (Array.isArray(child)) appendAll(element, child);
    else element.append(child instanceof Node ? child : String(child));
  }
}

type TagOf<Spec extends string> = Spec extends `${infer Tag}.${string}`
  ? TagOf<Tag>
  : Spec extends `${infer Tag}#${string}`
    ? Tag
    : Spec;
type ElementOf<Spec extends string> =
  TagOf<Spec> extends keyof HTMLElementTagNameMap ? HTMLElementTagNameMap[TagOf<Spec>] : HTMLElement;

/** An element from a tag with classes and an id, as in "button.btn.bar": attributes, then children. */
export function h<Spec extends string>(
  spec: Spec,
  attributes?: Attributes | Child,
  ...children: Child[]
): ElementOf<Spec> {
  const tag = /^[\w-]*/.exec(spec)?.[0] ?? '';
  const element = document.createElement(tag || 'div');
  for (const [, sign, name] of spec.slice(tag.length).matchAll(/([.#])([^.#]+)/g)) {
    if (sign === '.') element.classList.add(name ?? '');
    else element.id = name ?? '';
  }
  if (isAttributes(attributes)) {
    for (const [name, value] of Object.entries(attributes)) {
      if (value !== undefined && value !== null && value !== false) setAttribute(element, name, value);
    }
    appendAll(element, children);
  } else appendAll(element, [attributes as Child, ...children]);
  return element as ElementOf<Spec>;
}

/** Anything that can be pressed: a button of these classes, which takes the highlight. */
export function focusButton(
  classes: string,
  press: () => void,
  ...children: readonly Child[]
): HTMLButtonElement {
  return h(`button.${classes}`, { type: 'button', focus: true, on: { click: () => press() } }, children);
}

export function button(label: Child, onClick: () => void, cls = ''): HTMLButtonElement {
  const element = focusButton('btn', onClick, label);
  if (cls) element.classList.add(...cls.split(' '));
  return element;
}

/** The wheel turns a row that lies across: a mouse has no other way along it. */
export function scrollAcross(row: HTMLElement): void {
  row.addEventListener(
    'wheel',
    ({ deltaX, deltaY }) => {
      if (Math.abs(deltaY) > Math.abs(deltaX)) row.scrollLeft += deltaY;
    },
    { passive: true },
  );
}

const TOAST_MS = 3500;
let toastTimer: ReturnType<typeof setTimeout> | undefined;

/** A short message at the bottom of the window; a new one takes its place at once. */
export function toast(text: string, ms = TOAST_MS): void {
  const line = document.getElementById('toast');
  if (!line) return;
  line.textContent = text;
  line.classList.remove('hidden');
  clearTimeout(toastTimer);
  toastTimer = setTimeout(() => line.classList.add('hidden'), ms);
}

interface DialogButton {
  label: Child;
  action?: (() => void) | undefined;
  /** The box stays open when this is pressed. */
  keepOpen?: boolean;
}

export interface DialogOptions {
  title?: string;
  /** A text becomes a paragraph. */
  body?: Child;
  buttons?: readonly DialogButton[];
  /** The button that is highlighted first; -1 is the first thing in the body. */
  focusIndex?: number;
  /** Gets every key but Back first. */
  onKey?: KeyHandler;
  onClose?: () => void;
  wide?: boolean;
  /** The buttons stand beside the body, so that they are near from every place in a long one. */
  beside?: boolean;
  /** It opens by itself: no press reaches it before it can have been read. */
  unasked?: boolean;
}

/** The closers of the boxes that are open, the newest last. */
const open: (() => void)[] = [];

/** Opens a box over the window and returns what closes it. */
export function dialog({
  title = '',
  body,
  buttons = [],
  focusIndex = 0,
  onKey,
  onClose,
  wide = false,
  beside = false,
  unasked = false,
}: DialogOptions): () => void {
  const before = document.activeElement;
  const made = buttons.map(({ label, action, keepOpen }) =>
    button(label, () => {
      if (!keepOpen) close();
      action?.();
    }),
  );
  const box = h(
    'div.dialog',
    { role: 'dialog' },
    h('h2', title),
    typeof body === 'string' ? h('p', body) : body,
    made.length > 0 && h('div.dialog-buttons', made),
  );
  box.classList.toggle('wide', wide);
  box.classList.toggle('beside', beside);
  /** A text that is marked to beyond the box ends as a click there. */
  let isPressOutside = false;
  const scrim = h(
    'div.scrim',
    {
      on: {
        mousedown({ target }) {
          isPressOutside = target === scrim;
        },
        click: ({ target }) => isPressOutside && target === scrim && close(),
      },
    },
    box,
  );
  document.body.append(scrim);
  const isOnButton = () => made.some((one) => one === document.activeElement);
  const handle: KeyHandler = (key, event) => {
    if (key === 'back') close();
    else if (onKey?.(key, event)) return true;
    else if (isDirection(key) && made[0] && !isOnButton()) {
      move(box, key);
      // From elsewhere in the box one comes to the first button: the nearest may be the one that gives up.
      if (isOnButton()) focus(made[0]);
    } else return false;
    return true;
  };
  const removeLayer = push(box, unasked ? deafAtFirst(scrim, handle) : handle);

  function close(): void {
    const place = open.indexOf(close);
    if (place < 0) return;
    open.splice(place, 1);
    removeLayer();
    scrim.remove();
    focusAgain(before);
    onClose?.();
  }
  open.push(close);
  focus(made[focusIndex] ?? focusables(box)[0]);
  return close;
}

export const isDialogOpen = () => open.length > 0;

export function closeDialogs(): void {
  for (const close of [...open].reverse()) close();
}

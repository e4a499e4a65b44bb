// What the information mode's panels have in common: each touches the page only when it has something new to say.
import { h } from '../frame/dom.ts';
import type { InfoData } from './data.ts';

export interface Panel {
  element: HTMLElement;
  /** Comes every second, and when something has loaded. */
  update(): void;
}

/** Every so many seconds; at once as long as nothing has been shown. */
export const isTurn = ({ sec }: InfoData, every: number, element: Element): boolean =>
  sec % every === 0 || !element.hasChildNodes();

/** The one of several things whose turn it is. */
export const inTurn = <Item>(items: readonly Item[], { sec }: InfoData, every: number): Item | undefined =>
  items[Math.floor(sec / every) % items.length];

export function write(element: Element, text: string): void {
  if (element.textContent !== text) element.textContent = text;
}

/** Returns what fills an element for a value, anew only for another value than the one that is shown. */
export function filling<Value>(
  element: Element,
  build: (value: NonNullable<Value>) => readonly (Node | string)[],
): (value: Value) => void {
  let shown: string | undefined;
  return (value) => {
    const text = JSON.stringify(value);
    if (text === shown) return;
    shown = text;
    element.replaceChildren(...(value === undefined || value === null ? [] : build(value)));
  };
}

/** Puts something else into a box: it comes softly while what was there goes. */
export function fadeTo(box: Element, next: Element): void {
  for (const old of [...box.children].slice(0, -1)) old.remove();
  const old = box.lastElementChild;
  old?.classList.add('going');
  old?.addEventListener('animationend', () => old.remove());
  box.append(next);
}

/** Several things in a row with dots between them. A line ends only at a dot, which then goes. */
export const dotted = (items: readonly (Node | string)[]): HTMLElement[] =>
  items.flatMap((item, place) => [...(place ? [h('span.dot', ' ')] : []), h('span.line', item)]);

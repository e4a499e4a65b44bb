// What the radio's page is worked with by remote: a highlight that goes by where things stand, overlays that take it
// while they are open, short messages, kept values, and requests through the section.
import { toast as showToast } from '../../frame/dom.ts';
import { bringBack, type Direction } from '../../frame/nav.ts';
import { storage, write } from '../../frame/store.ts';
import { TV } from './bridge.ts';
import { distance, isAcross } from './ways.ts';

/** Pixels around the highlight that a scrolling box keeps in sight, unless it fades further in. */
const MARGIN = 16;
const TOAST_MS = 2600;
/** More than two rows of a grid have in any window. */
const NEIGHBOURS = 40;
/** The middle key of a TV's remote has only a number. */
const CENTRE_KEY = 23;

const ARROWS: Readonly<Record<string, Direction>> = {
  ArrowUp: 'up',
  ArrowDown: 'down',
  ArrowLeft: 'left',
  ArrowRight: 'right',
};

interface Waiting {
  resolve(value: unknown): void;
  reject(error: Error): void;
}
const requests = new Map<string, Waiting>();
let lastRequest = 0;

/** What the highlight can be on: all of the page, or the overlay that lies on top. */
const ground = (): ParentNode =>
  [...document.querySelectorAll('.overlay:not([hidden])')].at(-1) ?? document.body;

function visible(element: Element | null | undefined): element is HTMLElement {
  if (!element || element.closest('[hidden]')) return false;
  const { width, height } = element.getBoundingClientRect();
  return width > 0 && height > 0 && element.checkVisibility({ visibilityProperty: true });
}

const isTarget = (element: Element | null | undefined): element is HTMLElement =>
  Boolean(element?.matches('.f') && ground().contains(element)) && visible(element);

/** The highlight is on its way into view: whoever presses OK by then means it all the same. */
let isComing = false;
addEventListener(
  'scrollend',
  () => {
    isComing = false;
  },
  true,
);

/** Brings an element into the view of a box that scrolls, by the shortest way. */
export function scrollTo(element: Element, box: Element): void {
  const inner = element.getBoundingClientRect();
  const outer = box.getBoundingClientRect();
  const style = getComputedStyle(box);
  const way = (start: number, end: number, before: string, after: string) => {
    const [first, last] = [before, after].map((padding) => Number.parseFloat(padding) || MARGIN) as [
      number,
      number,
    ];
    if (start < first) return start - first;
    // Of what is longer than the view, the beginning.
    return end < last ? Math.min(last - end, start - first) : 0;
  };
  const left = way(
    inner.left - outer.left,
    outer.right - inner.right,
    style.scrollPaddingLeft,
    style.scrollPaddingRight,
  );
  const top = way(
    inner.top - outer.top,
    outer.bottom - inner.bottom,
    style.scrollPaddingTop,
    style.scrollPaddingBottom,
  );
  if (!left && !top) return;
  isComing = true;
  box.scrollBy({ left, top, behavior: 'smooth' });
}

/** False for what another box has scrolled away: from outside of it, nobody would know where the highlight went. */
function isInSight(element: Element, from: Element): boolean {
  const { left, right, top, bottom } = element.getBoundingClientRect();
  const [x, y] = [(left + right) / 2, (top + bottom) / 2];
  for (let box = element.closest('.scroll'); box && !box.contains(from); ) {
    const outer = box.getBoundingClientRect();
    if (x <= outer.left || x >= outer.right || y <= outer.top || y >= outer.bottom) return false;
    box = box.parentElement?.closest('.scroll') ?? null;
  }
  return true;
}

const areSideBySide = matchMedia('(aspect-ratio > 1)');
/** The rail, the page, or what plays now. In a high window they lie below each other. */
const areaOf = (element: Element) => element.closest('nav, main, aside');

/**
 * The lamp is the engine's own focus, so that it is out while the window around the page has the keys. The page
 * doesn't take them by itself: a box may be open there.
 */
function lightUp(): void {
  if (document.hasFocus()) kit.focused?.focus({ preventScroll: true });
}
addEventListener('focus', lightUp);

export const kit = {
  /** The highlighted control. */
  focused: undefined as HTMLElement | undefined,
  /** Gets every key first; true when it used it. */
  onKey: undefined as ((event: KeyboardEvent) => boolean) | undefined,
  /** True when the page itself had something to close. */
  onBack: undefined as (() => boolean) | undefined,
  /** The window must be silent, or no longer needs to. */
  onHold: undefined as ((isHeld: boolean) => void) | undefined,

  visible,
  targets: () => [...ground().querySelectorAll('.f')].filter(visible),

  focus(element: HTMLElement | null | undefined): void {
    if (!element) return;
    kit.focused?.classList.remove('focus');
    kit.focused = element;
    element.classList.add('focus');
    lightUp();
    const box = element.closest('.scroll');
    if (box) scrollTo(element, box);
    element.dispatchEvent(new Event('kitfocus', { bubbles: true }));
  },

  /** Highlights the element when it can be; else leaves the highlight, when that still can be where it is. */
  ensure(element?: Element | null): void {
    if (isTarget(element)) kit.focus(element);
    else if (!isTarget(kit.focused)) kit.focus(kit.targets()[0]);
  },

  /** False when nothing lies that way. */
  move(direction: Direction): boolean {
    const { focused } = kit;
    if (!isTarget(focused)) {
      kit.focus(kit.targets()[0]);
      return true;
    }
    const from = focused.getBoundingClientRect();
    const all = [...ground().querySelectorAll('.f')];
    const place = all.indexOf(focused);
    const area = areaOf(focused);
    const isOne = isAcross(direction) && !areSideBySide.matches;
    const isSameArea = (element: Element) => isOne || areaOf(element) === area;
    // A grid may have thousands: of the highlight's own neighbours, only the nearest rows are looked at. And whether
    // something hides an element is asked of the likely winners only.
    const found = all
      .filter(
        (element, index) =>
          element !== focused &&
          // Beside others, Up and Down stay in their area, also where it ends.
          (isAcross(direction) || !areSideBySide.matches || isSameArea(element)) &&
          (element.parentElement !== focused.parentElement || Math.abs(index - place) < NEIGHBOURS),
      )
      .map((element) => ({
        element,
        score: distance(from, element.getBoundingClientRect(), direction, isSameArea(element)),
      }))
      .filter((way): way is { element: Element; score: number } => way.score !== null)
      .sort((a, b) => a.score - b.score)
      .find(({ element }) => visible(element) && isInSight(element, focused));
    if (found) kit.focus(found.element as HTMLElement);
    return Boolean(found);
  },

  toast: (message: string, ms?: number) => showToast(message, ms || TOAST_MS),

  /** What the page keeps stands under names of its own, without the window's prefix. */
  load<Value>(key: string, fallback: Value): Value {
    try {
      return JSON.parse(storage.getItem(key) ?? '') as Value;
    } catch {
      return fallback;
    }
  },
  save: (key: string, value: unknown) => write(key, JSON.stringify(value)),

  /** The JSON at an address of the station directory. */
  feed(address: string): Promise<unknown> {
    lastRequest += 1;
    const id = `f${lastRequest}`;
    return new Promise((resolve, reject) => {
      if (TV.feed(address, id)) requests.set(id, { resolve, reject });
      else reject(new Error('feed'));
    });
  },
};

TV.serve({
  onFeed(id, ok, text) {
    const waiting = requests.get(id);
    requests.delete(id);
    try {
      const value = ok ? JSON.parse(text) : null;
      if (value === null) throw new Error('feed');
      waiting?.resolve(value);
    } catch {
      waiting?.reject(new Error('feed'));
    }
  },
  onHold: (isHeld) => kit.onHold?.(isHeld),
  kitBack() {
    if (kit.onBack?.()) return true;
    const open = ground();
    if (open === document.body) return false;
    (open as HTMLElement).hidden = true;
    kit.ensure();
    return true;
  },
});

addEventListener('keydown', (event) => {
  if (kit.onKey?.(event)) {
    event.preventDefault();
    return;
  }
  const direction = ARROWS[event.key];
  if (direction) {
    event.preventDefault();
    kit.move(direction);
  } else if (event.key === 'Enter' || event.key === ' ' || event.keyCode === CENTRE_KEY) {
    if (!isTarget(kit.focused)) return;
    event.preventDefault();
    // A key that is held down is one press.
    if (!event.repeat && (isComing || !bringBack(kit.focused))) kit.focused.click();
  }
  // It would take the highlight to things that only scroll.
  else if (event.key === 'Tab') event.preventDefault();
});

addEventListener('pointerdown', ({ target }) => {
  kit.focus((target as Element | null)?.closest<HTMLElement>('.f'));
});
// A press beside everything would put the lamp out, and the engine's own menu offers to go back and to print.
addEventListener('mousedown', (event) => {
  if (!(event.target as Element | null)?.closest('.f')) event.preventDefault();
});
addEventListener('contextmenu', (event) => event.preventDefault());

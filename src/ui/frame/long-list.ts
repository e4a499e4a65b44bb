// A list or strip of any length that costs as much as what is seen of it: only the entries near the view are
// built, and the one with the highlight. Scrolling, arrows and the highlight work as if all were there.
import { focus } from './nav.ts';

export interface LongListOptions<Entry> {
  /** The element that scrolls; the list fills it. */
  element: HTMLElement;
  axis?: 'down' | 'across';
  /** Pixels of an entry's size that stay empty at its end. */
  gap?: number;
  /** Unlike that of any other entry. */
  keyOf(entry: Entry): string;
  /** Gives what tells an entry's pixels along the axis. Asked when the entries or the element's size change. */
  sizes(): (entry: Entry) => number;
  build(entry: Entry): HTMLElement;
  /** Brings an element up to date whose key is still there. */
  update?(element: HTMLElement, entry: Entry): void;
}

export interface LongList<Entry> {
  /** Shows these entries. What is scrolled to stays, and so does the highlight, or it goes to a neighbour. */
  show(entries: readonly Entry[]): void;
  /** An entry's place, or -1. */
  placeOf(key: string): number;
  /** Highlights the entry at a place and brings it into view: by the shortest way, or into the middle. */
  highlight(place: number, where?: 'nearest' | 'middle'): void;
  /** The place of the entry with the highlight, or -1. */
  highlighted(): number;
  destroy(): void;
}

const AXES = {
  down: { offset: 'top', size: 'height', scroll: 'scrollTop', view: 'clientHeight' },
  across: { offset: 'left', size: 'width', scroll: 'scrollLeft', view: 'clientWidth' },
} as const;

export function longList<Entry>(options: LongListOptions<Entry>): LongList<Entry> {
  const { element, keyOf, build, update, gap = 0 } = options;
  const axis = AXES[options.axis ?? 'down'];
  /** As long as all entries together. */
  const track = document.createElement('div');
  track.className = 'long-list';
  element.replaceChildren(track);

  let entries: readonly Entry[] = [];
  /** Where each entry begins, and where the last one ends. */
  let offsets = new Float64Array(1);
  let places = new Map<string, number>();
  const built = new Map<string, HTMLElement>();
  let viewSize = 0;

  function measure(): void {
    const sizeOf = options.sizes();
    let end = 0;
    offsets = new Float64Array(entries.length + 1);
    for (let place = 0; place < entries.length; place += 1) {
      end += sizeOf(entries[place]!);
      offsets[place + 1] = end;
    }
    track.style[axis.size] = `${end}px`;
    // A covered screen has no size: the last one holds until it shows again.
    viewSize = element[axis.view] || viewSize;
  }

  function placeAt(pixel: number): number {
    let from = 0;
    let to = entries.length - 1;
    while (from < to) {
      const middle = (from + to + 1) >> 1;
      if (offsets[middle]! <= pixel) from = middle;
      else to = middle - 1;
    }
    return from;
  }

  function put(place: number): HTMLElement | undefined {
    const entry = entries[place];
    if (!entry) return undefined;
    const key = keyOf(entry);
    let found = built.get(key);
    if (!found) {
      found = build(entry);
      built.set(key, found);
      track.append(found);
    }
    found.style[axis.offset] = `${offsets[place]}px`;
    found.style[axis.size] = `${offsets[place + 1]! - offsets[place]! - gap}px`;
    return found;
  }

  function drop(key: string, old: HTMLElement): void {
    built.delete(key);
    old.remove();
  }

  /** Builds what is in view and one view's length around it, and lets go of the rest. */
  function draw(): void {
    const start = element[axis.scroll];
    const first = placeAt(start - viewSize);
    const last = placeAt(start + 2 * viewSize);
    const lit = document.activeElement;
    for (const [key, old] of built) {
      const place = places.get(key) ?? -1;
      if ((place < first || place > last) && !old.contains(lit)) drop(key, old);
    }
    for (let place = first; place <= last; place += 1) put(place);
  }

  const resizing = new ResizeObserver(() => {
    if (!element[axis.view]) return;
    measure();
    draw();
  });
  resizing.observe(element);
  element.addEventListener('scroll', draw, { passive: true });

  const list: LongList<Entry> = {
    show(next) {
      const before = list.highlighted();
      entries = next;
      places = new Map();
      for (let place = 0; place < next.length; place += 1) places.set(keyOf(next[place]!), place);
      for (const [key, old] of built) {
        const entry = next[places.get(key) ?? -1];
        if (entry) update?.(old, entry);
        else drop(key, old);
      }
      measure();
      for (const key of built.keys()) put(places.get(key) ?? -1);
      draw();
      if (before < 0 || list.highlighted() >= 0) return;
      const near = [before, before + 1, before - 1].find((place) => put(place)?.matches('[data-focus]'));
      if (near !== undefined) list.highlight(near);
    },
    placeOf: (key) => places.get(key) ?? -1,
    highlight(place, where = 'nearest') {
      const found = put(place);
      if (where === 'middle') {
        element[axis.scroll] = (offsets[place]! + offsets[place + 1]! - viewSize) / 2;
      }
      focus(found);
    },
    highlighted() {
      const lit = document.activeElement;
      if (!track.contains(lit)) return -1;
      for (const [key, found] of built) if (found.contains(lit)) return places.get(key) ?? -1;
      return -1;
    },
    destroy() {
      resizing.disconnect();
      element.removeEventListener('scroll', draw);
    },
  };
  return list;
}

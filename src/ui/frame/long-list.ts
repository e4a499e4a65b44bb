// A list or strip of any length that costs as much as what is seen of it: only the entries near the view are
// built, and the one with the highlight. Scrolling, arrows and the highlight work as if all were there.
import { focus } from './nav.ts';

interface LongListOptions<Entry> {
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

interface LongList<Entry> {
  /**
   * Shows these entries. What is scrolled to stays, and so does the highlight, or it goes to a neighbour. Entries that
   * come by themselves don't move what the viewer looks at.
   */
  show(entries: readonly Entry[], byThemselves?: boolean): void;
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
  const built = new Map<string, { element: HTMLElement; place: number }>();
  let viewSize = 0;

  function measure(): void {
    // A covered screen has no size: the last one holds until it shows again. Read before the track changes, or all
    // would be laid out once more.
    viewSize = element[axis.view] || viewSize;
    const sizeOf = options.sizes();
    let end = 0;
    offsets = new Float64Array(entries.length + 1);
    for (let place = 0; place < entries.length; place += 1) {
      end += sizeOf(entries[place]!);
      offsets[place + 1] = end;
    }
    track.style[axis.size] = `${end}px`;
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

  function lay(found: HTMLElement, place: number): void {
    found.style[axis.offset] = `${offsets[place]}px`;
    found.style[axis.size] = `${offsets[place + 1]! - offsets[place]! - gap}px`;
  }

  function put(place: number): HTMLElement | undefined {
    const entry = entries[place];
    if (!entry) return undefined;
    const key = keyOf(entry);
    const before = built.get(key);
    if (before) return before.element;
    const made = build(entry);
    built.set(key, { element: made, place });
    lay(made, place);
    track.append(made);
    return made;
  }

  function drop(key: string): void {
    built.get(key)?.element.remove();
    built.delete(key);
  }

  /** Builds what is in view and one view's length around it, and lets go of the rest. */
  function draw(): void {
    const start = element[axis.scroll];
    const first = placeAt(start - viewSize);
    const last = placeAt(start + 2 * viewSize);
    const lit = document.activeElement;
    for (const [key, { element: old, place }] of built) {
      if ((place < first || place > last) && !old.contains(lit)) drop(key);
    }
    for (let place = first; place <= last; place += 1) put(place);
  }

  /** Finds the elements' new places. With many entries, a look at each is much cheaper than a table of all. */
  function findAgain(): void {
    for (const found of built.values()) found.place = -1;
    for (let place = 0; place < entries.length; place += 1) {
      const found = built.get(keyOf(entries[place]!));
      if (found) found.place = place;
    }
  }

  /**
   * The viewer looks at the highlight, or else at where the view begins. Call it before the entries change. What it
   * returns brings the nearest entry that is left back to where it was on the screen, and tells its new place.
   */
  function hold(lit: number): () => number | undefined {
    const start = element[axis.scroll];
    const looked = offsets[lit] ?? start;
    const near = [...built.values()]
      .filter((found) => found.element.matches('[data-focus]'))
      .map((found) => ({ found, at: offsets[found.place]! }))
      .sort((a, b) => Math.abs(a.at - looked) - Math.abs(b.at - looked));
    return () => {
      const kept = near.find(({ found }) => found.place >= 0);
      if (kept) element[axis.scroll] = start + offsets[kept.found.place]! - kept.at;
      return kept?.found.place;
    };
  }

  const resizing = new ResizeObserver(() => {
    if (!element[axis.view]) return;
    measure();
    for (const { element: found, place } of built.values()) lay(found, place);
    draw();
    // A smaller window must not lose the highlight.
    if (list.highlighted() >= 0) focus(document.activeElement);
  });
  resizing.observe(element);
  element.addEventListener('scroll', draw, { passive: true });

  const list: LongList<Entry> = {
    show(next, byThemselves = false) {
      const lit = list.highlighted();
      const isOther = next !== entries;
      const settle = isOther && byThemselves ? hold(lit) : undefined;
      entries = next;
      if (isOther) {
        measure();
        findAgain();
      }
      for (const [key, { element: old, place }] of built) {
        if (place < 0) drop(key);
        else {
          update?.(old, entries[place]!);
          if (isOther) lay(old, place);
        }
      }
      if (!isOther) return;
      const kept = settle?.();
      draw();
      if (lit < 0 || list.highlighted() >= 0) return;
      const from = kept ?? Math.min(lit, next.length - 1);
      const near = [from, from + 1, from - 1].find((place) => put(place)?.matches('[data-focus]'));
      if (near !== undefined) list.highlight(near);
    },
    placeOf: (key) => built.get(key)?.place ?? entries.findIndex((entry) => keyOf(entry) === key),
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
      for (const { element: found, place } of built.values()) if (found.contains(lit)) return place;
      return -1;
    },
    destroy() {
      resizing.disconnect();
      element.removeEventListener('scroll', draw);
    },
  };
  return list;
}

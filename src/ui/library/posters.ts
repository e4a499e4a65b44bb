// How a title looks: as a poster, as a row of a list, or as a tile of text; and the grids of them, which grow as the
// viewer scrolls.
import { button, focusButton, h } from '../frame/dom.ts';
import { focus } from '../frame/nav.ts';
import { initials } from '../frame/util.ts';
import type { LibraryScreen } from './state.ts';

/** A title on the screen. */
export interface Card {
  name: string;
  isFavorite: boolean;
  logo?: string | undefined;
  about: string;
  added?: string | null;
  isNew?: boolean;
  desc?: string | undefined;
  /** What a folder holds, as "24 episodes". Others are no folders. */
  holds?: string | undefined;
  press(): void;
  /** OK held down. */
  hold(): void;
}

/** Something in a grid, built when its turn comes. */
export interface Item {
  /** Finds it again after the next drawing. */
  key: string;
  build(): HTMLElement;
}

const PAGE = 150;
/** More than fit on the screen. */
const AT_ONCE = 18;

/** What a long press on an element does. */
export const holds = new WeakMap<Element, () => void>();

/** Breaks a line between its parts only, and begins none with a dot. */
const parts = (about: string) =>
  about.split(/(?<= ·) /).map((part, place) => [place > 0 && ' ', h('span.part', part)]);

const title = ({ name, isFavorite }: Card) => [isFavorite && '★ ', h('bdi', name)];

export function picture({ logo, name, holds }: Pick<Card, 'logo' | 'name' | 'holds'>): HTMLElement | false {
  const letters = () => !holds && h('span.poster-letters', initials(name));
  if (!logo) return letters();
  const image = h('img.cover', {
    alt: '',
    loading: 'lazy',
    decoding: 'async',
    crossorigin: 'anonymous',
    src: logo,
  });
  const drop = () => image.replaceWith(letters() || '');
  image.addEventListener('error', drop, { once: true });
  return image;
}

function poster(card: Card): HTMLElement {
  const { about, added, isNew, holds } = card;
  const isFolder = holds !== undefined;
  return focusButton(
    isFolder ? 'poster.folder' : 'poster',
    card.press,
    h(
      'span.poster-case',
      h(
        'span.poster-picture',
        picture(card),
        isNew && h('span.new', 'NEW'),
        isFolder && card.isFavorite && h('span.new.liked', '★ Favorite'),
        isFolder && h('span.folder-name', h('span', '📁 ', h('bdi', card.name)), h('span.quiet', holds)),
      ),
      !isFolder && h('span.poster-name', title(card)),
    ),
    h('span.poster-about', parts(about)),
    added && h('span.poster-about', added),
  );
}

function listRow(card: Card): HTMLElement {
  const { about, added, isNew, holds } = card;
  return focusButton(
    'row.title-row',
    card.press,
    h('span.title-picture', holds === undefined ? picture(card) : h('span.title-folder', '📁')),
    h('span.title-words', h('span.row-name.line', title(card)), h('span.row-about', parts(about))),
    h('span.row-about.row-mark', isNew && h('span.new', 'NEW'), added),
  );
}

/** A title as the screen shows titles now. */
export function titleButton(screen: LibraryScreen, card: Card): HTMLElement {
  const element = screen.asList ? listRow(card) : poster(card);
  if (card.desc) element.title = card.desc;
  holds.set(element, card.hold);
  return element;
}

export interface Tile {
  key: string;
  name: string;
  about: string;
  /** Some of what is in it: its ground is written with them. */
  titles: readonly string[];
  press(): void;
}

export const tile = ({ key, name, about, titles, press }: Tile): Item => ({
  key,
  build() {
    const element = focusButton('text-tile', press, h('span', name), h('span.quiet', about));
    element.dataset.titles = titles.join('\n');
    return element;
  },
});

/**
 * Puts the titles into the list, a page at a time: as many pages as bring the one that gets the highlight, and more
 * as the end comes near. What can't be seen yet waits for an idle moment, so that a key press is answered at once.
 */
export function grid<Title>(
  screen: LibraryScreen,
  scroller: HTMLElement,
  cls: string,
  titles: readonly Title[],
  itemOf: (title: Title) => Item,
): void {
  const element = h(`div.${cls}`);
  scroller.append(element);
  let count = 0;

  /** Returns the first new one. */
  function drawTo(end: number): HTMLElement | undefined {
    const next = titles.slice(count, end).map((title) => {
      const { key, build } = itemOf(title);
      const made = build();
      screen.drawn.set(key, made);
      return made;
    });
    count += next.length;
    element.append(...next);
    return next[0];
  }

  const { picked } = screen;
  const wanted = picked === undefined ? -1 : titles.findIndex((title) => itemOf(title).key === picked);
  drawTo(wanted + AT_ONCE);
  if (count === titles.length) return;
  const pages = Math.ceil(count / PAGE);
  requestIdleCallback(
    () => {
      if (!element.isConnected) return;
      drawTo(pages * PAGE);
      if (count < titles.length) offerMore();
    },
    { timeout: 500 },
  );

  function offerMore(): void {
    const more = button('', () => focus(grow()), 'more');
    const label = () => more.replaceChildren(`Show more (${titles.length - count} more)`);
    const grow = () => {
      const first = drawTo(count + PAGE);
      label();
      if (count === titles.length) {
        watch.disconnect();
        more.remove();
      }
      return first;
    };
    // One screen ahead, so that nobody waits at the end.
    const watch = new IntersectionObserver(
      (seen) => {
        if (!more.isConnected) watch.disconnect();
        else if (seen.some(({ isIntersecting }) => isIntersecting)) {
          const hasHighlight = more === document.activeElement;
          const first = grow();
          if (hasHighlight) focus(first);
        }
      },
      { root: scroller, rootMargin: '100% 0px' },
    );
    label();
    scroller.append(more);
    watch.observe(more);
  }
}

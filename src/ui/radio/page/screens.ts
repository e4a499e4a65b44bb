// What stands around the radio's pages: the rail that leads to them, their head, and the way back.
import { type Child, focusButton, h } from '../../frame/dom.ts';
import { icon as sharedIcon } from '../../frame/icons.ts';
import { icon } from './icons.ts';
import { kit, scrollTo } from './kit.ts';
import { favourites, home, nearYou, recent } from './pages/home.ts';
import { BRAND, OFFLINE, type Page, type Screen, type SectionId } from './pages/page.ts';
import { allPlaces } from './pages/places.ts';
import { genres, languages } from './pages/topics.ts';
import { globe, type Listening, skeletons, stationGrid } from './tiles.ts';

interface Section {
  id: SectionId;
  name: string;
  sign(): Child;
  /** Draws the section's first page. */
  draw: Page['draw'];
}

/** In the rail's order. */
const NAV: readonly [Section, ...Section[]] = [
  { id: 'home', name: 'Home', sign: () => sharedIcon('home'), draw: home },
  { id: 'near', name: 'Near you', sign: () => icon('pin'), draw: nearYou },
  { id: 'places', name: 'Places', sign: globe, draw: allPlaces },
  { id: 'langs', name: 'Languages', sign: () => icon('speech'), draw: languages },
  { id: 'genres', name: 'Genres', sign: () => icon('note'), draw: genres },
  { id: 'fav', name: 'Favourites', sign: () => icon('heart'), draw: favourites },
  { id: 'recent', name: 'Recent', sign: () => sharedIcon('schedule'), draw: recent },
];
const firstPage = ({ id, draw }: Section): Page => ({ section: id, draw });

interface Parts extends Listening {
  favourites: Screen['favourites'];
}

export function createScreens({ favourites, ...listening }: Parts) {
  const railRow = h('div.rail-buttons');
  const crumbLine = h('div.crumbs');
  const title = h('h1');
  const count = h('div.count');
  const content = h('main.content.scroll');
  const root = h(
    'div.page',
    h('nav.rail', h('div.brand', sharedIcon('radio'), h('span', BRAND)), railRow),
    h('header.head', h('div', crumbLine, title), count),
    content,
  );

  // The kit moves the row sideways; the row itself comes into view with its heading.
  content.addEventListener('kitfocus', ({ target }) => {
    // Focus outside a home row finds no such ancestor, and nothing is scrolled here.
    const row = (target as Element).closest('.home-row');
    if (row) scrollTo(row, content);
  });

  let page = firstPage(NAV[0]);
  // Pages that were left through lead(), the latest last. The current page is not among them.
  let stack: Page[] = [];
  /** Counts the pages that were drawn. */
  let token = 0;

  // The spread copies the live childNodes list before replaceChildren moves the nodes; walking the
  // live list while moving them would skip some.
  const fill = (...children: Child[]) => content.replaceChildren(...h('div', children).childNodes);
  const message = (text: string) => fill(h('p.section-message', text));

  function newScreen(): Screen {
    // Each drawing gets its own number. If page 4 still waits for its stations when page 5 is
    // opened, token is 5, and isCurrent() of the older screen turns false. fill and head don't
    // check this themselves, so a page has to ask after waiting.
    token += 1;
    const mine = token;
    return {
      listening,
      favourites,
      head(name, crumbs, total = '') {
        // bdi keeps a name written from right to left from disturbing the text around it.
        title.replaceChildren(h('bdi', name));
        crumbLine.textContent = crumbs.filter(Boolean).join(' › ');
        count.textContent = total;
      },
      fill,
      message,
      wait: () => fill(h('div.stations', skeletons(12))),
      stations(list, otherwise = 'No stations found here right now.') {
        if (list.length) fill(stationGrid(list, listening));
        else message(otherwise);
      },
      isCurrent: () => mine === token,
      open: (next) => void go(next),
      lead(focus, next) {
        // Noted on the page object itself, which back() later hands to go() again; that is how the
        // focus returns to the tile that was left.
        page.focus = focus;
        stack.push(page);
        void go(next);
      },
    };
  }

  function rail(): void {
    railRow.replaceChildren(
      ...NAV.map((section) => {
        const { id, name, sign } = section;
        const button = focusButton(
          `f.rail-button${id === page.section ? '.on' : ''}`,
          () => openSection(section),
          sign(),
          name,
        );
        button.dataset.nav = id;
        return button;
      }),
    );
  }
  const railButton = (id: SectionId) => railRow.querySelector<HTMLElement>(`[data-nav=${id}]`);

  function openSection(section: Section): void {
    // A section starts with no way back but Home: after Places, a country and then Genres, Back
    // leads to Home and not to the country.
    stack = [];
    void go(firstPage(section));
  }

  async function go(next: Page): Promise<void> {
    page = next;
    const screen = newScreen();
    // Has to be asked before rail() runs, because that replaces all the buttons and the focused
    // one is then no longer in the row.
    const wasOnRail = railRow.contains(kit.focused ?? null);
    rail();
    if (wasOnRail) kit.ensure(railButton(next.section));
    content.scrollTop = 0;
    try {
      // The await takes in pages that draw at once as well as those that wait, so the catch gets
      // both a throw and a rejected promise.
      await next.draw(screen);
    } catch {
      if (screen.isCurrent()) message(`${OFFLINE} pick again.`);
    }
    // A page that was overtaken must not move the focus on the newer one.
    if (!screen.isCurrent()) return;
    // The id becomes part of a selector, so it is escaped: a quote in it would otherwise end the
    // string early and make the query throw.
    const remembered = next.focus && content.querySelector(`[data-id="${CSS.escape(next.focus)}"]`);
    const kept = kit.focused?.isConnected ? kit.focused : undefined;
    // The remembered tile wins, then whatever still has the focus, such as the new rail button,
    // and last the first focusable element of the content.
    kit.ensure(remembered || kept || content.querySelector('.f'));
  }

  return {
    root,
    start: () => void go(page),
    railButton,
    /** One page back, or to Home. False on Home itself. */
    back(): boolean {
      // With Places and a country on the stack and a town on show, this takes the country and
      // leaves Places for the next press.
      const before = stack.pop();
      if (before) void go(before);
      else if (page.section === 'home') return false;
      else openSection(NAV[0]);
      return true;
    },
    /** The favourites are others now. */
    favouritesChanged(): void {
      // Drawn again as the same page, so the stack stays as it is and Back still works as before.
      if (page.section === 'fav') void go(page);
    },
  };
}

// The Library section: films and dramas. The viewer picks a language or a folder, browses its sections, and opens
// a series or plays a film. All pages share one state and are drawn anew after each change of it.
import { state } from '../channels/channels.ts';
import { button, h } from '../frame/dom.ts';
import { focus, focusables, isDirection, type Key, move } from '../frame/nav.ts';
import { loading, message, openSection } from '../frame/section.ts';
import { get } from '../frame/store.ts';
import { type LibraryData, newSince, newTagSince } from './library.ts';
import { load } from './load.ts';
import { drawMain, drawSaved } from './pages.ts';
import { holds } from './posters.ts';
import { emptyLibrary, favorites, keyOfShow, labelOf, type PlaceId } from './saved.ts';
import { drawShelf } from './shelf.ts';
import { drawShow } from './show.ts';
import { change, type LibraryScreen } from './state.ts';
import { SORTS } from './words.ts';

/** The titles and subtitles of the pages that are no shelves. */
const HEADINGS = {
  MAIN: ['Library', 'Movies & Dramas · updated every morning'],
  FAV: ['★ Favorites', 'Hold Enter (or right click) on a film or series to add or remove it'],
  CONT: ['▶ Continue watching', 'Carry on where you stopped'],
} as const;

/** Returns what closes the library. */
export function openLibrary({ onClose }: { onClose(): void }): () => void {
  // Cleared once by end. Every function that draws or handles the load checks it first, so a list
  // that arrives after closing touches nothing.
  let isOpen = true;
  /** The tile that was pressed before the lists were there. */
  let pressedEarly: string | undefined;
  const section = openSection({
    title: 'Library',
    cls: 'library',
    onBack: goBack,
    onKey: useKey,
    onClose: end,
  });
  const { body } = section;

  const box = h('input.hidden', {
    type: 'search',
    placeholder: 'Search',
    focus: true,
    on: {
      input() {
        // The old highlight is dropped because its title may not match the new query. The redraw
        // replaces only the body, so the box in the head keeps its focus and caret while the
        // viewer types.
        change(screen, { query: box.value, picked: undefined });
        render();
      },
    },
  });
  const searchButton = button('🔍', toggleSearch, 'icon hidden');
  searchButton.title = 'Search';
  section.actions.append(box, searchButton);

  // The stored value is unchecked, so it counts only if its id is among SORTS; anything else falls
  // back to ADDED.
  const kept = get<unknown>('vod.sort');
  // Changed in place and never replaced, so the closures made by the pages and tiles keep seeing
  // the current state.
  const screen: LibraryScreen = {
    root: section.root,
    data: emptyLibrary(state.showMta),
    isLoading: true,
    page: undefined,
    tab: 'MOVIES',
    filter: undefined,
    query: '',
    show: undefined,
    cameFrom: undefined,
    picked: undefined,
    pressed: undefined,
    sort: SORTS.find(({ id }) => id === kept)?.id ?? 'ADDED',
    asList: get<unknown>('vod.list') === true,
    weekDay: newSince(),
    tagDay: newTagSince(),
    // A getter, so that holders of the screen read the present value and not a copy from the time
    // of opening.
    get isClosed() {
      return !isOpen;
    },
    favorites: new Set(),
    drawn: new Map(),
    chips: new Map(),
    queue: [],
    isLooping: false,
    closeVideo: undefined,
    render,
    restoreHighlight,
    // Only remembers the key and shows the loading text. The press itself happens in start, on the
    // tile drawn anew with the full lists.
    pressLater(key) {
      pressedEarly = key;
      body.replaceChildren(loading('Loading the Library…'));
    },
  };
  // Draws at once with empty shelves. This call runs before keyOf and isSearching further down are
  // initialized, so nothing on the drawing path may use them directly; start and fail may, since
  // promise callbacks run after this function has returned.
  render();
  load(state.showMta).then(start, fail);

  // The flag falls before the video is closed, so a redraw or a highlight asked for during that
  // closing returns at once.
  function end(): void {
    isOpen = false;
    screen.closeVideo?.();
    onClose();
  }

  // With the early press forgotten, Back on the main page returns false again instead of drawing
  // the page once more.
  function fail(): void {
    if (!isOpen) return;
    pressedEarly = undefined;
    body.replaceChildren(message("The Library couldn't load. Check the internet and try again."));
    focus(section.backButton);
  }

  function start(data: LibraryData): void {
    if (!isOpen) return;
    // Taken before render, which empties both the body and the map that keyOf searches. An early
    // press wins over the lit tile as the next highlight.
    const lit = document.activeElement;
    change(screen, { data, isLoading: false, picked: pressedEarly ?? keyOf(lit) });
    render();
    // The drawing moved the highlight into the body; a viewer who stood on a button of the head
    // gets it back.
    if (section.head.contains(lit)) focus(lit);
    if (pressedEarly) screen.drawn.get(pressedEarly)?.click();
  }

  // ---- Drawing ----

  function drawHead({ page, show, favorites }: LibraryScreen): void {
    // A shelf is a page that is neither the main one nor one of the two saved ones, which is what
    // makes the cast to PlaceId below hold whenever a show is open.
    const isShelf = page && page !== 'FAV' && page !== 'CONT';
    const [title, sub] = isShelf ? [labelOf(page), ''] : HEADINGS[page ?? 'MAIN'];
    const isFavorite = show && favorites.has(keyOfShow(show, page as PlaceId));
    section.title.replaceChildren(isFavorite ? '★ ' : '', h('bdi', show?.name ?? title));
    section.sub.textContent = show ? '' : sub;
    const canSearch = isShelf && !show;
    searchButton.classList.toggle('hidden', !canSearch);
    // This clears the query before the body is drawn, so opening a series from search results ends
    // the search, and Back shows the shelf unsearched.
    if (!canSearch) endSearch();
  }

  function render(): void {
    if (!isOpen) return;
    // The favourites and both maps are renewed before anything is drawn: the head and the tiles
    // read the stars, and the drawing fills the maps again. Old entries would point at elements no
    // longer on the page.
    screen.favorites = new Set(favorites());
    screen.drawn.clear();
    screen.chips.clear();
    drawHead(screen);
    const { page, show } = screen;
    body.replaceChildren();
    if (!page) drawMain(screen, body);
    else if (page === 'FAV' || page === 'CONT') drawSaved(screen, body, page);
    else if (show) drawShow(screen, body, show, page);
    else drawShelf(screen, body, page);
    if (document.activeElement !== box) restoreHighlight();
  }

  // Tries the pressed chip, then the picked title, then a chip that is on, then the first thing in
  // the body, then the back button. The pressed chip counts for one call only, so a later drawing
  // goes by the picked title again.
  function restoreHighlight(): void {
    if (!isOpen || screen.closeVideo) return;
    const { chips, drawn, pressed = '', picked = '' } = screen;
    screen.pressed = undefined;
    const place = chips.get(pressed) ?? drawn.get(picked) ?? body.querySelector('.chip.on');
    focus(place ?? focusables(body)[0] ?? section.backButton);
  }

  // ---- The search ----

  const isSearching = () => !box.classList.contains('hidden');

  // Draws nothing itself. Setting the value from code fires no input event, so this can run inside
  // render without starting another one.
  function endSearch(): void {
    box.classList.add('hidden');
    box.value = '';
    searchButton.textContent = '🔍';
    screen.query = '';
  }

  function toggleSearch(): void {
    if (isSearching()) {
      endSearch();
      // Drawn before the focus is set, because render puts the highlight into the body once the
      // box has lost it.
      render();
      focus(searchButton);
    } else {
      box.classList.remove('hidden');
      searchButton.textContent = '✕';
      focus(box);
    }
  }

  // ---- Keys ----

  /** One step back; false on the main page. */
  function goBack(): boolean {
    // Back during the wait cancels the early press and returns to the main page with that tile
    // lit; the library stays open.
    if (pressedEarly && screen.isLoading) {
      screen.picked = pressedEarly;
      pressedEarly = undefined;
      render();
      return true;
    }
    if (!screen.page) return false;
    const { page, show, cameFrom } = screen;
    if (show) {
      // On a shelf the tiles are keyed by the show's name, as in showItem; coming from a saved
      // page, the key is made with the place where the show is filed. So it is worked out before
      // the page changes.
      const picked = cameFrom ? keyOfShow(show, page as PlaceId) : show.name;
      change(screen, { picked, show: undefined, page: cameFrom ?? page, cameFrom: undefined });
    } else if (isSearching()) {
      toggleSearch();
      return true;
    } else change(screen, { picked: page, page: undefined, filter: undefined });
    render();
    return true;
  }

  const keyOf = (lit: Element | null) => [...screen.drawn].find(([, element]) => element === lit)?.[0];

  /** Turns the lit title into a favourite, or back. */
  function hold(lit: Element): boolean {
    const toggle = holds.get(lit);
    if (!toggle) return false;
    // Key and scroll position are both read before render, which clears the map and replaces the
    // scroller.
    screen.picked = keyOf(lit) ?? screen.picked;
    const scrolled = body.querySelector('.scroll')?.scrollTop ?? 0;
    toggle();
    render();
    // Nothing but a star has changed: the list stays where it was, as far as the title is in view there.
    body.querySelector('.scroll')?.scrollTo(0, scrolled);
    restoreHighlight();
    return true;
  }

  /** Along one line of chips, and into the other one when it stands beside it. */
  function alongChips(line: HTMLElement, key: 'left' | 'right'): void {
    // The two lines are siblings, so whichever is not this one is the other. Equal offsets mean
    // they share a row; if they have wrapped under each other, left and right stay within the
    // line.
    const other = line.nextElementSibling ?? line.previousElementSibling;
    const isBeside = other instanceof HTMLElement && other.offsetTop === line.offsetTop;
    if (!move(line, key) && isBeside) move(other.parentElement!, key);
  }

  function useKey(key: Key): boolean {
    const lit = document.activeElement;
    if (!lit) return false;
    // Down or OK leaves the box for the first thing below it, keeping the query.
    if (lit === box && (key === 'down' || key === 'ok')) {
      focus(focusables(body)[0]);
      return true;
    }
    if (key === 'okhold') return hold(lit);
    if (!isDirection(key)) return false;
    const chips = lit.closest<HTMLElement>('.chip-line');
    if (chips && (key === 'left' || key === 'right')) {
      alongChips(chips, key);
      return true;
    }
    // What has scrolled out of sight counts before the buttons above, which may be nearer.
    const list = lit.closest('.scroll');
    return list !== null && move(list, key);
  }

  return section.close;
}

// The library's main page, and the two pages of what the viewer keeps: the favourites, and what is to be continued.
import { h } from '../frame/dom.ts';
import { message } from '../frame/section.ts';
import { getTexts, set } from '../frame/store.ts';
import { FOLDERS, newCount, SHOW_SECTIONS, someNames } from './library.ts';
import { episodesOf, openMovie, playFrom, surprise, surprises } from './playing.ts';
import { grid, type Item, type Tile, tile, titleButton } from './posters.ts';
import {
  favoriteItems,
  labelOf,
  nextEpisode,
  type PlaceId,
  recent,
  type SavedShow,
  type SavedTitle,
  shelfOf,
  toggleFav,
} from './saved.ts';
import { change, type LibraryScreen, openShow, type PageId } from './state.ts';
import { LANGUAGES, SECTIONS } from './videos.ts';
import { countLine, length, line, titleCount, unit } from './words.ts';

type SavedPage = 'FAV' | 'CONT';

/**
 * The favourites come from the screen's own set, the begun titles straight from the store at each
 * call.
 */
const savedKeys = (screen: LibraryScreen, page: SavedPage) =>
  page === 'FAV' ? [...screen.favorites] : recent();

/**
 * Keys without a title in the loaded lists drop out here, so this can be shorter than the list of
 * keys.
 */
const savedTitles = (screen: LibraryScreen, page: SavedPage) =>
  favoriteItems(screen.data, savedKeys(screen, page));

/**
 * Opens a page with no filter and no highlight of its own. The saved pages have no shelf, so for
 * them the tab stays as it was.
 */
function openPage(screen: LibraryScreen, page: PageId): void {
  change(screen, { page, filter: undefined, picked: undefined });
  if (page !== 'FAV' && page !== 'CONT') {
    const shelf = shelfOf(screen.data, page);
    // The first section with something in it, in the order of `SECTIONS`; an empty shelf falls
    // back to the films.
    const filled = SECTIONS.find(({ id }) => shelf[id].length > 0)?.id ?? 'MOVIES';
    // New titles win over that section. The tab must be set before the render below, which draws
    // the page.
    screen.tab = newCount(shelf, screen.weekDay) > 0 ? 'WEEK' : filled;
  }
  screen.render();
}

/** Titles that each tile of the main page is written with. */
const ON_TILE = 16;

/** What stood on a tile when it was last drawn: the next start shows it until the lists are there. */
const keptWords = (key: string) => `cache.library.${key}`;

/**
 * Draws the main page both before and after the lists are there. While they load, tiles show the
 * words kept from an earlier drawing; afterwards they show the real ones and keep those for the
 * next start.
 */
export function drawMain(screen: LibraryScreen, body: HTMLElement): void {
  const { data, isLoading, weekDay } = screen;
  const mainTile = (shown: Tile) => {
    const { key } = shown;
    if (!isLoading) {
      // The line about the tile goes first and the titles follow. The loading branch takes them
      // apart in the same order, so the two must change together.
      set(keptWords(key), [shown.about, ...shown.titles]);
      return tile(shown);
    }
    // A space keeps the room of the line.
    const [about = '\xa0', ...titles] = getTexts(keptWords(key));
    // The page can't be opened yet, so a press only hands over the tile's key for later.
    return tile({ ...shown, about, titles, press: () => screen.pressLater(key) });
  };
  const page = (key: PageId, name: string, about: string, titles: readonly string[]) =>
    mainTile({ key, name, about, titles, press: () => openPage(screen, key) });
  const saved = (id: SavedPage, name: string) => {
    // Without the lists only the keys can be counted. A tile may therefore show now and go after
    // loading, when none of its titles is found.
    if (isLoading) return savedKeys(screen, id).length ? [page(id, name, '', [])] : [];
    const titles = savedTitles(screen, id);
    const names = titles.slice(0, ON_TILE).map((title) => ('film' in title ? title.film : title.show).name);
    // An empty array leaves no gap, because the callers spread the result into the list of tiles.
    return titles.length ? [page(id, name, titleCount(titles.length), names)] : [];
  };
  const place = (id: PlaceId, name: string) => {
    const shelf = shelfOf(data, id);
    return page(id, name, countLine(shelf, weekDay), someNames(shelf, weekDay, ON_TILE));
  };
  const scroller = h('div.scroll');
  body.append(scroller);
  const tiles = [
    ...saved('CONT', '▶ Continue watching'),
    ...saved('FAV', '★ Favorites'),
    ...LANGUAGES.map(({ id, label }) => place(id, label)),
    ...FOLDERS.filter(({ id }) => data.folders[id]).map(({ id, label }) => place(id, `📁 ${label}`)),
    mainTile({
      key: 'SURPRISE',
      name: '🎲 Surprise me',
      about: 'A film or drama picked for you',
      titles: surprises(screen, ON_TILE),
      press() {
        screen.picked = 'SURPRISE';
        surprise(screen);
      },
    }),
  ];
  // The tiles are grid items already, so they are passed through as they are.
  grid(screen, scroller, 'text-tiles', tiles, (tile) => tile);
}

const NOTHING: Readonly<Record<SavedPage, string>> = {
  FAV: 'Nothing in Favorites yet.\n\nHold Enter (or right click) on a film or series to add it here.',
  CONT: 'Nothing to continue yet.\n\nFilms and series you start show here.',
};

/** Opens the series where it is filed, and plays it from where the viewer left it. */
function carryOn(screen: LibraryScreen, { key, place, section, show }: SavedShow): void {
  // Taken before `openShow` is called, so that `cameFrom` gets the page the viewer was on,
  // whatever opening the series does to the screen.
  const { page } = screen;
  // Looked up before playing starts, because `play` overwrites the marks that this answer is read
  // from.
  const episode = nextEpisode(key, show);
  // A long list is drawn as far as the title that gets the highlight.
  screen.picked = episode?.url;
  openShow(screen, show, place, section);
  screen.cameFrom = page;
  // There is no episode only when the series has none at all. The queue doesn't loop, so the
  // series also moves to the front of the begun titles.
  if (episode) playFrom(screen, key, episodesOf(show), episode, false);
}

function savedItem(screen: LibraryScreen, title: SavedTitle, neighbour: string | undefined): Item {
  const { key, place } = title;
  // Read once, when the item is made. `hold` relies on this older value: after the toggle it still
  // tells that the title was a favourite and has just been removed.
  const isFavorite = screen.favorites.has(key);
  const common = {
    isFavorite,
    hold() {
      toggleFav(key);
      // On the favourites' own page the title goes, and its neighbour takes the highlight.
      if (isFavorite && screen.page === 'FAV') screen.picked = neighbour;
    },
  };
  return {
    key,
    build() {
      if ('film' in title) {
        const { film } = title;
        const about = line(labelOf(place), 'Movies', length(film.mins), film.year ? String(film.year) : null);
        const press = () => {
          // The highlight is to come back to this title once the film or its dialog is closed.
          screen.picked = key;
          openMovie(screen, film);
        };
        return titleButton(screen, {
          ...common,
          name: film.name,
          logo: film.logo,
          desc: film.desc,
          about,
          press,
        });
      }
      const { show, section } = title;
      const label = SHOW_SECTIONS.find(({ id }) => id === section)?.label;
      const about = line(labelOf(place), label, unit(section, show.episodes.length));
      const press = () => carryOn(screen, title);
      return titleButton(screen, {
        ...common,
        name: show.name,
        logo: show.logo,
        desc: show.desc,
        about,
        press,
      });
    },
  };
}

export function drawSaved(screen: LibraryScreen, body: HTMLElement, page: SavedPage): void {
  const titles = savedTitles(screen, page);
  const scroller = h('div.scroll');
  body.append(scroller);
  if (!titles.length) {
    scroller.append(message(NOTHING[page]));
    return;
  }
  // The next title, or the one before it for the last: of three titles, removing the third picks
  // the second. A lone title has no neighbour, and nothing is picked.
  const neighbourOf = (place: number) => (titles[place + 1] ?? titles[place - 1])?.key;
  const items = titles.map((title, place) => savedItem(screen, title, neighbourOf(place)));
  grid(screen, scroller, screen.asList ? 'title-list' : 'posters', items, (item) => item);
}

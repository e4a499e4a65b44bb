// The page of a language or a folder: its sections as chips, and the titles of one of them.
import { h } from '../frame/dom.ts';
import { message } from '../frame/section.ts';
import { set } from '../frame/store.ts';
import { isNew, SHOW_SECTIONS, type Shelf, type Show } from './library.ts';
import { focusButton, grid, type Item } from './posters.ts';
import { labelOf, type PlaceId, shelfOf } from './saved.ts';
import type { Filter, LibraryScreen, Tab } from './state.ts';
import { aboutFilm, aboutNewFilm, aboutNewShow, aboutShow, filmItem, showItem } from './titles.ts';
import { SECTIONS, type Section, type Video } from './videos.ts';
import { chipLabel, isCountryFolder, nextSort, SORTS, type SortId, shownSort, sortTitles } from './words.ts';

type Title = Video | Show;

interface Chip {
  id: string;
  label: string;
  isOn?: boolean;
  /** Drawn with an edge instead of a plate: it doesn't choose a tab. */
  isOutlined?: boolean;
  press(): void;
}

/** The last order of each list: typing a search doesn't sort it again. */
const orders = new WeakMap<readonly Title[], { sort: SortId; titles: readonly Title[] }>();

function inOrder<Item extends Title>(
  titles: readonly Item[],
  sort: SortId,
  areFilms: boolean,
): readonly Item[] {
  let order = orders.get(titles);
  if (order?.sort !== sort) {
    order = { sort, titles: sortTitles(titles, sort, areFilms) };
    orders.set(titles, order);
  }
  return order.titles as readonly Item[];
}

/** How many titles each name stands on, the most frequent first. */
function counted(names: readonly (string | undefined)[]): [name: string, count: number][] {
  const counts = new Map<string, number>();
  for (const name of names) if (name) counts.set(name, (counts.get(name) ?? 0) + 1);
  return [...counts].sort(([a, inA], [b, inB]) => inB - inA || a.localeCompare(b));
}

/** What was added this week, the newest first. */
function weekItems(screen: LibraryScreen, shelf: Shelf, isFound: (title: Title) => boolean): Item[] {
  const { weekDay } = screen;
  const isWanted = (title: Title) => isNew(title, weekDay) && isFound(title);
  const films = shelf.MOVIES.filter(isWanted).map((film) => ({
    added: film.added ?? '',
    item: filmItem(screen, film, aboutNewFilm),
  }));
  const shows = SHOW_SECTIONS.flatMap((section) =>
    shelf[section.id].filter(isWanted).map((show) => ({
      added: show.added ?? '',
      item: showItem(screen, show, section, () => aboutNewShow(section, show, weekDay)),
    })),
  );
  const inTurn = [...films, ...shows].sort((a, b) => Number(a.added < b.added) - Number(a.added > b.added));
  return inTurn.map(({ item }) => item);
}

function chipRow(screen: LibraryScreen, chips: readonly Chip[]): HTMLElement {
  const made = chips.map(({ id, label, isOn, isOutlined, press }) => {
    const choose = () => {
      screen.pressed = id;
      press();
      screen.render();
    };
    const element = focusButton(`chip.${isOutlined ? 'outlined' : 'filled'}`, choose, label);
    element.classList.toggle('on', Boolean(isOn));
    screen.chips.set(id, element);
    return element;
  });
  return h('div.chip-line', made);
}

/** The chips that choose a tab. */
function tabChips(screen: LibraryScreen, shelf: Shelf, found: Shelf, weekCount: number): Chip[] {
  const chip = (id: Tab, label: string): Chip => ({
    id,
    label,
    isOn: screen.tab === id,
    press: () => Object.assign(screen, { tab: id, filter: undefined, picked: undefined }),
  });
  const sections = SHOW_SECTIONS.filter(({ id }) => shelf[id].length > 0);
  return [
    ...(weekCount > 0 ? [chip('WEEK', `★ Added this week (${weekCount})`)] : []),
    chip('MOVIES', `Movies (${found.MOVIES.length})`),
    ...sections.map(({ id, label }) => chip(id, chipLabel(id, label, found[id]))),
  ];
}

/** The chips that say how the titles stand. */
function viewChips(screen: LibraryScreen, titles: readonly Title[]): Chip[] {
  const { tab, sort, asList } = screen;
  const areFilms = tab === 'MOVIES';
  const shown = shownSort(sort, areFilms);
  const sorting: Chip = {
    id: 'sort',
    label: `⇅ ${SORTS.find(({ id }) => id === shown)?.label}`,
    isOutlined: true,
    press() {
      screen.sort = nextSort(shown, areFilms);
      set('vod.sort', screen.sort);
    },
  };
  const view: Chip = {
    id: 'view',
    label: asList ? '▦ Pictures' : '☰ List',
    isOutlined: true,
    press() {
      screen.asList = !asList;
      set('vod.list', screen.asList);
    },
  };
  return titles.length > 1 ? [sorting, view] : [view];
}

/** The chips that narrow a tab: countries' dramas first, then genres, then the lists' other groups. */
function filterChips(screen: LibraryScreen, titles: readonly Title[]): Chip[] {
  const groups = counted(titles.map(({ group }) => group));
  const countries = groups.filter(([name]) => isCountryFolder(name));
  const others = groups.length > 1 ? groups.filter(([name]) => !isCountryFolder(name)) : [];
  const genres = counted(titles.flatMap(({ genres }) => [...new Set(genres)])).filter(
    ([, count]) => count > 1,
  );
  const chip = (filter: Filter, label: string, isOutlined: boolean): Chip => {
    const isOn = filter.by === screen.filter?.by && filter.name === screen.filter.name;
    return {
      id: `${filter.by}:${filter.name}`,
      label,
      isOn,
      isOutlined,
      press: () => Object.assign(screen, { filter: isOn ? undefined : filter, picked: undefined }),
    };
  };
  return [
    ...countries.map(([name, count]) => chip({ by: 'group', name }, `📁 ${name} (${count})`, false)),
    ...(genres.length > 1 ? genres : []).map(([name]) => chip({ by: 'genre', name }, name, true)),
    ...others.map(([name]) => chip({ by: 'group', name }, name, true)),
  ];
}

function passes(filter: Filter | undefined, { group, genres }: Title): boolean {
  if (!filter) return true;
  return filter.by === 'group' ? group === filter.name : Boolean(genres?.includes(filter.name));
}

function tabItems(screen: LibraryScreen, section: Section, found: Shelf): Item[] {
  const { filter, query, tagDay } = screen;
  if (section.id === 'MOVIES') {
    const films = found.MOVIES.filter((film) => passes(filter, film));
    return films.map((film) => filmItem(screen, film, aboutFilm));
  }
  const { id } = section;
  // The countries' dramas wait behind their chips, or they would bury the others.
  const hasAll = Boolean(filter || query.trim());
  return found[id]
    .filter((show) => passes(filter, show) && (hasAll || !isCountryFolder(show.group ?? '')))
    .map((show) => showItem(screen, show, section, () => aboutShow(id, show, tagDay)));
}

export function drawShelf(screen: LibraryScreen, body: HTMLElement, place: PlaceId): void {
  const shelf = shelfOf(screen.data, place);
  const query = screen.query.trim().toLowerCase();
  const isFound = ({ name }: Title) => !query || name.toLowerCase().includes(query);
  const week = weekItems(screen, shelf, isFound);
  if (screen.tab === 'WEEK' && !week.length) screen.tab = 'MOVIES';
  const { tab, sort } = screen;
  // The tab's own titles in the order in which they show.
  const found = Object.fromEntries(
    SECTIONS.map(({ id }) => {
      const titles: readonly Title[] = shelf[id];
      return [id, (id === tab ? inOrder(titles, sort, id === 'MOVIES') : titles).filter(isFound)];
    }),
  ) as unknown as Shelf;

  const section = SECTIONS.find(({ id }) => id === tab);
  const titles = section ? found[section.id] : [];
  const items = section ? tabItems(screen, section, found) : week;
  const scroller = h('div.scroll');
  const tabs = chipRow(screen, tabChips(screen, shelf, found, week.length));
  const others = chipRow(screen, [...viewChips(screen, titles), ...filterChips(screen, titles)]);
  body.append(h('div.library-chips', tabs, others), scroller);
  screen.chips.get(tab)?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  if (items.length) grid(screen, scroller, screen.asList ? 'title-list' : 'posters', items);
  else scroller.append(message(`No ${labelOf(place)} ${section?.label.toLowerCase()} yet.`));
}

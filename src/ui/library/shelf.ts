// The page of a language or a folder: its sections as chips, and the titles of one of them.
import { focusButton, h } from '../frame/dom.ts';
import { message } from '../frame/section.ts';
import { set } from '../frame/store.ts';
import { count } from '../frame/util.ts';
import { isNew, SHOW_SECTIONS, type Shelf, type Show } from './library.ts';
import { grid, type Item } from './posters.ts';
import { labelOf, type PlaceId, shelfOf } from './saved.ts';
import { change, type Filter, type LibraryScreen, type Tab } from './state.ts';
import { aboutFilm, aboutNewFilm, aboutNewShow, aboutShow, filmItem, showItem } from './titles.ts';
import { SECTIONS, type Video } from './videos.ts';
import { chipLabel, isCountryFolder, nextSort, SORTS, type SortId, shownSort, sortTitles } from './words.ts';

type Title = Video | Show;

/**
 * Takes undefined too, because the first title of an empty list is passed in.
 */
const isShow = (title: Title | undefined): title is Show => title !== undefined && 'episodes' in title;

interface Chip {
  /**
   * Keys the chip in the screen's map across drawings, so it must be stable and unique over both
   * rows.
   */
  id: string;
  label: string;
  isOn?: boolean;
  /** Drawn with an edge instead of a plate: it doesn't choose a tab. */
  isOutlined?: boolean;
  /**
   * Changes the state only; chipRow draws afterwards.
   */
  press(): void;
}

/** Works something out of a list once, and again only for something else: each letter of a search asks for it. */
function kept<Value>(make: (titles: readonly Title[], by: string) => Value) {
  // Keyed by the list object itself, so a list must not be altered in place or the old answer
  // would stay. Each list holds one answer: going from one order to another and back sorts three
  // times.
  const known = new WeakMap<readonly Title[], { by: string; value: Value }>();
  return (titles: readonly Title[], by: string): Value => {
    let last = known.get(titles);
    if (last?.by !== by) {
      last = { by, value: make(titles, by) };
      known.set(titles, last);
    }
    return last.value;
  };
}

/**
 * The same shelf and order give the same array again, so the names and counts kept for that array
 * are found again too.
 */
const inOrder = kept((titles, sort) => sortTitles(titles, sort as SortId, !isShow(titles[0])));
const newOnes = kept((titles, since) => titles.filter((title) => isNew(title, since)));
/**
 * Stands in the order of the titles, so search can match name and title by their position.
 */
const searchNames = kept((titles) => titles.map(({ name }) => name.toLowerCase()));

/**
 * Expects a query already trimmed and in lower case, as drawShelf makes it. Without one, the list
 * itself is returned, not a copy, which keeps what was worked out for it usable.
 */
function search(titles: readonly Title[], query: string): readonly Title[] {
  if (!query) return titles;
  const names = searchNames(titles, '');
  return titles.filter((_, place) => names[place]?.includes(query));
}

/** How many titles each group or genre stands on, the most frequent first. */
function counted(titles: readonly Title[], namesOf: (title: Title) => readonly string[]) {
  // One entry for each naming, repeats included: a title with two genres adds two. Equal counts go
  // by name, so Comedy 7, Drama 5 and Action 5 come out as Comedy, Action, Drama.
  const all: string[] = [];
  // `flatMap` takes several times as long, and each letter of a search counts thousands.
  for (const title of titles) for (const name of namesOf(title)) all.push(name);
  return [...count(all)].sort(([a, inA], [b, inB]) => inB - inA || a.localeCompare(b));
}

const NONE: readonly string[] = [];
const groupsOf = kept((titles) => counted(titles, ({ group }) => (group ? [group] : NONE)));
/**
 * A genre found on a single title is left out, since its chip would lead to that one title.
 */
const genresOf = kept((titles) =>
  counted(titles, ({ genres = NONE }) => genres).filter(([, count]) => count > 1),
);

/** What was added this week, the newest first. */
function weekItems(screen: LibraryScreen, shelf: Shelf, query: string): Item[] {
  const { weekDay } = screen;
  const found = SECTIONS.flatMap((section) => {
    // The section travels with each title, because the merged list mixes them and the item needs
    // it for its words.
    const titles = search(newOnes(shelf[section.id], weekDay), query);
    return titles.map((title) => ({ title, section }));
  });
  // Compares the added values as strings. If a is the smaller, the result is 1 - 0 = 1 and b goes
  // first; equal ones give 0 and keep the order of the sections, as the sort is stable.
  found.sort(({ title: { added: a = '' } }, { title: { added: b = '' } }) => Number(a < b) - Number(a > b));
  return found.map(({ title, section }) =>
    isShow(title)
      ? showItem(screen, title, section, () => aboutNewShow(section, title, weekDay))
      : filmItem(screen, title, aboutNewFilm),
  );
}

function chipRow(screen: LibraryScreen, chips: readonly Chip[]): HTMLElement {
  const made = chips.map(({ id, label, isOn, isOutlined, press }) => {
    const choose = () => {
      // Noted before drawing: render replaces this element, and restoreHighlight finds its
      // successor by the same id.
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
    // The filter goes with the tab, as its group or genre was counted from the titles of the old
    // one.
    press: () => change(screen, { tab: id, filter: undefined, picked: undefined }),
  });
  // Judged by the whole shelf, not by what the search found, so a tab doesn't vanish while the
  // viewer types; its label is made from the found titles.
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
      // Steps on from the order shown on this tab, which may differ from the one stored in the
      // state. The choice is saved under the key that openLibrary reads.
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
  // One title needs no order. The week's tab passes an empty list here, so it gets the view chip
  // alone.
  return titles.length > 1 ? [sorting, view] : [view];
}

/** The chips that narrow a tab: countries' dramas first, then genres, then the lists' other groups. */
function filterChips(screen: LibraryScreen, titles: readonly Title[]): Chip[] {
  const groups = groupsOf(titles, '');
  const countries = groups.filter(([name]) => isCountryFolder(name));
  // A single group would narrow nothing, so it gets no chip, unless it is a country's folder.
  const others = groups.length > 1 ? groups.filter(([name]) => !isCountryFolder(name)) : [];
  const genres = genresOf(titles, '');
  const chip = (filter: Filter, label: string, isOutlined: boolean): Chip => {
    const isOn = filter.by === screen.filter?.by && filter.name === screen.filter.name;
    return {
      id: `${filter.by}:${filter.name}`,
      label,
      isOn,
      isOutlined,
      // Pressing the chip that is on takes the filter away again.
      press: () => change(screen, { filter: isOn ? undefined : filter, picked: undefined }),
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
  // A title without genres fails every genre filter.
  return filter.by === 'group' ? group === filter.name : Boolean(genres?.includes(filter.name));
}

/** The titles of the open tab. */
function drawTitles(
  screen: LibraryScreen,
  scroller: HTMLElement,
  place: PlaceId,
  found: Shelf,
  week: Item[],
): void {
  const { filter, query, tagDay, tab, asList } = screen;
  const section = SECTIONS.find(({ id }) => id === tab);
  // Generic because the week's entries are finished items already, while films and shows are still
  // turned into them.
  function draw<Shown>(titles: readonly Shown[], itemOf: (title: Shown) => Item): void {
    if (titles.length) grid(screen, scroller, asList ? 'title-list' : 'posters', titles, itemOf);
    else scroller.append(message(`No ${labelOf(place)} ${section?.label.toLowerCase()} yet.`));
  }
  // The week's tab is the one without a section. It is never empty here, since drawShelf leaves it
  // first when nothing is found.
  if (!section) draw(week, (item) => item);
  else if (section.id === 'MOVIES') {
    const films = found.MOVIES.filter((film) => passes(filter, film));
    draw(films, (film) => filmItem(screen, film, aboutFilm));
  } else {
    const { id } = section;
    // The countries' dramas wait behind their chips, or they would bury the others.
    const hasAll = Boolean(filter || query.trim());
    const shows = found[id].filter(
      (show) => passes(filter, show) && (hasAll || !isCountryFolder(show.group ?? '')),
    );
    draw(shows, (show) => showItem(screen, show, section, () => aboutShow(id, show, tagDay)));
  }
}

export function drawShelf(screen: LibraryScreen, body: HTMLElement, place: PlaceId): void {
  const shelf = shelfOf(screen.data, place);
  const query = screen.query.trim().toLowerCase();
  const week = weekItems(screen, shelf, query);
  // Set directly, as a drawing is already under way. It must come before the tab is read below, or
  // the chips and the titles would still follow the empty week.
  if (screen.tab === 'WEEK' && !week.length) screen.tab = 'MOVIES';
  const { tab, sort } = screen;
  // The tab's own titles in the order in which they show.
  const found = Object.fromEntries(
    SECTIONS.map(({ id }) => [id, search(id === tab ? inOrder(shelf[id], sort) : shelf[id], query)]),
  ) as unknown as Shelf;
  // Searched but not yet filtered, so the filter chips and their counts stay the same while one of
  // them is on.
  const titles = tab === 'WEEK' ? [] : found[tab];
  const scroller = h('div.scroll');
  const tabs = chipRow(screen, tabChips(screen, shelf, found, week.length));
  const others = chipRow(screen, [...viewChips(screen, titles), ...filterChips(screen, titles)]);
  body.append(h('div.library-chips', tabs, others), scroller);
  // Comes after the append, as an element outside the document can't be scrolled to. The open tab
  // may have no chip when its section is empty.
  screen.chips.get(tab)?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  drawTitles(screen, scroller, place, found, week);
}

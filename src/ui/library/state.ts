// What the library's screen is showing: shared by its pages and by what plays.
import type { LibraryData, Show } from './library.ts';
import type { PlaceId } from './saved.ts';
import type { SectionId, Video } from './videos.ts';
import type { SortId } from './words.ts';

/** A shelf's page, the favourites, or what is to be continued. */
export type PageId = PlaceId | 'FAV' | 'CONT';
/** A section, or what was added this week. */
export type Tab = SectionId | 'WEEK';

/** Narrows a tab to the titles of one group of the lists, or of one genre. */
export interface Filter {
  by: 'group' | 'genre';
  name: string;
}

export interface LibraryScreen {
  readonly root: HTMLElement;
  /** Empty shelves while the lists are on their way. */
  data: LibraryData;
  isLoading: boolean;
  /** None is the main page. */
  page: PageId | undefined;
  tab: Tab;
  filter: Filter | undefined;
  query: string;
  /** The series, show or folder whose page is open. */
  show: Show | undefined;
  /** The saved page that this show was opened from, for Back. */
  cameFrom: PageId | undefined;
  /** The key of the title or episode that gets the highlight after the next drawing. */
  picked: string | undefined;
  /** The chip that was pressed: it keeps the highlight. */
  pressed: string | undefined;
  sort: SortId;
  /** Titles stand in a list, not as pictures. */
  asList: boolean;
  /** The first day of "Added this week", and the first one that gets the NEW mark. */
  readonly weekDay: string;
  readonly tagDay: string;
  readonly isClosed: boolean;
  /** The favourites' keys at the last drawing. */
  favorites: ReadonlySet<string>;
  /** The titles, episodes and tiles in the drawing on screen, by their keys. */
  readonly drawn: Map<string, HTMLElement>;
  readonly chips: Map<string, HTMLElement>;

  /** What plays one after the other. */
  queue: readonly Video[];
  isLooping: boolean;
  /** Closes the video that plays. */
  closeVideo: (() => void) | undefined;

  /** Draws everything again, after every change. */
  render(): void;
  /** Presses a tile of the main page once the lists are there. */
  pressLater(key: string): void;
  restoreHighlight(): void;
}

/** Changes what the next drawing shows. */
export function change(screen: LibraryScreen, values: Partial<LibraryScreen>): void {
  Object.assign(screen, values);
}

/** Opens a show's page from elsewhere, as if its title had been pressed where it is filed. */
export function openShow(screen: LibraryScreen, show: Show, page: PageId, tab: Tab): void {
  change(screen, { show, page, tab, filter: undefined });
  screen.render();
}

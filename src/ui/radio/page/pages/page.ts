// What a page of the radio is, and what it draws on.
import type { Child } from '../../../frame/dom.ts';
import type { Station } from '../stations/station.ts';
import type { Listening } from '../tiles.ts';

export type SectionId = 'home' | 'near' | 'places' | 'langs' | 'genres' | 'fav' | 'recent';

export interface Page {
  /** The one that the rail marks. */
  section: SectionId;
  /** Fails when a list that it needs can't be had. */
  draw(screen: Screen): void | Promise<void>;
  /** What to highlight when the page shows again. */
  focus?: string;
}

/** Made anew each time that a page is drawn. */
export interface Screen {
  listening: Listening;
  favourites(): readonly Station[];
  /** The title, what stands above it, and how much there is. */
  head(title: string, crumbs: readonly (string | undefined)[], total?: string): void;
  fill(...children: Child[]): void;
  message(text: string): void;
  /** Shows that a list is on its way. */
  wait(): void;
  /** Fills the page with stations, or with a message when there are none. */
  stations(list: readonly Station[], otherwise?: string): void;
  /** False when another page has been opened meanwhile: then this one leaves the screen alone. */
  isCurrent(): boolean;
  /** Opens a page in place of this one. */
  open(next: Page): void;
  /** Opens a page from a control of this one, which gets the highlight again on the way back. */
  lead(focus: string, next: Page): void;
}

export const BRAND = 'Sorvel Radio';
export const OFFLINE = "Can't reach the radio list. Check the TV is online, then";

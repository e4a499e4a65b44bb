// The home screen's top bar: what the list is called or a search in it, and the buttons that open everything else.
import { openBrowser } from '../browser/browser.ts';
import { setQuery, title } from '../channels/channels.ts';
import { share } from '../cloud/sharing.ts';
import { h } from '../frame/dom.ts';
import { barButton, type IconName } from '../frame/icons.ts';
import { focus, type Key } from '../frame/nav.ts';
import { openLibrary } from '../library/screen.ts';
import { openQuran } from '../quran/quran.ts';
import { openRadio } from '../radio/radio.ts';
import { brandBlock } from './brand.ts';

/** A section that covers the home screen. */
interface Aside {
  label: string;
  icon: IconName;
  /** Under this name its use is counted. */
  feature?: string;
  /** Returns what closes it. */
  open(onClose: () => void): () => void;
}

/**
 * The buttons stand in this order. Each `open` must return a function that closes the section; the
 * Quran's opener returns an object, so its `close` is taken out.
 */
const ASIDES: readonly Aside[] = [
  { label: 'Library', icon: 'library', feature: 'library', open: (onClose) => openLibrary({ onClose }) },
  { label: 'Quran', icon: 'quran', open: (onClose) => openQuran({ onClose }).close },
  { label: 'Radio', icon: 'radio', feature: 'radio', open: (onClose) => openRadio({ onClose }) },
  { label: 'Browser', icon: 'browser', feature: 'browser', open: (onClose) => openBrowser({ onClose }) },
];

interface TopBarActions {
  openModes(): void;
  /**
   * `opener` is the bar button that was pressed.
   */
  open(aside: Aside, opener: Element): void;
  toggleSound(): void;
  /** The highlight leaves the search field for what was found. */
  leaveSearch(): void;
  openSettings(): void;
}

interface TopBar {
  element: HTMLElement;
  draw(): void;
  drawSound(on: boolean): void;
  focusModes(): void;
  isSearching(): boolean;
  closeSearch(): void;
  /** True when the search field has the highlight and used the key. */
  searchKey(key: Key): boolean;
}

export function topBar(actions: TopBarActions): TopBar {
  const brand = brandBlock();
  const field = h('input.search-field.hidden', {
    type: 'text',
    focus: true,
    placeholder: 'Search channels',
    spellcheck: 'false',
    on: { input: () => setQuery(field.value) },
  });
  const modes = barButton('tv', 'Modes', actions.openModes);
  const asides = ASIDES.map((aside) => {
    // The button hands itself over. That works because the callback runs only on a press, when
    // `button` has its value.
    const button = barButton(aside.icon, aside.label, () => actions.open(aside, button));
    return button;
  });
  const sound = barButton('soundOn', 'Sound', actions.toggleSound);
  const search = barButton('search', 'Search', () => setSearching(!isSearching()));
  const element = h(
    'div.top-bar',
    brand.element,
    field,
    h(
      'div.bar-buttons',
      modes,
      asides,
      sound,
      search,
      barButton('share', 'Share', share),
      barButton('settings', 'Settings', actions.openSettings),
    ),
  );

  // The field's class is the only record of whether a search is open, so whatever shows or hides
  // the field has to go through `setSearching`.
  const isSearching = () => !field.classList.contains('hidden');
  const focusModes = () => focus(modes);

  function setSearching(on: boolean): void {
    brand.element.classList.toggle('hidden', on);
    field.classList.toggle('hidden', !on);
    search.setIcon(on ? 'close' : 'search');
    search.setLabel(on ? 'Close' : 'Search');
    if (!on) {
      // Setting the value from code fires no input event, so the query has to be emptied
      // separately, or the list would stay narrowed with the field gone.
      field.value = '';
      setQuery('');
    }
    // Closing puts the highlight on the search button, also when it comes through `closeSearch`; a
    // caller that wants it elsewhere must move it afterwards.
    focus(on ? field : search);
  }

  return {
    element,
    draw: () => brand.setTitle(title()),
    drawSound(on) {
      sound.setIcon(on ? 'soundOn' : 'soundOff');
      // The label names the present state, while the tooltip below names what a press will do:
      // with the sound off they read "Muted" and "Unmute previews".
      sound.setLabel(on ? 'Sound' : 'Muted');
      sound.title = on ? 'Mute previews' : 'Unmute previews';
    },
    focusModes,
    isSearching,
    closeSearch: () => setSearching(false),
    // Up goes to the Modes button, and down or OK to the channels found; neither closes the search
    // or empties the query. Every other key gives false, as does any key while the highlight is
    // elsewhere, so the caller can still use it.
    searchKey(key) {
      if (document.activeElement !== field) return false;
      if (key === 'up') focusModes();
      else if (key === 'down' || key === 'ok') actions.leaveSearch();
      else return false;
      return true;
    },
  };
}

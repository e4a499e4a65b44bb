// The program's icons, drawn in the current text colour, and the buttons of the top bar that carry them.
import { button, h } from './dom.ts';

/** The font of signs is made of them, too. */
export const DRAWINGS = {
  tv: '<g fill="currentColor" fill-opacity=".16"><rect x="2.5" y="4.5" width="19" height="12.5" rx="3"/></g><path d="M8 20.5h8"/>',
  home: '<path fill="currentColor" fill-opacity=".16" d="M4 10.9 12 4l8 6.9V18a2.5 2.5 0 0 1-2.5 2.5h-11A2.5 2.5 0 0 1 4 18z"/><path d="M9.8 20.3v-5h4.4v5"/>',
  viewDay:
    '<g fill="currentColor" fill-opacity=".16"><rect x="2.5" y="3.5" width="19" height="11" rx="3"/></g><path d="M3.6 19.5h3.8M10.1 19.5h3.8M16.6 19.5h3.8"/>',
  gridView:
    '<g fill="currentColor" fill-opacity=".16"><rect x="3" y="3.5" width="8" height="7.5" rx="2"/><rect x="13" y="3.5" width="8" height="7.5" rx="2"/><rect x="3" y="13" width="8" height="7.5" rx="2"/><rect x="13" y="13" width="8" height="7.5" rx="2"/></g>',
  viewModule:
    '<g fill="currentColor" fill-opacity=".16"><rect x="2.2" y="4.5" width="5.6" height="6.5" rx="1.6"/><rect x="9.2" y="4.5" width="5.6" height="6.5" rx="1.6"/><rect x="16.2" y="4.5" width="5.6" height="6.5" rx="1.6"/><rect x="2.2" y="13" width="5.6" height="6.5" rx="1.6"/><rect x="9.2" y="13" width="5.6" height="6.5" rx="1.6"/><rect x="16.2" y="13" width="5.6" height="6.5" rx="1.6"/></g>',
  schedule:
    '<circle fill="currentColor" fill-opacity=".16" cx="12" cy="12" r="9"/><path d="M12 6.8V12l3.6 2.3"/>',
  dashboard:
    '<g fill="currentColor" fill-opacity=".16"><rect x="3" y="3" width="8" height="10.5" rx="2.2"/><rect x="13" y="3" width="8" height="6" rx="2.2"/><rect x="3" y="15.5" width="8" height="5.5" rx="2.2"/><rect x="13" y="11" width="8" height="10" rx="2.2"/></g>',
  library:
    '<path d="M7.5 3.5h9M5.2 7h13.6"/><g fill="currentColor" fill-opacity=".16"><rect x="2.8" y="10.5" width="18.4" height="10.5" rx="3"/></g><path fill="currentColor" d="m10.6 13.4 3.9 2.35-3.9 2.35z"/>',
  quran:
    '<path fill="currentColor" fill-opacity=".16" d="M12 6.6C9.7 4.8 6.4 4.2 2.8 4.6v9.8c3.6-.4 6.9.2 9.2 2 2.3-1.8 5.6-2.4 9.2-2V4.6C17.6 4.2 14.3 4.8 12 6.6z"/><path d="M12 6.6v9.8M7.6 20.8l4.4-3 4.4 3"/>',
  radio:
    '<path d="M7 8.5 17.5 3.5"/><g fill="currentColor" fill-opacity=".16"><rect x="2.5" y="8.5" width="19" height="12" rx="3"/></g><circle cx="8.2" cy="14.5" r="2.6"/><path d="M14.6 12.6h3.4M14.6 16.4h3.4"/>',
  browser:
    '<circle fill="currentColor" fill-opacity=".16" cx="12" cy="12" r="9"/><path d="M3.2 12h17.6M12 3c2.6 2.5 3.9 5.6 3.9 9c0 3.4-1.3 6.5-3.9 9c-2.6-2.5-3.9-5.6-3.9-9c0-3.4 1.3-6.5 3.9-9z"/>',
  soundOn:
    '<path fill="currentColor" fill-opacity=".16" d="M3 9.4h3.4L11.5 5v14l-5.1-4.4H3z"/><path d="M15.2 9a4.3 4.3 0 0 1 0 6M18.2 6.2a8.3 8.3 0 0 1 0 11.6"/>',
  soundOff:
    '<path fill="currentColor" fill-opacity=".16" d="M3 9.4h3.4L11.5 5v14l-5.1-4.4H3z"/><path d="m15.6 9.4 5.2 5.2M20.8 9.4l-5.2 5.2"/>',
  search: '<circle fill="currentColor" fill-opacity=".16" cx="10.8" cy="10.8" r="7"/><path d="m16 16 5 5"/>',
  close: '<path d="M5.5 5.5l13 13M18.5 5.5l-13 13"/>',
  share:
    '<path d="M8.5 10.7l7-3.9M8.5 13.3l7 3.9"/><circle fill="currentColor" fill-opacity=".16" cx="6" cy="12" r="2.9"/><circle fill="currentColor" fill-opacity=".16" cx="18" cy="5.5" r="2.9"/><circle fill="currentColor" fill-opacity=".16" cx="18" cy="18.5" r="2.9"/>',
  settings:
    '<path fill="currentColor" fill-opacity=".16" d="M9.83 5.24L10.11 2.89L13.89 2.89L14.17 5.24L15.25 5.69L17.1 4.22L19.78 6.9L18.31 8.75L18.76 9.83L21.11 10.11L21.11 13.89L18.76 14.17L18.31 15.25L19.78 17.1L17.1 19.78L15.25 18.31L14.17 18.76L13.89 21.11L10.11 21.11L9.83 18.76L8.75 18.31L6.9 19.78L4.22 17.1L5.69 15.25L5.24 14.17L2.89 13.89L2.89 10.11L5.24 9.83L5.69 8.75L4.22 6.9L6.9 4.22L8.75 5.69Z"/><circle cx="12" cy="12" r="2.9"/>',
} as const;

/**
 * Taken from the keys of DRAWINGS: a new drawing makes its name valid here, and a misspelt name
 * fails the type check.
 */
export type IconName = keyof typeof DRAWINGS;

/** All names, for whoever shows every icon. */
export const ICON_NAMES = Object.keys(DRAWINGS) as IconName[];

/** A drawing of the program's own, on a grid of 24. */
export function drawing(markup: string, cls = ''): HTMLElement {
  // The markup is parsed as it stands, so it must be fixed text of the program. Parsing also puts
  // the shapes in the SVG namespace, which createElement would not do. Screen readers skip the
  // drawing, so what carries it needs words of its own.
  const element = h('span.drawing', { html: `<svg viewBox="0 0 24 24" aria-hidden="true">${markup}</svg>` });
  // An empty `cls` would split into one empty name, which classList.add throws on; so would two
  // spaces in a row.
  if (cls) element.classList.add(...cls.split(' '));
  return element;
}

/**
 * Each call makes a new element, since one node can stand in only one place.
 */
export const icon = (name: IconName, cls = '') => drawing(DRAWINGS[name], cls);

/**
 * The button element itself with two methods on it, so its owner can change icon or words without
 * building it again and losing its highlight.
 */
type BarButton = HTMLButtonElement & { setIcon(name: IconName): void; setLabel(label: string): void };

/** A button of the top bar: an icon, its name in small letters, and a number when there is something to count. */
export function barButton(
  name: IconName,
  label: string,
  onClick: () => void,
  count?: number | string,
): BarButton {
  // The drawing that is in the button now; setIcon moves it on.
  let picture = icon(name, 'bar-icon');
  const words = h('span.bar-label', label);
  // Boolean() turns a count of 0 or none into false, which `h` leaves out; a bare 0 would be
  // written as "0". A count of 3 shows "3", and it has no setter, so it stays as first given.
  const element = button([picture, words, Boolean(count) && h('span.bar-count', count)], onClick, 'bar');
  element.title = label;
  // Object.assign answers the same element, so the listener and the classes set above remain.
  return Object.assign(element, {
    setIcon(next: IconName) {
      // The class has to be given again, as the new drawing starts without it.
      const fresh = icon(next, 'bar-icon');
      picture.replaceWith(fresh);
      // After home, tv and then close, the second change must replace the tv drawing; without this
      // line it would address the home one, which has left the button, and nothing would change.
      picture = fresh;
    },
    setLabel(next: string) {
      words.textContent = next;
      // The title repeats the words for a resting pointer, so both must change together.
      element.title = next;
    },
  });
}

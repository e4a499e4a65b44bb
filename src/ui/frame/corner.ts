// The window has no frame: its three buttons stand in the top right corner of every screen, and the mouse moves it
// by whatever is no button along its top. Top rows leave the corner free: its width is "--corner".
import { h } from './dom.ts';
import { drawing } from './icons.ts';
import { storage, write } from './store.ts';

const SIGNS = {
  minimize: '<path d="M6 16.5h12"/>',
  maximize: '<rect x="6" y="6.5" width="12" height="11" rx="2.2"/>',
  restore: '<rect x="5" y="9" width="10.5" height="9.5" rx="2"/><path d="M8.8 5.8h8.2a2 2 0 0 1 2 2V15"/>',
  close: '<path d="m6.5 6.5 11 11M17.5 6.5l-11 11"/>',
};

/** Whether the engine has put its own buttons there. Only the mouse finds out: over those the page can't feel it. */
const ENGINES = 'window.engineButtons';
const canHideThem = navigator.platform.startsWith('Linux');
const REST_MS = 3000;

const root = document.documentElement;
/** Screens that are a picture to their edges. */
const pictures = new Set<Element>();
let timer: ReturnType<typeof setTimeout> | undefined;

const rest = () => void root.classList.toggle('corner-away', pictures.size > 0);

/** On a screen that is a picture to its edges the buttons show only while the mouse moves. */
export function clearCorner(screen: Element, isPicture: boolean): void {
  if (isPicture) pictures.add(screen);
  else pictures.delete(screen);
  root.classList.toggle('corner-on-picture', pictures.size > 0);
  rest();
}

/** The mouse has moved, maybe in a frame whose moves the window doesn't hear. */
export function showCorner({ movementX, movementY }: MouseEvent): void {
  // The page reports moves of its own when something appears under a resting pointer.
  if (!pictures.size || !(movementX || movementY)) return;
  root.classList.remove('corner-away');
  clearTimeout(timer);
  timer = setTimeout(rest, REST_MS);
}

export function installCorner(): void {
  const button = (name: keyof typeof SIGNS, title: string) =>
    h(
      `button.window-button.${name}`,
      { type: 'button', title, tabIndex: -1, on: { click: () => pc?.windowButton?.(name) } },
      drawing(SIGNS[name]),
    );
  const corner = h(
    'div.window-corner',
    button('minimize', 'Minimise'),
    button('maximize', 'Maximise'),
    button('restore', 'Restore'),
    button('close', 'Close'),
  );
  const setEngines = (on: boolean) => {
    corner.classList.toggle('engines', on);
    write(ENGINES, String(on));
  };
  setEngines((storage.getItem(ENGINES) ?? String(!canHideThem)) === 'true');
  corner.addEventListener('mouseenter', () => setEngines(false));
  document.addEventListener('mouseout', ({ target, relatedTarget, clientX, clientY }) => {
    if (relatedTarget || corner.contains(target as Node)) return;
    if (corner.contains(document.elementFromPoint(clientX, clientY))) setEngines(true);
  });
  document.body.prepend(h('div.window-grip'));
  document.body.append(corner);
  document.addEventListener('mousemove', showCorner, true);
}

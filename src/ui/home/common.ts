// What the home screen's modes share: a channel's logo and label, and the box of a long press on it.
import { state, toggleFavorite } from '../channels/channels.ts';
import type { Channel } from '../channels/playlist.ts';
import { dialog, h, toast } from '../frame/dom.ts';
import { initials } from '../frame/util.ts';
import type { ModeContext } from './modes/mode.ts';

/** The channel's picture, or its initials where none loads. */
export function logo({ logo, name }: Channel): HTMLElement {
  const letters = () => h('div.initials', initials(name));
  if (!logo) return letters();
  const picture = h('img.chlogo', { alt: '', loading: 'lazy', src: logo });
  picture.addEventListener('error', () => picture.replaceWith(letters()), { once: true });
  return picture;
}

export function tileLabel({ number, name }: Channel): HTMLElement {
  // A name's own direction must not reorder the number.
  return h('div.tile-label', number > 0 && h('b', `${number}  `), h('bdi.line', name));
}

/** Adds a channel to the favourites or takes it out, and says so. */
export function flipFavorite(channel: Channel): void {
  const isFavorite = state.favorites.has(channel.url);
  const full = toggleFavorite(channel);
  toast(full ?? `${channel.name} ${isFavorite ? 'removed from' : 'added to'} Favorites`);
}

/** Offers to flip a favourite; `after` runs once that has happened. */
export function favoriteMenu(channel: Channel, after?: () => void): void {
  const isFavorite = state.favorites.has(channel.url);
  dialog({
    title: channel.name,
    buttons: [
      {
        label: isFavorite ? '☆  Remove from favorites' : '★  Add to favorites',
        action() {
          flipFavorite(channel);
          after?.();
        },
      },
      { label: 'Cancel' },
    ],
  });
}

const TOP_EDGE = 12;

/** While a mode has the window to itself, the mouse brings the bars back at the window's top edge. */
export function barsAtTop(mode: HTMLElement, { isBare, setBare, toTopBar }: ModeContext): void {
  mode.addEventListener('mousemove', ({ clientY }) => {
    if (clientY > TOP_EDGE || !isBare()) return;
    setBare(false);
    toTopBar();
  });
}

/** Between two steps of a wheel that turns on: a touchpad tells of one move in dozens of pieces. */
const WHEEL_MS = 350;
/** Over another picture, maybe. */
let turnedAt = 0;

/** The step that a turn of the wheel makes, if it makes one. */
export function wheelStep({ deltaY, timeStamp }: WheelEvent): 1 | -1 | undefined {
  if (!deltaY || timeStamp - turnedAt < WHEEL_MS) return undefined;
  turnedAt = timeStamp;
  return deltaY > 0 ? 1 : -1;
}

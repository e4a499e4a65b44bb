// The bar below the strip mode's picture: its Modes button, the group, and the group's channels as tiles.
import { mostDigits, state } from '../../../channels/channels.ts';
import type { Channel } from '../../../channels/playlist.ts';
import { focusButton, h, scrollAcross } from '../../../frame/dom.ts';
import { barButton } from '../../../frame/icons.ts';
import { longList } from '../../../frame/long-list.ts';
import { focus } from '../../../frame/nav.ts';
import { logo, tileLabel } from '../../common.ts';
import { placeText, type StripGroup, type StripState } from './groups.ts';

/** Pixels between two tiles. */
const GAP = 8;

/**
 * What the bar leaves to its owner. It reports presses here and does not change the strip's state
 * itself.
 */
interface BarActions {
  openModes(): void;
  changeGroup(by: 1 | -1): void;
  play(channel: Channel | undefined): void;
}

interface StripBar {
  element: HTMLElement;
  modes: HTMLElement;
  group: HTMLElement;
  draw(): void;
  /** Only what is said of the group: another tile has the highlight. */
  drawGroup(): void;
  /** The place of the tile with the highlight, or -1. */
  lit(): number;
  highlight(place: number, where?: 'middle'): void;
  destroy(): void;
}

/**
 * Reads `strip` at each drawing but does not write to it, so the owner must change that same
 * object and then call `draw`. An object put in its place would not be seen here.
 */
export function stripBar(strip: StripState, actions: BarActions): StripBar {
  const modes = barButton('dashboard', 'Modes', actions.openModes);
  const name = h('span.line');
  const place = h('span.quiet');
  const hint = h('span.strip-hint', '▲ back  ▼ next');
  const title = h('span.strip-title');
  // The focus moves to the button before the group changes, so the owner finds no highlighted tile
  // and leaves the highlight on the button.
  const turn = (by: 1 | -1) => {
    focus(group);
    actions.changeGroup(by);
  };
  const group = focusButton('btn.strip-group', () => turn(1), title, place, hint);
  group.addEventListener('contextmenu', (event) => {
    event.preventDefault();
    event.stopPropagation();
    turn(-1);
  });
  const scroller = h('div.strip-tiles');
  scrollAcross(scroller);
  const arrow = (text: string, tip: string, by: 1 | -1) => {
    const scroll = () => scroller.scrollBy({ left: by * 0.8 * scroller.clientWidth, behavior: 'smooth' });
    return h('button.strip-arrow', { type: 'button', title: tip, tabIndex: -1, on: { click: scroll } }, text);
  };
  const element = h(
    'div.strip-bar',
    modes,
    group,
    arrow('‹', 'Earlier channels', -1),
    scroller,
    arrow('›', 'More channels', 1),
  );

  const tiles = longList<Channel>({
    element: scroller,
    axis: 'across',
    gap: GAP,
    keyOf: ({ url }) => url,
    sizes() {
      // The style sheet sets the width and `parseFloat` drops the unit: 180px and the gap make
      // 188. The scroller has to be in the document for its style to be read.
      const size = Number.parseFloat(getComputedStyle(scroller).getPropertyValue('--tile-size')) + GAP;
      return () => size;
    },
    build(channel) {
      const tile = focusButton('tile', () => {
        focus(tile);
        // Looked up at the press, since the list may have changed after the tile was built.
        actions.play(strip.shown?.channels[tiles.placeOf(channel.url)]);
      });
      fill(tile, channel);
      return tile;
    },
    update: fill,
  });

  // Also runs on tiles that exist already, so each mark is set or removed according to the present
  // state.
  function fill(tile: HTMLElement, channel: Channel): void {
    const isPlaying = channel.url === strip.playing?.url;
    const isFavorite = state.favorites.has(channel.url);
    tile.classList.toggle('on', isPlaying);
    // A logo that is there already must not load again: it would blink.
    const picture = tile.dataset.logo === channel.logo && tile.firstElementChild;
    tile.dataset.logo = channel.logo;
    tile.replaceChildren(
      picture || logo(channel),
      tileLabel(channel),
      ...(isPlaying ? [h('span.tile-mark', '🔊')] : []),
      ...(isFavorite ? [h('span.tile-star', '★')] : []),
    );
  }

  let drawn: StripGroup | undefined;
  /** All channels, as they were then. */
  let loaded = state.channels;
  function drawTiles(): void {
    const { shown } = strip;
    // Compared by key, because new groups are made whenever channels or favourites change. The
    // same group in a new object keeps its scroll position; another group starts at the left.
    if (shown?.key !== drawn?.key) scroller.scrollLeft = 0;
    // Compared by object here, since the same group may hold other channels now.
    if (shown !== drawn) scroller.style.setProperty('--digits', String(mostDigits(shown?.channels ?? [])));
    // True only if the same group stays while the channel list was replaced, not after a change of
    // group or of favourites alone. It has to be worked out before the next two lines overwrite
    // what it compares.
    const byThemselves = shown?.key === drawn?.key && loaded !== state.channels;
    drawn = shown;
    loaded = state.channels;
    tiles.show(shown?.channels ?? [], byThemselves);
  }

  function drawGroup(): void {
    const hasOthers = strip.groups.length > 1;
    name.textContent = strip.shown?.title ?? 'Channels';
    title.replaceChildren(...(hasOthers ? ['‹  ', name, '  ›'] : [name]));
    place.textContent = placeText(strip, tiles.highlighted());
    hint.classList.toggle('hidden', !hasOthers);
  }

  return {
    element,
    modes,
    group,
    draw() {
      // The tiles come first, because the group's text asks for the place of the highlight among
      // them.
      drawTiles();
      drawGroup();
    },
    drawGroup,
    lit: tiles.highlighted,
    highlight: tiles.highlight,
    destroy: tiles.destroy,
  };
}

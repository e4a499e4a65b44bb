// The strip mode: a large picture, and along the bottom a strip of channels, group by group.
import { find, state } from '../../channels/channels.ts';
import type { Channel } from '../../channels/playlist.ts';
import { focusButton, h, scrollAcross } from '../../frame/dom.ts';
import { barButton } from '../../frame/icons.ts';
import { longList } from '../../frame/long-list.ts';
import { focus, type Key } from '../../frame/nav.ts';
import { runClock, runWeather } from '../brand.ts';
import { countText } from '../chips.ts';
import { barsAtTop, flipFavorite, logo, tileLabel } from '../common.ts';
import { pictureTitle } from '../overlay.ts';
import { type StripGroup, startGroup, stripGroups } from './groups.ts';
import type { Mode, ModeContext } from './mode.ts';
import { preview } from './preview.ts';

/**
 * Milliseconds after the last key, mouse move or change of focus until the words over the picture
 * get the class `gone`.
 */
const INFO_MS = 6000;
/** Pixels between two tiles. */
const GAP = 8;

/** The group shown last, as long as the program runs. */
let keptGroup: string | undefined;

/**
 * Builds the elements, hangs them in the context's content and calls `refresh` once before
 * returning, so a channel may be playing by the time the caller gets the mode. The functions
 * inside share `groups`, `shown` and `playing`, and redraw by hand after changing them.
 */
export function stripMode(context: ModeContext): Mode {
  const title = pictureTitle();
  const clock = h('div.strip-time');
  const weather = h('div.title-about');
  const info = h('div.strip-info.veil', title.element, h('div.picture-title.shade', clock, weather));
  const picture = h('div.picture.strip-picture', { focus: true, on: { click: openPlaying } });
  const modes = barButton('dashboard', 'Modes', context.openModes);
  const groupName = h('span.line');
  const groupCount = h('span.quiet');
  const groupHint = h('span.strip-hint', '▲ back  ▼ next');
  const groupTitle = h('span.strip-title');
  const groupButton = focusButton('btn.strip-group', pressGroup, groupTitle, groupCount, groupHint);
  const scroller = h('div.strip-tiles');
  // These arrows only scroll the strip; the group and the channel that plays stay as they are. The
  // `tabIndex` keeps them out of the Tab order.
  const arrow = (text: string, tip: string, by: 1 | -1) =>
    h(
      'button.strip-arrow',
      { type: 'button', title: tip, tabIndex: -1, on: { click: () => scrollBy(by) } },
      text,
    );
  const root = h(
    'div.strip-mode',
    picture,
    h(
      'div.strip-bar',
      modes,
      groupButton,
      arrow('‹', 'Earlier channels', -1),
      scroller,
      arrow('›', 'More channels', 1),
    ),
  );
  context.content.append(root);

  let groups: readonly StripGroup[] = [];
  let shown: StripGroup | undefined;
  let playing: Channel | undefined;
  let infoTimer: ReturnType<typeof setTimeout> | undefined;
  /** What the groups were made of. */
  let madeOf: { channels?: readonly Channel[]; favorites?: ReadonlySet<string> } = {};

  const live = preview(picture, context);
  picture.append(info, h('div.strip-cue.shade', 'Enter: full screen   ▼ channels'));
  // Each call returns the function that stops it, and `destroy` calls both. Without that they
  // would go on writing to removed elements.
  const stops = [runClock(clock), runWeather(weather)];
  barsAtTop(root, context);

  const tiles = longList<Channel>({
    element: scroller,
    axis: 'across',
    gap: GAP,
    keyOf: ({ url }) => url,
    sizes() {
      // The width comes from the style sheet and `parseFloat` drops its unit: a tile size of 180px
      // takes up 188 with the gap. Styles can be read only once the scroller is in the document,
      // so `root` has to be attached before this runs.
      const size = Number.parseFloat(getComputedStyle(scroller).getPropertyValue('--tile-size')) + GAP;
      return () => size;
    },
    build(channel) {
      const tile = focusButton('tile', () => {
        focus(tile);
        // The place is looked up at the press, because the tile may have moved since it was built.
        // A channel no longer in the list gives no entry, and `play` ignores that.
        play(shown?.channels[tiles.placeOf(channel.url)]);
      });
      fill(tile, channel);
      return tile;
    },
    update: fill,
  });

  // Serves new tiles as well as those drawn again, so it has to take marks away as well as set
  // them.
  function fill(tile: HTMLElement, channel: Channel): void {
    const isPlaying = channel.url === playing?.url;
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

  // ---- What is shown ----

  function touch(): void {
    info.classList.remove('gone');
    // Each touch starts the wait anew: after touches at 0 and 4 seconds the words go at 10, not at
    // 6. Without this line the first timer would still hide them.
    clearTimeout(infoTimer);
    infoTimer = setTimeout(() => info.classList.add('gone'), INFO_MS);
  }

  function drawInfo(): void {
    // While nothing plays, the title shows the count text in place of a channel.
    if (!playing) {
      title.draw({ number: 0, name: countText() });
      return;
    }
    // The filter drops missing values and the set drops repeats: group News, category News and
    // language English become "News · English".
    const about = new Set([playing.group, playing.category, playing.language].filter(Boolean));
    title.draw(playing, { isFavorite: state.favorites.has(playing.url), about: [...about].join(' · ') });
  }

  function drawGroup(): void {
    const hasOthers = groups.length > 1;
    const count = shown?.channels.length ?? 0;
    const lit = tiles.highlighted();
    // The highlighted tile counts first, then the channel that plays. Neither may be in this
    // group, and then the place is negative.
    const place = lit < 0 ? tiles.placeOf(playing?.url ?? '') : lit;
    groupName.textContent = shown?.title ?? 'Channels';
    groupTitle.replaceChildren(...(hasOthers ? ['‹  ', groupName, '  ›'] : [groupName]));
    // Places count from 0, the text from 1: place 2 of 40 reads "3 / 40". Without a place it reads
    // "40 channels".
    groupCount.textContent = !shown ? '' : place < 0 ? `${count} channels` : `${place + 1} / ${count}`;
    groupHint.classList.toggle('hidden', !hasOthers);
  }

  function drawTiles(): void {
    tiles.show(shown?.channels ?? []);
  }

  function findGroups(): void {
    const { channels, favorites } = state;
    // Compared by identity, which makes calling this often cheap. A list or set changed in place
    // would go unnoticed; only a new object leads to new groups.
    if (madeOf.channels === channels && madeOf.favorites === favorites) return;
    madeOf = { channels, favorites };
    groups = stripGroups(channels, favorites);
    // The old group object is stale now, so its key finds the new one. If that group is gone, as
    // Favorites is once its last channel leaves, the first takes over.
    shown = groups.find(({ key }) => key === shown?.key) ?? groups[0];
  }

  // Remembers the group for the next time the mode begins, and goes back to the left end, since
  // the scroll position belonged to the other group's tiles.
  function showGroup(group: StripGroup | undefined): void {
    shown = group;
    keptGroup = group?.key;
    scroller.scrollLeft = 0;
    drawTiles();
  }

  function changeGroup(by: 1 | -1): void {
    if (!shown || groups.length < 2) return;
    // Has to be asked before the tiles are replaced, as the highlighted one may not survive that.
    const hadHighlight = tiles.highlighted() >= 0;
    const place = groups.indexOf(shown) + by;
    // Wraps both ways. With 4 groups, going on from place 3 gives 4 % 4 = 0; going back from place
    // 0 gives -1, which `at` reads as the last.
    showGroup(groups.at(place % groups.length));
    if (hadHighlight) focusPlaying();
    drawGroup();
  }

  // ---- What plays ----

  function play(channel: Channel | undefined): void {
    if (!channel) return;
    // Set before the drawing below, because the tiles, the title and the group's text all read it.
    playing = channel;
    live.play(channel);
    drawTiles();
    drawInfo();
    drawGroup();
    touch();
  }

  function begin(): void {
    // The group comes first, because its first channel is the fallback on the next line. With no
    // channels at all, nothing starts to play.
    showGroup(startGroup(groups, keptGroup, state.lastWatchedId));
    play(find(state.lastWatchedId) ?? shown?.channels[0]);
  }

  function openPlaying(): void {
    focus(picture);
    if (playing) context.openChannel(playing);
  }

  // ---- The highlight ----

  function focusPlaying(): void {
    // An empty strip has no tile to highlight, so the group button takes the focus. If the playing
    // channel stands in another group, its place is negative and the first tile is taken.
    if (!shown?.channels.length) focus(groupButton);
    else tiles.highlight(Math.max(0, tiles.placeOf(playing?.url ?? '')), 'middle');
  }

  function focusFirst(): void {
    focusPlaying();
    // The focus listener does this only for a tile, but the focus may have gone to the group
    // button.
    context.setBare(true);
  }

  function pressGroup(): void {
    focus(groupButton);
    changeGroup(1);
  }

  function scrollBy(by: 1 | -1): void {
    // Four fifths of the visible width: 1000 pixels scroll by 800, so part of what was in view
    // stays there.
    scroller.scrollBy({ left: by * 0.8 * scroller.clientWidth, behavior: 'smooth' });
  }

  // Beyond either end there is no channel, so the highlight stays where it is; tiles do not wrap
  // as groups do.
  const toTile = (place: number) => shown?.channels[place] && tiles.highlight(place);

  const toPicture = () => focus(picture);
  const PICTURE_KEYS: Partial<Record<Key, () => void>> = {
    back: focusPlaying,
    ok: openPlaying,
    // An empty action is still an action: `key` reports the press as handled. Without the entry it
    // would return false.
    up: () => {},
    down: focusPlaying,
  };
  const MODES_KEYS: Partial<Record<Key, () => void>> = {
    back() {
      context.setBare(false);
      context.toTopBar();
    },
    ok: context.openModes,
    right: () => focus(groupButton),
    up: toPicture,
  };
  const GROUP_KEYS: Partial<Record<Key, () => void>> = {
    back: () => focus(modes),
    ok: () => changeGroup(1),
    left: () => focus(modes),
    right: () => toTile(0),
    // With a single group there is nothing to go back to, so the key leads to the picture instead.
    up: () => (groups.length > 1 ? changeGroup(-1) : toPicture()),
    down: () => changeGroup(1),
  };
  // Made for each press, with the place of that moment. With a negative place, left and OK do
  // nothing and right goes to the first tile.
  const tileKeys = (place: number): Partial<Record<Key, () => void>> => ({
    back: () => focus(modes),
    ok: () => play(shown?.channels[place]),
    okhold() {
      const channel = shown?.channels[place];
      if (channel) flipFavorite(channel);
    },
    left: () => (place ? toTile(place - 1) : focus(groupButton)),
    right: () => toTile(place + 1),
    up: toPicture,
  });
  /** The same wherever the highlight is; the arrows never leave the mode. */
  const KEYS: Partial<Record<Key, () => void>> = {
    chup: () => changeGroup(-1),
    chdown: () => changeGroup(1),
    left: () => {},
    right: () => {},
    down: () => {},
  };

  // Whatever else in the mode has the focus, including a scroll arrow after a click, gets the keys
  // of a tile.
  function keysHere(): Partial<Record<Key, () => void>> {
    const lit = document.activeElement;
    if (lit === picture) return PICTURE_KEYS;
    if (lit === modes) return MODES_KEYS;
    return lit === groupButton ? GROUP_KEYS : tileKeys(tiles.highlighted());
  }

  root.addEventListener('mousemove', touch);
  // `focusin` bubbles, unlike `focus`, so this one listener also covers tiles that are built
  // later.
  root.addEventListener('focusin', () => {
    touch();
    if (tiles.highlighted() >= 0) context.setBare(true);
    drawGroup();
  });
  // The right button goes back a group. The browser's own menu is held back, and the event does
  // not reach the elements around.
  groupButton.addEventListener('contextmenu', (event) => {
    event.preventDefault();
    event.stopPropagation();
    focus(groupButton);
    changeGroup(-1);
  });
  scrollAcross(scroller);

  function refresh(): void {
    findGroups();
    // While a channel plays it is left alone and only the tiles are drawn again. Otherwise this
    // may be the moment when channels have come, so the mode tries to begin.
    if (playing) drawTiles();
    else begin();
    drawGroup();
    drawInfo();
  }

  refresh();
  return {
    refresh,
    focusFirst,
    setSound: live.setSound,
    key(key) {
      // With the focus outside this mode, the key is left to others and the words stay as they
      // are.
      if (!root.contains(document.activeElement)) return false;
      touch();
      const action = keysHere()[key] ?? KEYS[key];
      action?.();
      return action !== undefined;
    },
    pause: live.pause,
    resume(last) {
      // The given channel wins over the one from before the pause; only without both does the mode
      // begin afresh.
      findGroups();
      // The channel list may have come while this was covered.
      if (last ?? playing) play(last ?? playing);
      else begin();
      focusFirst();
    },
    destroy() {
      clearTimeout(infoTimer);
      for (const stop of stops) stop();
      live.destroy();
      tiles.destroy();
      root.remove();
    },
  };
}

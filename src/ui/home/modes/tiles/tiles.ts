// The grid modes: a few small TVs side by side, each with its own channel; the highlighted one has the sound.
import { find, round, state, visibleChannels } from '../../../channels/channels.ts';
import type { Channel } from '../../../channels/playlist.ts';
import { stop as stopCounting, watch } from '../../../channels/watching.ts';
import { h, toast } from '../../../frame/dom.ts';
import { focus, type Key } from '../../../frame/nav.ts';
import { get, set } from '../../../frame/store.ts';
import { firstOfEach } from '../../../frame/util.ts';
import { favoriteMenu } from '../../common.ts';
import type { Mode, ModeContext } from '../mode.ts';
import { CHECK_MS } from './giveway.ts';
import { pickFor } from './pick.ts';
import { room } from './room.ts';
import { type GridTile, gridTile } from './tile.ts';

const TIP_MS = 9000;

/** What a grid shows: its channels' addresses, and the place of the highlight. */
interface GridMemory {
  urls: readonly string[];
  index: number;
}

/** Each size of grid has its own, as long as the program runs. */
const kept = new Map<number, GridMemory>();

/** The channels of the last time, else the one watched last, then whatever is shown. */
export function pickChannels(
  count: number,
  urls: readonly string[],
  last: string | undefined,
  shown: readonly Channel[],
): Channel[] {
  // An address that finds no channel any more drops out here, so fewer may be left than were kept.
  const known = urls.flatMap((url) => find(url) ?? []);
  const first = known.length ? known : (find(last) ?? []);
  // Channels from before come first and the list fills up the rest, each address once: with a
  // count of 4, kept a and b, and a list of a, c, d, e, f, the grid gets a, b, c, d. A short list
  // gives a smaller grid.
  return firstOfEach([first, shown].flat(), ({ url }) => url).slice(0, count);
}

/** The next channel that way which no other picture shows; none past the ends. */
function nextFree(
  shown: readonly Channel[],
  from: Channel,
  by: 1 | -1,
  taken: ReadonlySet<string>,
): Channel | undefined {
  const place = shown.findIndex(({ url }) => url === from.url);
  // When the list doesn't hold the present channel, going forward starts at its first entry and
  // going back at its last.
  let next = place >= 0 ? place + by : by > 0 ? 0 : shown.length - 1;
  // Past either end the entry is undefined, which ends the loop and becomes the answer.
  while (shown[next] && taken.has(shown[next]!.url)) next += by;
  return shown[next];
}

export function tilesMode(context: ModeContext, count: 4 | 6): Mode {
  const memory = kept.get(count) ?? { urls: [], index: 0 };
  // The same object stays in the map and is changed in place, so a later grid of this size finds
  // the latest channels and highlight.
  kept.set(count, memory);
  const root = h('div.tiles-mode');
  root.classList.add(count === 4 ? 'four' : 'six');
  context.content.append(root);

  let tiles: readonly GridTile[] = [];
  /** None while the grid is covered. */
  let soundTile: GridTile | undefined;
  const others = room();
  const giveWayTimer = setInterval(() => {
    if (soundTile) others.look(tiles, soundTile);
  }, CHECK_MS);

  // The kept place may lie beyond a grid that has become smaller: place 5 among 4 pictures gives
  // the last one. Without pictures the index is -1, which gives undefined.
  const current = () => tiles[Math.min(memory.index, tiles.length - 1)];
  const takenBeside = (tile: GridTile) =>
    new Set(tiles.filter((other) => other !== tile).map(({ channel }) => channel.url));
  const keepUrls = () => {
    memory.urls = tiles.map(({ channel }) => channel.url);
  };

  /** The highlighted picture has the sound, and its channel counts as watched. */
  function updateSound(): void {
    const tile = current();
    if (!tile) return;
    for (const other of tiles) {
      const isSound = other === tile;
      const isLoud = isSound && context.sound();
      other.player.setMuted(!isLoud);
      other.box.classList.toggle('sound', isSound);
      other.box.classList.toggle('loud', isLoud);
      if (!isSound) stopCounting(other.player);
    }
    watch(tile.player, tile.channel);
    // Only when the sound moves. Changing the channel of the same picture leaves the others
    // paused, and a paused picture that gets the sound plays again through this.
    if (tile !== soundTile) others.giveBack();
    soundTile = tile;
  }

  // ---- Channels ----

  function setChannel(tile: GridTile, channel: Channel): void {
    tile.change(channel);
    keepUrls();
    // The change has made it play, so it must leave the paused ones, or a later calm spell would
    // resume it in place of one that still waits.
    others.forget(tile);
    // Tuning counts the channel as watched even when a silent picture skipped a failed one; this
    // stops that count again.
    updateSound();
  }

  function step(tile: GridTile, by: 1 | -1): void {
    const next = nextFree(round(), tile.channel, by, takenBeside(tile));
    if (next) setChannel(tile, next);
  }

  function pick(tile: GridTile): void {
    const taken = takenBeside(tile);
    // Leaves out what the other pictures show, but not this picture's own channel.
    pickFor(
      visibleChannels().filter(({ url }) => !taken.has(url)),
      (channel) => {
        tile.skips = 0;
        setChannel(tile, channel);
      },
    );
  }

  function playAll(): void {
    for (const tile of tiles) tile.play();
    updateSound();
  }

  function build(): void {
    const channels = pickChannels(count, memory.urls, state.lastWatchedId, visibleChannels());
    if (!channels.length) return;
    const lit = (tile: GridTile) => {
      memory.index = tiles.indexOf(tile);
      updateSound();
    };
    // Making the pictures starts nothing yet. `tiles` must be set before `playAll` and before a
    // highlight asks for its place in it.
    tiles = channels.map((channel) => gridTile(channel, { lit, pick, step, open: context.openChannel }));
    keepUrls();
    root.replaceChildren(...tiles.map(({ box }) => box));
    playAll();
    if (get('tilesTip')) return;
    set('tilesTip', true);
    toast(
      'Click a picture to pick its channel. Double-click opens it full screen, and Esc brings you back here.',
      TIP_MS,
    );
  }

  // ---- Keys ----

  const focusFirst = () => focus(current()?.box);

  function moveBy(tile: GridTile, by: 1 | -1): void {
    const next = tiles.indexOf(tile) + by;
    // With more than two, the ends join: among 4 pictures, right from place 3 gives 4 % 4 = 0, and
    // left from 0 gives -1, which `at` reads as the last.
    const wraps = tiles.length > 2;
    focus((wraps ? tiles.at(next % tiles.length) : tiles[next])?.box);
  }

  const change = (by: 1 | -1) => (tile: GridTile) => {
    // A step by the viewer allows the full number of skips again; the skips after a failure call
    // `step` directly and keep their count.
    tile.skips = 0;
    step(tile, by);
  };
  const KEYS: Partial<Record<Key, (tile: GridTile) => void>> = {
    left: (tile) => moveBy(tile, -1),
    right: (tile) => moveBy(tile, 1),
    up: change(-1),
    chup: change(-1),
    down: change(1),
    chdown: change(1),
    ok: ({ channel }) => (context.isBare() ? context.openChannel(channel) : context.setBare(true)),
    okhold: ({ channel }) => favoriteMenu(channel),
  };

  build();
  return {
    refresh() {
      // A grid that has pictures keeps them when the list changes; only one that found no channels
      // tries again.
      if (!tiles.length) build();
    },
    focusFirst,
    setSound: updateSound,
    key(key) {
      const tile = tiles.find(({ box }) => box === document.activeElement);
      const action = tile && KEYS[key];
      if (tile) action?.(tile);
      // False when no picture has the focus or the key isn't in the table, so the caller can tell
      // that it wasn't used.
      return action !== undefined;
    },
    pause() {
      // Stops the regular looks while covered. The paused ones are forgotten without resuming, as
      // every picture stops anyway.
      soundTile = undefined;
      others.clear();
      for (const tile of tiles) tile.stop();
    },
    resume(last) {
      const tile = current();
      if (!tile) build();
      else {
        // The channel watched last takes the highlighted picture, unless another picture has it
        // already. Setting it is enough, because `playAll` then starts each picture with its
        // channel.
        if (last && !takenBeside(tile).has(last.url)) tile.channel = last;
        keepUrls();
        playAll();
      }
      focusFirst();
    },
    destroy() {
      clearInterval(giveWayTimer);
      for (const tile of tiles) tile.destroy();
      root.remove();
    },
  };
}

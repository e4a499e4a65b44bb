// The grid modes: a few small TVs side by side, each with its own channel; the highlighted one has the sound.
import { find, state, visibleChannels } from '../../channels/channels.ts';
import type { Channel } from '../../channels/playlist.ts';
import { stop as stopCounting, watch } from '../../channels/watching.ts';
import { h, toast } from '../../frame/dom.ts';
import { focus, type Key } from '../../frame/nav.ts';
import { get, set } from '../../frame/store.ts';
import { firstOfEach } from '../../frame/util.ts';
import { createPlayer, type Player } from '../../player/player.ts';
import { favoriteMenu, tileLabel } from '../common.ts';
import { tune } from '../tune.ts';
import { CHECK_MS, start, step } from './giveway.ts';
import type { Mode, ModeContext } from './mode.ts';
import { pickFor } from './pick.ts';

const LABEL_MS = 5000;
/**
 * How long a failed channel stays before the next one takes its place.
 */
const SKIP_MS = 2500;
const MOST_SKIPS = 5;
const DOUBLE_CLICK_MS = 300;
/**
 * The least time between two channel changes by the wheel.
 */
const WHEEL_MS = 350;
const TIP_MS = 9000;

interface GridTile {
  box: HTMLElement;
  label: HTMLElement;
  player: Player;
  channel: Channel;
  /** Channels that failed one after the other. */
  skips: number;
  skipTimer?: ReturnType<typeof setTimeout>;
  labelTimer?: ReturnType<typeof setTimeout>;
  clickTimer?: ReturnType<typeof setTimeout>;
}

/** What each size of grid shows, as long as the program runs. */
const kept = new Map<number, { urls: readonly string[]; index: number }>();

/** The channels of the last time, else the one watched last, then whatever is shown. */
export function pickChannels(
  count: number,
  urls: readonly string[],
  last: string | undefined,
  shown: readonly Channel[],
): Channel[] {
  // Addresses that are no longer found drop out here, so the result may hold fewer than were
  // remembered.
  const known = urls.flatMap((url) => find(url) ?? []);
  const first = known.length ? known : (find(last) ?? []);
  // Remembered channels lead and the list fills the rest without repeats: for 4 places, a and b
  // followed by the list a, c, d, e give a, b, c, d. A short list gives fewer than `count`.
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
  // A channel that is not in the list has no neighbours, so going on starts at the first and going
  // back at the last.
  let next = place >= 0 ? place + by : by > 0 ? 0 : shown.length - 1;
  // Steps over taken channels: from place 3 with place 4 taken, it stops at 5. Beyond either end
  // the entry is undefined, which ends the loop and is the result.
  while (shown[next] && taken.has(shown[next]!.url)) next += by;
  return shown[next];
}

/**
 * Each tile has its own player, and the tile focused last has the sound. `memory` stays in `kept`,
 * so a later grid of the same size starts with the same channels and the same tile.
 */
export function tilesMode(context: ModeContext, count: 4 | 6): Mode {
  const memory = kept.get(count) ?? { urls: [], index: 0 };
  kept.set(count, memory);
  const root = h('div.tiles-mode');
  root.classList.add(count === 4 ? 'four' : 'six');
  context.content.append(root);

  let tiles: GridTile[] = [];
  /** Paused to make room for the sound, in the order in which they were. */
  let held: GridTile[] = [];
  let giveWay = start();
  let isPaused = false;
  let soundTile: GridTile | undefined;
  let turnedAt = 0;

  // There may be fewer tiles than last time, so the index is capped. With none it becomes -1 and
  // the result is undefined.
  const current = () => tiles[Math.min(memory.index, tiles.length - 1)];
  const lit = () => tiles.find(({ box }) => box === document.activeElement);
  const takenBy = (others: readonly GridTile[]) => new Set(others.map(({ channel }) => channel.url));
  const othersOf = (tile: GridTile) => tiles.filter((other) => other !== tile);
  const keepUrls = () => {
    memory.urls = tiles.map(({ channel }) => channel.url);
  };

  function updateSound(): void {
    const tile = current();
    if (!tile) return;
    for (const other of tiles) {
      const isSound = other === tile;
      // The sound setting is read from the context, so `setSound` can be this very function and
      // its argument is not needed.
      const isLoud = isSound && context.sound();
      other.player.setMuted(!isLoud);
      other.box.classList.toggle('sound', isSound);
      other.box.classList.toggle('loud', isLoud);
      // Only the tile with the sound counts as watched; the others stop counting before it starts.
      if (!isSound) stopCounting(other.player);
    }
    watch(tile.player, tile.channel);
    // What follows is for a move of the sound only. Changing the channel or the volume on the same
    // tile leaves paused tiles paused.
    if (tile === soundTile) return;
    soundTile = tile;
    // The load is judged afresh for the new sound tile, so all that made room for the old one play
    // again, unless the whole mode is paused.
    if (!isPaused) for (const other of held) other.player.resume();
    held = [];
    giveWay = start();
  }

  // ---- Channels ----

  function showLabel(tile: GridTile): void {
    tile.label.replaceChildren(tileLabel(tile.channel));
    tile.box.classList.add('named');
    clearTimeout(tile.labelTimer);
    tile.labelTimer = setTimeout(() => tile.box.classList.remove('named'), LABEL_MS);
  }

  function setChannel(tile: GridTile, channel: Channel): void {
    // A skip still waiting from the old channel would otherwise move the new one on.
    clearTimeout(tile.skipTimer);
    tile.channel = channel;
    tune(tile.player, channel);
    showLabel(tile);
    keepUrls();
    // The tile has just been tuned again, so it no longer counts as paused to make room.
    held = held.filter((other) => other !== tile);
    updateSound();
  }

  function change(tile: GridTile, by: 1 | -1, isAutomatic = false): void {
    // A change by hand allows the full number of skips again; an automatic one must keep the
    // count, or failing channels would be skipped without end.
    if (!isAutomatic) tile.skips = 0;
    const next = nextFree(visibleChannels(), tile.channel, by, takenBy(othersOf(tile)));
    if (next) setChannel(tile, next);
  }

  function pick(tile: GridTile): void {
    const taken = takenBy(othersOf(tile));
    pickFor(
      visibleChannels().filter(({ url }) => !taken.has(url)),
      (channel) => {
        tile.skips = 0;
        setChannel(tile, channel);
      },
    );
  }

  /** A channel that fails makes room for the next one by itself, a few times; not for want of a connection. */
  function failed(tile: GridTile, message: string | null): void {
    clearTimeout(tile.skipTimer);
    // A null message only cancels the waiting skip. After five skips in a row, a sixth failing
    // channel stays on the screen.
    if (message === null || isPaused || !navigator.onLine || tile.skips >= MOST_SKIPS) return;
    tile.skipTimer = setTimeout(() => {
      tile.skips += 1;
      change(tile, 1, true);
    }, SKIP_MS);
  }

  // ---- Tiles ----

  function makeTile(channel: Channel): GridTile {
    const label = h('div.tile-name.shade', tileLabel(channel));
    const box = h('div.picture.grid-tile', { focus: true });
    // Starts muted; `updateSound` turns on the one tile that may be heard.
    const player = createPlayer(box, { muted: true, quality: 'lowest', small: true });
    player.element.classList.add('stretch');
    box.append(
      label,
      h('div.tile-sound', '🔊'),
      h(
        'div.tile-hint.shade',
        '📺 Click: change channel   ·   Double-click: full screen   ·   Wheel: next channel',
      ),
    );
    const tile: GridTile = { box, label, player, channel, skips: 0 };
    player.onError = (message) => failed(tile, message);
    player.onPlaying = () => {
      tile.skips = 0;
    };
    box.addEventListener('focus', () => {
      // Focus is what moves the sound, so keys, clicks and the wheel all get there by focusing the
      // box.
      memory.index = tiles.indexOf(tile);
      updateSound();
    });
    box.addEventListener('click', () => {
      focus(box);
      clearTimeout(tile.clickTimer);
      // Waits to see whether a second click follows. Each click restarts the wait and the
      // double-click cancels it, so that the picker does not open as well.
      tile.clickTimer = setTimeout(() => pick(tile), DOUBLE_CLICK_MS);
    });
    box.addEventListener('dblclick', () => {
      clearTimeout(tile.clickTimer);
      context.openChannel(tile.channel);
    });
    box.addEventListener('contextmenu', (event) => {
      event.preventDefault();
      event.stopPropagation();
      focus(box);
      pick(tile);
    });
    box.addEventListener(
      'wheel',
      (event) => {
        event.preventDefault();
        focus(box);
        // One turn of the wheel can send many events. With events at 1000, 1100 and 1400 ms, only
        // the first and the last change the channel.
        if (!event.deltaY || event.timeStamp - turnedAt < WHEEL_MS) return;
        turnedAt = event.timeStamp;
        change(tile, event.deltaY > 0 ? 1 : -1);
      },
      { passive: false },
    );
    return tile;
  }

  // Only to be called while there are no tiles, as it does not destroy earlier players. Without
  // channels it leaves the list empty, and `refresh` or `resume` tries again.
  function build(): void {
    const channels = pickChannels(count, memory.urls, state.lastWatchedId, visibleChannels());
    if (!channels.length) return;
    tiles = channels.map(makeTile);
    keepUrls();
    root.replaceChildren(...tiles.map(({ box }) => box));
    for (const { player, channel } of tiles) player.play(channel);
    updateSound();
    // The tip comes once; the stored mark holds it back from then on.
    if (get('tilesTip')) return;
    set('tilesTip', true);
    toast(
      'Click a picture to pick its channel. Double-click opens it full screen, and Esc brings you back here.',
      TIP_MS,
    );
  }

  function stopTimers(tile: GridTile): void {
    clearTimeout(tile.skipTimer);
    clearTimeout(tile.clickTimer);
  }

  // Runs at a fixed interval and lets `step` judge how well the sound tile plays. While that tile
  // shows nothing that can be measured, the dropped frames are given as undefined.
  function makeRoom(): void {
    const tile = current();
    const player = tile?.player;
    const isShowing = !isPaused && player !== undefined && !player.isWeb && player.channel !== null;
    const answer = step(giveWay, {
      dropped: isShowing ? player.droppedFrames : undefined,
      isWaiting: isShowing && player.isWaiting,
      held: held.length,
    });
    if (answer === 'pause') {
      // Takes the last tile that still plays, but not the one with the sound. With the sound on
      // tile 0 of 4, tile 3 pauses first, then 2; `pop` brings them back as 2, then 3.
      const next = tiles.findLast((other) => other !== tile && !held.includes(other));
      next?.player.pause();
      if (next) held.push(next);
    } else if (answer === 'resume') held.pop()?.player.resume();
  }
  const giveWayTimer = setInterval(makeRoom, CHECK_MS);

  // ---- Keys ----

  function focusFirst(): void {
    focus(current()?.box);
  }

  function moveBy(tile: GridTile, by: 1 | -1): void {
    const next = tiles.indexOf(tile) + by;
    const wraps = tiles.length > 2;
    // With more than two tiles the ends join: from 3 of 4, right gives 4 % 4 = 0, and from 0, left
    // gives -1, the last. One or two tiles do not wrap.
    focus((wraps ? tiles.at(next % tiles.length) : tiles[next])?.box);
  }

  const KEYS: Partial<Record<Key, (tile: GridTile) => void>> = {
    left: (tile) => moveBy(tile, -1),
    right: (tile) => moveBy(tile, 1),
    up: (tile) => change(tile, -1),
    chup: (tile) => change(tile, -1),
    down: (tile) => change(tile, 1),
    chdown: (tile) => change(tile, 1),
    // The first press only makes the screen bare; once it is, a press opens the channel.
    ok: ({ channel }) => (context.isBare() ? context.openChannel(channel) : context.setBare(true)),
    okhold: ({ channel }) => favoriteMenu(channel),
  };

  build();
  return {
    refresh() {
      if (!tiles.length) build();
    },
    focusFirst,
    setSound: updateSound,
    key(key) {
      const tile = lit();
      // Without a focused tile there is no action, so the key is reported as not handled.
      const action = tile && KEYS[key];
      if (tile) action?.(tile);
      return action !== undefined;
    },
    pause() {
      // Set before the players stop, so that an error from now on starts no skip. The interval
      // goes on, but sees nothing showing.
      isPaused = true;
      // All players stop below, and `resume` plays every tile, so none is left to bring back
      // singly.
      held = [];
      for (const tile of tiles) {
        stopTimers(tile);
        stopCounting(tile.player);
        tile.player.stop();
      }
    },
    resume(last) {
      isPaused = false;
      // Makes `updateSound` treat the sound as moved, although it is on the same tile as before.
      soundTile = undefined;
      giveWay = start();
      const tile = current();
      if (!tile) {
        build();
        focusFirst();
        return;
      }
      // The channel watched meanwhile goes into the current tile, unless another tile has it
      // already; no channel should show twice.
      if (last && !takenBy(othersOf(tile)).has(last.url)) {
        // Not through `setChannel`, because the loop below starts every tile and this one would
        // start twice.
        tile.channel = last;
        tile.label.replaceChildren(tileLabel(last));
        keepUrls();
      }
      for (const { player, channel } of tiles) player.play(channel);
      updateSound();
      focusFirst();
    },
    destroy() {
      // Otherwise the interval would go on asking destroyed players.
      clearInterval(giveWayTimer);
      for (const tile of tiles) {
        stopTimers(tile);
        clearTimeout(tile.labelTimer);
        stopCounting(tile.player);
        tile.player.destroy();
      }
      root.remove();
    },
  };
}

// One picture of a grid: a small TV with its channel's name, what the mouse does on it, and what it does when its
// channel fails.
import type { Channel } from '../../../channels/playlist.ts';
import { stop as stopCounting } from '../../../channels/watching.ts';
import { h } from '../../../frame/dom.ts';
import { focus } from '../../../frame/nav.ts';
import { isConnected } from '../../../frame/outside.ts';
import { createPlayer, type Player } from '../../../player/player.ts';
import { tileLabel, wheelStep } from '../../common.ts';
import { tune } from '../../tune.ts';

const LABEL_MS = 5000;
const SKIP_MS = 2500;
const MOST_SKIPS = 5;
const DOUBLE_CLICK_MS = 300;

interface TileActions {
  /** It has the highlight. */
  lit(tile: GridTile): void;
  pick(tile: GridTile): void;
  open(channel: Channel): void;
  /** Changes to the next channel that way, if there is one. */
  step(tile: GridTile, by: 1 | -1): void;
}

export interface GridTile {
  readonly box: HTMLElement;
  readonly player: Player;
  /** What it plays, or will once the grid isn't covered any more. */
  channel: Channel;
  /** Channels that failed one after the other; a channel that the viewer chose begins anew. */
  skips: number;
  play(): void;
  /** Plays another channel, and names it for a moment. */
  change(channel: Channel): void;
  stop(): void;
  destroy(): void;
}

export function gridTile(first: Channel, actions: TileActions): GridTile {
  const label = h('div.caption');
  const box = h('div.picture.grid-tile', { focus: true });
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
  let isPlaying = false;
  let skipTimer: ReturnType<typeof setTimeout> | undefined;
  let labelTimer: ReturnType<typeof setTimeout> | undefined;
  let clickTimer: ReturnType<typeof setTimeout> | undefined;

  const draw = () => label.replaceChildren(tileLabel(tile.channel));

  const tile: GridTile = {
    box,
    player,
    channel: first,
    skips: 0,
    play() {
      isPlaying = true;
      draw();
      player.play(tile.channel);
    },
    change(channel) {
      clearTimeout(skipTimer);
      tile.channel = channel;
      tune(player, channel);
      draw();
      box.classList.add('named');
      clearTimeout(labelTimer);
      labelTimer = setTimeout(() => box.classList.remove('named'), LABEL_MS);
    },
    stop() {
      isPlaying = false;
      clearTimeout(skipTimer);
      clearTimeout(clickTimer);
      stopCounting(player);
      player.stop();
    },
    destroy() {
      tile.stop();
      clearTimeout(labelTimer);
      player.destroy();
    },
  };

  /** A channel that fails makes room for the next one by itself, a few times; not for want of a connection. */
  player.onError = (message, isLost) => {
    clearTimeout(skipTimer);
    if (message === null || !isPlaying || tile.skips >= MOST_SKIPS) return;
    const mayGoOn = !isLost || isConnected(SKIP_MS);
    skipTimer = setTimeout(async () => {
      if (!(await mayGoOn) || !player.hasGivenUp) return;
      tile.skips += 1;
      actions.step(tile, 1);
    }, SKIP_MS);
  };
  player.onPlaying = () => {
    tile.skips = 0;
  };

  box.addEventListener('focus', () => actions.lit(tile));
  box.addEventListener('click', () => {
    focus(box);
    clearTimeout(clickTimer);
    clickTimer = setTimeout(() => actions.pick(tile), DOUBLE_CLICK_MS);
  });
  box.addEventListener('dblclick', () => {
    clearTimeout(clickTimer);
    actions.open(tile.channel);
  });
  box.addEventListener('contextmenu', (event) => {
    event.preventDefault();
    event.stopPropagation();
    focus(box);
    actions.pick(tile);
  });
  box.addEventListener(
    'wheel',
    (event) => {
      event.preventDefault();
      focus(box);
      const by = wheelStep(event);
      if (!by) return;
      tile.skips = 0;
      actions.step(tile, by);
    },
    { passive: false },
  );
  return tile;
}

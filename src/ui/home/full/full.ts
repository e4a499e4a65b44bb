// The full view: one channel over the whole screen, as a TV shows it.
import { attach, detach } from '../../ads/ads.ts';
import { byNumber, next, state, toggleFavorite } from '../../channels/channels.ts';
import type { Channel } from '../../channels/playlist.ts';
import { stop as stopCounting } from '../../channels/watching.ts';
import { clearCorner } from '../../frame/corner.ts';
import { button, h, toast } from '../../frame/dom.ts';
import { focus, type Key, push } from '../../frame/nav.ts';
import { autoFill } from '../../player/autofill.ts';
import { createPlayer } from '../../player/player.ts';
import { flipFavorite, wheelStep } from '../common.ts';
import { ownOverlay } from '../overlay.ts';
import { channelBar } from './bar.ts';
import { numberDial } from './dial.ts';
import { firstPicture } from './first-picture.ts';

const TIP_MS = 10_000;
const MOUSE_MS = 500;
/** Less than this is a finger resting on the wheel. */
const WHEEL_TURN = 30;
const FAVORITES_WANTED = 6;

/** The tip comes with the first view of a run. */
let wasOpen = false;

interface FullViewOptions {
  first: Channel;
  /** Called once, with the channel that showed at the end. */
  onClose(last: Channel): void;
}

interface FullView {
  close(): void;
  /** The channel that shows now. */
  channel(): Channel;
}

export function openFull({ first, onClose }: FullViewOptions): FullView {
  let current = first;
  let before: Channel | undefined;
  /** Which way the last key went: a channel that doesn't start is passed over that way. */
  let direction: 1 | -1 = 1;
  let isClosed = false;
  let stopTrimming = () => {};

  const stage = h('div.full', { tabIndex: -1 });
  document.getElementById('app')?.append(stage);
  pc?.fullscreen?.(true);
  clearCorner(stage, true);
  const player = createPlayer(stage);
  player.element.classList.add('stretch');
  const start = firstPicture(player, (failed, before) => {
    const neighbour = next(failed, direction, before);
    // Where there is no other one, it may take its time.
    if (!neighbour || neighbour.url === failed.url) return false;
    play(neighbour);
    return true;
  });
  stage.append(start.card);
  const overlay = ownOverlay(stage, player);
  const bar = channelBar({
    close,
    openPad: () => dial.openPad(),
    toggleFavorite() {
      const message = toggleFavorite(current);
      if (message) toast(message);
      bar.draw(current);
      bar.show();
    },
    isHeld: () => dial.isPadOpen(),
    leave: rest,
  });
  const dial = numberDial({
    onTyped: bar.show,
    go(digits) {
      const channel = byNumber(digits);
      if (channel) play(channel);
      else toast(`There's no channel ${digits}.`);
    },
    onPadClosed() {
      bar.show();
      rest();
    },
  });
  const errorText = h('p');
  const tryAgain = button('Try again', () => player.retry());
  const errorBox = h('div.full-error.hidden', errorText, tryAgain);
  /** The highlight's place while nothing else asks for it. */
  function rest(): void {
    focus(errorBox.classList.contains('hidden') ? stage : tryAgain);
  }
  const tip = h(
    'div.full-tip.hidden',
    'Save at least 6 channels in Favourites. Press ☆ at the top of this screen, or hold Enter (or right click) on a channel in the list.',
  );
  stage.append(bar.number, dial.typed, tip, bar.element, dial.pad, errorBox);

  // ---- Playing ----

  function play(channel: Channel | undefined): void {
    if (!channel || isClosed) return;
    if (channel.url !== current.url) before = current;
    current = channel;
    start.play(channel);
    stopTrimming();
    stopTrimming = player.isWeb ? () => {} : autoFill(player.video);
    bar.draw(channel);
    bar.showNumber();
    overlay.draw();
  }

  /** The viewer changes channel otherwise than by the number that is being typed. */
  function change(channel: Channel | undefined): void {
    dial.clear();
    play(channel);
  }

  function step(by: 1 | -1): void {
    const neighbour = next(current, by);
    // Where there is no other one, it plays on.
    if (neighbour?.url !== current.url) change(neighbour);
  }

  player.onError = (message) => {
    const hadHighlight = errorBox.contains(document.activeElement);
    errorText.textContent = message ?? '';
    errorBox.classList.toggle('hidden', !message);
    if (message || hadHighlight) rest();
    if (message) start.fail();
  };

  // ---- Keys and mouse ----

  function stepByKey(by: 1 | -1): void {
    direction = by;
    step(by);
  }

  function handle(key: Key): boolean {
    const isInBar = bar.hasHighlight();
    if (key === 'ok' && dial.go()) return true;
    if (key.startsWith('digit:')) dial.type(key.slice(-1));
    else if (key === 'back') dial.clear() || close();
    else if (key === 'fullscreen') pc?.fullscreen?.('toggle');
    else if (key === 'last') change(before);
    else if (key === 'okhold') {
      flipFavorite(current);
      bar.draw(current);
    } else if (key === 'chup' || (key === 'up' && !isInBar)) stepByKey(-1);
    else if (key === 'chdown' || (key === 'down' && !isInBar)) stepByKey(1);
    else if (key === 'ok' && errorBox.contains(document.activeElement)) return false;
    else if ((key === 'ok' || key === 'left' || key === 'right') && !isInBar) bar.enter();
    else return false;
    return true;
  }

  let lookedAt = 0;
  stage.addEventListener('mousemove', ({ movementX, movementY, timeStamp }) => {
    // The page reports moves of its own when something appears under a resting pointer.
    if (!(movementX || movementY) || timeStamp - lookedAt < MOUSE_MS) return;
    lookedAt = timeStamp;
    if (!bar.isShown()) bar.show();
  });
  stage.addEventListener('dblclick', ({ target }) => {
    if (target === stage || player.element.contains(target as Node)) pc?.fullscreen?.('toggle');
  });
  stage.addEventListener(
    'wheel',
    (event) => {
      const by = Math.abs(event.deltaY) > WHEEL_TURN && wheelStep(event);
      if (by) step(by);
    },
    { passive: true },
  );

  function close(): void {
    if (isClosed) return;
    isClosed = true;
    start.stop();
    clearTimeout(tipTimer);
    stopTrimming();
    bar.destroy();
    dial.destroy();
    overlay.destroy();
    clearCorner(stage, false);
    detach(stage);
    stopCounting(player);
    player.destroy();
    removeLayer();
    stage.remove();
    pc?.fullscreen?.(false);
    onClose(current);
  }

  // What lay over the view gives the highlight back to where it was, and the channel may have failed since.
  stage.addEventListener('focus', rest);
  const removeLayer = push(stage, handle);
  attach(stage, {
    full: true,
    player,
    onBreak(isOn) {
      start.hold(isOn);
      if (!isOn && !bar.hasHighlight()) rest();
    },
  });
  let tipTimer: ReturnType<typeof setTimeout> | undefined;
  if (!wasOpen && state.favorites.size < FAVORITES_WANTED) {
    tip.classList.remove('hidden');
    tipTimer = setTimeout(() => tip.classList.add('hidden'), TIP_MS);
  }
  wasOpen = true;
  play(first);
  rest();
  return { close, channel: () => current };
}

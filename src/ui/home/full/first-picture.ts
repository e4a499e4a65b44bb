// The time until a channel in the full view shows its first picture: its card stands in for it, and a channel that
// shows nothing makes room for the next one.
import { hideSlow, maySkipSlow, SLOW_START_MS } from '../../channels/channels.ts';
import { isMine } from '../../channels/own.ts';
import type { Channel } from '../../channels/playlist.ts';
import { h } from '../../frame/dom.ts';
import { isConnected } from '../../frame/outside.ts';
import { arePlayersHeld } from '../../player/hold.ts';
import { haveLibraries } from '../../player/libraries.ts';
import type { Player } from '../../player/player.ts';
import { logo } from '../common.ts';
import { tune } from '../tune.ts';

const CARD_MS = 30_000;
/** Not every page lets one see that its picture plays. */
const PAGE_CARD_MS = 6000;
/** A later answer may come over a line that was away when the channel failed. */
const ANSWER_MS = 1000;

interface FirstPicture {
  card: HTMLElement;
  /** Plays a channel, behind its card until the picture comes. During a break it gets ready and waits. */
  play(channel: Channel): void;
  /** The player gave up. */
  fail(): void;
  /** An ad break holds the picture back: the time stands still, and begins anew when it is over. */
  hold(isBreak: boolean): void;
  stop(): void;
}

/** `playNext` plays the neighbour of a channel that failed, past those that did before; false where there is none. */
export function firstPicture(
  player: Player,
  playNext: (failed: Channel, before: readonly Channel[]) => boolean,
): FirstPicture {
  const card = h('div.load-card');
  let current: Channel | undefined;
  /** Its picture has come. */
  let hasShown = false;
  /**
   * Failed one after the other, each with whether there was a connection. Those are to blame once another one shows its
   * picture: until then it may be the line.
   */
  const passed = new Map<Channel, Promise<boolean>>();
  let isBreak = false;
  /** Done when the break is over. */
  let afterBreak: (() => void) | undefined;
  let slowTimer: ReturnType<typeof setTimeout> | undefined;
  let cardTimer: ReturnType<typeof setTimeout> | undefined;

  const hideCard = () => card.classList.add('hidden');

  function stopTimers(): void {
    clearTimeout(slowTimer);
    clearTimeout(cardTimer);
  }

  function startTimers(): void {
    stopTimers();
    const channel = current;
    if (isBreak || hasShown || !channel) return;
    // The azan holds every picture: the channel is not to blame.
    slowTimer = setTimeout(() => (arePlayersHeld() ? startTimers() : skip(channel)), SLOW_START_MS);
    cardTimer = setTimeout(hideCard, player.isWeb ? PAGE_CARD_MS : CARD_MS);
  }

  function skip(failed: Channel): void {
    if (!hasShown && !player.isWeb) passOver(failed);
  }

  function passOver(failed: Channel): void {
    if (failed !== current) return;
    // Without a connection or the stream libraries every channel fails, and none of them is to blame.
    const mayPass = !isMine(failed) && navigator.onLine && haveLibraries() && maySkipSlow();
    if (mayPass && playNext(failed, [...passed.keys()])) passed.set(failed, isConnected(ANSWER_MS));
    else passed.clear();
  }

  /** On a later turn, as the player is in the middle of its work, and never during a break. */
  function later(action: (failed: Channel) => void): void {
    const failed = current;
    if (!failed) return;
    if (isBreak) afterBreak = () => action(failed);
    else setTimeout(action, 0, failed);
  }

  player.onPlaying = () => {
    hasShown = true;
    for (const [channel, wasConnected] of passed) {
      if (channel.url !== current?.url) void wasConnected.then((was) => was && hideSlow(channel));
    }
    passed.clear();
    stopTimers();
    hideCard();
  };
  player.onWebCantPlay = () => later(passOver);

  return {
    card,
    play(channel) {
      current = channel;
      hasShown = false;
      afterBreak = undefined;
      tune(player, channel);
      if (isBreak) player.pause();
      card.replaceChildren(logo(channel), h('bdi', channel.name));
      card.classList.remove('hidden');
      startTimers();
    },
    fail() {
      // The message stands where the card is.
      hideCard();
      later(skip);
    },
    hold(on) {
      isBreak = on;
      startTimers();
      if (!on) afterBreak?.();
      afterBreak = undefined;
    },
    stop() {
      current = undefined;
      stopTimers();
    },
  };
}

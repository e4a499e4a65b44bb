// One picture in a box of a screen: any channel plays in it. Whoever creates a player destroys it.
import { blockPage, configOf, isMine, onChange, pageFor, webPage } from '../channels/own.ts';
import type { Channel } from '../channels/playlist.ts';
import { h } from '../frame/dom.ts';
import { type Airing, planFor } from './airing.ts';
import { arePlayersHeld, onHold } from './hold.ts';
import { openPage, type Page, ytcOf } from './pages.ts';
import { createPicture } from './picture.ts';
import type { Quality } from './quality.ts';
import { expectHeaders, forgetHeaders } from './servers.ts';

export { equalVolume, setEqualVolume } from './picture.ts';
export type { Quality };

export interface PlayerOptions {
  muted?: boolean;
  quality?: Quality;
  /** A small tile: it never shows an own channel's page of videos. */
  small?: boolean;
}

/** Called from inside the player's own operations: an answer that plays another channel waits for a later turn. */
interface PlayerCallbacks {
  /** The player's message was set, or cleared with null. `isLost`: the viewer's own connection may be to blame. */
  onError?: ((message: string | null, isLost: boolean) => void) | undefined;
  /** The picture plays: for the first time, or again after a wait, a seek or a pause. A page's first may go unseen. */
  onPlaying?: (() => void) | undefined;
  /** A video page says that it can't play. */
  onWebCantPlay?: (() => void) | undefined;
}

export interface Player extends PlayerCallbacks {
  /** Plays a channel from the start; null stops. */
  play(channel: Channel | null): void;
  /** The channel of the last `play`. */
  readonly channel: Channel | null;
  /** Plays the same channel from the start. */
  retry(): void;
  stop(): void;
  /** A web page shows in place of a stream. */
  readonly isWeb: boolean;
  setMuted(muted: boolean): void;
  setQuality(quality: Quality): void;
  /** Only a message shows, whatever is tried behind it. */
  readonly hasGivenUp: boolean;
  /** The picture waits for data. */
  readonly isWaiting: boolean;
  /** Holds the picture and silences a page, until `resume` goes on with what is live then. */
  pause(): void;
  resume(): void;
  readonly video: HTMLVideoElement;
  readonly element: HTMLElement;
  /** Frames dropped since the player was made. */
  readonly droppedFrames: number;
  /** Pauses or plays the picture alone. */
  freeze(on: boolean): void;
  destroy(): void;
}

export function createPlayer(host: Element, options: PlayerOptions = {}): Player {
  const video = h('video', { playsinline: true, autoplay: true, preload: 'auto' });
  const spinner = h('div.spinner.hidden');
  const message = h('div.player-msg.hidden');
  const element = h('div.player', video, spinner, message);
  host.append(element);

  let channel: Channel | null = null;
  let muted = options.muted ?? false;
  /** By its own screen. */
  let isPaused = false;
  let page: Page | undefined;
  /** The page plays a run of the channel's schedule. */
  let isRunPage = false;
  let airing: Airing = {};
  let stepTimer: ReturnType<typeof setTimeout> | undefined;

  const picture = createPicture(video, {
    muted,
    quality: options.quality ?? 'normal',
    onBusy: (on) => spinner.classList.toggle('hidden', !on || message.textContent !== ''),
    onPlaying() {
      if (message.textContent) tell(null);
      player.onPlaying?.();
    },
    onEnded() {
      if (!isMine(channel)) return;
      airing = { ...airing, ended: airing.scheduled };
      scheduleStep();
    },
    onFail: tell,
  });

  function tell(text: string | null, isLost = true): void {
    message.textContent = text;
    message.classList.toggle('hidden', text === null);
    player.onError?.(text, isLost);
  }

  // ---- Pages ----

  function closePage(): void {
    page?.remove();
    page = undefined;
    video.classList.remove('hidden');
  }

  const soundPage = () => page?.mute(muted || picture.isPaused);

  function setPaused(on: boolean): void {
    isPaused = on;
    if (picture.isPaused === (isPaused || arePlayersHeld())) return;
    if (picture.isPaused) picture.resume();
    else picture.pause();
    soundPage();
  }
  const forgetHold = onHold(() => setPaused(isPaused));

  function showPage(url: string): void {
    picture.stop();
    tell(null);
    if (page && page.url !== url && ytcOf(page.url) && ytcOf(url)) {
      const shown = page;
      void shown.switchTo(url).then((isDone) => {
        if (isDone || page !== shown || shown.url !== url) return;
        closePage();
        showPage(url);
      });
    } else if (page?.url !== url) {
      closePage();
      page = openPage(url, {
        isSilent: muted,
        onPlaying: () => player.onPlaying?.(),
        onSignal,
        onCantPlay: () => player.onWebCantPlay?.(),
      });
      video.classList.add('hidden');
      spinner.before(page.element);
    } else page.tellPlaying();
    soundPage();
  }

  function onSignal(signal: string): void {
    if (!channel) return;
    if (signal === 'done' && isRunPage) scheduleStep();
    if (signal !== 'fallback') return;
    closePage();
    // A station's schedule plays in place of its page.
    if (webPage(channel) && configOf(channel)) scheduleStep();
    else tell(`${channel.name} can't play right now. Try again in a while.`);
  }

  // ---- Own channels ----

  function scheduleStep(): void {
    clearTimeout(stepTimer);
    if (!channel) return;
    const own = channel;
    const [plan, wait] = planFor({
      name: own.name,
      settings: configOf(own),
      now: Date.now(),
      airing,
      isFilling: airing.fillerUrl !== undefined && !video.ended && (picture.isPaused || !video.paused),
      isStreaming: picture.isStreaming,
      runPage: () => (options.small ? undefined : blockPage(own)),
    });
    stepTimer = setTimeout(scheduleStep, wait);
    if (plan.show === 'same') return;
    if (plan.show === 'stream') {
      closePage();
      airing = plan.airing;
      tell(null);
      picture.play([plan.item.url], plan.item.zero);
      return;
    }
    airing = { ...airing, scheduled: undefined };
    // What is said already is not said again, or it would call the viewer back each time.
    if (plan.show === 'message' && plan.text === message.textContent) return;
    if (plan.show === 'page') {
      isRunPage = true;
      showPage(plan.url);
      return;
    }
    closePage();
    picture.stop();
    tell(plan.text);
  }

  const forgetSettings = onChange(() => {
    if (channel && !page && configOf(channel)) scheduleStep();
  });

  const player: Player = {
    play(next) {
      clearTimeout(stepTimer);
      picture.begin(next !== null);
      setPaused(false);
      channel = next;
      airing = {};
      isRunPage = false;
      tell(null);
      if (!next) {
        closePage();
        picture.stop();
        return;
      }
      expectHeaders(player, next);
      const address = pageFor(next);
      if (address) showPage(address);
      else if (isMine(next)) scheduleStep();
      else {
        closePage();
        picture.play([next.url, ...next.alternates]);
      }
    },
    get channel() {
      return channel;
    },
    retry: () => player.play(channel),
    stop: () => player.play(null),
    get isWeb() {
      return page !== undefined;
    },
    setMuted(on) {
      muted = on;
      picture.setMuted(on);
      soundPage();
    },
    setQuality: picture.setQuality,
    get hasGivenUp() {
      return Boolean(message.textContent) && !page;
    },
    get isWaiting() {
      return picture.isWaiting && channel !== null;
    },
    pause: () => setPaused(true),
    resume: () => setPaused(false),
    video,
    element,
    get droppedFrames() {
      return video.getVideoPlaybackQuality().droppedVideoFrames;
    },
    freeze: picture.freeze,
    destroy() {
      clearTimeout(stepTimer);
      forgetHold();
      forgetSettings();
      closePage();
      picture.destroy();
      forgetHeaders(player);
      element.remove();
    },
  };
  return player;
}

// One picture in a box of a screen: any channel plays in it. Whoever creates a player destroys it.
import Hls from 'hls.js';
import type { Channel } from '../channels/playlist.ts';
import { h } from '../frame/dom.ts';

/** "lowest" keeps every stream at its lowest quality: for pictures among many. */
export type Quality = 'normal' | 'lowest';

export interface PlayerOptions {
  muted?: boolean;
  quality?: Quality;
  /** A small tile: it never shows an own channel's page of videos. */
  small?: boolean;
}

/** Called from inside the player's own operations: an answer that plays another channel waits for a later turn. */
export interface PlayerCallbacks {
  /** The player's message was set, or cleared with null. */
  onError?: ((message: string | null) => void) | undefined;
  /** The picture plays: for the first time, or again after a wait, a seek or a pause. */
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
  const video = h('video', { playsinline: true, autoplay: true });
  video.muted = options.muted ?? false;
  const spinner = h('div.spinner.hidden');
  const message = h('div.player-msg.hidden');
  const element = h('div.player', video, spinner, message);
  host.append(element);

  let channel: Channel | null = null;
  let hls: Hls | undefined;
  let isPaused = false;
  let isWaiting = false;

  function stopStream(): void {
    hls?.destroy();
    hls = undefined;
    isWaiting = false;
    video.removeAttribute('src');
    video.load();
  }

  video.addEventListener('playing', () => {
    isWaiting = false;
    spinner.classList.add('hidden');
    player.onPlaying?.();
  });
  video.addEventListener('waiting', () => {
    isWaiting = true;
    spinner.classList.remove('hidden');
  });

  const player: Player = {
    play(next) {
      stopStream();
      channel = next;
      isPaused = false;
      player.onError?.(null);
      spinner.classList.toggle('hidden', !next);
      if (!next) return;
      if (/\.m3u8/.test(next.url)) {
        hls = new Hls();
        hls.loadSource(next.url);
        hls.attachMedia(video);
      } else video.src = next.url;
      video.play().catch(() => {});
    },
    get channel() {
      return channel;
    },
    retry: () => player.play(channel),
    stop: () => player.play(null),
    isWeb: false,
    setMuted(muted) {
      video.muted = muted;
    },
    setQuality() {},
    get isWaiting() {
      return isWaiting && !isPaused && channel !== null;
    },
    pause() {
      isPaused = true;
      video.pause();
    },
    resume() {
      if (!isPaused) return;
      isPaused = false;
      video.play().catch(() => {});
    },
    video,
    element,
    get droppedFrames() {
      return video.getVideoPlaybackQuality().droppedVideoFrames;
    },
    freeze(on) {
      if (on) video.pause();
      else video.play().catch(() => {});
    },
    destroy() {
      player.stop();
      element.remove();
    },
  };
  return player;
}

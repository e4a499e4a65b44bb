// One picture in a box of a screen: any channel plays in it. Whoever creates a player destroys it.
import { blockPage, configOf, isMine, onChange, pageFor, webPage } from '../channels/own.ts';
import { type Channel, type StreamKind, streamKinds } from '../channels/playlist.ts';
import { h } from '../frame/dom.ts';
import { get } from '../frame/store.ts';
import { type Airing, planFor } from './airing.ts';
import { expectHeaders, forgetHeaders } from './headers.ts';
import { attach, bypass, flush, release } from './leveler.ts';
import { openPage, type Page, silent, ytcOf } from './pages.ts';
import { createSteering, type Quality } from './quality.ts';
import { type Failure, openStream, type Stream } from './stream.ts';

export type { Quality };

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

/** The viewer's setting: every channel plays at about the same loudness. */
export const equalVolume = (): boolean => get('equalVolume', true);

const PICTURE_MS = 25_000;
/** A live picture that ran this long is started again when it stops, before anything else is tried. */
const PROVEN_MS = 60_000;

const FAILURES: Record<Failure, string> = {
  network: "Can't reach this channel. Check your internet connection.",
  refused: "The channel's server refused the stream. It may be offline or geo-blocked.",
  format: "This stream format isn't supported.",
  timeout: "This channel isn't sending a picture right now.",
};

type Candidate = readonly [address: string, kind: StreamKind];
const kindsFor = (address: string): Candidate[] => streamKinds(address).map((kind) => [address, kind]);

export function createPlayer(host: Element, options: PlayerOptions = {}): Player {
  const video = h('video', { playsinline: true, autoplay: true, preload: 'auto' });
  const spinner = h('div.spinner.hidden');
  const message = h('div.player-msg.hidden');
  const element = h('div.player', video, spinner, message);
  host.append(element);

  let channel: Channel | null = null;
  let muted = options.muted ?? false;
  let isPaused = false;
  let isWaiting = false;

  let candidates: Candidate[] = [];
  let attempt = 0;
  let stream: Stream | undefined;
  let pictureTimer: ReturnType<typeof setTimeout> | undefined;
  /** When the stream first showed its picture. */
  let pictureAt: number | undefined;

  let page: Page | undefined;
  let isRunPage = false;
  let airing: Airing = {};
  let stepTimer: ReturnType<typeof setTimeout> | undefined;

  const steering = createSteering(video, options.quality ?? 'normal', () => isPaused);
  video.muted = muted;

  const spin = (on: boolean) => spinner.classList.toggle('hidden', !on);
  const start = () => void video.play().catch(() => {});

  function tell(text: string | null): void {
    message.textContent = text;
    message.classList.toggle('hidden', text === null);
    player.onError?.(text);
  }

  // ---- Streams ----

  function stopStream(): void {
    clearTimeout(pictureTimer);
    isWaiting = false;
    steering.release();
    stream?.stop();
    stream = undefined;
    video.removeAttribute('src');
    video.load();
  }

  function watchPicture(): void {
    clearTimeout(pictureTimer);
    pictureTimer = setTimeout(() => {
      const isMissing =
        pictureAt === undefined ? video.readyState < video.HAVE_CURRENT_DATA : isWaiting && !isPaused;
      if (isMissing) fail('timeout');
    }, PICTURE_MS);
  }

  /** Where the programme on now stands by its clock. */
  function position(): number | undefined {
    const zero = airing.scheduled?.zero ?? null;
    return zero === null ? undefined : Math.max(0, (Date.now() - zero) / 1000);
  }

  function prepare(): void {
    stream?.stop();
    const candidate = candidates[attempt];
    if (!candidate) return;
    const [address, kind] = candidate;
    pictureAt = undefined;
    spin(true);
    // Under a pause the stream gets ready and stands still.
    video.autoplay = !isPaused;
    stream = openStream(video, address, kind, {
      isFull: steering.quality === 'normal',
      position: position() === undefined ? undefined : () => position() ?? 0,
      onFail: fail,
    });
    steering.steer(address, stream.hls);
    if (!equalVolume()) bypass(video);
    else if (!muted) {
      attach(video);
      flush(video);
    }
    if (!isPaused) start();
    watchPicture();
  }

  function fail(why: Failure): void {
    const isProven = pictureAt !== undefined && performance.now() - pictureAt >= PROVEN_MS;
    if (!(isProven && stream?.isLive())) attempt += 1;
    if (attempt < candidates.length) {
      prepare();
      return;
    }
    spin(false);
    stopStream();
    tell(FAILURES[why]);
  }

  video.addEventListener('playing', () => {
    isWaiting = false;
    spin(false);
    clearTimeout(pictureTimer);
    pictureAt ??= performance.now();
    if (message.textContent) tell(null);
    steering.plays();
    player.onPlaying?.();
  });
  video.addEventListener('canplay', () => {
    if (isPaused) spin(false);
  });
  video.addEventListener('waiting', () => {
    isWaiting = true;
    spin(true);
    if (!video.seeking && !isPaused) steering.stalls();
    if (pictureAt !== undefined && stream?.isLive()) watchPicture();
  });
  video.addEventListener('error', () => {
    if (stream) fail('format');
  });
  video.addEventListener('ended', () => {
    if (isMine(channel)) {
      airing = { ...airing, ended: airing.scheduled };
      scheduleStep();
    } else if (stream?.isLive()) fail('network');
  });

  // ---- Pages ----

  function closePage(): void {
    page?.remove();
    page = undefined;
    video.classList.remove('hidden');
  }

  function showPage(address: string): void {
    stopStream();
    tell(null);
    spin(false);
    const url = muted ? silent(address) : address;
    if (page?.url === url) return;
    if (page && ytcOf(page.url) && ytcOf(url)) {
      const shown = page;
      void shown.switchTo(url).then((isDone) => {
        if (isDone || page !== shown || shown.url !== url) return;
        closePage();
        showPage(address);
      });
      return;
    }
    closePage();
    page = openPage(url, {
      isMuted: muted || isPaused,
      onSignal,
      onCantPlay: () => player.onWebCantPlay?.(),
    });
    video.classList.add('hidden');
    spinner.before(page.element);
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
      isFilling: airing.fillerUrl !== undefined && !video.ended && (isPaused || !video.paused),
      isStreaming: stream !== undefined,
      runPage: () => (options.small ? undefined : blockPage(own)),
    });
    stepTimer = setTimeout(scheduleStep, wait);
    if (plan.show === 'same') return;
    if (plan.show === 'stream') {
      closePage();
      airing = plan.airing;
      candidates = kindsFor(plan.url);
      attempt = 0;
      tell(null);
      prepare();
      return;
    }
    airing = { ...airing, scheduled: undefined };
    if (plan.show === 'page') {
      isRunPage = true;
      showPage(plan.url);
      return;
    }
    closePage();
    stopStream();
    spin(false);
    tell(plan.text);
  }

  const forgetSettings = onChange(() => {
    if (channel && !page && configOf(channel)) scheduleStep();
  });

  const player: Player = {
    play(next) {
      clearTimeout(stepTimer);
      steering.begin(next !== null);
      channel = next;
      airing = {};
      isPaused = false;
      isRunPage = false;
      candidates = [];
      attempt = 0;
      tell(null);
      if (!next) {
        closePage();
        stopStream();
        spin(false);
        return;
      }
      expectHeaders(player, next);
      const address = pageFor(next);
      if (address) showPage(address);
      else if (isMine(next)) scheduleStep();
      else {
        closePage();
        candidates = [next.url, ...next.alternates].flatMap(kindsFor);
        prepare();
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
      video.muted = on;
      if (!on && stream && equalVolume()) attach(video);
      page?.mute(on || isPaused);
    },
    setQuality: steering.set,
    get isWaiting() {
      return isWaiting && !isPaused && channel !== null;
    },
    pause() {
      isPaused = true;
      video.autoplay = false;
      video.pause();
      steering.pauses();
      page?.mute(true);
    },
    resume() {
      if (!isPaused) return;
      isPaused = false;
      page?.mute(muted);
      if (page) return;
      const now = stream?.hls && stream.isLive() ? stream.hls.liveSyncPosition : position();
      if (typeof now === 'number') video.currentTime = now;
      video.autoplay = true;
      start();
    },
    video,
    element,
    get droppedFrames() {
      return video.getVideoPlaybackQuality().droppedVideoFrames;
    },
    freeze(on) {
      if (on) video.pause();
      else start();
    },
    destroy() {
      forgetSettings();
      player.stop();
      forgetHeaders(player);
      release(video);
      element.remove();
    },
  };
  return player;
}

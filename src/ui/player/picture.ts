// The stream on a player's picture element: tries a channel's addresses until one shows a picture, holds it while
// the player pauses, and says what went wrong after the last.
import { type StreamKind, streamKinds } from '../channels/playlist.ts';
import { get, set } from '../frame/store.ts';
import { MINUTE } from '../frame/util.ts';
import { attach, bypass, flush, release } from './leveler.ts';
import { haveLibraries, withLibraries } from './libraries.ts';
import { createSteering, type Quality } from './quality.ts';
import { type Failure, openStream, type Stream, whyMissing } from './stream.ts';

/** The viewer's setting: every channel plays at about the same loudness. */
export const equalVolume = (): boolean => get('equalVolume', true);
/** Counts from the next channel. */
export const setEqualVolume = (on: boolean) => set('equalVolume', on);

interface PictureOptions {
  muted: boolean;
  quality: Quality;
  /** The picture is waited for, or not any more. */
  onBusy(on: boolean): void;
  onPlaying(): void;
  /** The picture ran to its end. */
  onEnded(): void;
  /** No address shows a picture. `isLost`: the viewer's own connection may be to blame. */
  onFail(message: string, isLost: boolean): void;
}

export interface Picture {
  /** A channel change: all that was known of the one before is forgotten. */
  begin(isChannel: boolean): void;
  /** Tries addresses in turn. An item of a schedule has `zero`: when it began, or null where that is no matter. */
  play(addresses: readonly string[], zero?: number | null): void;
  stop(): void;
  /** A stream is in place, playing or starting, or will be tried again. */
  readonly isStreaming: boolean;
  readonly isWaiting: boolean;
  readonly isPaused: boolean;
  pause(): void;
  /** Goes on with what is on now. */
  resume(): void;
  setMuted(muted: boolean): void;
  setQuality(quality: Quality): void;
  /** Pauses or plays the element alone. */
  freeze(on: boolean): void;
  destroy(): void;
}

const PICTURE_MS = 25_000;
/** A picture that ran this long is started again when it stops, before anything else is tried. */
const PROVEN_MS = 60_000;
/** A lost channel is tried again, each time after a wait that is this much longer, up to a minute. */
const AGAIN_MS = 5000;

const FAILURES: Record<Failure | 'libraries', string> = {
  network: "Can't reach this channel. Check your internet connection.",
  refused: "The channel's server refused the stream. It may be offline or geo-blocked.",
  format: "This stream format isn't supported.",
  timeout: "This channel isn't sending a picture right now.",
  libraries: "This channel can't play: a part of the program can't be read.",
};

type Candidate = readonly [address: string, kind: StreamKind];
const kindsFor = (address: string): Candidate[] => streamKinds(address).map((kind) => [address, kind]);

export function createPicture(video: HTMLVideoElement, options: PictureOptions): Picture {
  let { muted } = options;
  let isPaused = false;
  /** The viewer has stopped the element alone. */
  let isFrozen = false;
  let isWaiting = false;
  let candidates: Candidate[] = [];
  let attempt = 0;
  let zero: number | null | undefined;
  let stream: Stream | undefined;
  /** Something shall play, but the libraries for it aren't there yet. */
  let isPreparing = false;
  /** Runs while the picture is missing. */
  let timer: ReturnType<typeof setTimeout> | undefined;
  /** When the stream first showed its picture. */
  let shownAt: number | undefined;
  /** No address showed a picture. What is tried since then is tried behind the message, until one does. */
  let hasFailed = false;
  let againTimer: ReturnType<typeof setTimeout> | undefined;
  let againMs = 0;
  /** Where a film broke off, in seconds: it goes on there. */
  let brokeOffAt = 0;

  video.muted = muted;
  const steering = createSteering(video, options.quality, () => isPaused);
  const start = () => void video.play().catch(() => {});
  const position = () => Math.max(0, (Date.now() - (zero ?? 0)) / 1000);
  /** A channel that never ends by itself: when it does, its server is lost. A schedule goes on by its own rules. */
  const isEndless = () => zero === undefined && stream?.isLive() === true;

  /** A film of the viewer's own may take its time between two pictures; what is on the air goes on without us. */
  const isMissing = () => shownAt === undefined || (isWaiting && (isEndless() || zero !== undefined));

  /** Called after every change of what it looks at. The time begins anew after a pause. */
  function watch(): void {
    const isOn = stream !== undefined && !isPaused && isMissing();
    if (isOn === (timer !== undefined)) return;
    clearTimeout(timer);
    timer = undefined;
    if (!isOn) return;
    timer = setTimeout(() => {
      timer = undefined;
      // A first picture may be there and only stand still.
      if (shownAt !== undefined || video.readyState < video.HAVE_CURRENT_DATA) fail('timeout');
    }, PICTURE_MS);
  }

  function closeStream(): void {
    stream?.stop();
    stream = undefined;
    watch();
  }

  function stop(): void {
    endWait();
    isPreparing = false;
    hasFailed = false;
    isWaiting = false;
    steering.release();
    closeStream();
    video.removeAttribute('src');
    video.load();
    options.onBusy(false);
  }

  function prepare(): void {
    isPreparing = false;
    closeStream();
    const [address, kind] = candidates[attempt]!;
    shownAt = undefined;
    options.onBusy(true);
    // Under a pause the stream gets ready and stands still.
    video.autoplay = !isPaused;
    stream = openStream(video, address, kind, {
      isFull: steering.quality === 'normal',
      position: typeof zero === 'number' ? position : brokeOffAt ? () => brokeOffAt : undefined,
      onFail: fail,
    });
    steering.steer(address, stream.hls);
    if (!equalVolume()) bypass(video);
    else {
      if (!muted) attach(video);
      // Also without sound: when it comes, the channel must not have the gain of another one.
      flush(video);
    }
    if (!isPaused) start();
    watch();
  }

  function fail(why: Failure): void {
    const isProven = shownAt !== undefined && performance.now() - shownAt >= PROVEN_MS;
    if (zero === undefined && Number.isFinite(video.duration) && !stream?.isLive())
      brokeOffAt = video.currentTime || brokeOffAt;
    if (isProven) againMs = 0;
    // A schedule goes on by its own rules.
    if (!isProven || zero !== undefined) attempt += 1;
    if (attempt < candidates.length) prepare();
    else giveUp(why);
  }

  function giveUp(why: keyof typeof FAILURES): void {
    const isTold = hasFailed;
    stop();
    hasFailed = true;
    // It may be the connection, and the engine doesn't tell when a cable's is back.
    const isLost = why === 'network' || why === 'timeout';
    if (isLost) {
      againMs = Math.min(againMs + AGAIN_MS, MINUTE);
      waitAndTry();
    }
    if (!isLost || !isTold) options.onFail(FAILURES[why], isLost);
  }

  function waitAndTry(): void {
    againTimer = setTimeout(() => (isPaused ? waitAndTry() : tryAgain()), againMs);
  }

  function endWait(): void {
    clearTimeout(againTimer);
    againTimer = undefined;
  }

  async function failMissing(lost: Stream): Promise<void> {
    const why = await whyMissing(candidates[attempt]![0]);
    if (stream === lost) fail(why);
  }

  /** Begins with the first address. */
  function begin(): void {
    endWait();
    attempt = 0;
    isPreparing = true;
    withLibraries(() => {
      if (!isPreparing) return;
      if (haveLibraries()) prepare();
      else giveUp('libraries');
    });
    if (isPreparing) options.onBusy(true);
  }

  function tryAgain(): void {
    // A film that the viewer has stopped waits for him.
    if (!hasFailed || isFrozen) return;
    // How long the channel was lost is no measure of its server.
    steering.begin(true);
    begin();
  }
  addEventListener('online', tryAgain);

  video.addEventListener('play', () => {
    // The library starts a stream by itself when the pause comes in its first moments.
    if (isPaused) video.pause();
  });
  video.addEventListener('playing', () => {
    isWaiting = false;
    hasFailed = false;
    shownAt ??= performance.now();
    watch();
    options.onBusy(false);
    steering.plays();
    options.onPlaying();
  });
  video.addEventListener('canplay', () => {
    if (isPaused) options.onBusy(false);
  });
  video.addEventListener('waiting', () => {
    isWaiting = true;
    watch();
    options.onBusy(true);
    // The wait for a first picture is no stall: a schedule's next item has one, too.
    if (shownAt === undefined) return;
    if (!video.seeking && !isPaused) steering.stalls();
  });
  video.addEventListener('error', () => {
    const { code, message = '' } = video.error ?? {};
    // The engine speaks of a format also when a server sent nothing to read; of real ones its decoders tell.
    const isMissing = code === MediaError.MEDIA_ERR_NETWORK || message.startsWith('MEDIA_ELEMENT_ERROR');
    if (stream && isMissing) void failMissing(stream);
    else if (stream) fail('format');
  });
  video.addEventListener('ended', () => {
    if (isEndless()) fail('network');
    else options.onEnded();
  });

  return {
    begin(isChannel) {
      steering.begin(isChannel);
      isPaused = false;
      isFrozen = false;
    },
    play(addresses, from) {
      if (!hasFailed || addresses[0] !== candidates[0]?.[0]) brokeOffAt = 0;
      hasFailed = false;
      againMs = 0;
      candidates = addresses.flatMap(kindsFor);
      zero = from;
      begin();
    },
    stop,
    get isStreaming() {
      return isPreparing || stream !== undefined || againTimer !== undefined;
    },
    get isWaiting() {
      return isWaiting && !isPaused && !hasFailed;
    },
    get isPaused() {
      return isPaused;
    },
    pause() {
      isPaused = true;
      watch();
      video.autoplay = false;
      video.pause();
      steering.pauses();
    },
    resume() {
      isPaused = false;
      watch();
      // What is over would begin anew.
      if (!stream || isFrozen || video.ended) return;
      const live = stream.isLive() ? stream.hls?.liveSyncPosition : null;
      if (typeof live === 'number') video.currentTime = live;
      else if (typeof zero === 'number') video.currentTime = position();
      video.autoplay = true;
      start();
    },
    setMuted(on) {
      muted = on;
      video.muted = on;
      if (!on && stream && equalVolume()) attach(video);
    },
    setQuality: steering.set,
    freeze(on) {
      isFrozen = on;
      if (on) video.pause();
      else start();
    },
    destroy() {
      removeEventListener('online', tryAgain);
      steering.begin(false);
      stop();
      release(video);
    },
  };
}

// One address on a picture element, through the library that its kind needs. Which quality an adaptive stream
// may show is decided elsewhere; here it starts at its lowest.
import type HlsStream from 'hls.js';
import type { StreamKind } from '../channels/playlist.ts';
import { Hls, mpegts, workerPath } from './libraries.ts';
import { HEADROOM } from './loadcheck.ts';

export type Failure = 'network' | 'refused' | 'format' | 'timeout';

interface StreamOptions {
  /** Loads far ahead; a picture among many needs less. */
  isFull: boolean;
  /** Where a programme that began by the clock is now, in seconds; none for what plays from its start or live. */
  position?: (() => number) | undefined;
  onFail(why: Failure): void;
}

export interface Stream {
  /** The adaptive stream's library; none for the other kinds. */
  hls?: HlsStream;
  /** It has no end of its own: when it ends, its server is lost. */
  isLive(): boolean;
  stop(): void;
}

const AHEAD_S = { full: 30, small: 20 };
const BEHIND_S = 10;
/** A live transport stream further behind than this jumps forward, and keeps that much loaded. */
const LIVE_TS_S = { most: 8, left: 3 };
const RETRIES = { manifest: 2, playlist: 3, frag: 3 };
/** Media that breaks again at once is not repaired more often than this. */
const REPAIR_EVERY_MS = 3000;
/** Many times the longest playlist, and the largest piece of a stream. */
const MOST_BYTES = { text: 10_000_000, media: 200_000_000 };
const REFUSAL_MS = 5000;
/** The next channel goes on with the worker of the one before: a new one takes a while to start. */
const WORKER_KEPT_MS = 3000;

/** A library in trouble can't always clear up after itself; the element is emptied all the same. */
function quietly(end: () => void): void {
  try {
    end();
  } catch {
    // Nothing of it shows any more.
  }
}

/** The library's way of loading one sort of file, with our number of retries. */
function retrying(sort: keyof typeof RETRIES) {
  const policy = Hls.DefaultConfig[`${sort}LoadPolicy`].default;
  const maxNumRetry = RETRIES[sort];
  return {
    default: {
      ...policy,
      timeoutRetry: policy.timeoutRetry && { ...policy.timeoutRetry, maxNumRetry },
      errorRetry: policy.errorRetry && { ...policy.errorRetry, maxNumRetry },
    },
  };
}

/** Puts what isn't live where its programme is now, as soon as it has its length. */
function place(
  video: HTMLVideoElement,
  position: StreamOptions['position'],
  isNeeded = (_at: number) => true,
): () => void {
  if (!position) return () => {};
  const seek = () => {
    const at = position();
    if (isNeeded(at)) video.currentTime = at;
  };
  video.addEventListener('loadedmetadata', seek, { once: true });
  return () => video.removeEventListener('loadedmetadata', seek);
}

function openHls(
  video: HTMLVideoElement,
  address: string,
  { isFull, position, onFail }: StreamOptions,
): Stream {
  const ahead = isFull ? AHEAD_S.full : AHEAD_S.small;
  const hls = new Hls({
    workerPath,
    startLevel: 0,
    // A live stream's first piece then holds the first picture.
    startOnSegmentBoundary: !position,
    startPosition: position?.() ?? -1,
    // Until a rate is measured there is none: the library would make one up.
    abrEwmaDefaultEstimate: 0,
    abrBandWidthFactor: HEADROOM,
    abrBandWidthUpFactor: HEADROOM,
    maxBufferLength: ahead,
    maxMaxBufferLength: ahead,
    backBufferLength: BEHIND_S,
    liveDurationInfinity: true,
    manifestLoadPolicy: retrying('manifest'),
    playlistLoadPolicy: retrying('playlist'),
    fragLoadPolicy: retrying('frag'),
    xhrSetup(xhr, url) {
      xhr.addEventListener('progress', ({ loaded }) => {
        const isText = xhr.responseType === 'text';
        if (loaded > (isText ? MOST_BYTES.text : MOST_BYTES.media)) onFail('refused');
        // An address without an ending may be an endless film: as a playlist it would never be there whole.
        else if (isText && url === address && !/^\s*(#|$)/.test(xhr.responseText.slice(0, 100)))
          onFail('refused');
      });
    },
  });
  let repairedAt = 0;
  let repairTimer: ReturnType<typeof setTimeout> | undefined;
  function repair(): void {
    clearTimeout(repairTimer);
    const wait = repairedAt + REPAIR_EVERY_MS - Date.now();
    repairTimer = setTimeout(() => {
      repairedAt = Date.now();
      hls.recoverMediaError();
    }, wait);
  }

  hls.on(Hls.Events.ERROR, (_event, { fatal, type, details, response }) => {
    if (!fatal) return;
    // Without a quality that the engine can show there is no media to repair.
    const canRepair = details !== Hls.ErrorDetails.MANIFEST_INCOMPATIBLE_CODECS_ERROR;
    if (type === Hls.ErrorTypes.MEDIA_ERROR) canRepair ? repair() : onFail('format');
    else onFail(response?.code ? 'refused' : 'network');
  });
  hls.loadSource(address);
  // Loading a source lifts the cap.
  hls.autoLevelCapping = 0;
  hls.attachMedia(video);
  // The library begins where it is told, but a programme that is over by now it would begin anew.
  const unplace = place(video, position, (at) => at >= video.duration);
  return {
    hls,
    isLive: () => hls.latestLevelDetails?.live ?? false,
    stop() {
      unplace();
      clearTimeout(repairTimer);
      hls.stopLoad();
      hls.detachMedia();
      setTimeout(() => quietly(() => hls.destroy()), WORKER_KEPT_MS);
    },
  };
}

function openTs(video: HTMLVideoElement, url: string, { position, onFail }: StreamOptions): Stream {
  const isLive = !position;
  const player = mpegts.createPlayer(
    { type: 'mpegts', isLive, url },
    {
      enableWorker: true,
      lazyLoad: false,
      // Collecting data before reading it delays the first picture.
      enableStashBuffer: false,
      liveBufferLatencyChasing: true,
      // Otherwise a long pause fills the memory.
      liveBufferLatencyChasingOnPaused: true,
      liveBufferLatencyMaxLatency: LIVE_TS_S.most,
      liveBufferLatencyMinRemain: LIVE_TS_S.left,
      autoCleanupSourceBuffer: true,
      autoCleanupMaxBackwardDuration: 2 * BEHIND_S,
      autoCleanupMinBackwardDuration: BEHIND_S,
    },
  );
  player.on(mpegts.Events.ERROR, (type, details) => {
    if (details === mpegts.ErrorDetails.NETWORK_STATUS_CODE_INVALID) onFail('refused');
    else onFail(type === mpegts.ErrorTypes.NETWORK_ERROR ? 'network' : 'format');
  });
  const unplace = place(video, position);
  player.attachMediaElement(video);
  player.load();
  return {
    isLive: () => isLive,
    stop() {
      unplace();
      player.destroy();
    },
  };
}

function openFile(video: HTMLVideoElement, address: string, { position }: StreamOptions): Stream {
  const stop = place(video, position);
  video.src = address;
  return { isLive: () => false, stop };
}

/** Why an address gives nothing: the element itself doesn't tell a server that refuses from one that is away. */
export async function whyMissing(address: string): Promise<Failure> {
  const stop = new AbortController();
  const timer = setTimeout(() => stop.abort(), REFUSAL_MS);
  try {
    const { ok } = await fetch(address, { headers: { range: 'bytes=0-0' }, signal: stop.signal });
    return ok ? 'network' : 'refused';
  } catch {
    return 'network';
  } finally {
    clearTimeout(timer);
    stop.abort();
  }
}

/** Needs the libraries. Starts loading; whether the picture plays is the element's own matter. */
export function openStream(
  video: HTMLVideoElement,
  address: string,
  kind: StreamKind,
  options: StreamOptions,
): Stream {
  let isOpen = true;
  const watched: StreamOptions = {
    ...options,
    // The libraries may go on reporting trouble of a stream that is given up.
    onFail(why) {
      if (isOpen) options.onFail(why);
    },
  };
  const open =
    kind === 'hls' && Hls.isSupported() ? openHls : kind === 'ts' && mpegts.isSupported() ? openTs : openFile;
  const stream = open(video, address, watched);
  return {
    ...stream,
    stop() {
      if (!isOpen) return;
      isOpen = false;
      quietly(stream.stop);
    },
  };
}

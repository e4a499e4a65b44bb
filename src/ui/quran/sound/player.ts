// Plays recitations, one ayah after another.
import { partsOf } from '../../../body.ts';
import { CONFIG } from '../../../config.ts';
import { arePlayersHeld } from '../../player/hold.ts';

export interface Track {
  surah: number;
  ayah: number;
  url: string;
  /** Which repetition of how many, where a passage is learned. */
  label?: string;
}

export interface AyahPlayer {
  /** Plays the tracks in turn, with a pause after each; at the end of the last one `onEnd` is called. */
  play(tracks: readonly Track[], from?: number, gapMs?: number, onEnd?: () => void): void;
  togglePause(): void;
  /** Forgets the tracks, and `onEnd` with them. */
  stop(): void;
  /** Silent while something covers the window; the ayah that sounded then begins again, one that was paused doesn't. */
  hold(isHeld: boolean): void;
  current(): { position: number; track: Track } | undefined;
  /** Also during the pause between two ayahs. */
  readonly playing: boolean;
  /** The sound is on its way. */
  readonly loading: boolean;
  /** The last track could not be played. */
  readonly error: boolean;
  /** Called after every change: one screen at a time listens. */
  onChange: (() => void) | undefined;
}

/** A sound that hasn't come after this long won't come. */
const PATIENCE_MS = 30_000;
/** Many times the longest ayah. */
const MOST_BYTES = 100_000_000;

const three = (number: number) => String(number).padStart(3, '0');

export const audioUrl = (folder: string, surah: number, ayah: number) =>
  `${CONFIG.recitationService}/data/${folder}/${three(surah)}${three(ayah)}.mp3`;

/** Into the engine's cache, so that the next ayah begins without a gap. */
async function getAhead(url: string): Promise<void> {
  try {
    for await (const _ of partsOf(await fetch(url, { priority: 'low' }), MOST_BYTES));
  } catch {
    // The player tells when it can't be had at its time either.
  }
}

export function createAyahPlayer(audio: HTMLAudioElement = new Audio(), ahead = getAhead): AyahPlayer {
  let tracks: readonly Track[] = [];
  let position = -1;
  let gapMs = 0;
  let onEnd: (() => void) | undefined;
  let gap: ReturnType<typeof setTimeout> | undefined;
  let isPausedInGap = false;
  let playing = false;
  let error = false;
  /** What sounded when something covered the window. */
  let heldBack: Parameters<AyahPlayer['play']> | undefined;
  /** Runs while there should be a sound and is none. */
  let patience: ReturnType<typeof setTimeout> | undefined;
  audio.preload = 'auto';

  const changed = () => player.onChange?.();

  function wait(): void {
    clearTimeout(patience);
    patience = setTimeout(fail, PATIENCE_MS);
    changed();
  }

  function endWait(): void {
    clearTimeout(patience);
    patience = undefined;
  }

  function start(): void {
    wait();
    // What can't be played tells so itself, as an event.
    audio.play().catch(() => {});
  }

  function endGap(): boolean {
    const wasWaiting = gap !== undefined;
    clearTimeout(gap);
    gap = undefined;
    return wasWaiting;
  }

  function load(next: number): void {
    position = next;
    const [track, after] = tracks.slice(next);
    audio.src = track!.url;
    start();
    if (after && after.url !== track!.url) void ahead(after.url);
  }

  function clear(): void {
    endGap();
    endWait();
    heldBack = undefined;
    onEnd = undefined;
    tracks = [];
    position = -1;
    isPausedInGap = false;
    playing = false;
    audio.pause();
    // The file is let go, so that its download stops.
    audio.removeAttribute('src');
    audio.load();
    changed();
  }

  function fail(): void {
    if (!tracks.length) return;
    error = true;
    clear();
  }

  function next(): void {
    gap = undefined;
    if (position + 1 < tracks.length) {
      load(position + 1);
      return;
    }
    const ended = onEnd;
    clear();
    ended?.();
  }

  audio.addEventListener('playing', () => {
    endWait();
    playing = true;
    changed();
  });
  audio.addEventListener('pause', () => {
    if (gap !== undefined || audio.ended || !tracks.length) return;
    endWait();
    playing = false;
    changed();
  });
  audio.addEventListener('ended', () => {
    if (!tracks.length) return;
    if (gapMs > 0) gap = setTimeout(next, gapMs);
    else next();
  });
  audio.addEventListener('waiting', () => tracks.length && wait());
  audio.addEventListener('error', fail);

  const player: AyahPlayer = {
    play(queue, from = 0, pauseMs = 0, ended) {
      if (!queue.length || arePlayersHeld()) return;
      endGap();
      heldBack = undefined;
      isPausedInGap = false;
      tracks = queue;
      gapMs = pauseMs;
      onEnd = ended;
      error = false;
      load(Math.min(Math.max(from, 0), queue.length - 1));
    },
    togglePause() {
      // Whoever presses again before the first sound wants to hear it all the same.
      if (!tracks.length || arePlayersHeld() || (player.loading && !playing)) return;
      if (endGap()) {
        isPausedInGap = true;
        playing = false;
        changed();
      } else if (!audio.paused && !audio.ended) audio.pause();
      else if (isPausedInGap || audio.ended) {
        isPausedInGap = false;
        next();
      } else start();
    },
    stop: clear,
    hold(isHeld) {
      if (!isHeld && heldBack) player.play(...heldBack);
      if (!isHeld || !(playing || player.loading)) return;
      const rest: typeof heldBack = [tracks, position, gapMs, onEnd];
      clear();
      heldBack = rest;
    },
    current() {
      const track = tracks[position];
      return track && { position, track };
    },
    get playing() {
      return playing;
    },
    get loading() {
      return patience !== undefined;
    },
    get error() {
      return error;
    },
    onChange: undefined,
  };
  return player;
}

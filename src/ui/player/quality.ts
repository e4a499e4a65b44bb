// Which quality a player's adaptive streams may show. A check of each channel decides it; without one, the
// quality is low until the picture plays safely.
import type HlsStream from 'hls.js';
import { bufferedAhead, type ChannelCheck, createCheck, neededAhead } from './check.ts';
import { Hls } from './libraries.ts';
import { UP_AFTER_S } from './loadcheck.ts';

/** "lowest" keeps every stream at its lowest quality: for pictures among many. */
export type Quality = 'normal' | 'lowest';

/** A stream without a check keeps its lowest quality at least this long. */
const LOWEST_FOR_MS = 5000;

export function mayStepUp(ahead: number, startedAt: number, now = Date.now(), need = UP_AFTER_S): boolean {
  return ahead >= need && now - startedAt >= LOWEST_FOR_MS;
}

/** The highest quality up to a rung that isn't larger than the picture's box on the screen. */
function fitting(hls: HlsStream, video: HTMLVideoElement, rung: number): number {
  const { width, height } = video.getBoundingClientRect();
  const largest = Hls.DefaultConfig.capLevelController!.getMaxLevelByMediaSize(
    hls.levels,
    width * devicePixelRatio,
    height * devicePixelRatio,
  );
  return largest < 0 ? rung : Math.min(rung, largest);
}

export interface Steering {
  readonly quality: Quality;
  set(quality: Quality): void;
  /** A channel change; the check of the channel before ends. */
  begin(isChannel: boolean): void;
  /** Steers the stream of a new address, when it is an adaptive one. */
  steer(address: string, hls: HlsStream | undefined): void;
  /** The stream is gone. */
  release(): void;
  plays(): void;
  stalls(): void;
  pauses(): void;
}

export function createSteering(video: HTMLVideoElement, quality: Quality, isPaused: () => boolean): Steering {
  let check: ChannelCheck | undefined;
  let hls: HlsStream | undefined;
  let startedAt = 0;
  let isFree = false;

  function cap(rung: number): void {
    if (hls) hls.autoLevelCapping = fitting(hls, video, rung);
  }

  /** For a stream that no check follows. */
  function capFreely(): void {
    if (!hls || quality !== 'normal' || check?.rung !== undefined) return;
    isFree ||= mayStepUp(bufferedAhead(video), startedAt, Date.now(), neededAhead(hls));
    cap(isFree ? hls.levels.length - 1 : 0);
  }

  function release(): void {
    check?.unfollow();
    hls = undefined;
  }

  return {
    get quality() {
      return quality;
    },
    set(next) {
      if (next === quality) return;
      quality = next;
      isFree = false;
      if (quality === 'lowest') cap(0);
      else if (check?.rung !== undefined) cap(check.rung);
      else capFreely();
    },
    begin(isChannel) {
      check?.end();
      const isOn = () => quality === 'normal' && !isPaused();
      check = isChannel && quality === 'normal' ? createCheck(video, { isOn, onRung: cap }) : undefined;
    },
    steer(address, next) {
      release();
      check?.tries(address);
      hls = next;
      startedAt = Date.now();
      isFree = false;
      if (!next) return;
      next.on(Hls.Events.MANIFEST_PARSED, () => {
        if (hls !== next || !check || quality !== 'normal') return;
        cap(check.follow(next));
        next.startLevel = next.autoLevelCapping;
      });
      next.on(Hls.Events.FRAG_LOAD_EMERGENCY_ABORTED, (_event, { frag }) => {
        if (hls === next) check?.drops(frag.level);
      });
      next.on(Hls.Events.FRAG_BUFFERED, () => {
        if (hls !== next) return;
        check?.loads();
        capFreely();
      });
    },
    release,
    plays: () => check?.plays(),
    stalls: () => check?.stalls(),
    pauses: () => check?.pauses(),
  };
}

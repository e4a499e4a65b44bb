// Plays one station at a time, and goes on playing it: a stream that fails, ends or falls silent is taken up again.
import { type ClockTime, minutesOfDay, twelveHours } from '../../../frame/clock.ts';
import { listeners } from '../../../frame/util.ts';
import { type Station, where } from '../stations/station.ts';

/** What the player needs of an audio element. */
export type Sound = Pick<
  HTMLAudioElement,
  | 'src'
  | 'ended'
  | 'readyState'
  | 'play'
  | 'pause'
  | 'load'
  | 'getAttribute'
  | 'removeAttribute'
  | 'addEventListener'
>;

interface Parts {
  audio: Sound;
  /** What was played before, the latest first. */
  recent: readonly Station[];
  keepRecent(stations: readonly Station[]): void;
  /** Tells the directory that somebody listens. */
  count(station: Station): void;
  /** Whether anything outside can be reached. */
  isReachable(): Promise<boolean>;
}

const MOST_RECENT = 40;
const MOST_RETRIES = 2;
const RETRY_MS = 1200;
/** How long a stream may bring too little. */
const STALL_MS = 6000;
/** How often a lost connection is tried. */
const LOST_MS = 5000;
const MINUTE_MS = 60_000;
/** There is something to go on with. */
const HAVE_FUTURE_DATA = 3;

const CONNECTING = 'Connecting…';
const RECONNECTING = 'Reconnecting…';
const NOT_ON_AIR = 'This station is not on air right now. Try another one.';

export type Player = ReturnType<typeof createPlayer>;

export function createPlayer({ audio, recent: kept, keepRecent, count, isReachable }: Parts) {
  const changes = listeners();
  let recent = kept;
  let cur = recent[0];
  let queue = recent;
  let wantPlay = false;
  /** Somebody else has the window's sound. */
  let isHeld = false;
  /** The sound can be heard. */
  let isLive = false;
  /** Since the stream last played. */
  let retries = 0;
  /** In place of the station's place. */
  let note = '';
  /** When the radio turns off; 0 for never. */
  let sleepAt = 0;
  let sleepTimer: ReturnType<typeof setTimeout> | undefined;
  /** Each start of a stream has a number: what was meant for an older one comes too late. */
  let start = 0;
  let failed = 0;
  /** Found out at the first failure in a row. */
  let reachable = Promise.resolve(true);

  function later(ms: number, act: () => void): void {
    const mine = start;
    setTimeout(() => wantPlay && mine === start && act(), ms);
  }

  function begin(): void {
    if (!cur || isHeld) return;
    start += 1;
    isLive = false;
    audio.src = cur.url_resolved;
    // What became of it, the element's events tell.
    audio.play().catch(() => {});
  }

  function silence(): void {
    isLive = false;
    start += 1;
    audio.pause();
    // The stream would go on arriving.
    audio.removeAttribute('src');
    audio.load();
  }

  function stop(why = ''): void {
    wantPlay = false;
    note = why;
    silence();
    changes.tell();
  }

  function want(): void {
    wantPlay = true;
    retries = 0;
    note = CONNECTING;
    begin();
  }

  async function recover(): Promise<void> {
    // One failure is often told by several events.
    if (!cur || !wantPlay || failed === start) return;
    failed = start;
    isLive = false;
    note = RECONNECTING;
    changes.tell();
    if (!retries) reachable = isReachable();
    if (retries < MOST_RETRIES) {
      retries += 1;
      later(RETRY_MS, begin);
      return;
    }
    const mine = start;
    const isStations = await reachable;
    if (!wantPlay || mine !== start) return;
    if (isStations) {
      stop(NOT_ON_AIR);
      return;
    }
    // Nothing answered: that is no fault of the station's, and sooner or later the connection is back.
    retries = 0;
    later(LOST_MS, begin);
  }

  function watch(): void {
    later(STALL_MS, () => {
      if (audio.readyState < HAVE_FUTURE_DATA) void recover();
    });
  }

  audio.addEventListener('playing', () => {
    if (!wantPlay || isHeld) return;
    isLive = true;
    retries = 0;
    changes.tell();
  });
  audio.addEventListener('pause', () => {
    // The system has a pause key of its own. A stream that ends pauses too.
    if (isLive && !audio.ended) stop();
  });
  audio.addEventListener('waiting', () => {
    if (!cur || !wantPlay) return;
    // The engine tells of a silent server only while it still has something to play.
    if (isLive) watch();
    isLive = false;
    note = CONNECTING;
    changes.tell();
  });
  audio.addEventListener('stalled', watch);
  audio.addEventListener('ended', () => void recover());
  audio.addEventListener('error', () => {
    if (audio.getAttribute('src')) void recover();
  });

  const player = {
    onChange: changes.add,
    get current() {
      return cur;
    },
    get recent() {
      return recent;
    },
    get isLive() {
      return isLive;
    },
    get wantPlay() {
      return wantPlay;
    },
    /** When the radio turns off, if it does. */
    get sleepTime(): ClockTime | undefined {
      return sleepAt ? twelveHours(minutesOfDay(sleepAt)) : undefined;
    },
    /** The line under the station's name. */
    get status(): string {
      if (!cur) return '';
      const sleep = player.sleepTime;
      if (isLive)
        return [where(cur), sleep && `off at ${sleep.time} ${sleep.half}`].filter(Boolean).join(' · ');
      return note || ['Paused', where(cur)].filter(Boolean).join(' · ');
    },

    /** Starts a station out of a list. False when it plays already. */
    play(station: Station, list?: readonly Station[]): boolean {
      if (list) queue = list;
      if (station.stationuuid === cur?.stationuuid && isLive) return false;
      cur = station;
      want();
      recent = [station, ...recent.filter(({ stationuuid }) => stationuuid !== station.stationuuid)];
      recent = recent.slice(0, MOST_RECENT);
      keepRecent(recent);
      count(station);
      changes.tell();
      return true;
    },
    toggle(): void {
      if (!cur || isHeld) return;
      if (wantPlay) {
        stop();
        return;
      }
      want();
      changes.tell();
    },
    /** The next station of the list, or with -1 the one before. False when that is the one that plays. */
    step(by: 1 | -1): boolean {
      const list = queue.length ? queue : recent;
      const place = list.findIndex(({ stationuuid }) => stationuuid === cur?.stationuuid);
      const next = list[place < 0 ? 0 : (place + by + list.length) % list.length];
      return !cur || !next || isHeld || player.play(next);
    },
    /** Silent, until what played goes on with what is live by then. */
    hold(on: boolean): void {
      isHeld = on;
      if (!wantPlay) return;
      if (on) silence();
      else want();
      changes.tell();
    },
    /** Turns the radio off after so many minutes; 0 lets it play. */
    sleep(minutes: number): void {
      clearTimeout(sleepTimer);
      sleepAt = minutes && Date.now() + minutes * MINUTE_MS;
      if (minutes) {
        sleepTimer = setTimeout(() => {
          sleepAt = 0;
          if (wantPlay) stop();
          else changes.tell();
        }, minutes * MINUTE_MS);
      }
      changes.tell();
    },
  };
  return player;
}

// The player with an element that plays only what the test says.
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { Station } from '../stations/station.ts';
import { createPlayer, type Sound } from './player.ts';

/**
 * Five more than the player remembers, so that the oldest drop out. The state is what the status
 * line shows as the place.
 */
const stations = Array.from(
  { length: 45 },
  (_, place): Station => ({
    stationuuid: `s${place}`,
    name: `Station ${place}`,
    url_resolved: `https://radio.example/${place}`,
    state: 'Punjab',
  }),
);
const [first, second, third] = stations as [Station, Station, Station];

/**
 * Nothing happens here by itself: play, pause and load fire no events, and each address set is
 * noted by its last part. A test thus decides when a stream plays or fails.
 */
class FakeAudio extends EventTarget {
  started: string[] = [];
  readyState = 0;
  ended = false;
  #src: string | null = null;
  set src(url: string) {
    this.#src = url;
    this.started.push(url.split('/').at(-1)!);
    // A new stream has nothing to play yet.
    this.readyState = 0;
  }
  /**
   * Null once the address is removed, which is how the player knows to ignore an error after it
   * has silenced the element.
   */
  getAttribute = () => this.#src;
  removeAttribute = () => {
    this.#src = null;
  };
  play = async () => {};
  pause = () => {};
  load = () => {};
  tell = (...events: string[]) => {
    for (const event of events) {
      // Enough for the player's stall check, which asks for at least 3.
      if (event === 'playing') this.readyState = 4;
      this.dispatchEvent(new Event(event));
    }
  };
}

function open({ recent = [] as readonly Station[], isReachable = async () => true } = {}) {
  const audio = new FakeAudio();
  const keepRecent = vi.fn();
  const count = vi.fn();
  const player = createPlayer({ audio: audio as unknown as Sound, recent, keepRecent, count, isReachable });
  return { audio, player, count, keepRecent };
}

const NOT_ON_AIR = 'This station is not on air right now. Try another one.';

beforeEach(() => {
  // The clock is faked along with the timers, in local time, so the hour in the sleep test is the
  // same in every time zone.
  vi.useFakeTimers({ now: new Date(2030, 0, 1, 22, 15) });
});
afterEach(() => {
  vi.useRealTimers();
});

it('tries a dead station three times, says so, and tries again when asked to', async () => {
  const { audio, player } = open();
  player.play(first);
  for (let failure = 0; failure < 3; failure += 1) {
    // Several events tell of one failure.
    audio.tell('error', 'ended');
    // Just past the 1200 ms before a retry. The first two failures each start the stream again;
    // the third finds the retries used up and the network reachable, so the player gives up.
    await vi.advanceTimersByTimeAsync(1300);
  }
  expect(audio.started).toEqual(['0', '0', '0']);
  expect([player.wantPlay, player.status]).toEqual([false, NOT_ON_AIR]);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(audio.started).toHaveLength(3);
  player.toggle();
  audio.tell('error');
  await vi.advanceTimersByTimeAsync(1300);
  // Asking again clears the count of retries: the toggle makes the fourth start and its one
  // failure the fifth.
  expect([audio.started.length, player.status]).toEqual([5, 'Reconnecting…']);
});

it('waits for a lost connection, however long it takes', async () => {
  let isConnected = false;
  const { audio, player } = open({ isReachable: async () => isConnected });
  player.play(first);
  audio.tell('playing');
  // Every third failure uses up the retries and finds nothing reachable, so the count goes back to
  // 0 and the station is tried again after 5 seconds. Twenty failures are thus several such
  // rounds.
  for (let minute = 0; minute < 20; minute += 1) {
    audio.tell('error');
    await vi.advanceTimersByTimeAsync(60_000);
  }
  expect([player.wantPlay, player.status]).toEqual([true, 'Reconnecting…']);
  isConnected = true;
  audio.tell('playing');
  expect([player.isLive, player.status]).toEqual([true, 'Punjab']);
});

it('takes up a stream that has fallen silent', async () => {
  const { audio, player } = open();
  player.play(first);
  audio.tell('playing', 'stalled');
  // The stall check comes after 6000 ms and finds enough to play, so nothing is started again.
  await vi.advanceTimersByTimeAsync(7000);
  expect(audio.started).toHaveLength(1);
  audio.readyState = 1;
  audio.tell('waiting');
  expect([player.isLive, player.status]).toEqual([false, 'Connecting…']);
  // The check at 6000 ms finds too little, and the retry follows 1200 ms later: 7200 in all.
  await vi.advanceTimersByTimeAsync(7300);
  expect(audio.started).toHaveLength(2);
});

it('leaves a station alone that was chosen after the one that failed', async () => {
  const { audio, player } = open();
  player.play(first);
  // Leaves both a stall check and a retry waiting. Choosing the second station gives the stream a
  // new number, so both come too late.
  audio.tell('stalled', 'error');
  player.play(second);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(audio.started).toEqual(['0', '1']);
  audio.tell('error');
  // Pausing must also call off the retry that the error has just set up.
  player.toggle();
  await vi.advanceTimersByTimeAsync(10_000);
  expect([audio.started, player.status]).toEqual([['0', '1'], 'Paused · Punjab']);
});

it('counts the failures of one silence only', async () => {
  const { audio, player } = open();
  player.play(first);
  // Five failures are more than the two retries allowed in a row, but each time it plays the count
  // starts again.
  for (let silence = 0; silence < 5; silence += 1) {
    audio.tell('playing', 'error');
    await vi.advanceTimersByTimeAsync(1300);
  }
  audio.tell('playing');
  expect([player.isLive, player.status]).toEqual([true, 'Punjab']);
});

it('goes round the list that a station was picked from', () => {
  const { audio, player, count } = open({ recent: [third] });
  const list = stations.slice(0, 3);
  // The list is the recent one, with one station in it, so its neighbour is itself; as it isn't
  // live yet, it starts.
  player.step(1);
  player.play(first, list);
  // Before the first comes the last: (0 - 1 + 3) % 3 = 2.
  player.step(-1);
  player.step(1);
  // Picked without a list, so the old one stays. Station 9 isn't in it, and the next step begins
  // at its top.
  player.play(stations[9]!);
  player.step(-1);
  expect(audio.started).toEqual(['2', '0', '2', '0', '9', '0']);
  expect(count).toHaveBeenCalledTimes(6);
  audio.tell('playing');
  expect([player.play(first), audio.started.length]).toEqual([false, 6]);
});

it('remembers the last forty stations, each once', () => {
  const { player, keepRecent } = open();
  // After 45 stations, 44 down to 5 are left. Playing 10 again moves it to the front, so there are
  // still 40 and 5 stays last.
  for (const station of [...stations, stations[10]!]) player.play(station);
  const names = player.recent.map(({ stationuuid }) => stationuuid);
  expect([names.length, names[0], names[1], names.at(-1)]).toEqual([40, 's10', 's44', 's5']);
  expect(keepRecent).toHaveBeenLastCalledWith(player.recent);
});

it('is silent while something else has the sound, and then goes on, unless its time was up', async () => {
  const { audio, player } = open();
  player.play(first);
  audio.tell('playing');
  player.hold(true);
  // While the sound is held, neither toggle nor step may start anything or change what is wanted.
  player.toggle();
  player.step(1);
  await vi.advanceTimersByTimeAsync(60_000);
  expect([audio.getAttribute(), audio.started]).toEqual([null, ['0']]);
  player.hold(false);
  expect(audio.started).toEqual(['0', '0']);
  player.sleep(15);
  player.hold(true);
  // The timer runs out during the hold and ends the wish to play, so letting go starts nothing.
  await vi.advanceTimersByTimeAsync(16 * 60_000);
  player.hold(false);
  expect([audio.started.length, player.wantPlay]).toEqual([2, false]);
});

it('turns itself off when it is time, and only then', async () => {
  const { audio, player } = open();
  player.play(first);
  audio.tell('playing');
  player.sleep(15);
  // The second call replaces the first: 22:15 and 30 minutes make 10:45, and the radio still plays
  // after 29.
  player.sleep(30);
  expect(player.status).toBe('Punjab · off at 10:45 PM');
  await vi.advanceTimersByTimeAsync(29 * 60_000);
  expect(player.isLive).toBe(true);
  await vi.advanceTimersByTimeAsync(2 * 60_000);
  expect([player.isLive, player.sleepTime, player.status]).toEqual([false, undefined, 'Paused · Punjab']);
  player.toggle();
  audio.tell('playing');
  player.sleep(15);
  // Zero cancels the timer just set, so the radio outlasts the 15 minutes.
  player.sleep(0);
  await vi.advanceTimersByTimeAsync(16 * 60_000);
  expect([player.isLive, player.status]).toEqual([true, 'Punjab']);
});

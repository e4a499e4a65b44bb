/*
 * These tests drive the ayah player with a fake audio element and a fake clock, so neither sound
 * nor network is needed. Each test gets a new player, starts a queue, and then plays the part of
 * the browser by sending events or moving the clock. What comes out is compared as a snapshot of
 * ayah, playing state and source. Mocks record what is fetched ahead and how often the end is
 * told.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { holdPlayers, onHold } from '../../player/hold.ts';
import { audioUrl, createAyahPlayer, type Track } from './player.ts';

/** What of an audio element the player uses; it sounds until the test ends or breaks its file. */
class FakeAudio extends EventTarget {
  src = '';
  preload = '';
  paused = true;
  ended = false;
  isSlow = false;
  /**
   * Listeners run before this returns, so a test can check the player right after.
   */
  tell = (event: string) => void this.dispatchEvent(new Event(event));
  async play() {
    this.paused = false;
    this.ended = false;
    // A slow element stays silent here, and the test itself tells when sound comes.
    if (!this.isSlow) this.tell('playing');
  }
  pause() {
    if (this.paused) return;
    this.paused = true;
    this.tell('pause');
  }
  removeAttribute() {
    this.src = '';
  }
  load() {
    this.paused = true;
  }
  end() {
    this.paused = true;
    this.ended = true;
    // The pause comes first, with ended already true: the player must not take it for a pause by
    // the user.
    this.tell('pause');
    this.tell('ended');
  }
}

const tracks: Track[] = [1, 2, 3].map((ayah) => ({ surah: 2, ayah, url: `${ayah}.mp3` }));
let audio: FakeAudio;
let player: ReturnType<typeof createAyahPlayer>;
const ahead = vi.fn();
const onEnd = vi.fn();
beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  audio = new FakeAudio();
  player = createAyahPlayer(audio as unknown as HTMLAudioElement, ahead);
});

const now = () => [player.current()?.track.ayah, player.playing, audio.src];

it('plays one ayah after another, the next one fetched ahead, and tells the end once', () => {
  expect(audioUrl('Dervan_128kbps', 2, 255)).toMatch(/\/data\/Dervan_128kbps\/002255\.mp3$/);
  // An empty queue is ignored, and without tracks there is nothing to toggle.
  player.play([]);
  player.togglePause();
  expect(now()).toEqual([undefined, false, '']);
  player.play(tracks, 1, 0, onEnd);
  expect([now(), ahead.mock.calls]).toEqual([[2, true, '2.mp3'], [['3.mp3']]]);
  player.togglePause();
  expect(now()).toEqual([2, false, '2.mp3']);
  player.togglePause();
  audio.end();
  expect(now()).toEqual([3, true, '3.mp3']);
  audio.end();
  expect([now(), onEnd.mock.calls.length]).toEqual([[undefined, false, ''], 1]);
  // A start beyond the queue is brought back to its last track: 9 becomes 2, which is ayah 3.
  player.play(tracks, 9, 0, onEnd);
  expect(now()).toEqual([3, true, '3.mp3']);
  player.stop();
  // A late event after stop finds no tracks, so the count of ends stays at 1.
  audio.tell('ended');
  expect([now(), onEnd.mock.calls.length]).toEqual([[undefined, false, ''], 1]);
});

it('waits after each ayah, and goes on with the next one when it was paused meanwhile', () => {
  player.play(tracks, 0, 4000);
  audio.end();
  vi.advanceTimersByTime(3999);
  expect(now()).toEqual([1, true, '1.mp3']);
  // Pausing in the gap drops its timer, so even a minute later nothing has moved; the next press
  // goes straight to ayah 2.
  player.togglePause();
  vi.advanceTimersByTime(60_000);
  expect(now()).toEqual([1, false, '1.mp3']);
  player.togglePause();
  expect(now()).toEqual([2, true, '2.mp3']);
  audio.end();
  vi.advanceTimersByTime(4000);
  expect(now()).toEqual([3, true, '3.mp3']);
});

it('is silent while something covers the window, and then goes on with the ayah that sounded, not a paused one', () => {
  const forgetHold = onHold(player.hold);
  const cover = (meanwhile = () => {}) => {
    const release = holdPlayers();
    meanwhile();
    // As a media key does.
    player.togglePause();
    vi.advanceTimersByTime(60_000);
    expect([audio.paused, player.playing]).toEqual([true, false]);
    release();
    return now();
  };
  player.play(tracks, 1, 4000);
  expect(cover()).toEqual([2, true, '2.mp3']);
  // In the pause after the ayah.
  audio.end();
  // The gap counts as playing, and the position is still that of ayah 2, so it is ayah 2 that
  // begins again, not 3.
  expect(cover()).toEqual([2, true, '2.mp3']);
  player.togglePause();
  expect(cover()).toEqual([2, false, '2.mp3']);
  player.togglePause();
  // Stopping while covered also forgets what was held back.
  expect(cover(player.stop)).toEqual([undefined, false, '']);
  forgetHold();
});

it('goes on loading whatever is pressed, and gives up where no sound comes', () => {
  const states: unknown[] = [];
  const note = () => states.push([player.loading, player.playing, player.error]);
  audio.isSlow = true;
  player.play(tracks);
  // Ignored, since the first sound is still awaited.
  player.togglePause();
  vi.advanceTimersByTime(29_000);
  note();
  audio.tell('playing');
  vi.advanceTimersByTime(29_000);
  note();
  // The connection is lost in the middle of an ayah.
  player.onChange = note;
  // This starts a new wait of 30 seconds and notes the third state; 29 seconds later it still
  // loads, and one more second ends it with an error.
  audio.tell('waiting');
  player.onChange = undefined;
  vi.advanceTimersByTime(29_000);
  note();
  vi.advanceTimersByTime(1000);
  note();
  expect(states).toEqual([
    [true, false, false],
    [false, true, false],
    [true, true, false],
    [true, true, false],
    [false, false, true],
  ]);
});

it('stops at an ayah that cannot be played, says so until the next start, and never tells an end', () => {
  const seen: boolean[] = [];
  player.onChange = () => seen.push(player.error);
  player.play(tracks, 0, 0, onEnd);
  audio.tell('error');
  expect([now(), player.error, onEnd.mock.calls.length]).toEqual([[undefined, false, ''], true, 0]);
  // The error must be set by the time the last change is told, or the screen would miss it.
  expect(seen.at(-1)).toBe(true);
  player.play(tracks);
  expect(player.error).toBe(false);
});

/*
 * Plays a recording on fake timers: progress keeps putting off the limit on silence, and a
 * standstill lets it run out.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { playRecording } from './recording.ts';

/** A sound that is always on its way, as far as the test tells. */
class Sound extends EventTarget {
  currentTime = 0;
  play = async () => {};
  pause = () => {};
  load = () => {};
  removeAttribute = () => {};
}

beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('lets a long call be heard to its end, and ends one that has lost its connection', () => {
  const sound = new Sound();
  // An ordinary function, since an arrow can't be called with new; the object that it returns
  // becomes the result.
  vi.stubGlobal('Audio', function Audio() {
    return sound;
  });
  const onEnd = vi.fn();
  playRecording({ id: 'calm', name: '', url: 'https://azan.example/calm.mp3' } as never, onEnd);
  for (let second = 1; second <= 240; second += 1) {
    vi.advanceTimersByTime(1000);
    sound.currentTime = second;
    sound.dispatchEvent(new Event('timeupdate'));
  }
  expect(onEnd).not.toHaveBeenCalled();
  // The last progress came at 240 seconds, so the 60-second timer runs out now; a currentTime
  // above 0 makes it true.
  vi.advanceTimersByTime(60_000);
  expect(onEnd).toHaveBeenCalledExactlyOnceWith(true);
});

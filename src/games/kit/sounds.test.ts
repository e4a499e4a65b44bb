/*
 * Checks which notes the sound effects start, without real audio. A fake audio context takes the
 * place of the browser's: its oscillators write every start into `notes`, while noise goes
 * unrecorded. The sound module keeps the first output it makes for all later tests, so the muted
 * test, which expects none, has to run first.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { sfx, toggleMute, tone } from './sounds.ts';

/** What was started: each note's first frequency and its time. */
let notes: [number, number][];
let outputs = 0;

class FakeAudio {
  constructor() {
    outputs += 1;
  }
  currentTime = 10;
  sampleRate = 8;
  state = 'running';
  private node(source: boolean) {
    let first = 0;
    // A ramp to nothing, or one that begins at nothing, throws as in a browser.
    const param = {
      value: 0,
      setValueAtTime(value: number) {
        first = value;
      },
      exponentialRampToValueAtTime(value: number) {
        if (!(value > 0) || !(first > 0)) throw new RangeError('no such ramp');
      },
    };
    const made = {
      gain: param,
      frequency: param,
      Q: { value: 0 },
      connect: (to: unknown) => to,
      start: (at: number) => source && void notes.push([first, Math.round((at - 10) * 1000) / 1000]),
      stop() {},
    };
    return made;
  }
  createGain = () => this.node(false);
  createBiquadFilter = () => this.node(false);
  createBufferSource = () => this.node(false);
  createOscillator = () => this.node(true);
  createBuffer = (_: number, length: number) => ({ getChannelData: () => new Float32Array(length) });
}

beforeEach(() => {
  notes = [];
  vi.stubGlobal('AudioContext', FakeAudio);
});
afterEach(() => vi.unstubAllGlobals());

it('plays nothing and makes no output while muted', () => {
  expect(toggleMute()).toBe(true);
  sfx.win();
  expect([outputs, notes]).toEqual([0, []]);
  expect(toggleMute()).toBe(false);
});

it('rises higher and longer with more lines and a longer combo', () => {
  const clear = (lines: number, combo: number) => {
    notes = [];
    sfx.clear(lines, combo);
    // Every step sounds with its octave.
    return notes.filter((_, index) => index % 2 === 0).map(([freq]) => freq);
  };
  expect(clear(1, 0)).toEqual([523.25, 587.33, 659.25, 783.99]);
  // 3 + 4 + 3 makes ten steps, beginning at index 2; the last would reach index 11, so the end
  // stays on the scale's highest note.
  const longest = clear(4, 5);
  expect([longest.length, longest[0], ...longest.slice(-3)]).toEqual([10, 659.25, 1760, 1760, 1760]);
});

// 0.1 / 0.11 rounds to 1, which the minimum lifts to 2; 0.55 / 0.11 gives 5.
it.each([
  [0.1, 2],
  [0.55, 5],
])('pours for %d s in %d gulps', (seconds, gulps) => {
  sfx.pour(seconds);
  expect(notes.length).toBe(gulps);
});

it('plays each effect, and a note that is asked for later or without loudness', () => {
  for (const effect of [sfx.move, sfx.pick, sfx.drop, sfx.nope, sfx.chime, sfx.over]) effect();
  expect(notes.length).toBe(1 + 1 + 1 + 2 + 3 + 4);
  // Volume 0 is raised to the near-silent floor, the attack is cut to the note's 0.15 s, and the
  // end pitch of 4.4 is lifted to 30.
  tone(440, { at: 0.5, vol: 0, attack: 1, slide: 0.01 });
  expect(notes.at(-1)).toEqual([440, 0.5]);
});

import { expect, it } from 'vitest';
import { WORKLET } from './levelling.ts';

const RATE = 48_000;
const QUANTUM = 128;

interface Processor {
  port: { onmessage?: (event: { data: string }) => void };
  process(inputs: Float32Array[][], outputs: Float32Array[][]): boolean;
}

/** The processor as the audio thread makes it, out of its text alone. */
function createLeveler() {
  let Made: (new () => Processor) | undefined;
  const scope = {
    AudioWorkletProcessor: class {
      port = {};
    },
    registerProcessor: (_name: string, made: new () => Processor) => {
      Made = made;
    },
    sampleRate: RATE,
  };
  // The names become parameters of the function and the values its arguments, so the text finds
  // them as if they were globals; running it fills `Made`.
  new Function(...Object.keys(scope), WORKLET)(...Object.values(scope));
  const processor = new Made!();
  let time = 0;

  /** Plays a tone and gives both sides of its end, a tenth of a second at most. */
  function play(loudness: number, seconds: number, channels = 2): [Float32Array, Float32Array] {
    const quanta = Math.round((seconds * RATE) / QUANTUM);
    const length = Math.min(quanta * QUANTUM, RATE / 10);
    const last = [new Float32Array(length), new Float32Array(length)] as const;
    for (let count = 0; count < quanta; count += 1) {
      const tone = new Float32Array(QUANTUM).map(() => {
        time += 1;
        // A sine's root mean square is its peak divided by √2, so this factor makes `loudness` the
        // same measure that the processor aims by.
        return loudness * Math.SQRT2 * Math.sin((2 * Math.PI * 480 * time) / RATE);
      });
      const output = [new Float32Array(QUANTUM), new Float32Array(QUANTUM)];
      processor.process([Array.from({ length: channels }, () => tone)], [output]);
      for (const [side, kept] of last.entries()) {
        // Older samples move left and the new block goes in at the end, so only the latest sound
        // is compared, after the gain has had time to follow.
        kept.copyWithin(0, QUANTUM);
        kept.set(output[side]!, kept.length - QUANTUM);
      }
    }
    return [last[0], last[1]];
  }

  const loudnessOf = (sound: Float32Array) =>
    Math.sqrt(sound.reduce((sum, sample) => sum + sample ** 2, 0) / sound.length);
  return {
    processor,
    play,
    /** What the tone comes out as, against what went in. */
    gain: (loudness: number, seconds: number) => loudnessOf(play(loudness, seconds)[0]) / loudness,
    flush: () => processor.port.onmessage?.({ data: 'flush' }),
  };
}

// The aim is 0.12: 0.12 / 0.06 = 2 and 0.12 / 0.5 = 0.24, while 0.01 would need 12 and is held at
// 4.
it.each([
  [0.06, 2],
  [0.03, 4],
  [0.01, 4],
  [0.5, 0.24],
])('brings a channel as loud as %f to about the same as all', (loudness, gain) => {
  const leveler = createLeveler();
  expect(leveler.gain(loudness, 5)).toBeCloseTo(gain, 1);
  expect(leveler.gain(loudness, 30)).toBeCloseTo(gain, 2);
});

it('gets quieter fast, louder slowly, and stays through silence', () => {
  const leveler = createLeveler();
  leveler.gain(0.12, 20);
  expect(leveler.gain(0.48, 3)).toBeLessThan(0.4);
  expect(leveler.gain(0.06, 3)).toBeLessThan(1);
  const before = leveler.gain(0.06, 0.2);
  // Silent blocks are left out of the measure, so the gain stands still instead of climbing.
  leveler.play(0, 10);
  expect(leveler.gain(0.06, 0.2)).toBeCloseTo(before, 1);
});

it('never starts a new channel louder than it is', () => {
  const leveler = createLeveler();
  leveler.gain(0.03, 10);
  leveler.flush();
  // A hundredth of a second ends before the first 20 ms block is measured, so this is the gain
  // that the flush left: 4 cut to 1, and below, 0.24 kept.
  expect(leveler.gain(0.03, 0.01)).toBeLessThan(1.01);
  leveler.gain(0.5, 10);
  leveler.flush();
  expect(leveler.gain(0.5, 0.01)).toBeCloseTo(0.24, 1);
});

it('never reaches full scale, and gives one channel to both sides', () => {
  const leveler = createLeveler();
  const [left, right] = leveler.play(1.4, 0.3, 1);
  expect(Math.max(...left)).toBeLessThan(1);
  // The peak going in is about 1.98, and the gain never falls below 0.16, so at least 0.32 must
  // come out.
  expect(Math.max(...left)).toBeGreaterThan(0.2);
  expect(right).toEqual(left);
  // An input without channels must not end the processor.
  expect(leveler.processor.process([[]], [[new Float32Array(QUANTUM)]])).toBe(true);
});

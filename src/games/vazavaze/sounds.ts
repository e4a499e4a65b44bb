// The sounds of the show.

const NOTES = [523.25, 587.33, 659.25, 783.99, 880, 1046.5, 1174.66, 1318.51, 1567.98, 1760] as const;
/**
 * An index past the end gives the highest note, so 12 sounds like 9. It must not be negative.
 */
const note = (index: number): number => NOTES[Math.min(index, NOTES.length - 1)]!;

/** So many triangle notes, the next one always `apart` seconds later. */
const run = (indexes: readonly number[], apart: number, dur: number, vol: number) =>
  indexes.forEach(
    (index, nth) => void Kit.tone(note(index), { type: 'triangle', dur, vol, at: apart * nth }),
  );

export const sounds = {
  start: () => run([0, 2, 4], 0.08, 0.18, 0.16),
  whoosh: () => Kit.noise({ freq: 900, q: 0.7, dur: 0.35, vol: 0.09, sweep: 4 }),
  /** Each answer has its own pitch. */
  cursor: (slot: number) => Kit.tone(560 + 70 * slot, { type: 'triangle', dur: 0.05, vol: 0.09 }),
  // Seconds 5 and 4 tick at 880, and the last three higher, at 1100.
  tick(second: number) {
    Kit.tone(second > 3 ? 880 : 1100, { type: 'square', dur: 0.04, vol: 0.06 });
    Kit.noise({ freq: 3500, q: 2, dur: 0.03, vol: 0.05 });
  },
  /** The lock, and the drum roll after it. */
  lock() {
    Kit.tone(392, { type: 'square', dur: 0.08, vol: 0.08 });
    Kit.tone(784, { type: 'triangle', dur: 0.16, vol: 0.16, at: 0.04 });
    // The nine taps start from 0.1 to 0.5 s and grow from 0.05 to 0.098 in volume. The last ends
    // at 0.55 s, just before `round.ts` reveals the answer at 0.65 s.
    for (let tap = 0; tap < 9; tap += 1) {
      const vol = 0.05 + 0.006 * tap;
      Kit.noise({ type: 'lowpass', freq: 260, q: 1.2, dur: 0.05, vol, at: 0.1 + 0.05 * tap });
    }
  },
  // A long main note with a faint one at twice its pitch, then a higher note 0.09 s later, over a
  // short hiss.
  right() {
    Kit.tone(note(7), { dur: 0.7, vol: 0.2 });
    Kit.tone(2 * note(7), { dur: 0.4, vol: 0.06 });
    Kit.tone(note(9), { type: 'triangle', dur: 0.5, vol: 0.12, at: 0.09 });
    Kit.noise({ type: 'highpass', freq: 7000, q: 0.5, dur: 0.3, vol: 0.06 });
  },
  // It plays together with `right`, which `reveal` calls first, so both notes wait a quarter of a
  // second to be heard after its attack.
  streak() {
    Kit.tone(note(5), { type: 'triangle', dur: 0.2, vol: 0.1, at: 0.25 });
    Kit.tone(note(8), { type: 'triangle', dur: 0.3, vol: 0.1, at: 0.33 });
  },
  wrong() {
    Kit.tone(130, { type: 'sawtooth', dur: 0.45, vol: 0.12 });
    Kit.tone(98, { type: 'square', dur: 0.5, vol: 0.07 });
  },
  points() {
    Kit.tone(note(5), { type: 'square', dur: 0.06, vol: 0.06 });
    // It starts as the first note ends, so the two sound as one quick step up.
    Kit.tone(note(8), { type: 'square', dur: 0.12, vol: 0.06, at: 0.06 });
  },
} as const;

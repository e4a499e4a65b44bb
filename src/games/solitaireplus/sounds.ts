// The sounds of the table, by what happens.
import { type Note, openTones } from '../base/tones.ts';

export type Blip = 'place' | 'flip' | 'bad' | 'draw' | 'win';

const TAIL_S = 0.04;

/**
 * A Blip without an entry here fails the type check. The notes of win start at 0, 0.11, 0.22 and
 * 0.33; each lasts 0.5, so they overlap.
 */
const NOTES: Readonly<Record<Blip, readonly Note[]>> = {
  place: [{ wave: 'triangle', pitch: 520, to: 260, seconds: 0.05, level: 0.18 }],
  flip: [{ pitch: 760, seconds: 0.04, level: 0.12 }],
  bad: [{ wave: 'square', pitch: 150, seconds: 0.14, level: 0.08 }],
  draw: [{ wave: 'triangle', pitch: 420, seconds: 0.035, level: 0.12 }],
  win: [660, 880, 990, 1320].map((pitch, place) => ({
    wave: 'triangle',
    pitch,
    seconds: 0.5,
    level: 0.18,
    at: 0.11 * place,
  })),
};

export function openBlips(isOn: () => boolean): (kind: Blip) => void {
  const tones = openTones(isOn);
  return (kind) => {
    // Spreads each note into a new object, so the shared table stays unchanged when the tail is
    // added.
    for (const note of NOTES[kind]) tones.note({ ...note, tail: TAIL_S });
  };
}

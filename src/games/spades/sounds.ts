// The sounds of the table, by what happens.
import { type Note, openTones } from '../base/tones.ts';

/**
 * Turns what happens at the table into notes for one tone player, which openSounds makes and keeps
 * for the function it returns. Whether sound is on is left to the isOn passed in.
 */
const PLAIN = { wave: 'triangle', level: 0.12 } as const;

const NOTES = {
  bid: [{ pitch: 520, seconds: 0.1, level: 0.09 }],
  win: [
    { ...PLAIN, pitch: 660, seconds: 0.12 },
    { ...PLAIN, pitch: 880, seconds: 0.18, at: 0.09 },
  ],
  lose: [{ pitch: 330, seconds: 0.15, level: 0.08 }],
  cheer: [523, 659, 784, 1046].map((pitch, place) => ({ ...PLAIN, pitch, seconds: 0.25, at: 0.1 * place })),
  set: [
    { wave: 'sawtooth', pitch: 392, seconds: 0.2, level: 0.05 },
    { wave: 'sawtooth', pitch: 294, seconds: 0.3, level: 0.05, at: 0.15 },
  ],
} as const satisfies Readonly<Record<string, readonly Note[]>>;

export type Sound = keyof typeof NOTES | 'card';

export function openSounds(isOn: () => boolean): (sound: Sound) => void {
  const tones = openTones(isOn);
  return (sound) => {
    // A card is a burst of noise, not notes, so it is missing from NOTES and added to Sound by
    // hand.
    if (sound === 'card') tones.noise({ seconds: 0.06, level: 0.5, fade: 3, band: 2400 });
    else for (const note of NOTES[sound]) tones.note(note);
  };
}

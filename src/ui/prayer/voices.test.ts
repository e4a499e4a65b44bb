/*
 * Checks which recording is heard for a prayer and how the server's list is read.
 */
import { expect, it } from 'vitest';
import { DEFAULTS } from './prayer.ts';
import { parseVoices, voiceFor } from './voices.ts';

const row = (id: string, more = {}) => ({ id, en: id, file: `${id}.mp3`, ...more });
/**
 * The Fajr recording stands first on purpose: the fallback must pass over it and take makkah.
 */
const list = parseVoices({
  voices: [row('dawn', { fajr: true }), row('makkah'), row('madinah', { ur: 'مدینہ' })],
});

// An empty Fajr choice follows the general one, but an unknown id falls back to the list's first
// ordinary recording, not to madinah.
it.each([
  ['Zuhr', { voiceId: 'madinah', fajrVoiceId: 'dawn' }, 'madinah'],
  ['Fajr', { voiceId: 'madinah', fajrVoiceId: 'dawn' }, 'dawn'],
  ['Fajr', { voiceId: 'madinah', fajrVoiceId: '' }, 'madinah'],
  ['Fajr', { voiceId: 'madinah', fajrVoiceId: 'gone' }, 'makkah'],
] as const)('at %s, with %o chosen, sounds %s', (prayer, chosen, expected) => {
  expect(voiceFor({ ...DEFAULTS, ...chosen }, list, prayer)?.id).toBe(expected);
});

it('reads names and credits that are missing, and takes no list that is damaged', () => {
  expect(list.map(({ ur, credit }) => ur + credit)).toEqual(['dawn', 'makkah', 'مدینہ']);
  // In the last answer one row without a file empties the whole list, though makkah is sound.
  for (const answer of [undefined, [], { voices: {} }, { voices: [row('makkah'), { id: 'x' }] }])
    expect(parseVoices(answer)).toEqual([]);
});

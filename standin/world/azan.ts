// The recordings of the call to prayer. Instead of voices there are tones.
import { readOwn } from '../files.ts';
import type { Service } from '../server.ts';

/**
 * The list is both the answer to azan.json and the register of the files that may be read, so a
 * new recording needs an entry here.
 */
const VOICES = [
  { id: 'makkah', en: 'Makkah', ur: 'مکہ مکرمہ', file: 'calm.mp3', credit: 'Tones in place of a voice' },
  { id: 'madinah', en: 'Madinah', ur: 'مدینہ منورہ', file: 'bright.mp3', credit: '' },
  { id: 'dawn', en: 'Madinah, Fajr', ur: 'مدینہ منورہ، فجر', fajr: true, file: 'dawn.mp3', credit: '' },
];

export const azan: Service = ({ service, path }) => {
  const file = service === 'tv' && /^\/quran\/azan\/(.+)$/.exec(path)?.[1];
  if (file === 'azan.json') return { body: { voices: VOICES } };
  // This check must precede readOwn, because the name comes straight from the path. For another
  // service or path, file is false or undefined and matches no voice.
  if (!VOICES.some((voice) => voice.file === file)) return undefined;
  return { headers: { 'content-type': 'audio/mpeg' }, body: readOwn(`azan/${file}`) };
};

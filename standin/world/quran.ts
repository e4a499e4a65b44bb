// The Quran's recitations and further translations. Instead of voices there are tones, in a melody of its own for
// each ayah.
import { brotliDecompressSync } from 'node:zlib';
import { readOwn } from '../files.ts';
import type { Service } from '../server.ts';

/**
 * The tones are files numbered from 1, so this must equal the number of recordings in the folder.
 */
const TONES = 6;
/**
 * Six digits hold two numbers: 002255.mp3 is surah 2, ayah 255.
 */
const RECITERS = /^\/data\/[A-Z]\w+_(?:128|192)kbps\/(\d{3})(\d{3})\.mp3$/;
const DAY_S = 86_400;

export const recitations: Service = ({ service, path }) => {
  const [found, surah, ayah] = RECITERS.exec(path) ?? [];
  if (service !== 'recitations' || !found) return undefined;
  // The melody depends on these two numbers alone. For 002255 the seed is 62 + 1785 = 1847, which
  // gives 4 + 2 = 6 tones: 6, 1, 4, 3, 4, 1.
  const seed = Number(surah) * 31 + Number(ayah) * 7;
  const melody = Array.from({ length: 4 + (seed % 5) }, (_, place) => 1 + ((seed + place * place) % TONES));
  // A year of caching fits, as the same path gives the same melody each time.
  const headers = { 'content-type': 'audio/mpeg', 'cache-control': `max-age=${365 * DAY_S}` };
  // MP3 is a row of frames, so files joined end to end play as one.
  return { headers, body: Buffer.concat(melody.map((tone) => readOwn(`recitation/${tone}.mp3`))) };
};

export const translations: Service = ({ service, path }) => {
  const [, file] = /^\/quran\/tr-tanzil\/(\w+)\.json$/.exec(path) ?? [];
  if (service !== 'tv' || !file) return undefined;
  const index = readOwn('translations/index.json');
  if (file === 'index') return { body: index };
  const { languages } = JSON.parse(Buffer.from(index).toString()) as { languages: { code: string }[] };
  // Only a code that the index lists gets as far as reading a file.
  if (!languages.some(({ code }) => code === file)) return undefined;
  // Stored with Brotli but sent unpacked, so no content-encoding header is needed.
  return { body: brotliDecompressSync(readOwn(`translations/${file}.json.br`)) };
};

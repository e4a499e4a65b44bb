// The pixels of channel logos, for the window to take its colours from. The logos' servers don't let pages read
// their pictures.
import { partsOf } from '../body.ts';
import type { Shell } from '../shell/shell.ts';
import { fetchOutside } from './outside.ts';

/** What a channel list calls a logo can be a stream without an end. */
const MOST_BYTES = 4 * 1024 * 1024;
const WIDTH = 64;
const PATIENCE_MS = 15_000;

/** Red first, row by row; null when there is no such picture. */
export async function logoPixels(shell: Shell, url: unknown): Promise<number[] | null> {
  if (typeof url !== 'string' || !url.startsWith('https://')) return null;
  try {
    const answer = await fetchOutside(url, { signal: AbortSignal.timeout(PATIENCE_MS) });
    if (!answer.ok) return null;
    const parts: Uint8Array[] = [];
    for await (const part of partsOf(answer, MOST_BYTES)) parts.push(part);
    if (!parts.length) return null;
    const picture = await shell.decodeImage(Buffer.concat(parts), WIDTH);
    return picture && [...picture.rgba];
  } catch {
    return null;
  }
}

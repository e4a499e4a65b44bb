// The pixels of channel logos, for the window to take its colours from. The logos' servers don't let pages read
// their pictures.
import type { Shell } from '../shell/shell.ts';
import { fetchOutside } from './outside.ts';

const MOST_BYTES = 4 * 1024 * 1024;
const WIDTH = 64;
const PATIENCE_MS = 15_000;

/** Null for more than a logo may have: what a channel list calls a logo can be a stream without an end. */
async function readLogo({ body }: Response): Promise<Buffer | null> {
  const chunks: Uint8Array[] = [];
  let length = 0;
  for await (const chunk of body ?? []) {
    length += chunk.length;
    if (length > MOST_BYTES) return null;
    chunks.push(chunk);
  }
  return Buffer.concat(chunks);
}

/** Red first, row by row; null when there is no such picture. */
export async function logoPixels(shell: Shell, url: unknown): Promise<number[] | null> {
  if (typeof url !== 'string' || !url.startsWith('https://')) return null;
  try {
    const answer = await fetchOutside(url, { signal: AbortSignal.timeout(PATIENCE_MS) });
    const bytes = answer.ok ? await readLogo(answer) : null;
    if (!bytes?.length) return null;
    const picture = await shell.decodeImage(bytes, WIDTH);
    return picture && [...picture.rgba];
  } catch {
    return null;
  }
}

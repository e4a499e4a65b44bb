// For tests: the channel list as it stands after a start, with the maker's server and the storage played.
import { vi } from 'vitest';
import { set, storage } from '../frame/store.ts';

/** What servers send for each path: a text, a text that takes its time, or, for none, no connection. */
export type Files = Record<string, string | Promise<string> | undefined>;

/** A playlist from lines like "Geo News | pk | Urdu | News | 720"; the name also makes the address. */
export const playlist = (...lines: string[]) =>
  lines
    .map((line) => {
      const [name = '', country = '', language = '', genre = '', height = ''] = line.split(' | ');
      const details = `tvg-country="${country}" tvg-language="${language}" tvg-genre="${genre}" quality="${height}"`;
      return `#EXTINF:-1 ${details},${name}\n${address(name)}\n`;
    })
    .join('');

export const address = (name: string) => (name.includes('://') ? name : `http://tv.test/${name}`);

/** Starts the window's modules anew. What an earlier start kept is still there. */
export async function start(files: Files, kept: Record<string, unknown> = {}) {
  for (const [name, value] of Object.entries(kept)) set(name, value);
  vi.stubGlobal('localStorage', storage);
  vi.stubGlobal('fetch', async (url: string) => {
    const body = await files[new URL(url).pathname];
    if (body === undefined) throw new TypeError('Failed to fetch');
    return new Response(body);
  });
  vi.resetModules();
  const own = await import('./own.ts');
  own.init();
  const sources = await import('./sources.ts');
  const list = await import('./channels.ts');
  await sources.reload();
  return { ...list, ...sources, own };
}

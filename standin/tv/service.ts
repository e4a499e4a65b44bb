// The maker's TV host and the pictures' host.
import { readOwn } from '../files.ts';
import type { Answer, Service } from '../server.ts';
import { FEATURED } from './featured.ts';
import { drawLogo } from './logos.ts';
import { PLAYLISTS } from './playlists.ts';

const LIST = { 'content-type': 'audio/x-mpegurl; charset=utf-8' };
const DRAWING = { 'content-type': 'image/svg+xml', 'cache-control': 'max-age=86400' };

/** Made once, when first asked for. */
const texts = new Map<string, string>();

function once(path: string, make: () => string): string {
  const text = texts.get(path) ?? make();
  texts.set(path, text);
  return text;
}

export const tv: Service = ({ service, path }) => {
  if (service !== 'tv') return undefined;
  const playlist = Object.hasOwn(PLAYLISTS, path) ? PLAYLISTS[path] : undefined;
  return playlist && { headers: LIST, body: once(path, playlist) };
};

const DRAWN = new Set(FEATURED.map(({ logo }) => logo).filter(Boolean));

export const pictures: Service = ({ service, path }): Answer | undefined => {
  const name = service === 'pictures' && /^\/logos\/(.+)\.svg$/.exec(path)?.[1];
  if (!name) return undefined;
  return { headers: DRAWING, body: DRAWN.has(name) ? readOwn(`logos/${name}.svg`) : drawLogo(name) };
};

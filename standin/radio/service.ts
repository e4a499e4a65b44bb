// A community directory of radio stations on several mirrors, and the servers that the stations stream from.
//
// A stream's address is /<way>/<sound>/<any name>. The way is "live", "brief" (ends after some seconds), "silent"
// (never answers) or "gone"; the sound is one of the files under "sounds".
import { setTimeout as pause } from 'node:timers/promises';
import { CONFIG } from '../../src/config.ts';
import { readOwn } from '../files.ts';
import { readSounds } from '../media/clips.ts';
import { DOMAIN, type Service } from '../server.ts';
import { countries, search } from './stations.ts';

const { domain, hosts } = CONFIG.radioDirectory;

/** As a service's name: the host without the domain that all made-up hosts share. */
const API = `.api.${domain}`.replace(DOMAIN, '');

const directory: Service = ({ service, path, query }) => {
  if (!service.endsWith(API)) return undefined;
  if (path === '/json/servers')
    return { body: hosts.slice(1).map((name) => ({ name: `${name}.api.${domain}` })) };
  if (path === '/json/countries') return { body: countries() };
  if (path === '/json/stations/search') return { body: search(query) };
  // A listener's click is counted.
  if (path.startsWith('/json/url/')) return { body: { ok: true } };
  return undefined;
};

const SOUNDS = new Set(['ghazal', 'dhol', 'pop', 'jazz', 'strings', 'chill', 'rock', 'news', 'crowd']);
const FRAME_SECONDS = 1024 / 48_000;
/** A listener gets this much at once, so that the sound begins at once. */
const AHEAD_SECONDS = 4;
const BRIEF_SECONDS = 6;

/** The music as it goes on for everybody, from this moment on. */
async function* music(name: string, seconds: number): AsyncGenerator<Uint8Array> {
  const frames = readSounds(readOwn(`sounds/${name}.aac`));
  const frameNow = () => Math.floor(Date.now() / 1000 / FRAME_SECONDS);
  const began = frameNow();
  const end = began + seconds / FRAME_SECONDS;
  let next = began;
  while (next < end) {
    const due = Math.min(end, frameNow() + AHEAD_SECONDS / FRAME_SECONDS);
    const some: Uint8Array[] = [];
    for (; next < due; next += 1) some.push(frames[next % frames.length]!);
    if (some.length) yield Buffer.concat(some);
    await pause(250);
  }
}

export const stations: Service = ({ service, path }) => {
  if (service !== 'stations') return undefined;
  const [, way, sound = ''] = path.split('/');
  if (!SOUNDS.has(sound)) return undefined;
  if (way === 'silent') return new Promise(() => {});
  if (way !== 'live' && way !== 'brief') return undefined;
  const seconds = way === 'brief' ? BRIEF_SECONDS : Number.POSITIVE_INFINITY;
  return { headers: { 'content-type': 'audio/aac' }, body: music(sound, seconds) };
};

export const RADIO: readonly Service[] = [directory, stations];

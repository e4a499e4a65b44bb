// The stream servers: live channels that go on for ever, films of any length, and servers that misbehave.
//
// An address is /<way>/<scene>/<any name>/<file>. The way is one of WAYS, the scene one of SCENES, and the file
// "index.m3u8" (live in all qualities), "stream.ts" (live in one piece), "<seconds>.mp4" (a film) or "play" (live
// again, without an ending that tells what it is).
import { setTimeout as pause } from 'node:timers/promises';
import {
  BEAT,
  clipOf,
  SCENES,
  type Scene,
  SEGMENT_BEATS,
  SEGMENT_SECONDS,
  type Sound,
} from './media/clips.ts';
import { createFilm, type Film } from './media/film.ts';
import { createTransport } from './media/transport.ts';
import type { Answer, Asked, Service } from './server.ts';

interface Way {
  sound?: Sound;
  /** Answers in place of the stream. */
  guard?: (asked: Asked) => Answer | 'silence' | undefined;
}

/** What the server "keyed" wants to see. */
export const KEYED = { userAgent: 'StudioBox/3.1', referrer: 'https://www.studio.example/' };

const WAYS: Readonly<Record<string, Way>> = {
  live: {},
  loud: { sound: 'loud' },
  quiet: { sound: 'quiet' },
  keyed: {
    guard: ({ headers }) =>
      headers['user-agent'] === KEYED.userAgent && headers.referer === KEYED.referrer
        ? undefined
        : { status: 403 },
  },
  refused: { guard: () => ({ status: 403 }) },
  silent: { guard: () => 'silence' },
};

/** Bits a second, by picture height. */
const RATES: Readonly<Record<number, number>> = {
  270: 500_000,
  432: 1_100_000,
  720: 2_400_000,
  1080: 4_800_000,
};
const CODECS = 'avc1.640033,mp4a.40.2';

/** Streams count from here; the first viewer finds a full playlist. */
const BEGAN = Date.now() - 60_000;
const IN_PLAYLIST = 8;

const PLAYLIST = { 'content-type': 'application/vnd.apple.mpegurl', 'cache-control': 'no-cache' };
const TRANSPORT = { 'content-type': 'video/mp2t' };

/** The number of the segment that is being sent at the moment. */
const segmentNow = () => Math.floor((Date.now() - BEGAN) / 1000 / SEGMENT_SECONDS);

function qualities(heights: readonly number[]): string {
  const lines = heights.flatMap((height) => [
    `#EXT-X-STREAM-INF:BANDWIDTH=${RATES[height]},RESOLUTION=${Math.round((height * 16) / 9)}x${height},FRAME-RATE=25,CODECS="${CODECS}"`,
    `${height}.m3u8`,
  ]);
  return ['#EXTM3U', '#EXT-X-VERSION:3', ...lines, ''].join('\n');
}

function livePlaylist(height: number): string {
  const first = segmentNow() - IN_PLAYLIST;
  const began = new Date(BEGAN + first * SEGMENT_SECONDS * 1000).toISOString();
  return [
    '#EXTM3U',
    '#EXT-X-VERSION:3',
    `#EXT-X-TARGETDURATION:${Math.ceil(SEGMENT_SECONDS)}`,
    `#EXT-X-MEDIA-SEQUENCE:${first}`,
    `#EXT-X-PROGRAM-DATE-TIME:${began}`,
    ...Array.from({ length: IN_PLAYLIST }, (_, index) => [
      `#EXTINF:${SEGMENT_SECONDS.toFixed(3)},`,
      `${height}-${first + index}.ts`,
    ]).flat(),
    '',
  ].join('\n');
}

/** Live in one piece, as fast as it happens. */
async function* endless(scene: string, height: number, sound: Sound): AsyncGenerator<Uint8Array> {
  const transport = createTransport();
  const rate = RATES[height]! / 8;
  const beatNow = () => Math.floor((Date.now() - BEGAN) / 1000 / BEAT.seconds);
  let beat = segmentNow() * SEGMENT_BEATS;
  for (;;) {
    const count = beatNow() - beat;
    if (count > 0) yield transport.beats(clipOf(scene, height, sound), beat, count, rate);
    beat += Math.max(0, count);
    await pause(BEAT.seconds * 500);
  }
}

const films = new Map<string, Film>();
const FILMS_KEPT = 20;

function filmOf(scene: string, height: number, sound: Sound, seconds: number): Film {
  const name = [scene, height, sound, seconds].join(' ');
  const film = films.get(name) ?? createFilm(clipOf(scene, height, sound), height, seconds);
  // The ones watched last stand at the end.
  films.delete(name);
  films.set(name, film);
  if (films.size > FILMS_KEPT) films.delete(films.keys().next().value ?? '');
  return film;
}

/** Films and streams in one piece have the best picture there is. */
const bestHeight = ({ heights }: Scene) => heights.at(-1)!;

/** A film, or the part of it that a "range" header asks for. */
export function sendFilm(scene: string, seconds: number, range = '', sound?: Sound): Answer {
  const shown = SCENES[scene]!;
  const film = filmOf(scene, bestHeight(shown), sound ?? shown.sound, seconds);
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(range) ?? [];
  const first = from ? Number(from) : to ? film.size - Number(to) : 0;
  const end = from && to ? Math.min(Number(to) + 1, film.size) : film.size;
  const headers = { 'content-type': 'video/mp4', 'accept-ranges': 'bytes' };
  if (first < 0 || first >= end) {
    return { status: 416, headers: { ...headers, 'content-range': `bytes */${film.size}` } };
  }
  return {
    status: range ? 206 : 200,
    headers: {
      ...headers,
      'content-length': String(end - first),
      ...(range ? { 'content-range': `bytes ${first}-${end - 1}/${film.size}` } : {}),
    },
    body: film.read(first, end),
  };
}

const LONGEST_FILM = 6 * 3600;

export const streams: Service = (asked) => {
  if (asked.service !== 'streams') return undefined;
  const [, wayName = '', sceneName = '', , file = ''] = asked.path.split('/');
  const way = Object.hasOwn(WAYS, wayName) ? WAYS[wayName] : undefined;
  const scene = Object.hasOwn(SCENES, sceneName) ? SCENES[sceneName] : undefined;
  if (!way || !scene) return undefined;
  const instead = way.guard?.(asked);
  if (instead === 'silence') return new Promise(() => {});
  if (instead) return instead;

  const sound = way.sound ?? scene.sound;
  if (file === 'index.m3u8' || file === 'play') return { headers: PLAYLIST, body: qualities(scene.heights) };
  if (file === 'stream.ts') return { headers: TRANSPORT, body: endless(sceneName, bestHeight(scene), sound) };
  const seconds = Number(/^(\d+)\.mp4$/.exec(file)?.[1]);
  if (seconds > 0 && seconds <= LONGEST_FILM) {
    return sendFilm(sceneName, seconds, asked.headers.range, sound);
  }
  const [, lines, number, ending] = /^(\d+)(?:-(\d+))?\.(m3u8|ts)$/.exec(file) ?? [];
  const height = Number(lines);
  if (!scene.heights.includes(height)) return undefined;
  if (ending === 'm3u8') return { headers: PLAYLIST, body: livePlaylist(height) };
  const segment = Number(number);
  const isThere = segment < segmentNow() && segment >= segmentNow() - 2 * IN_PLAYLIST;
  if (!isThere) return { status: 404 };
  const clip = clipOf(sceneName, height, sound);
  const rate = RATES[height]! / 8;
  return {
    headers: TRANSPORT,
    body: createTransport().beats(clip, segment * SEGMENT_BEATS, SEGMENT_BEATS, rate),
  };
};

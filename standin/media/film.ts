// A film file of any length: a clip that repeats. Only its head is kept; the rest is read out of the clip.
import { BEAT, CLIP_BEATS, type Clip, kindOfUnit, unitsOf } from './clips.ts';

export interface Film {
  size: number;
  /** The bytes from one place up to, not counting, another. */
  read(from: number, to: number): Generator<Uint8Array>;
}

const SOUND_FRAME = 1024;
const SOUND_RATE = 48_000;
const PICTURE_RATE = BEAT.pictures / BEAT.seconds;
const ADTS_HEADER = 7;
/** The parts of a picture that stand in the file's head instead. */
const HEAD_UNITS = { settings: 7, picture: 8, delimiter: 9 };

const bytes = (...values: number[]) => Uint8Array.from(values);
const long = (...values: number[]) => {
  const out = Buffer.alloc(values.length * 4);
  for (const [index, value] of values.entries()) out.writeUInt32BE(value, index * 4);
  return out;
};
const short = (...values: number[]) => bytes(...values.flatMap((value) => [value >> 8, value & 255]));

function box(name: string, ...content: Uint8Array[]): Buffer {
  const length = content.reduce((sum, piece) => sum + piece.length, 8);
  return Buffer.concat([long(length), Buffer.from(name), ...content]);
}

/** A part whose content begins with a version and flags. */
const full = (name: string, flags: number, ...content: Uint8Array[]) => box(name, long(flags), ...content);

const MATRIX = long(0x10000, 0, 0, 0, 0x10000, 0, 0, 0, 0x40000000);

interface Track {
  id: number;
  kind: 'vide' | 'soun';
  /** Units of time a second, and for each sample. */
  rate: number;
  step: number;
  samplesInBeat: number;
  /** The sizes of a whole clip's samples. */
  sizes: readonly number[];
  /** Where the samples of each beat of the clip begin, within the clip. */
  places: readonly number[];
  /** Samples of the clip that a viewer can jump to; none means all. */
  keys?: readonly number[];
  description: Uint8Array;
  size: readonly [width: number, height: number];
}

function trackBox(track: Track, beats: number, clipSize: number, start: number): Buffer {
  const { sizes, places, samplesInBeat, keys } = track;
  const count = beats * samplesInBeat;
  const seconds = beats * BEAT.seconds;
  const isSound = track.kind === 'soun';
  // Filled with the clip's sizes over and over.
  const sampleSizes = Buffer.alloc(count * 4, long(...sizes));
  const offsets = Buffer.alloc(beats * 8);
  for (let beat = 0; beat < beats; beat += 1) {
    const offset = start + Math.floor(beat / CLIP_BEATS) * clipSize + places[beat % CLIP_BEATS]!;
    offsets.writeUIntBE(offset, beat * 8 + 2, 6);
  }
  const jumps: number[] = [];
  for (let first = 0; keys && first < count; first += sizes.length) {
    for (const key of keys) if (first + key < count) jumps.push(first + key + 1);
  }
  return box(
    'trak',
    full(
      'tkhd',
      3,
      long(0, 0, track.id, 0, Math.round(seconds * 1000), 0, 0),
      short(0, 0, isSound ? 0x100 : 0, 0),
      MATRIX,
      long(...track.size.map((length) => length * 0x10000)),
    ),
    box(
      'mdia',
      full('mdhd', 0, long(0, 0, track.rate, count * track.step), short(0x55c4, 0)),
      full('hdlr', 0, long(0), Buffer.from(track.kind), long(0, 0, 0), bytes(0)),
      box(
        'minf',
        isSound ? full('smhd', 0, long(0)) : full('vmhd', 1, long(0, 0)),
        box('dinf', full('dref', 0, long(1), full('url ', 1))),
        box(
          'stbl',
          full('stsd', 0, long(1), track.description),
          full('stts', 0, long(1, count, track.step)),
          ...(keys ? [full('stss', 0, long(jumps.length, ...jumps))] : []),
          full('stsc', 0, long(1, 1, samplesInBeat, 1)),
          full('stsz', 0, long(0, count), sampleSizes),
          full('co64', 0, long(beats), offsets),
        ),
      ),
    ),
  );
}

/** A part of the sound's description: a kind, a length, the content. */
const tagged = (kind: number, ...content: Uint8Array[]) => {
  const all = Buffer.concat(content);
  return Buffer.concat([bytes(kind, all.length), all]);
};

function pictureDescription(
  settings: Uint8Array,
  picture: Uint8Array,
  width: number,
  height: number,
): Buffer {
  return box(
    'avc1',
    ...[long(0), short(0, 1), long(0, 0, 0, 0), short(width, height)],
    ...[long(0x480000, 0x480000, 0), short(1), new Uint8Array(32), short(24, 0xffff)],
    box(
      'avcC',
      ...[bytes(1, settings[1]!, settings[2]!, settings[3]!, 0xff, 0xe1)],
      ...[short(settings.length), settings, bytes(1), short(picture.length), picture],
    ),
  );
}

function soundDescription(): Buffer {
  // AAC's plain profile at 48 kHz with one channel.
  const decoder = tagged(5, bytes(0x11, 0x88));
  return box(
    'mp4a',
    ...[long(0), short(0, 1), long(0, 0), short(1, 16, 0, 0), long(SOUND_RATE * 0x10000)],
    full(
      'esds',
      0,
      tagged(
        3,
        short(0),
        bytes(0),
        tagged(4, bytes(0x40, 0x15, 0, 0, 0), long(0, 0), decoder),
        tagged(6, bytes(2)),
      ),
    ),
  );
}

interface Layout {
  content: Buffer;
  tracks: readonly Track[];
}

const layouts = new WeakMap<Clip, Layout>();

/** The clip as a file holds it: for each beat its pictures, then its sound. */
function layOut(clip: Clip, width: number, height: number): Layout {
  const known = layouts.get(clip);
  if (known) return known;
  const heads = new Map<number, Uint8Array>();
  const pictures = clip.pictures.map((picture) =>
    Buffer.concat(
      unitsOf(picture.bytes).flatMap((unit) => {
        const kind = kindOfUnit(unit);
        if (!Object.values(HEAD_UNITS).includes(kind)) return [long(unit.length), unit];
        heads.set(kind, unit);
        return [];
      }),
    ),
  );
  const sounds = clip.sounds.map((frame) => frame.subarray(ADTS_HEADER));
  const pieces: Uint8Array[] = [];
  const places = { pictures: [] as number[], sounds: [] as number[] };
  let size = 0;
  for (let beat = 0; beat < CLIP_BEATS; beat += 1) {
    for (const [kind, samples] of [
      ['pictures', pictures],
      ['sounds', sounds],
    ] as const) {
      places[kind].push(size);
      const some = samples.slice(beat * BEAT[kind], (beat + 1) * BEAT[kind]);
      pieces.push(...some);
      size += some.reduce((sum, sample) => sum + sample.length, 0);
    }
  }
  const tracks: Track[] = [
    {
      id: 1,
      kind: 'vide',
      rate: PICTURE_RATE,
      step: 1,
      samplesInBeat: BEAT.pictures,
      sizes: pictures.map((picture) => picture.length),
      places: places.pictures,
      keys: clip.pictures.flatMap(({ isKey }, index) => (isKey ? [index] : [])),
      description: pictureDescription(
        heads.get(HEAD_UNITS.settings)!,
        heads.get(HEAD_UNITS.picture)!,
        width,
        height,
      ),
      size: [width, height],
    },
    {
      id: 2,
      kind: 'soun',
      rate: SOUND_RATE,
      step: SOUND_FRAME,
      samplesInBeat: BEAT.sounds,
      sizes: sounds.map((frame) => frame.length),
      places: places.sounds,
      description: soundDescription(),
      size: [0, 0],
    },
  ];
  const layout = { content: Buffer.concat(pieces), tracks };
  layouts.set(clip, layout);
  return layout;
}

/** A film of that length, to the third of a second. */
export function createFilm(clip: Clip, height: number, seconds: number): Film {
  const beats = Math.max(1, Math.round(seconds / BEAT.seconds));
  const { content, tracks } = layOut(clip, Math.round((height * 16) / 9), height);
  const rest = beats % CLIP_BEATS;
  const restSize = rest ? tracks[0]!.places[rest]! : 0;
  const contentSize = Math.floor(beats / CLIP_BEATS) * content.length + restSize;

  const head = (start: number) =>
    Buffer.concat([
      box('ftyp', Buffer.from('isom'), long(512), Buffer.from('isomiso2avc1mp41')),
      box(
        'moov',
        full(
          'mvhd',
          0,
          long(0, 0, 1000, Math.round(beats * BEAT.seconds * 1000), 0x10000),
          ...[short(0x100, 0), long(0, 0), MATRIX, long(0, 0, 0, 0, 0, 0, 3)],
        ),
        ...tracks.map((track) => trackBox(track, beats, content.length, start)),
      ),
      // The length of what follows may not fit in the usual field.
      ...[
        long(1),
        Buffer.from('mdat'),
        long(Math.floor((contentSize + 16) / 2 ** 32), (contentSize + 16) % 2 ** 32),
      ],
    ]);
  // The head tells where the content begins, which depends on the head's own length.
  const opening = head(head(0).length);

  return {
    size: opening.length + contentSize,
    *read(from, to) {
      let at = from;
      if (at < opening.length) {
        yield opening.subarray(at, Math.min(to, opening.length));
        at = opening.length;
      }
      while (at < to) {
        const place = (at - opening.length) % content.length;
        const piece = content.subarray(place, Math.min(content.length, place + to - at));
        yield piece;
        at += piece.length;
      }
    },
  };
}

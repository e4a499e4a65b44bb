// Packs a clip into an MPEG transport stream that goes on for ever.
import { BEAT, CLIP_BEATS, type Clip } from './clips.ts';

const PACKET = 188;
const HEADER = 4;
/** Times count in these a second, and start again after 33 bits. */
const TICKS = 90_000;
const TURN = 2 ** 33;

const TABLE = 0;
const PROGRAMME = 0x1000;
const PICTURES = 0x100;
const SOUNDS = 0x101;

/** The picture is due this long after its bytes. */
const AHEAD = 0.5;

const EMPTY = Buffer.alloc(PACKET, 255);
EMPTY.set([0x47, 0x1f, 0xff, 0x10]);

/** A stand-in's bytes travel at the rate of real television: packets without content fill what our clips lack. */
const filler = (bytes: number) => Buffer.alloc(Math.max(0, Math.round(bytes / PACKET)) * PACKET, EMPTY);

/** The check sum that ends a table. */
function checkSum(bytes: readonly number[]): number[] {
  let sum = 0xffffffff;
  for (const byte of bytes) {
    sum ^= byte << 24;
    for (let bit = 0; bit < 8; bit += 1) sum = (sum << 1) ^ (sum < 0 ? 0x04c11db7 : 0);
  }
  return [sum >>> 24, (sum >>> 16) & 255, (sum >>> 8) & 255, sum & 255];
}

function table(kind: number, content: readonly number[]): Uint8Array {
  const bytes = [kind, 0xb0, content.length + 9, 0, 1, 0xc1, 0, 0, ...content];
  // A table ends where its packet does.
  const whole = Buffer.alloc(PACKET - HEADER, 255);
  whole.set([0, ...bytes, ...checkSum(bytes)]);
  return whole;
}

const high = (id: number) => 0xe0 | (id >> 8);
const TABLES = [
  [TABLE, table(0, [0, 1, high(PROGRAMME), PROGRAMME & 255])],
  [
    PROGRAMME,
    // Where the clock is, then the kinds of stream: H.264 and AAC.
    table(2, [
      ...[high(PICTURES), PICTURES & 255, 0xf0, 0],
      ...[0x1b, high(PICTURES), PICTURES & 255, 0xf0, 0],
      ...[0x0f, high(SOUNDS), SOUNDS & 255, 0xf0, 0],
    ]),
  ],
] as const;

/** A unit of pictures or sound with the moment it is due. */
function timed(id: number, seconds: number, pieces: readonly Uint8Array[]): Uint8Array {
  const time = Math.round((seconds + AHEAD) * TICKS) % TURN;
  const length = pieces.reduce((sum, piece) => sum + piece.length, 8);
  const isSound = id === SOUNDS;
  return Buffer.concat([
    Uint8Array.from([
      ...[0, 0, 1, isSound ? 0xc0 : 0xe0],
      // Pictures may be longer than the field can say.
      ...(isSound ? [length >> 8, length & 255] : [0, 0]),
      ...[0x80, 0x80, 5],
      0x21 | (Math.floor(time / 2 ** 30) << 1),
      Math.floor(time / 2 ** 22) & 255,
      (Math.floor(time / 2 ** 14) & 254) | 1,
      Math.floor(time / 2 ** 7) & 255,
      ((time * 2) & 254) | 1,
    ]),
    ...pieces,
  ]);
}

/** The stream's clock, as it stands in front of a picture. */
function clock(seconds: number, isKey: boolean): Uint8Array {
  const time = Math.round(seconds * TICKS) % TURN;
  return Uint8Array.from([
    isKey ? 0x50 : 0x10,
    Math.floor(time / 2 ** 25),
    Math.floor(time / 2 ** 17) & 255,
    Math.floor(time / 2 ** 9) & 255,
    Math.floor(time / 2) & 255,
    ((time & 1) << 7) | 0x7e,
    0,
  ]);
}

/** One stream: its packets are counted from call to call. */
export function createTransport() {
  const counts = new Map<number, number>();

  function packets(id: number, unit: Uint8Array, extra: Uint8Array = new Uint8Array()): Buffer {
    const first = extra.length ? extra.length + 1 : 0;
    const number = Math.ceil((unit.length + first) / (PACKET - HEADER));
    const out = Buffer.alloc(number * PACKET, 255);
    let from = 0;
    for (let packet = 0; packet < number; packet += 1) {
      const at = packet * PACKET;
      const count = counts.get(id) ?? 0;
      counts.set(id, (count + 1) & 15);
      const fixed = packet ? 0 : first;
      const size = Math.min(PACKET - HEADER - fixed, unit.length - from);
      // What the last packet lacks stands in front of its content.
      const gap = PACKET - HEADER - size;
      out.set([0x47, (packet ? 0 : 0x40) | (id >> 8), id & 255, (gap ? 0x30 : 0x10) | count], at);
      if (gap) {
        out[at + HEADER] = gap - 1;
        if (gap > 1) out[at + HEADER + 1] = 0;
        if (fixed) out.set(extra, at + HEADER + 1);
      }
      out.set(unit.subarray(from, from + size), at + PACKET - size);
      from += size;
    }
    return out;
  }

  return {
    /** So many beats of the clip, from the given one on, counted since the stream began. */
    beats(clip: Clip, from: number, count: number, bytesPerSecond: number): Buffer {
      const pieces = TABLES.map(([id, content]) => packets(id, content));
      for (let beat = from; beat < from + count; beat += 1) {
        const inClip = beat % CLIP_BEATS;
        const at = beat * BEAT.seconds;
        const sounds = clip.sounds.slice(inClip * BEAT.sounds, (inClip + 1) * BEAT.sounds);
        pieces.push(packets(SOUNDS, timed(SOUNDS, at, sounds)));
        for (let place = 0; place < BEAT.pictures; place += 1) {
          const picture = clip.pictures[inClip * BEAT.pictures + place]!;
          const due = at + (place * BEAT.seconds) / BEAT.pictures;
          const unit = timed(PICTURES, due, [picture.bytes]);
          pieces.push(packets(PICTURES, unit, clock(due, picture.isKey)));
        }
      }
      const length = pieces.reduce((sum, piece) => sum + piece.length, 0);
      return Buffer.concat([...pieces, filler(bytesPerSecond * count * BEAT.seconds - length)]);
    },
  };
}

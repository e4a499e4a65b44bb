// The clips that every stream and film is made of: moving pictures and sounds of equal length, which join at
// their ends without a seam. Pictures are H.264 without B frames, 25 a second, each behind a delimiter, every
// 80th a key picture; sounds are AAC at 48 kHz.
import { readOwn } from '../files.ts';

/** Pictures and sound meet exactly after this time: 8 pictures, 15 sound frames. */
export const BEAT = { seconds: 0.32, pictures: 8, sounds: 15 };
/** A segment begins with a key picture. */
export const SEGMENT_BEATS = 10;
export const SEGMENT_SECONDS = SEGMENT_BEATS * BEAT.seconds;
/** The whole clip. */
export const CLIP_BEATS = 40;

export interface Picture {
  /** With start codes and delimiter. */
  bytes: Uint8Array;
  isKey: boolean;
}

export interface Clip {
  pictures: readonly Picture[];
  /** Each with its ADTS header. */
  sounds: readonly Uint8Array[];
}

export interface Scene {
  /** The picture heights it is there in, lowest first. */
  heights: readonly number[];
  sound: Sound;
}

export type Sound = 'song' | 'water' | 'crowd' | 'news' | 'play' | 'loud' | 'quiet';

export const SCENES: Readonly<Record<string, Scene>> = {
  lake: { heights: [270, 432, 720, 1080], sound: 'water' },
  cricket: { heights: [270, 432, 720, 1080], sound: 'crowd' },
  kitchen: { heights: [270, 432, 720], sound: 'song' },
  lane: { heights: [270, 432, 720], sound: 'song' },
  meadow: { heights: [270, 432, 720], sound: 'play' },
  valley: { heights: [270, 432, 720], sound: 'water' },
  studio: { heights: [270, 432, 720], sound: 'news' },
  stage: { heights: [270, 720], sound: 'song' },
  /** The maker's own advertisement. */
  promo: { heights: [720], sound: 'play' },
  /** A narrower picture between two black bars. */
  bars: { heights: [432], sound: 'song' },
};

const DELIMITER = Buffer.from([0, 0, 0, 1, 9]);
const KEY_PICTURE = 5;

/** The parts of a stream of pictures, without their start codes; the first byte tells each one's kind. */
export function unitsOf(bytes: Uint8Array): Uint8Array[] {
  const starts: number[] = [];
  for (let at = 0; at + 3 < bytes.length; at += 1) {
    if (bytes[at] === 0 && bytes[at + 1] === 0 && bytes[at + 2] === 1) starts.push(at + 3);
  }
  return starts.map((start, index) => {
    let end = starts[index + 1] === undefined ? bytes.length : starts[index + 1]! - 3;
    while (end > start && bytes[end - 1] === 0) end -= 1;
    return bytes.subarray(start, end);
  });
}

export const kindOfUnit = (unit: Uint8Array) => unit[0]! & 31;

function readPictures(file: Uint8Array): Picture[] {
  const stream = Buffer.from(file.buffer, file.byteOffset, file.length);
  const pictures: Picture[] = [];
  for (let at = 0; at < stream.length; ) {
    const next = stream.indexOf(DELIMITER, at + DELIMITER.length);
    const end = next < 0 ? stream.length : next;
    const bytes = stream.subarray(at, end);
    pictures.push({ bytes, isKey: unitsOf(bytes).some((unit) => kindOfUnit(unit) === KEY_PICTURE) });
    at = end;
  }
  return pictures;
}

export function readSounds(file: Uint8Array): Uint8Array[] {
  const frames: Uint8Array[] = [];
  for (let at = 0; at < file.length; ) {
    const length = ((file[at + 3]! & 3) << 11) | (file[at + 4]! << 3) | (file[at + 5]! >> 5);
    frames.push(file.subarray(at, at + length));
    at += length;
  }
  return frames;
}

const clips = new Map<string, Clip>();

export function clipOf(scene: string, height: number, sound: Sound): Clip {
  const name = `${scene} ${height} ${sound}`;
  const clip = clips.get(name) ?? {
    pictures: readPictures(readOwn(`scenes/${scene}-${height}.h264`)),
    sounds: readSounds(readOwn(`sounds/${sound}.aac`)),
  };
  clips.set(name, clip);
  return clip;
}

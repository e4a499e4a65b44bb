// What the viewer chose, as the window tells of it: one line for each change, at the end of one file.
import {
  closeSync,
  fdatasync,
  fstatSync,
  fsyncSync,
  ftruncateSync,
  mkdirSync,
  openSync,
  readFileSync,
  writeFileSync,
} from 'node:fs';
import { join } from 'node:path';
import type { Change } from '../bridge.ts';
import { rename } from '../rename.ts';

export const CHOICES_FILE = 'choices.jsonl';
/** A power cut takes no more than the changes of this time. */
const SYNC_MS = 500;
/** The file is written anew when it has grown by this many letters: most of them are history by then. */
const GROWTH = 1_000_000;
/** No storage is behind by more changes. Removed keys that are older need not be removed there any more. */
const FURTHEST = 10_000;

export interface Choices {
  add(change: Change): void;
  /** The last change of each key. */
  all(): readonly Change[];
}

function parse(line: string): Change | undefined {
  try {
    const [number, key, text] = JSON.parse(line);
    const isChange = Number.isSafeInteger(number) && typeof key === 'string';
    return isChange && (text === null || typeof text === 'string') ? [number, key, text] : undefined;
  } catch {
    return undefined;
  }
}

/** A line's end on both sides: what a kill or a power cut leaves beside a line does it no harm. */
const lineOf = (change: Change) => `\n${JSON.stringify(change)}\n`;

/** Writes all of it or, on a disk without the room, nothing. */
function writeWhole(file: number, text: string): void {
  const { size } = fstatSync(file);
  try {
    writeFileSync(file, text);
  } catch (error) {
    ftruncateSync(file, size);
    throw error;
  }
}

function attempt(write: () => void): void {
  try {
    write();
  } catch (error) {
    console.error('Could not save', error);
  }
}

export function openChoices(folder: string, growth = GROWTH): Choices {
  const path = join(folder, CHOICES_FILE);
  const last = new Map<string, Change>();
  /** Not in the file yet. */
  const waiting = new Map<string, Change>();
  let file: number | undefined;
  let grown = 0;
  let isSynced = true;

  function read(): void {
    let text = '';
    try {
      text = readFileSync(path, 'utf8');
    } catch {
      // There is none at a first start.
    }
    for (const change of text.split('\n').map(parse)) if (change) last.set(change[1], change);
    grown = text.length;
  }

  /** At any kill, either the old file or the new one stands there. */
  function rewrite(): void {
    grown = 0;
    const newest = [...last.values()].reduce((most, [number]) => Math.max(most, number), 0);
    for (const [number, key, text] of last.values()) {
      if (text === null && number < newest - FURTHEST) last.delete(key);
    }
    const fresh = openSync(`${path}.tmp`, 'w');
    try {
      writeWhole(fresh, [...last.values()].map(lineOf).join(''));
      fsyncSync(fresh);
    } finally {
      closeSync(fresh);
    }
    if (file !== undefined) closeSync(file);
    file = undefined;
    rename(`${path}.tmp`, path);
    waiting.clear();
  }

  function append(change: Change): void {
    mkdirSync(folder, { recursive: true });
    file ??= openSync(path, 'a');
    const line = lineOf(change);
    writeWhole(file, line);
    waiting.delete(change[1]);
    grown += line.length;
    if (isSynced) setTimeout(sync, SYNC_MS);
    isSynced = false;
  }

  function sync(): void {
    isSynced = true;
    if (file !== undefined) fdatasync(file, () => {});
  }

  read();
  return {
    add(change) {
      last.set(change[1], change);
      waiting.set(change[1], change);
      if (grown > growth) attempt(rewrite);
      for (const each of waiting.values()) attempt(() => append(each));
    },
    all: () => [...last.values()],
  };
}

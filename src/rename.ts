// Gives a file or folder its name at last, also on Windows, where a scanner may hold for a moment what was just written.
import { renameSync } from 'node:fs';

const HELD = ['EBUSY', 'EPERM', 'EACCES'];
const LONGEST_MS = 1000;

/** Tries again for two seconds. Synchronous, so that no event comes between a change and its save. */
export function rename(from: string, to: string, move = renameSync): void {
  for (let wait = 10; ; wait *= 2) {
    try {
      move(from, to);
      return;
    } catch (error) {
      if (wait > LONGEST_MS || !HELD.includes((error as NodeJS.ErrnoException).code ?? '')) throw error;
    }
    Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, wait);
  }
}

// The host's one small file of saved state, written whole on every change.
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { rename } from '../rename.ts';

export const STORE_FILE = 'telvora-pc.json';

interface CrashRecord {
  /** The body of one crash-report document, waiting to be sent. */
  report?: object | undefined;
  /** The newest crash's error name and message. */
  lastError?: string;
  /** Fatal crashes on start, counted for `version`. */
  crashes?: number;
  version?: string;
}

export interface SavedState {
  crash?: CrashRecord;
  remoteOn?: boolean;
  /** The paired phones' tokens, protected. */
  remoteTokens?: string;
  /** What other versions wrote is written back as it was. */
  [other: string]: unknown;
}

export interface StateFile {
  state: SavedState;
  save(): void;
}

function read(file: string): SavedState {
  try {
    const found: unknown = JSON.parse(readFileSync(file, 'utf8'));
    const state = found && typeof found === 'object' && !Array.isArray(found) ? (found as SavedState) : {};
    // Only the viewer opens the phone's port, not a damaged value.
    if (typeof state.remoteOn !== 'boolean') delete state.remoteOn;
    return state;
  } catch {
    return {};
  }
}

export function openState(folder: string): StateFile {
  const file = join(folder, STORE_FILE);
  const state = read(file);
  return {
    state,
    // Synchronous, so that no event comes between a change and its save. With its text on the disk first, the rename
    // keeps the file whole at a power cut, too.
    save() {
      try {
        mkdirSync(folder, { recursive: true });
        writeFileSync(`${file}.tmp`, JSON.stringify(state, null, 1), { flush: true });
        rename(`${file}.tmp`, file);
      } catch (error) {
        console.error('Could not save', error);
      }
    },
  };
}

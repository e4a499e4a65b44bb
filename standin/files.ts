// The stand-in's own pictures, sounds and logos, beside its code.
import { existsSync, readFileSync } from 'node:fs';
import { pathToFileURL } from 'node:url';

/** Beside the built program as in the sources; a script run from elsewhere finds the sources' copy. */
const FOLDER = [new URL('files/', import.meta.url), new URL('standin/files/', pathToFileURL('./'))].find(
  (folder) => existsSync(folder),
);

const kept = new Map<string, Uint8Array>();

/** The file's bytes. The name is one of ours, never taken from a request. */
export function readOwn(name: string): Uint8Array {
  const bytes = kept.get(name) ?? readFileSync(new URL(name, FOLDER));
  kept.set(name, bytes);
  return bytes;
}

// The stand-in's own pictures, sounds and logos, beside its code.
import { existsSync, readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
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

const FONTS = new Map(
  [
    ['figtree', 'latin'],
    ['noto-sans-arabic', 'arabic'],
    ['noto-sans-devanagari', 'devanagari'],
  ].map(([family, script]) => [
    family,
    `@fontsource-variable/${family}/files/${family}-${script}-wght-normal.woff2`,
  ]),
);

/** One of the program's own typefaces; none where its packages are not at hand. */
export function readFont(family: string): Uint8Array | undefined {
  const file = FONTS.get(family);
  try {
    return file ? readFileSync(createRequire(import.meta.url).resolve(file)) : undefined;
  } catch {
    return undefined;
  }
}

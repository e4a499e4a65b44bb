// The two typefaces of all games. They travel inside the script, so that no page has to fetch them.
import fredoka from '@fontsource-variable/fredoka/files/fredoka-latin-wght-normal.woff2';
import outfit from '@fontsource-variable/outfit/files/outfit-latin-wght-normal.woff2';

const FACES: Readonly<Record<string, Uint8Array<ArrayBuffer>>> = { Fredoka: fredoka, Outfit: outfit };

/** Until a face is there, and where it can't be loaded, the next one of the font list serves. */
export function loadFonts(): void {
  for (const [family, bytes] of Object.entries(FACES)) {
    try {
      new FontFace(family, bytes, { weight: '300 900' }).load().then(
        (face) => document.fonts.add(face),
        () => {},
      );
    } catch {
      // A page without loadable fonts.
    }
  }
}

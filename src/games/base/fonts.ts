// The typefaces of all games. All but the one of the rarer signs travel inside the script, so that no page has to
// fetch them.
import fredoka from '@fontsource-variable/fredoka/files/fredoka-latin-wght-normal.woff2';
import outfit from '@fontsource-variable/outfit/files/outfit-latin-wght-normal.woff2';
import signs from './signs.otf';

/** Written in by the build: the parts of the emoji font, each with the signs that it holds. */
declare const EMOJI: readonly (readonly [file: string, signs: string])[];

const WEIGHTS = { weight: '300 900' };

/**
 * With a game's own faces, by their names. Until a face is there, and where it can't be loaded, the next one of the
 * font list serves.
 */
export function loadFonts(own: Readonly<Record<string, BufferSource>> = {}): void {
  try {
    const faces = Object.entries({ Fredoka: fredoka, Outfit: outfit, 'Game Signs': signs, ...own });
    for (const [name, bytes] of faces) {
      const face = new FontFace(name, bytes, WEIGHTS);
      face.load().then(
        () => {
          document.fonts.add(face);
          // As for a face that the page itself loads, so that whoever has painted words hears of it.
          document.fonts.dispatchEvent(new FontFaceSetLoadEvent('loadingdone', { fontfaces: [face] }));
        },
        () => {},
      );
    }
    for (const [file, unicodeRange] of EMOJI) {
      document.fonts.add(new FontFace('Game Emoji', `url(emoji/${file})`, { ...WEIGHTS, unicodeRange }));
    }
  } catch {
    // A page without loadable fonts.
  }
}

// The emoji of the games' texts, for machines that have no such font. It comes in parts of some hundred signs,
// and a page fetches a part when it first writes one of its signs.
import { cpSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

const PART = /url\(\.\/files\/([^)]+)\)[^}]*unicode-range:([^;}]+)/g;

/** Signs such as "▶" are in that font, too, but in texts they are letters like others. @param {string} range */
const isPicture = (range) =>
  /\p{Emoji_Presentation}|[\u{1f000}-\u{1faff}]/u.test(
    String.fromCodePoint(Number.parseInt(range.slice(2), 16)),
  );

/** Copies the font, and returns its parts' names with the signs in each. @param {string} root @param {string} folder */
export function copyEmoji(root, folder) {
  const source = join(root, 'node_modules/@infolektuell/noto-color-emoji');
  cpSync(join(source, 'files'), folder, { recursive: true });
  return [...readFileSync(join(source, 'index.css'), 'utf8').matchAll(PART)].map(([, name, ranges = '']) => [
    name,
    ranges
      .split(',')
      .map((range) => range.trim())
      .filter(isPicture)
      .join(),
  ]);
}

// Builds the games' pages: the kit, each game's own script, and the page that loads both.
import { cpSync, existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { build } from 'esbuild';
import { ROOT } from './setup.js';

const SOURCES = join(ROOT, 'src/games');
const EMOJI = join(ROOT, 'node_modules/@infolektuell/noto-color-emoji');
const EMOJI_PART = /url\(\.\/files\/([^)]+)\)[^}]*unicode-range:([^;}]+)/g;

/** @typedef {{ id: string, title: string, colour: string }} Game */

/** Signs such as "▶" are in that font, too, but in texts they are letters like others. @param {string} range */
const isPicture = (range) =>
  /\p{Emoji_Presentation}|[\u{1f000}-\u{1faff}]/u.test(
    String.fromCodePoint(Number.parseInt(range.slice(2), 16)),
  );

/** The parts of the emoji font, each a file with some hundred signs that a page fetches when it writes one of them. */
function emojiParts() {
  const css = readFileSync(join(EMOJI, 'index.css'), 'utf8');
  return [...css.matchAll(EMOJI_PART)].map(([, file, ranges = '']) => [
    file,
    ranges
      .split(',')
      .map((range) => range.trim())
      .filter(isPicture)
      .join(),
  ]);
}

/** The games of the table whose folders are there, and their entries. */
export function gamesOfTable() {
  /** @type {Game[]} */
  const table = JSON.parse(readFileSync(join(SOURCES, 'games.json'), 'utf8'));
  return table
    .map((game) => ({ ...game, entry: join(SOURCES, game.id, 'play.ts') }))
    .filter(({ entry }) => existsSync(entry));
}

/** @param {string} folder @param {import('esbuild').BuildOptions} common @param {(Game & { entry: string })[]} games */
export async function buildGames(folder, common, games) {
  await build({
    ...common,
    entryPoints: {
      kit: join(SOURCES, 'kit/kit.ts'),
      ...Object.fromEntries(games.map(({ id, entry }) => [id, entry])),
    },
    outdir: folder,
    sourcemap: 'linked',
    loader: { '.woff2': 'binary' },
    define: { ...common.define, EMOJI: JSON.stringify(emojiParts()) },
  });
  cpSync(join(EMOJI, 'files'), join(folder, 'emoji'), { recursive: true });
  const page = readFileSync(join(SOURCES, 'page.html'), 'utf8');
  for (const { id, title, colour } of games) {
    /** @type {Record<string, string>} */
    const words = { GAME_ID: id, GAME_TITLE: title.replaceAll('&', '&amp;'), GAME_COLOUR: colour };
    const text = page.replace(/GAME_\w+/g, (word) => words[word] ?? word);
    writeFileSync(join(folder, `${id}.html`), text);
  }
}

// Builds the games' pages: the kit, each game's own script, and the page that loads both.
import { cpSync, existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { build } from 'esbuild';
import { ROOT } from './root.js';

const SOURCES = join(ROOT, 'src/games');
const EMOJI = join(ROOT, 'node_modules/@infolektuell/noto-color-emoji');
const EMOJI_PART = /url\(\.\/files\/([^)]+)\)[^}]*unicode-range:([^;}]+)/g;

/** The folders beside the games that hold what games stand on. */
const COMMON = ['base', 'kit', 'shared', 'three'];

/** What a page loads before the game's own script. */
const PAGES = {
  /** The games kit and its canvas. */
  kit: '<canvas id="game" tabindex="0"></canvas>\n    <script src="kit.js"></script>',
  /** A turning circle, where the game takes longer than a moment to build its page. */
  own: `<div class="coming"></div>
    <style>
      .coming { position: fixed; inset: 0; margin: auto; width: 56px; height: 56px; box-sizing: border-box; border: 5px solid #fff3; border-top-color: #fffc; border-radius: 50%; animation: coming-turn .9s linear infinite, coming-in .1s .4s backwards; }
      .coming:has(~ :not(style, script)) { display: none; }
      @keyframes coming-turn { to { transform: rotate(1turn); } }
      @keyframes coming-in { from { opacity: 0; } }
    </style>`,
};

/** @typedef {{ id: string, title: string, colour: string, page: keyof typeof PAGES, entry: string }} Game */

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

/** What the game's folder says of it. @param {string} id @returns {Game} */
function readGame(id) {
  const about = join(SOURCES, id, 'game.json');
  const entry = join(SOURCES, id, 'play.ts');
  for (const file of [about, entry]) if (!existsSync(file)) throw new Error(`A game without its ${file}`);
  const { title, colour, page, ...rest } = JSON.parse(readFileSync(about, 'utf8'));
  const isWhole = title && /^#[\da-f]{6}$/i.test(colour) && Object.hasOwn(PAGES, page);
  if (!isWhole || Object.keys(rest).length) {
    const kinds = Object.keys(PAGES).join('" or "');
    throw new Error(`${about} takes a title, a colour such as "#0b1a3a", and the page "${kinds}"`);
  }
  return { id, title, colour, page, entry };
}

/** Every folder beside the common ones is a game. */
export const findGames = () =>
  readdirSync(SOURCES, { withFileTypes: true })
    .filter((entry) => entry.isDirectory() && !COMMON.includes(entry.name))
    .map(({ name }) => readGame(name));

/** @param {string} folder @param {import('esbuild').BuildOptions} common @param {Game[]} games */
export async function buildGames(folder, common, games) {
  const entries = (/** @type {Game['page']} */ kind) =>
    Object.fromEntries(games.filter(({ page }) => page === kind).map(({ id, entry }) => [id, entry]));
  /** @param {Record<string, string>} entryPoints @param {import('esbuild').Format} format */
  const bundle = (entryPoints, format) =>
    build({
      ...common,
      entryPoints,
      format,
      outdir: folder,
      sourcemap: 'linked',
      loader: { '.woff2': 'binary', '.otf': 'binary' },
      define: { ...common.define, EMOJI: JSON.stringify(emojiParts()) },
    });
  await Promise.all([
    bundle({ kit: join(SOURCES, 'kit/kit.ts'), ...entries('kit') }, 'iife'),
    // Modules may wait on their way, as 3D games do for their title.
    bundle(entries('own'), 'esm'),
  ]);
  cpSync(join(EMOJI, 'files'), join(folder, 'emoji'), { recursive: true });
  const template = readFileSync(join(SOURCES, 'page.html'), 'utf8');
  for (const { id, title, colour, page } of games) {
    /** @type {Record<string, string>} */
    const words = {
      GAME_ID: id,
      GAME_TITLE: title.replaceAll('&', '&amp;'),
      GAME_COLOUR: colour,
      GAME_TYPE: page === 'own' ? 'module' : 'text/javascript',
      GAME_KIT: PAGES[page],
      // What the game's script imports of style sheets comes out as one.
      GAME_STYLES: existsSync(join(folder, `${id}.css`)) ? `<link rel="stylesheet" href="${id}.css" />` : '',
    };
    const text = template.replace(/GAME_\w+/g, (word) => words[word] ?? word);
    writeFileSync(join(folder, `${id}.html`), text);
  }
}

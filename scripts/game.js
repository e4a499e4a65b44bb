// Opens a game in the program's window, by its name or id, and opens it anew whenever its code has changed. Back leads
// to the list of all games, and of the screens that no other screen opens; without a name it begins there:
//
//      node scripts/game.js chess
//
// On a machine without a display: xvfb-run node scripts/game.js chess
import { on, once } from 'node:events';
import { existsSync, readFileSync, rmSync, watch, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { WebSocket } from 'ws';
import { findGames } from './games.js';
import { ROOT } from './root.js';
import { stop } from './settings.js';

const games = findGames();
const plain = (/** @type {string} */ name) => name.toLowerCase().replace(/[^a-z\d]/g, '');
const wanted = plain(process.argv.slice(2).join(' '));
const screens = [
  { id: 'games', title: 'the games screen' },
  { id: 'cameras', title: 'the cameras section' },
];
const all = [...games, ...screens];
const id = all.find((one) => wanted && [one.id, plain(one.title)].includes(wanted))?.id;
if (wanted && !id) stop(`Which game? ${all.map(({ id, title }) => `${title} (${id})`).join(', ')}`);

// The window keeps what it keeps in a folder of its own.
const userData = join(ROOT, 'node_modules/.cache/games');
const portFile = join(userData, 'engine/DevToolsActivePort');
rmSync(portFile, { force: true });
Object.assign(process.env, { PARLUNE_USER_DATA: userData, PARLUNE_DEBUG_PORT: '0' });
await import('./start.js');

const { build } = await import('esbuild');
const { LOADERS, written } = await import('./build.js');
const { buildGames } = await import('./games.js');
const ui = join(ROOT, 'dist/ui');

/** The page with the list, beside the program's own. */
async function buildList() {
  await build({
    entryPoints: [join(ROOT, 'scripts/gamelist.ts')],
    outfile: join(ui, 'gamelist.js'),
    bundle: true,
    format: 'esm',
    define: { ...written(), ALL_GAMES: JSON.stringify(games.map(({ id, title }) => ({ id, title }))) },
    loader: LOADERS,
  });
  const page = readFileSync(join(ui, 'index.html'), 'utf8').replace('app.js', 'gamelist.js');
  writeFileSync(join(ui, 'gamelist.html'), page.replace(/<div class="start">.*?<\/div><\/div>/s, ''));
}

/** The window's own page, once it has begun. */
async function findWindow() {
  for (;;) {
    await wait(200);
    const port = existsSync(portFile) ? readFileSync(portFile, 'utf8').split('\n')[0] : '';
    const answer = port ? await fetch(`http://127.0.0.1:${port}/json/list`).catch(() => null) : null;
    /** @type {{ url: string, webSocketDebuggerUrl: string }[]} */
    const pages = answer ? await answer.json() : [];
    const found = pages.find(({ url }) => url.endsWith('/index.html'));
    if (found) return found;
  }
}

const [{ url, webSocketDebuggerUrl }] = await Promise.all([findWindow(), buildList()]);
const socket = new WebSocket(webSocketDebuggerUrl);
await once(socket, 'open');
let asked = 0;
/** @param {string} method @param {object} [params] */
function ask(method, params = {}) {
  asked += 1;
  socket.send(JSON.stringify({ id: asked, method, params }));
}

// The window brings back a page that is left before it is all there.
const isThere = `document.readyState === 'complete' && location.href === ${JSON.stringify(url)}`;
ask('Page.enable');
ask('Runtime.evaluate', { expression: isThere });
for await (const [told] of on(socket, 'message')) {
  if (/"Page.loadEventFired"|"value":true/.test(told)) break;
}
ask('Page.navigate', { url: new URL(`gamelist.html${id ? `#${id}` : ''}`, url).href });

/** @type {NodeJS.Timeout | undefined} */
let soon;
watch(join(ROOT, 'src/games'), { recursive: true }, () => {
  clearTimeout(soon);
  soon = setTimeout(() => {
    buildGames(join(ui, 'shared/games'), { bundle: true, define: written() }, games).then(
      () => ask('Page.reload'),
      () => {
        // The builder has said what is wrong.
      },
    );
  }, 100);
});

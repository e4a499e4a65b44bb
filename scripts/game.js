// Opens one game in the program's window, and opens it anew whenever its code has changed:
//
//      node scripts/game.js colorpour
//
// On a machine without a display: xvfb-run node scripts/game.js colorpour
import { existsSync, readFileSync, rmSync, watch } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { WebSocket } from 'ws';
import { ROOT } from './root.js';

const [id = ''] = process.argv.slice(2);
if (!existsSync(join(ROOT, 'src/games', id, 'play.ts'))) throw new Error(`There is no game "${id}"`);

// The window keeps what it keeps in a folder of its own.
const userData = join(ROOT, 'node_modules/.cache/games');
const portFile = join(userData, 'engine/DevToolsActivePort');
rmSync(portFile, { force: true });
Object.assign(process.env, { PARLUNE_USER_DATA: userData, PARLUNE_DEBUG_PORT: '0' });
await import('./start.js');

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

const { url, webSocketDebuggerUrl } = await findWindow();
const socket = new WebSocket(webSocketDebuggerUrl);
await new Promise((opened) => socket.once('open', opened));
const params = { url: new URL(`/shared/games/${id}.html`, url).href };
const open = () => socket.send(JSON.stringify({ id: 1, method: 'Page.navigate', params }));
open();

const { written } = await import('./build.js');
const { buildGames, findGames } = await import('./games.js');
/** @type {NodeJS.Timeout | undefined} */
let soon;
watch(join(ROOT, 'src/games'), { recursive: true }, () => {
  clearTimeout(soon);
  soon = setTimeout(() => {
    const games = findGames().filter((game) => game.id === id);
    buildGames(join(ROOT, 'dist/ui/shared/games'), { bundle: true, define: written() }, games).then(
      open,
      () => {
        // The builder has said what is wrong.
      },
    );
  }, 100);
});

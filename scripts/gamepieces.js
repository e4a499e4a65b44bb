// Takes pictures of all that the games share, in a wide and a narrow window: node scripts/gamepieces.js
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { chromium } from 'playwright-core';
import { findBrowser } from './browser.js';
import { buildGames } from './games.js';
import { ROOT } from './root.js';

const folder = join(ROOT, 'dist/gamepieces');
const entry = join(ROOT, 'test/pieces/games.ts');
// This page lies outside src/games, where findGames looks, so its record is written by hand. Its
// id names pieces.html, and "kit" has the page load kit.js before its own script.
await buildGames(folder, { bundle: true }, [
  { id: 'pieces', title: 'Pieces of the games', colour: '#160b33', page: 'kit', entry },
]);
const browser = await chromium.launch({
  executablePath: findBrowser() ?? '',
  args: ['--allow-file-access-from-files'],
});
for (const [name, width, height] of /** @type {const} */ ([
  ['wide', 1920, 1080],
  ['narrow', 620, 1100],
])) {
  const tab = await browser.newPage({ viewport: { width, height } });
  tab.on('pageerror', (error) => console.error(error));
  for (const screen of ['pieces', 'menu', 'calendar', 'panel', 'over', 'cards', 'dice', 'cast']) {
    await tab.goto(`${pathToFileURL(join(folder, 'pieces.html')).href}#${screen}`);
    // Going to an address that differs only after the "#" loads nothing anew, as from #pieces to
    // #menu; the reload makes the page start with that screen.
    await tab.reload();
    await tab.waitForTimeout(1500);
    // Names such as menu-narrow.png stay the same, so a later run replaces the pictures.
    const path = join(folder, `${screen}-${name}.png`);
    await tab.screenshot({ path });
    console.log(path);
  }
}
await browser.close();

// Takes pictures of all pieces of the screens, in every set of colours: node scripts/pieces.js
import { cpSync, mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { build } from 'esbuild';
import { chromium } from 'playwright-core';
import { findBrowser } from './browser.js';
import { LOADERS, written } from './build.js';
import { ROOT } from './root.js';

const folder = join(ROOT, 'dist/pieces');
mkdirSync(folder, { recursive: true });
// The page written below loads both results by name from its own folder, so names and place have
// to match.
await build({
  entryPoints: ['pieces.ts', 'pieces.css'].map((name) => join(ROOT, 'test/pieces', name)),
  outdir: folder,
  bundle: true,
  loader: LOADERS,
  define: written(),
});
cpSync(join(ROOT, 'standin/files'), join(folder, 'pictures'), { recursive: true });
const page = join(folder, 'pieces.html');
writeFileSync(
  page,
  '<!doctype html><meta charset="utf-8"><link rel="stylesheet" href="pieces.css"><body><script src="pieces.js"></script>',
);

const browser = await chromium.launch({ executablePath: findBrowser() ?? '' });
const tab = await browser.newPage({ viewport: { width: 1920, height: 1080 } });
await tab.goto(pathToFileURL(page).href);
// Takes the time out of animations and transitions, so that a picture shows the pieces at rest and
// not halfway.
await tab.addStyleTag({ content: '* { animation-duration: 0s !important; transition: none !important; }' });
const session = await tab.context().newCDPSession(tab);
// The browser wants the DOM domain switched on before the CSS one.
await session.send('DOM.enable');
await session.send('CSS.enable');
const { root } = await session.send('DOM.getDocument');
const { nodeIds } = await session.send('DOM.querySelectorAll', { nodeId: root.nodeId, selector: '.lit' });
// Only one element of a page can have the real focus; forcing the state shows them all focused in
// the same picture.
for (const nodeId of nodeIds)
  await session.send('CSS.forcePseudoState', { nodeId, forcedPseudoClasses: ['focus'] });
// looks and wear are globals of the page's script. JSON.stringify turns the name into a quoted
// literal for the code that runs there.
for (const look of await tab.evaluate('looks')) {
  await tab.evaluate(`wear(${JSON.stringify(look)})`);
  const path = join(folder, `${look}.png`);
  await tab.screenshot({ path });
  console.log(path);
}
await browser.close();

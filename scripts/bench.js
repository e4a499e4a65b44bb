// Measures how fast the program is, as ratios within one run, and prints them beside their limits.
// Words behind "npm run bench --" choose the files whose names hold one of them. The id of a game measures that game.
import { existsSync, mkdirSync, readdirSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { ROOT } from './root.js';
import { setUp } from './setup.js';

await setUp({ forTests: true });
const { build } = await import('esbuild');
const { written } = await import('./build.js');

const isGame = (/** @type {string} */ word) => existsSync(join(ROOT, 'src/games', word, 'bench.ts'));
const chosen = process.argv.slice(2).map((word) => (isGame(word) ? 'games' : word));
const folder = join(ROOT, 'node_modules/.cache/bench');
mkdirSync(folder, { recursive: true });
for (const name of readdirSync(join(ROOT, 'bench'))) {
  if (!name.endsWith('.bench.ts') || (chosen.length && !chosen.some((word) => name.includes(word)))) continue;
  const outfile = join(folder, name.replace('.ts', '.js'));
  await build({
    entryPoints: [join(ROOT, 'bench', name)],
    outfile,
    bundle: true,
    platform: 'node',
    format: 'esm',
    packages: 'external',
    define: written(),
  });
  await import(pathToFileURL(outfile).href);
}
rmSync(folder, { recursive: true });
process.exit();

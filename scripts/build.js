// Builds the program into dist/ (or the folder given): the host, the pages and the stand-in.
import { cpSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { build, stop as stopBuilder } from 'esbuild';
import { buildGames, findGames } from './games.js';
import { ROOT } from './root.js';
import { readSettings, stop } from './settings.js';

/** The version of the TV app whose screens and rules this build follows. */
const MATCHES = '1.12.5';

/** How the pages get files that are no code. @type {import('esbuild').BuildOptions['loader']} */
export const LOADERS = { '.otf': 'file', '.woff2': 'file', '.png': 'file', '.jpg': 'file', '.svg': 'text' };

/** What the build writes into the code: its record, and the settings of the file that PARLUNE_CONFIG names. */
export function written() {
  const { version } = JSON.parse(readFileSync(join(ROOT, 'package.json'), 'utf8'));
  const { tvClientSecret = '', ...config } = readSettings();
  return {
    BUILD_RECORD: JSON.stringify({ version, matches: MATCHES, tvClientSecret }),
    SUPPLIED_CONFIG: JSON.stringify(config),
  };
}

/** What a module of the program exports. @param {string} file @param {Record<string, string>} [define] */
export async function load(file, define = {}) {
  const entryPoints = [join(ROOT, file)];
  const made = await build({ entryPoints, bundle: true, write: false, format: 'esm', define });
  const code = Buffer.from(made.outputFiles[0]?.text ?? '').toString('base64');
  return import(`data:text/javascript;base64,${code}`);
}

/** A misspelt setting would leave its default in place without a word. @param {Record<string, string>} define */
async function checkSettings(define) {
  const { DEFAULTS } = await load('src/config.ts', { ...define, SUPPLIED_CONFIG: '{}' });
  const unknown = Object.keys(JSON.parse(define.SUPPLIED_CONFIG ?? '{}')).filter(
    (name) => !(name in DEFAULTS),
  );
  if (unknown.length) stop(`PARLUNE_CONFIG names settings that don't exist: ${unknown.join(', ')}`);
}

/** @param {string} folder */
export async function buildAll(folder) {
  const define = written();
  await checkSettings(define);
  rmSync(folder, { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });
  /** @type {import('esbuild').BuildOptions} */
  const common = { bundle: true, define, absWorkingDir: ROOT, logLevel: 'warning', target: 'es2023' };
  /** @type {import('esbuild').BuildOptions} */
  const node = {
    ...common,
    platform: 'node',
    format: 'esm',
    // What is built runs anywhere; packages of the older kind ask for Node's own modules by "require".
    banner: {
      js: "import { createRequire as openRequire } from 'node:module'; const require = openRequire(import.meta.url);",
    },
  };
  await Promise.all([
    build({ ...node, entryPoints: ['src/host/main.ts'], outfile: join(folder, 'host/main.js') }),
    build({
      ...common,
      entryPoints: ['src/host/preload.ts', 'src/host/viewscript.ts'],
      outdir: join(folder, 'host'),
    }),
    build({ ...node, entryPoints: ['standin/main.ts'], outfile: join(folder, 'standin/main.js') }),
    build({
      ...common,
      entryPoints: [
        'src/ui/app.ts',
        'src/ui/rescue.ts',
        'src/ui/folder.ts',
        'src/ui/styles/frame.css',
        'src/ui/styles/screens.css',
        'src/ui/styles/rescue.css',
      ],
      outdir: join(folder, 'ui'),
      entryNames: '[name]',
      assetNames: 'files/[name]-[hash]',
      format: 'esm',
      sourcemap: 'linked',
      loader: LOADERS,
    }),
    build({
      ...common,
      entryPoints: ['src/ui/player/librarycode.ts'],
      outfile: join(folder, 'ui/libraries.js'),
      format: 'esm',
    }),
    build({
      ...common,
      entryPoints: ['src/ui/radio/page/radio.ts', 'src/ui/radio/page/page.css'],
      outdir: join(folder, 'ui/shared/radio'),
      sourcemap: 'linked',
      loader: LOADERS,
    }),
    build({
      ...common,
      entryPoints: ['src/ui/cameras/page/page.ts'],
      outfile: join(folder, 'ui/shared/cameras.js'),
    }),
    buildGames(join(folder, 'ui/shared/games'), common, findGames()),
  ]);
  for (const name of readdirSync(join(ROOT, 'src/ui'))) {
    if (/\.(html|png)$/.test(name)) cpSync(join(ROOT, 'src/ui', name), join(folder, 'ui', name));
  }
  for (const file of ['index.html', 'stations/places.json']) {
    cpSync(join(ROOT, 'src/ui/radio/page', file), join(folder, 'ui/shared/radio', basename(file)));
  }
  cpSync(join(ROOT, 'src/ui/info/traffic/cameras'), join(folder, 'ui/shared'), { recursive: true });
  cpSync(join(ROOT, 'node_modules/country-flag-icons/3x2'), join(folder, 'ui/flags'), { recursive: true });
  cpSync(join(ROOT, 'src/ui/quran/data'), join(folder, 'ui/shared/quran'), { recursive: true });
  cpSync(join(ROOT, 'standin/files'), join(folder, 'standin/files'), { recursive: true });
  const index = readFileSync(join(ROOT, 'src/ui/index.html'), 'utf8');
  writeFileSync(join(folder, 'ui/boot.html'), index.replace(/<!-- The program -->.*(?=<\/body>)/s, ''));
  writeFileSync(join(folder, 'package.json'), '{ "type": "module" }\n');
  // The builder's own process would stay as long as this one: for a start, until the program is closed.
  await stopBuilder();
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) {
  await buildAll(process.argv[2] ?? join(ROOT, 'dist'));
}

// All the set-up there is: packages, a browser, the build. What has not changed is not done again.
import { execFileSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { findBrowser, noBrowser, which } from './browser.js';
import { npm, ROOT } from './root.js';
import { readSettings, stop } from './settings.js';

/** What only the tests need: a screen in memory, a window manager and a mouse. Command, then Debian's package. */
const TEST_TOOLS = { Xvfb: 'xvfb', openbox: 'openbox', xdotool: 'xdotool' };

/** @param {string} text */
const hash = (text) => createHash('sha256').update(text).digest('hex');

/** Runs the step unless the file holds this stamp already. @param {string} file @param {string} stamp */
async function once(file, stamp, /** @type {() => unknown} */ step) {
  if (existsSync(file) && readFileSync(file, 'utf8') === stamp) return;
  await step();
  writeFileSync(file, stamp);
}

function installPackages() {
  console.log('Installing packages…');
  if (!npm('ci', ROOT)) stop('The packages could not be installed: npm ci failed.');
}

/** @param {boolean} forTests */
function installSystem(forTests) {
  const missing = Object.entries(forTests ? TEST_TOOLS : {})
    .filter(([command]) => !which(command))
    .map(([, name]) => name);
  if (!findBrowser()) {
    if (process.env.PARLUNE_BROWSER) stop(noBrowser());
    missing.push('chromium');
  }
  if (!missing.length) return;
  const names = missing.join(' ');
  if (process.getuid?.() !== 0 || !which('apt-get')) {
    stop(`Please install ${names} first${which('apt-get') ? `: sudo apt-get install ${names}` : ''}.`);
  }
  console.log(`Installing ${names}…`);
  /** @param {string[]} words */
  const apt = (...words) =>
    execFileSync('apt-get', words, {
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    });
  apt('update', '-qq');
  apt('install', '-y', '-qq', '--no-install-recommends', ...missing);
}

/** Changes whenever a file of the sources does. @param {string} folder @returns {string} */
function traceOf(folder) {
  const entries = readdirSync(folder, { withFileTypes: true });
  return entries
    .map((entry) => {
      const path = join(folder, entry.name);
      if (entry.isDirectory()) return traceOf(path);
      const { mtimeMs, size } = statSync(path);
      return `${path} ${mtimeMs} ${size}`;
    })
    .join('\n');
}

async function buildProgram() {
  const sources = ['src', 'standin', 'scripts'].map((folder) => traceOf(join(ROOT, folder)));
  // The version and the packages go into the build too.
  const files = ['package.json', 'package-lock.json'].map((name) => readFileSync(join(ROOT, name), 'utf8'));
  const stamp = hash([...sources, ...files, JSON.stringify(readSettings())].join('\n'));
  await once(join(ROOT, 'dist/stamp'), stamp, async () => {
    console.log('Building…');
    const { buildAll } = await import('./build.js');
    await buildAll(join(ROOT, 'dist'));
  });
}

/** @param {{ forTests: boolean }} options */
export async function setUp({ forTests }) {
  const lock = hash(readFileSync(join(ROOT, 'package-lock.json'), 'utf8'));
  await once(join(ROOT, 'node_modules/.installed'), lock, installPackages);
  installSystem(forTests);
  await buildProgram();
}

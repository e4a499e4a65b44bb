// Packages for one piece of work: lists that are too large to be installed with the program for its sake.
import { mkdtempSync, rmSync } from 'node:fs';
import { createRequire } from 'node:module';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { npm } from './root.js';

/** Installs them for as long as the script runs, and returns a `require` that finds them. @param {string[]} packages */
export function openPackages(...packages) {
  const folder = mkdtempSync(join(tmpdir(), 'packages-'));
  process.on('exit', () => rmSync(folder, { recursive: true, force: true }));
  if (!npm(`install --no-save --prefix . ${packages.join(' ')}`, folder))
    throw new Error('The lists could not be had.');
  return createRequire(join(folder, 'here.js'));
}

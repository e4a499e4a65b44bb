// The project's folder, and npm in it or elsewhere.
import { spawnSync } from 'node:child_process';
import { dirname } from 'node:path';
import { fileURLToPath } from 'node:url';

export const ROOT = dirname(dirname(fileURLToPath(import.meta.url)));

/**
 * Whether npm did it. On Windows it is a command file, which only the shell can run: no word may need quotes.
 * @param {string} words @param {string} folder
 */
export const npm = (words, folder) =>
  spawnSync(`npm ${words}`, { cwd: folder, stdio: ['ignore', 'ignore', 'inherit'], shell: true }).status ===
  0;

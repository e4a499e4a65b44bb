// Sets up what is missing and opens the program in its window.
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { ROOT } from './root.js';
import { stop } from './settings.js';
import { setUp } from './setup.js';

const { platform, env } = process;
if (platform === 'linux' && !env.DISPLAY && !env.WAYLAND_DISPLAY) {
  stop('There is no display to open a window on. This gives it one in memory: xvfb-run npm start');
}
await setUp({ forTests: false });
// Not in a process of its own: the window would be there later.
await import(pathToFileURL(join(ROOT, 'dist/host/main.js')).href);

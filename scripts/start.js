// Sets up what is missing and opens the program in its window.
import { spawn } from 'node:child_process';
import { join } from 'node:path';
import { ROOT } from './root.js';
import { setUp, stop } from './setup.js';

const { platform, env } = process;
if (platform === 'linux' && !env.DISPLAY && !env.WAYLAND_DISPLAY) {
  stop('There is no display to open a window on. This gives it one in memory: xvfb-run npm start');
}
await setUp({ forTests: false });
const program = spawn(process.execPath, [join(ROOT, 'dist/host/main.js')], { stdio: 'inherit' });
program.on('exit', (code) => process.exit(code ?? 1));
for (const signal of /** @type {const} */ (['SIGINT', 'SIGTERM'])) {
  process.on(signal, () => program.kill(signal));
}

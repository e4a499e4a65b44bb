// Starts the machine's own Chromium, or Edge on Windows, as the program's engine.
import { type ChildProcess, execFile, spawn } from 'node:child_process';
import { existsSync } from 'node:fs';
import { mkdir, readFile, rm, symlink } from 'node:fs/promises';
import { delimiter, join } from 'node:path';
import type { Readable, Writable } from 'node:stream';
import { promisify } from 'node:util';
import { findBrowser } from '../../scripts/browser.js';
import { APP_ID, FILES_HOST } from './files.ts';
import { connect, type Engine } from './protocol.ts';
import { NoEngine, type ShellOptions } from './shell.ts';

const FLAGS = [
  '--remote-debugging-pipe',
  '--no-first-run',
  // Without it a bar over the window warns of the flags that make the shell.
  '--test-type',
  '--no-default-browser-check',
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-sync',
  '--disable-pinch',
  // Channels start by themselves, and several play at once whichever window is in front.
  '--autoplay-policy=no-user-gesture-required',
  '--disable-background-timer-throttling',
  '--disable-renderer-backgrounding',
  '--disable-backgrounding-occluded-windows',
  // Without a graphics card, 3D is drawn by the processor: otherwise the engine shows none at all.
  '--enable-unsafe-swiftshader',
  // Otherwise every full screen begins with a note on how to leave it. Edge means something else by this word.
  ...(process.platform === 'win32' ? [] : ['--kiosk']),
];

const FEATURES = ['IsolatedWebApps', 'IsolatedWebAppDevMode', 'ControlledFrame'];

const UNKNOWN_MAJOR = '138';

/** Installing the pages as an application would write a menu entry for the user; these tools do that. */
const MENU_TOOLS = ['xdg-desktop-menu', 'xdg-icon-resource', 'update-desktop-database'];

async function withoutMenuTools(folder: string): Promise<string> {
  await mkdir(folder, { recursive: true });
  for (const tool of MENU_TOOLS) {
    await rm(join(folder, tool), { force: true });
    await symlink('/bin/true', join(folder, tool));
  }
  return [folder, process.env.PATH].join(delimiter);
}

/** The engine's major version. The profile tells that of its last run; asking the engine takes a while. */
async function majorVersion(file: string, profile: string): Promise<string> {
  const kept = await readFile(join(profile, 'Last Version'), 'utf8').catch(() => '');
  if (kept) return Number.parseInt(kept, 10).toString();
  if (process.platform === 'win32') return UNKNOWN_MAJOR; // there the question opens a window
  const answer = await promisify(execFile)(file, ['--version'], { timeout: 10_000 }).catch(() => null);
  return /(\d+)\.\d+\.\d+/.exec(answer?.stdout ?? '')?.[1] ?? UNKNOWN_MAJOR;
}

export interface Running {
  engine: Engine;
  process: ChildProcess;
  userAgent: string;
}

const profileOf = (userData: string) => join(userData, 'engine');

/** Whether an earlier start has installed the program's pages as an application. */
export const isInstalled = (userData: string): boolean =>
  existsSync(join(profileOf(userData), 'Default/Web Applications/Manifest Resources', APP_ID));

/** With `opensWindow` the engine opens the application's first window by itself. */
export async function startBrowser(
  options: ShellOptions,
  filesPort: number,
  opensWindow: boolean,
): Promise<Running> {
  const file = findBrowser();
  if (!file) throw new NoEngine('No Chromium browser was found. Install one, or name it in PARLUNE_BROWSER.');
  const profile = profileOf(options.userData);
  await mkdir(profile, { recursive: true });
  await rm(join(profile, 'DevToolsActivePort'), { force: true });
  const userAgent = options.userAgent.replace('<major>', await majorVersion(file, profile));
  const names = [...(options.names ?? [])].map(([name, port]) => `MAP ${name} 127.0.0.1:${port}`);
  const flags = [
    ...FLAGS,
    `--user-data-dir=${profile}`,
    `--user-agent=${userAgent}`,
    `--enable-features=${FEATURES.join(',')}`,
    `--host-resolver-rules=${[`MAP ${FILES_HOST}:80 127.0.0.1:${filesPort}`, ...names].join(',')}`,
  ];
  if (options.trustedKeys?.length) {
    flags.push(`--ignore-certificate-errors-spki-list=${options.trustedKeys.join(',')}`);
  }
  flags.push(opensWindow ? `--app-id=${APP_ID}` : '--no-startup-window');
  if (options.debugPort !== undefined) flags.push(`--remote-debugging-port=${options.debugPort}`);
  // Chromium refuses to start as root with its sandbox on.
  if (process.getuid?.() === 0) flags.push('--no-sandbox');
  const path = existsSync('/bin/true') ? await withoutMenuTools(join(profile, 'tools')) : process.env.PATH;
  const child = spawn(file, flags, {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'],
    // The bare window has the system's colour until its first picture: white, in a room with the lights down.
    env: { ...process.env, PATH: path, GTK_THEME: 'Adwaita:dark' },
  });
  await new Promise<void>((started, fail) => {
    child.once('spawn', started);
    child.once('error', (error) => fail(new NoEngine(`${file} can't be started: ${error.message}`)));
  });
  const engine = connect(child.stdio[3] as Writable, child.stdio[4] as Readable);
  await engine.send('Browser.getVersion').catch(() => {
    throw new NoEngine(`${file} ended as soon as it was started. Does this machine have a display?`);
  });
  return { engine, process: child, userAgent };
}

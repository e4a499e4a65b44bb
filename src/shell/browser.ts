// Starts the machine's own Chromium, or Edge on Windows, as the program's engine.
import { execFile, spawn } from 'node:child_process';
import { readFile, rm } from 'node:fs/promises';
import { join } from 'node:path';
import type { Readable, Writable } from 'node:stream';
import { promisify } from 'node:util';
import { findBrowser, noBrowser } from '../../scripts/browser.js';
import { APP_ID, FILES_HOST, NO_PAGE, ORIGIN } from './files.ts';
import { desktopOf, mendPreferences, profileOf } from './profile.ts';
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
];

/** Otherwise every full screen begins with a note on how to leave it. */
const NO_NOTE = '--kiosk';
/** To Edge that word means something else, and it would ask for a sign-in of its own. */
const EDGE = ['--disable-features=msForceBrowserSignIn'];
/** Windows has these browsers start themselves anew in some cases, and the line to the first process would be lost. */
const WINDOWS = ['--edge-skip-compat-layer-relaunch', '--do-not-de-elevate'];

/** What the engine needs to be told on this system, whichever browser it is. */
export function flagsFor(file: string, platform: string = process.platform): readonly string[] {
  const isEdge = /msedge|microsoft-edge/i.test(file);
  return [...FLAGS, ...(isEdge ? EDGE : [NO_NOTE]), ...(platform === 'win32' ? WINDOWS : [])];
}

const FEATURES = ['IsolatedWebApps', 'IsolatedWebAppDevMode', 'ControlledFrame', 'UnframedIwa'];

/** A busy machine takes seconds to write what the pages stored. */
const CLOSING_MS = 10_000;

const UNKNOWN_MAJOR = '138';

/** The engine's major version. The profile tells that of its last run; asking the engine takes a while. */
async function majorVersion(file: string, profile: string): Promise<string> {
  const kept = Number.parseInt(await readFile(join(profile, 'Last Version'), 'utf8').catch(() => ''), 10);
  // A power cut may leave nothing but zero bytes there.
  if (kept) return kept.toString();
  if (process.platform === 'win32') return UNKNOWN_MAJOR; // there the question opens a window
  const answer = await promisify(execFile)(file, ['--version'], { timeout: 10_000 }).catch(() => null);
  return /(\d+)\.\d+\.\d+/.exec(answer?.stdout ?? '')?.[1] ?? UNKNOWN_MAJOR;
}

export interface Running {
  engine: Engine;
  userAgent: string;
  /** Its exit code; null after a signal. */
  ended: Promise<number | null>;
  /** Gives it time to write what it keeps. */
  end(): Promise<void>;
}

/** With `opensWindow` the engine opens the application's first window by itself. */
export async function startBrowser(
  options: ShellOptions,
  filesPort: number,
  opensWindow: boolean,
): Promise<Running> {
  const file = findBrowser();
  if (!file) throw new NoEngine(noBrowser());
  const profile = profileOf(options.userData);
  const [desktop] = await Promise.all([
    desktopOf(profile),
    mendPreferences(profile),
    rm(join(profile, 'DevToolsActivePort'), { force: true }),
  ]);
  const userAgent = options.userAgent.replace('<major>', await majorVersion(file, profile));
  const names = [...(options.names ?? [])].map(([name, port]) => `MAP ${name} 127.0.0.1:${port}`);
  const flags = [
    ...flagsFor(file),
    `--user-data-dir=${profile}`,
    `--user-agent=${userAgent}`,
    `--enable-features=${FEATURES.join(',')}`,
    `--host-resolver-rules=${[`MAP ${FILES_HOST}:80 127.0.0.1:${filesPort}`, ...names].join(',')}`,
  ];
  if (options.trustedKeys?.length) {
    flags.push(`--ignore-certificate-errors-spki-list=${options.trustedKeys.join(',')}`);
  }
  if (opensWindow) {
    // The second takes the place of the page that the application was installed with.
    flags.push(`--app-id=${APP_ID}`, `--app-launch-url-for-shortcuts-menu-item=${ORIGIN}/${NO_PAGE}`);
  } else flags.push('--no-startup-window');
  if (options.debugPort !== undefined) flags.push(`--remote-debugging-port=${options.debugPort}`);
  // Chromium refuses to start as root with its sandbox on.
  if (process.getuid?.() === 0) flags.push('--no-sandbox');
  const child = spawn(file, flags, {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'],
    env: { ...process.env, ...desktop, ...(options.temporary && { TMPDIR: options.temporary }) },
  });
  const ended = new Promise<number | null>((done) => child.once('exit', done));
  // One that still starts doesn't notice that its program is gone.
  const kill = () => child.kill();
  process.once('exit', kill);
  child.once('exit', () => process.off('exit', kill));
  await new Promise<void>((started, fail) => {
    child.once('spawn', started);
    child.once('error', (error) => fail(new NoEngine(`${file} can't be started: ${error.message}`)));
  });
  const engine = connect(child.stdio[3] as Writable, child.stdio[4] as Readable);
  await engine.send('Browser.getVersion').catch(() => {
    throw new NoEngine(`${file} ended as soon as it was started. Does this machine have a display?`);
  });
  return {
    engine,
    userAgent,
    ended,
    async end() {
      const timer = setTimeout(() => child.kill('SIGKILL'), CLOSING_MS);
      engine.tell('Browser.close');
      await ended;
      clearTimeout(timer);
    },
  };
}

// Starts the real program for end-to-end tests: its own screen, its own user-data folder, its own stand-in.
import { type ChildProcess, spawn } from 'node:child_process';
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Browser, chromium, type Page } from 'playwright-core';
import type { Events } from '../src/bridge.ts';
import { PAGE_END } from '../src/shell/page.ts';
import { type StandIn, startStandIn } from '../standin/server.ts';
import { SERVICES } from '../standin/services.ts';
import { type Display, leash, openDisplay } from './display.ts';
import { copyProfile } from './profile.ts';
import { relay } from './relay.ts';

interface LaunchOptions {
  /** A folder that another run has used; otherwise a new one, removed at the end. */
  userData?: string;
  standIn?: StandIn;
  width?: number;
  height?: number;
  env?: Record<string, string>;
  /** The build to start; `dist` when none is given. */
  dist?: string;
}

export interface ProgramOptions extends LaunchOptions {
  /** The page to wait for; the main window's when none is given. */
  window?: 'index.html' | 'rescue.html';
  /** Called when the program's process begins. The test's line to its engine waits for what this waits for. */
  onSpawn?(display: Display): unknown;
}

/** The program's process and what it stands on, with no line to its engine yet. */
export interface Launched {
  host: ChildProcess;
  display: Display;
  userData: string;
  standIn: StandIn;
  /** What the host wrote to its console. */
  log(): string;
  /** The exit code of the host, once it has ended. */
  ended: Promise<number | null>;
  stop(): Promise<void>;
}

export interface Program extends Launched {
  page: Page;
  browser: Browser;
  /** Presses keys one after the other, as a viewer would: "ArrowDown", "Enter", "a". */
  press(...keys: string[]): Promise<void>;
}

export async function until<Value>(
  look: () => Value,
  what: string,
  limitMs = 30_000,
): Promise<NonNullable<Awaited<Value>>> {
  const end = performance.now() + limitMs;
  for (;;) {
    const found = await look();
    if (found) return found as NonNullable<Awaited<Value>>;
    if (performance.now() > end) throw new Error(`Waited in vain for ${what}`);
    await new Promise((next) => setTimeout(next, 25));
  }
}

/** The engine and its first page take long while other programs start beside them. */
const STARTING_MS = 60_000;

export const newFolder = () => mkdtempSync(join(tmpdir(), 'parlune-'));

/** The address of the engine's debugging port, once it runs. */
export async function findEngine(userData: string): Promise<string> {
  const file = join(userData, 'engine', 'DevToolsActivePort');
  const [port, path] = await until(
    () => {
      const lines = existsSync(file) ? readFileSync(file, 'utf8').split('\n') : [];
      return lines.length > 1 ? lines : null;
    },
    'the debugging port',
    STARTING_MS,
  );
  return `ws://127.0.0.1:${port}${path}`;
}

/** The pages that the program shows, once its engine runs. */
export async function attach(userData: string): Promise<Browser> {
  const { url } = await relay(await findEngine(userData));
  return chromium.connectOverCDP(url);
}

/** A window's page, once its own scripts have run. */
export async function findPage(browser: Browser, name: 'index.html' | 'rescue.html'): Promise<Page> {
  const pages = () => browser.contexts().flatMap((context) => context.pages());
  const page = await until(() => pages().find((page) => page.url().endsWith(name)), name, STARTING_MS);
  await page.waitForLoadState('load');
  return page;
}

/** Runs in the window. No call to prayer comes in the middle of a test then: it would take all keys. */
export function switchAzanOff(): void {
  const off = ['Fajr', 'Zuhr', 'Asr', 'Maghrib', 'Isha'].map((prayer) => [prayer, 'Off']);
  localStorage.setItem('tlv.quran.azan.modes', JSON.stringify(Object.fromEntries(off)));
}

/** Starts the program, and leaves it to the test how to look at it. */
export async function launch(options: LaunchOptions = {}): Promise<Launched> {
  const display = await openDisplay(options.width ?? 1920, options.height ?? 1080);
  const userData = options.userData ?? newFolder();
  const standIn = options.standIn ?? (await startStandIn(SERVICES));
  copyProfile(userData);
  rmSync(join(userData, 'engine', 'DevToolsActivePort'), { force: true });
  const host = spawn(process.execPath, [join(options.dist ?? 'dist', 'host/main.js')], {
    env: {
      ...process.env,
      DISPLAY: display.name,
      PARLUNE_USER_DATA: userData,
      PARLUNE_DEBUG_PORT: '0',
      PARLUNE_STANDIN: `${standIn.port}:${standIn.key}`,
      ...options.env,
    },
    stdio: ['ignore', 'pipe', 'pipe'],
  });
  leash(host);
  let log = '';
  host.stdout.on('data', (text) => (log += text));
  host.stderr.on('data', (text) => (log += text));
  const ended = new Promise<number | null>((resolve) => host.once('exit', resolve));
  return {
    host,
    display,
    userData,
    standIn,
    log: () => log,
    ended,
    async stop() {
      host.kill('SIGTERM');
      await ended;
      display.close();
      if (!options.standIn) await standIn.close();
      if (!options.userData) rmSync(userData, { recursive: true, force: true, maxRetries: 10 });
    },
  };
}

export async function startProgram(options: ProgramOptions = {}): Promise<Program> {
  const launched = await launch(options);
  const { display, userData, ended, log } = launched;
  const browser = await Promise.race([
    Promise.resolve(options.onSpawn?.(display)).then(() => attach(userData)),
    ended.then((code) => {
      throw new Error(`The program ended with code ${code}:\n${log()}`);
    }),
  ]);
  const page = await findPage(browser, options.window ?? 'index.html');
  await page.evaluate(switchAzanOff);
  return {
    ...launched,
    page,
    browser,
    async press(...keys) {
      for (const key of keys) await page.keyboard.press(key);
    },
    async stop() {
      await browser.close().catch(() => {});
      await launched.stop();
    },
  };
}

/** Tells the page of an event, as the host does. */
export const tellPage = <Name extends keyof Events>(page: Page, name: Name, payload: Events[Name]) =>
  page.evaluate(`globalThis[Symbol.for('${PAGE_END}')].event('${name}', ${JSON.stringify(payload)})`);

/** Kills the processes that draw the program's pages. */
export async function killPages(program: Program): Promise<void> {
  const session = await program.browser.newBrowserCDPSession();
  const { processInfo } = await session.send('SystemInfo.getProcessInfo');
  for (const { type, id } of processInfo) if (type === 'renderer') process.kill(id, 'SIGKILL');
}

// The program's entry: one copy for each user, its saved state, then its window.
import { spawn } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { homedir } from 'node:os';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { BUILD } from '../build.ts';
import { CONFIG } from '../config.ts';
import { canKeepIn, NoEngine, type Shell, startShell, takeInstance } from '../shell/index.ts';
import { openChoices } from './choices.ts';
import { createCrashes } from './crash.ts';
import { installHandlers } from './handlers.ts';
import { installStreamHeaders } from './headers.ts';
import { tellOfFolder } from './nofolder.ts';
import { fetchOutside, findStandIn, STAND_IN_DOMAIN } from './outside.ts';
import { createRemote, type Remote } from './remote/remote.ts';
import { INSTALLERS } from './signature.ts';
import { openState } from './state.ts';
import { createUpdates } from './updates.ts';
import { setUpPagePartitions } from './webviews.ts';
import { createWindows, type Windows } from './windows.ts';

const APP_ID = 'app.parlune.dudav';

/** What every web page sees: a usual desktop browser, as the channel pages and the video service expect. */
const CHROME_UA =
  'Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/<major>.0.0.0 Safari/537.36';

const REPORT_MS = 20_000;
const REPORTS_URL = `${CONFIG.documentService}/v1/projects/${CONFIG.projectId}/databases/(default)/documents/crashReports?key=${CONFIG.apiKey}`;

const program = dirname(dirname(fileURLToPath(import.meta.url)));
const portable = Boolean(process.env.PORTABLE_EXECUTABLE_DIR);

function userDataFolder(): string {
  const chosen = process.env.PARLUNE_USER_DATA;
  if (chosen) return chosen;
  if (process.platform === 'win32' && process.env.APPDATA) return join(process.env.APPDATA, 'Parlune Dudav');
  return join(process.env.XDG_CONFIG_HOME || join(homedir(), '.config'), 'parlune-dudav');
}

/** Setting up may have come before, in the same process. */
const begin = performance.now();

let shell: Shell | undefined;
let windows: Windows | undefined;
let remote: Remote | undefined;
let isEnding = false;

const userData = userDataFolder();
const instance = await takeInstance(userData, () => {
  // A closing window has nothing left to focus.
  windows
    ?.main()
    ?.focus()
    .catch(() => {});
  return !isEnding;
}).catch(({ message }: Error) => {
  console.error(message);
  return process.exit(1);
});
if (!instance) process.exit(0);

// Only now, so that no other copy writes it any more.
const file = openState(userData);
const choices = openChoices(userData);
const crashes = createCrashes({
  file,
  version: BUILD.version,
  appId: APP_ID,
  sinceStart: () => performance.now() - begin,
  async post(report) {
    const answer = await fetchOutside(REPORTS_URL, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify(report),
      signal: AbortSignal.timeout(REPORT_MS),
    });
    return answer.status;
  },
});

async function letGo(): Promise<void> {
  isEnding = true;
  await Promise.allSettled([remote?.stop(), shell?.quit()]);
}

async function end(code: number): Promise<never> {
  await letGo();
  process.exit(code);
}

/** A new copy, once this one has let go of all that the new one needs. */
async function restart(): Promise<void> {
  await letGo();
  await instance?.release();
  spawn(process.execPath, process.argv.slice(1), { detached: true, stdio: 'inherit' }).unref();
  process.exit(0);
}

process.on('uncaughtException', (error) => {
  console.error(error instanceof NoEngine ? error.message : error);
  // What is cut off by the program's end is no crash.
  if (isEnding) return;
  if (error instanceof NoEngine) process.exit(1);
  // Without an engine there is nothing to go on with, however long the start took.
  const onStart = !shell || crashes.isStarting();
  crashes.recordCrash(error, true, onStart);
  if (onStart) process.exit(1);
});

// The last one comes when the console closes.
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) process.on(signal, () => void end(0));

async function main(): Promise<void> {
  const standIn = await findStandIn(program);
  const options = {
    userData,
    files: join(program, 'ui'),
    preload: readFileSync(join(program, 'host', 'preload.js'), 'utf8'),
    viewScript: readFileSync(join(program, 'host', 'viewscript.js'), 'utf8'),
    title: 'Parlune Dudav',
    userAgent: CHROME_UA,
    names: new Map(standIn ? [[`*${STAND_IN_DOMAIN}`, standIn.port]] : []),
    trustedKeys: standIn ? [standIn.key] : [],
    debugPort: process.env.PARLUNE_DEBUG_PORT,
  };
  if (!(await canKeepIn(userData))) {
    // Without a window the console has said it.
    shell = await tellOfFolder(userData, options, () => void restart()).catch(() => end(1));
    shell.onLastWindowClosed(() => void end(1));
    shell.onLost(() => void end(1));
    return;
  }
  shell = await startShell(options);
  windows = createWindows(shell, crashes, choices);
  remote = createRemote({ file, send: windows.send, secrets: shell });
  const updates = createUpdates({
    version: BUILD.version,
    portable,
    installers: INSTALLERS,
    fetch: fetchOutside,
    openExternal: shell.openExternal,
    end: () => void end(0),
    forgetCrashes: crashes.forget,
  });
  installHandlers({
    shell,
    windows,
    crashes,
    updates,
    remote,
    choices,
    version: BUILD.version,
    portable,
    quit: () => void end(0),
    restart: () => void restart(),
  });
  shell.onLastWindowClosed(() => void end(0));
  shell.onLost(async (isInOrder) => {
    isEnding = true;
    if (await isInOrder) return end(0);
    crashes.recordCrash(new Error('The browser engine ended by itself'), true);
    process.exit(1);
  });

  void crashes.sendSavedReport();
  if (crashes.needsRescue()) {
    await windows.openRescue();
    return;
  }
  installStreamHeaders(shell);
  setUpPagePartitions(shell, windows);
  await windows.createWindow();
  if (file.state.remoteOn) await remote.remoteOn(true);
}

void main();

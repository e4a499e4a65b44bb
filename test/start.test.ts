// The program as a whole: starting, starting twice, crashing, the bridge and its borders.
import { type ChildProcess, execFileSync, spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import {
  cpSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  rmSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs';
import { join, resolve } from 'node:path';
import type { Frame } from 'playwright-core';
import { afterAll, afterEach, beforeAll, describe, expect, it } from 'vitest';
import { type StandIn, startStandIn } from '../standin/server.ts';
import { SERVICES } from '../standin/services.ts';
import { type Display, leash, openDisplay } from './display.ts';
import { openKeyboard } from './keys.ts';
import { copyProfile } from './profile.ts';
import {
  attach,
  findPage,
  killPages,
  newFolder,
  type Program,
  type ProgramOptions,
  startProgram,
  until,
} from './program.ts';

/**
 * Whatever a test opens through the two helpers below is listed here until the hook after each
 * test takes it out. A test may have stopped or killed its program by then, so stop() also gets
 * called on programs that have ended.
 */
const running: Program[] = [];
const folders: string[] = [];

async function start(options: ProgramOptions = {}): Promise<Program> {
  const program = await startProgram(options);
  running.push(program);
  return program;
}

/**
 * For a test that reads the folder after its program has ended, or starts a second program on it.
 * It is removed after that test, so it can't serve a whole group.
 */
function keptFolder(): string {
  const folder = newFolder();
  folders.push(folder);
  return folder;
}

// Programs stop before their folders go, since a running browser would still write there.
// splice(0) hands over the entries and empties the list in one step, so nothing is cleaned up
// twice.
afterEach(async () => {
  await Promise.all(running.splice(0).map((program) => program.stop()));
  for (const folder of folders.splice(0)) rmSync(folder, { recursive: true, force: true, maxRetries: 10 });
});

/**
 * Reads the file anew on each call and throws when there is none, so a test that may find no file
 * has to look first.
 */
const stateOf = (folder: string) => JSON.parse(readFileSync(join(folder, 'telvora-pc.json'), 'utf8'));

/** The processes that draw the program's pages, by the folder that their browser uses. */
function processes(userData: string, kind = ''): number[] {
  // The number comes first in a line of ps, and parseInt stops at the blank behind it: "  4312
  // /opt/chrome --type=gpu" gives 4312. The folder is compared as the beginning of a path, so a
  // browser that uses a folder inside userData is found too. An empty kind is part of every line
  // and leaves nothing out.
  const lines = execFileSync('ps', ['-eo', 'pid,args'], { encoding: 'utf8' }).split('\n');
  return lines
    .filter((line) => line.includes(`--user-data-dir=${userData}`) && line.includes(kind))
    .map((line) => Number.parseInt(line, 10));
}

describe('one copy', () => {
  it('comes to the front when started again, and the second copy ends', async () => {
    const first = await start({ userData: keptFolder() });
    const session = await first.browser.newBrowserCDPSession();
    const { targetInfos } = await session.send('Target.getTargets');
    const targetId = targetInfos.find(({ url }) => url.endsWith('index.html'))?.targetId;
    const { windowId } = await session.send('Browser.getWindowForTarget', { targetId });
    // Minimized first, so that the maximized state awaited below can only come from the second
    // start.
    await session.send('Browser.setWindowBounds', { windowId, bounds: { windowState: 'minimized' } });
    const env = { ...process.env, DISPLAY: first.display.name, PARLUNE_USER_DATA: first.userData };
    // Same display and same folder, or the second copy would not meet the first. This line is a
    // check as well: execFileSync throws when the copy exits with an error or is still there after
    // ten seconds.
    execFileSync(process.execPath, ['dist/host/main.js'], { env, timeout: 10_000 });
    await until(async () => {
      const { bounds } = await session.send('Browser.getWindowBounds', { windowId });
      return bounds.windowState === 'maximized';
    }, 'the first window');
  });

  it('leaves no browser behind when its host is killed', async () => {
    const program = await start();
    // Shows that the search finds the browser at all. Otherwise an empty list would pass for its
    // end below.
    expect(processes(program.userData).length).toBeGreaterThan(2);
    // SIGKILL can't be caught, so the host gets no chance to close anything itself.
    program.host.kill('SIGKILL');
    await until(() => processes(program.userData).length === 0, 'the end of the browser');
  });

  // The columns are the signal, the flag that picks the processes, and the crashes expected, which
  // is also the exit code of the program.
  it.each([
    // Each of its processes is told to end, in any order.
    ['nothing of a user who logs out', 'SIGTERM', '', 0],
    ['a crash of its browser', 'SIGKILL', '--remote-debugging-pipe', 1],
  ] as const)('keeps on record %s', async (_name, signal, kind, crashes) => {
    const program = await start({ userData: keptFolder() });
    for (const id of processes(program.userData, kind)) process.kill(id, signal);
    expect(await program.ended).toBe(crashes);
    const hasRecord = existsSync(join(program.userData, 'telvora-pc.json'));
    // Without a crash there must be no file at all: hasRecord is false, and 0 || false is false
    // too. A file that says 0 would fail. With one crash, both sides are 1.
    expect(hasRecord && stateOf(program.userData).crash.crashes).toBe(crashes || false);
  });

  it('ends with its window', async () => {
    const program = await start();
    await program.page.close();
    expect(await program.ended).toBe(0);
  });
});

describe('a window that is still opening', () => {
  // Not a kept folder: the hook after each test would remove that, while this one lasts for the
  // group and goes in afterAll.
  const userData = newFolder();
  const stateFile = join(userData, 'telvora-pc.json');
  let standIn: StandIn;
  let display: Display;
  beforeAll(async () => {
    standIn = await startStandIn(SERVICES);
    display = await openDisplay(1366, 768);
  });
  afterAll(async () => {
    display.close();
    await standIn.close();
    rmSync(userData, { recursive: true, force: true, maxRetries: 10 });
  });

  /** The program alone: a test's line to its engine would come too late. */
  function startAlone(env: Record<string, string> = {}): ChildProcess {
    // The caller's settings come last and so win over the shared ones, as with another
    // PARLUNE_USER_DATA. This host isn't in the list of running programs, so each test has to see
    // it end.
    const host = spawn(process.execPath, ['dist/host/main.js'], {
      env: {
        ...process.env,
        DISPLAY: display.name,
        PARLUNE_USER_DATA: userData,
        PARLUNE_STANDIN: `${standIn.port}:${standIn.key}`,
        ...env,
      },
    });
    leash(host);
    return host;
  }
  // An exit with [0, null] means that the host heard the signal and ended by itself; one that the
  // signal had ended would give [null, 'SIGTERM']. The wait for the browser matters to the next
  // start, which uses the same profile.
  async function end(host: ChildProcess): Promise<void> {
    host.kill('SIGTERM');
    expect(await once(host, 'exit')).toEqual([0, null]);
    await until(() => processes(userData).length === 0, 'the end of the browser');
  }

  it('may be closed, and opens also on a profile that has lost the pages', async () => {
    const early = startAlone();
    // until takes 0 for "not yet", so this goes on at the first renderer, long before anything
    // need be drawn.
    await until(() => processes(userData, '--type=renderer').length, 'the first page');
    await end(early);
    const profile = join(userData, 'engine/Default');
    // Without force, this throws if the folder isn't there, so the test can't pass on a profile
    // that had nothing to lose.
    rmSync(join(profile, 'Sync Data'), { recursive: true });
    // Asks the engine to tidy up, for which it would take three minutes.
    writeFileSync(join(profile, 'Preferences'), '{"storage_partitions":{"should_garbage_collect":true}}');
    const next = startAlone();
    await until(() => standIn.requests.some(({ service }) => service === 'tv'), 'the screens');
    await end(next);
    // Neither the early end nor the damaged profile may count as a crash.
    expect(existsSync(stateFile)).toBe(false);
  });

  it('opens also for whoever is impatient and presses Back', async () => {
    // Twenty presses, 200 ms apart, spread over some four seconds of the opening.
    const { page } = await start({
      async onSpawn({ name }) {
        const keyboard = await openKeyboard(name);
        for (let press = 0; press < 20; press += 1) {
          keyboard.press('Escape');
          await new Promise((wait) => setTimeout(wait, 200));
        }
        keyboard.close();
      },
    });
    await page.getByText('Dramas Urdu').first().waitFor();
  });

  it('ends when none can open, however late that turns out', async () => {
    const folder = keptFolder();
    // No engine takes a folder for its lock.
    mkdirSync(join(folder, 'engine/SingletonLock'), { recursive: true });
    // The option loads a line of code ahead of the host that makes performance.now() run 100,000
    // times as fast: 36 real milliseconds pass for an hour. A limit measured with it is over
    // almost at once.
    const host = startAlone({
      PARLUNE_USER_DATA: folder,
      NODE_OPTIONS: '--import=data:text/javascript,performance.now=()=>Date.now()*1e5',
    });
    expect(await once(host, 'exit')).toEqual([1, null]);
    expect(stateOf(folder).crash.crashes).toBe(1);
  });

  it("says which folder it needs when it can't write there", async () => {
    const folder = keptFolder();
    // Nothing can be created below a plain file, whatever the rights of the user who runs the
    // test.
    const blocked = join(folder, 'a file');
    writeFileSync(blocked, '');
    // A full disk takes the folder for temporary files with it.
    const host = startAlone({
      PARLUNE_USER_DATA: blocked,
      PARLUNE_DEBUG_PORT: '0',
      TMPDIR: blocked,
      XDG_RUNTIME_DIR: folder,
    });
    // XDG_RUNTIME_DIR is the one place among these settings that can be written to, so the folder
    // that the program makes for itself turns up there.
    const own = await until(() => readdirSync(folder).find((name) => name.startsWith('parlune-')), 'its own');
    const browser = await attach(join(folder, own));
    const pages = () => browser.contexts().flatMap((context) => context.pages());
    const page = await until(() => pages().find((page) => page.url().includes('folder=')), 'the window');
    await page.getByText(blocked, { exact: true }).waitFor();
    await browser.close();
    // Without its engine it would stay behind unseen, and every later start would leave the window to it.
    for (const id of processes(join(folder, own))) process.kill(id, 'SIGKILL');
    expect(await once(host, 'exit')).toEqual([1, null]);
  });
});

it('names a wrong setting in one line', () => {
  const damaged = join(keptFolder(), 'damaged.json');
  // Breaks off after the colon: the file can be read but not parsed. The last row covers one that
  // doesn't exist.
  writeFileSync(damaged, '{ "tvHost":');
  for (const [script, name, value] of [
    ['scripts/start.js', 'PARLUNE_BROWSER', '/no/browser'],
    ['dist/host/main.js', 'PARLUNE_BROWSER', '/no/browser'],
    ['scripts/start.js', 'PARLUNE_CONFIG', damaged],
    ['scripts/build.js', 'PARLUNE_CONFIG', damaged],
    ['scripts/build.js', 'PARLUNE_CONFIG', '/no/settings.json'],
  ] as const) {
    // There is no such display, so the message has to come without any window.
    const env = { ...process.env, DISPLAY: ':none', PARLUNE_USER_DATA: keptFolder(), [name]: value };
    const { status, stderr } = spawnSync(process.execPath, [script], { env, encoding: 'utf8' });
    // Without the m flag, ^ and $ stand for the ends of the whole output, and the dot takes no
    // line break. A second line, such as a stack trace, would fail.
    expect([status, stderr]).toEqual([1, expect.stringMatching(`^${name} .*: ${value}\n$`)]);
  }
});

it('knows what the viewer chose when everything was killed and the profile is gone', async () => {
  const userData = keptFolder();
  const first = await start({ userData });
  await first.page.click('text=Sound');
  // Writes as a game would, from a frame of its own. The frame has to have loaded first, since its
  // window is replaced on the way.
  await first.page.evaluate(async () => {
    const game = document.createElement('iframe');
    game.src = 'boot.html';
    document.body.append(game);
    await new Promise((done) => game.addEventListener('load', done));
    game.contentWindow?.localStorage.setItem('a-game.best', '7');
  });
  // The kill below leaves no time to save anything, so the copy outside the browser's profile has
  // to be written before it.
  await until(() => readFileSync(join(userData, 'choices.jsonl'), 'utf8').includes('a-game'), 'the copy');
  // The list is complete before the first kill, so no process is missed because the host has
  // already gone.
  for (const id of [first.host.pid ?? 0, ...processes(userData)]) process.kill(id, 'SIGKILL');
  await first.ended;
  await until(() => processes(userData).length === 0, 'the end of the browser');
  // Only once the browser has ended, or it could write into the folder while it is being removed.
  // What the new start knows must then come from the files beside it.
  rmSync(join(userData, 'engine'), { recursive: true });

  const { page } = await start({ userData });
  await page.locator('text=Muted').waitFor();
  expect(await page.evaluate(() => localStorage.getItem('a-game.best'))).toBe('7');
});

it('opens what it protected, whatever the power and the clock did', async () => {
  const userData = keptFolder();
  const first = await start({ userData });
  const text = await first.page.evaluate<string>("pc.protect('a sign-in')");
  for (const id of [first.host.pid ?? 0, ...processes(userData)]) process.kill(id, 'SIGKILL');
  await first.ended;
  await until(() => processes(userData).length === 0, 'the end of the browser');

  // The file keeps a length but has no version in it, only zero bytes.
  writeFileSync(join(userData, 'engine/Last Version'), '\0'.repeat(14));
  // The protected text is put between single quotes as it is, so it must contain neither a quote
  // nor a backslash.
  const open = ({ page }: Program) => page.evaluate(`pc.unprotect('${text}')`);
  const second = await start({ userData });
  expect(await open(second)).toBe('a sign-in');
  expect(await second.page.evaluate('navigator.userAgent')).toMatch(/Chrome\/\d/);
  // So it goes to whatever has a date, once the clock has been years behind or ahead.
  const session = await second.browser.newBrowserCDPSession();
  const { cookies } = await session.send('Storage.getCookies');
  // An expiry of 1 is one second into 1970, which makes the engine drop the cookie. Those without
  // a date are left alone.
  const dated = cookies.filter(({ expires }) => expires > 0);
  await session.send('Storage.setCookies', { cookies: dated.map((cookie) => ({ ...cookie, expires: 1 })) });
  // Has to end before the third start, which would otherwise meet a running copy on the same
  // folder and give way to it.
  await second.stop();
  expect(await open(await start({ userData }))).toBe('a sign-in');
});

describe('a window that stops', () => {
  it('makes room for the rescue window early on, from which the program starts anew', async () => {
    const userData = keptFolder();
    const program = await start({ userData });
    await killPages(program);
    const rescue = await findPage(program.browser, 'rescue.html');
    // The rescue window is found first and the main one closes after it, so the program is never
    // without a window in between.
    await until(() => program.page.isClosed(), 'the end of the main window');
    expect(stateOf(userData).crash).toMatchObject({
      crashes: 1,
      lastError: 'Error: The window stopped (killed, exit code 9)',
    });
    const error = rescue.locator('#error');
    await until(
      async () => (await error.textContent())?.includes(': Error: The window stopped'),
      'the error line',
    );
    await rescue.keyboard.press('ArrowRight');
    expect(await rescue.evaluate(() => document.activeElement?.id)).toBe('again');
    await program.stop();

    // The crash of the run before is still on record, so this start opens with the rescue window.
    const next = await start({ userData, window: 'rescue.html' });
    await until(() => next.standIn.requests.some(({ path }) => path.endsWith('crashReports')), 'the report');
    // The first Enter may close the window while the others are on their way. allSettled lets
    // those fail without failing the test.
    await next.page.keyboard.press('ArrowLeft');
    // Whoever is impatient presses more than once.
    await Promise.allSettled(['Enter', 'Enter', 'Enter'].map((key) => next.page.keyboard.press(key)));
    expect(await next.ended).toBe(0);
    expect(stateOf(userData).crash.crashes).toBe(0);
    // The new copy has no test holding it.
    const [browser] = await until(() => {
      // An empty array counts as true, so null has to stand for "not yet".
      const found = processes(userData, '--remote-debugging-pipe');
      return found.length ? found : null;
    }, 'the new copy');
    // The host is the parent of the browser process. "ppid=" leaves out the heading, so the output
    // is a number with blanks around it, which Number() accepts.
    const host = execFileSync('ps', ['-o', 'ppid=', '-p', String(browser)], { encoding: 'utf8' });
    process.kill(Number(host), 'SIGTERM');
    await until(() => processes(userData).length === 0, 'the end of the new copy');
  });
});

it('opens a game by its command', { timeout: 150_000 }, async () => {
  // In a tree of its own: the command builds what has changed, and its window keeps what it keeps beside the packages.
  const root = keptFolder();
  // The new tree gets a .cache of its own, so the profile used here is not the one of the real
  // tree.
  const packages = readdirSync('node_modules').filter((name) => name !== '.cache');
  const links = ['src', 'standin', 'package.json', 'package-lock.json'];
  mkdirSync(join(root, 'node_modules'));
  // Copied, not linked: Node runs a linked script under its real path, so it would take the real
  // tree for its own.
  cpSync('scripts', join(root, 'scripts'), { recursive: true });
  for (const name of [...links, ...packages.map((name) => join('node_modules', name))]) {
    // The target must be absolute, since a relative one would be looked up from the folder of the
    // link.
    symlinkSync(resolve(name), join(root, name));
  }
  const userData = join(root, 'node_modules/.cache/games');
  copyProfile(userData);
  const display = await openDisplay(1280, 720);
  const env = { ...process.env, DISPLAY: display.name };
  const command = spawn(process.execPath, [join(root, 'scripts/game.js'), 'chess'], { env, stdio: 'ignore' });
  leash(command);
  const browser = await attach(userData);
  const pages = () => browser.contexts().flatMap((context) => context.pages());
  // Asked anew in each round, because the game's frame appears only after its page.
  const frames = () => pages().flatMap((page) => page.frames());
  const isGame = (frame: Frame) => frame.url().includes('/shared/games/');
  const game = await until(() => frames().find(isGame), 'the game', 60_000);
  // A canvas that nobody has painted is transparent, with an alpha of 0. At 255 its first pixel is
  // painted; without a canvas the comparison is with undefined, and the wait goes on.
  await game.waitForFunction(() => {
    const picture = document.querySelector('canvas')?.getContext('2d');
    return picture?.getImageData(0, 0, 1, 1).data[3] === 255;
  });
  expect(await game.title()).toBe('Chess');
  await browser.close();
  command.kill('SIGTERM');
  expect(await once(command, 'exit')).toEqual([0, null]);
  display.close();
});

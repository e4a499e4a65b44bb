// The desktop shell: the program's windows, drawn by the machine's own Chromium. Its files run in the host process,
// but for four: page.ts and webview.ts run in the program's pages, viewpage.ts in foreign ones, enginekeys.ts in both.
// Of guard.ts one half runs in the host, the other in the window.
import { spawn } from 'node:child_process';
import { startBrowser } from './browser.ts';
import { APP, type FilesServer, NO_PAGE, ORIGIN, serveFiles } from './files.ts';
import { bringBackOld, forgetOld, install, isInstalled, withNewProfile } from './install.ts';
import { systemNotifies } from './notifications.ts';
import { decodeImage } from './pictures.ts';
import { freeProfile, profileOf } from './profile.ts';
import { PageGone, type Session } from './protocol.ts';
import type { HeaderRule } from './requests.ts';
import { keepSecrets } from './secrets.ts';
import {
  NoEngine,
  type Shell,
  type ShellOptions,
  type ShellWindow,
  type ViewEvent,
  type ViewRules,
} from './shell.ts';
import { watchViews } from './view.ts';
import { VIEW_TITLE } from './webview.ts';
import { type ProgramWindow, programWindow } from './window.ts';

export { type Instance, takeInstance } from './instance.ts';
export { canKeepIn } from './profile.ts';
export * from './shell.ts';

/** A first start installs the pages and writes a new profile. */
const OPENING_MS = 30_000;
/** A page that hangs holds its window. */
const CLOSING_MS = 5000;
/**
 * Much of what a page stored is written only once it is gone. An engine that closes at the same moment loses it,
 * and half a second is too short for a busy machine.
 */
const WRITING_MS = 1000;

const after = (ms: number) => new Promise((done) => setTimeout(done, ms));

/** One argument and no command line, so that an address can't add a second command. */
const OPENERS: Partial<Record<NodeJS.Platform, readonly [string, ...string[]]>> = {
  win32: ['rundll32', 'url.dll,FileProtocolHandler'],
  darwin: ['open'],
};

function openExternal(address: string): void {
  if (!/^https?:\/\//i.test(address) || !URL.canParse(address)) return;
  const [command, ...first] = OPENERS[process.platform] ?? ['xdg-open'];
  const child = spawn(command, [...first, new URL(address).href], { stdio: 'ignore', detached: true });
  child.on('error', (error) => console.error("Can't open the browser:", error.message));
  child.unref();
}

interface NewPage {
  page: Session;
  targetId: string;
}

/** The program's window opens while the engine still starts. */
export async function startShell(options: ShellOptions): Promise<Shell> {
  await bringBackOld(options.userData);
  await freeProfile(profileOf(options.userData));
  const files = await serveFiles(options.files, options.title);
  const open = () => start(options, files);
  const openNew = () => install(options, files.port).then(open);
  // A profile that has lost the pages since opens no window, and its engine ends at once.
  const opening = (await isInstalled(options)) ? open().catch(openNew) : openNew();
  const shell = await opening.catch((error) =>
    withNewProfile(options.userData, openNew).catch(() => {
      files.close();
      throw error;
    }),
  );
  void forgetOld(options.userData).catch(() => {});
  return shell;
}

async function start(options: ShellOptions, files: FilesServer): Promise<Shell> {
  const browser = await startBrowser(options, files.port, true);
  const { engine, userAgent } = browser;
  // The first has the engine leave the whole window to the page. What isn't named with it is refused. The answer may
  // take a second, but the window comes after the question.
  const permissions = ['windowManagement', 'clipboardSanitizedWrite', 'keyboardLock'] as const;
  engine.tell('Browser.grantPermissions', { origin: ORIGIN, permissions: [...permissions] });
  void systemNotifies().then((shows) => {
    if (!shows) return;
    engine.tell('Browser.grantPermissions', {
      origin: ORIGIN,
      permissions: [...permissions, 'notifications'],
    });
  });
  const windows = new Map<string, ProgramWindow>();
  const handlers = new Map<string, (data: unknown, from: ShellWindow) => unknown>();
  const lostListeners: ((isInOrder: Promise<boolean>) => void)[] = [];
  const lastClosedListeners: (() => void)[] = [];
  const secrets = keepSecrets(engine);
  const viewListeners: ((event: ViewEvent) => void)[] = [];
  let viewRules: ViewRules = { request: () => 'allow', watched: [], signal: () => null, lasting: null };
  let headerRule: HeaderRule = (_url, _type, headers) => headers;
  let expected: ((page: NewPage) => void) | undefined;
  /** The window that opens with the engine, for the first that the program asks for. */
  let early: NewPage | undefined;
  let quitting: Promise<void> | undefined;

  const views = watchViews({
    engine,
    userAgent,
    script: options.viewScript,
    rules: () => viewRules,
    tell(event) {
      for (const listener of viewListeners) listener(event);
    },
    retitle(id, title) {
      for (const window of windows.values()) window.send(VIEW_TITLE, { id, title });
    },
  });

  // Every new page stands still until it went through here. One that nobody asked for is closed.
  engine.on('Target.attachedToTarget', ({ sessionId, targetInfo }) => {
    const tab = engine.session(sessionId);
    if (targetInfo.type !== 'tab') {
      views.attach(tab, targetInfo.targetId);
      return;
    }
    tab.on('Target.attachedToTarget', (inner) => {
      const { targetId, type } = inner.targetInfo;
      if (type !== 'page' && type !== 'app') return;
      const take = expected;
      expected = undefined;
      if (take) take({ page: engine.session(inner.sessionId), targetId });
      else engine.tell('Target.closeTarget', { targetId });
    });
    tab.tell('Target.setAutoAttach', { autoAttach: true, waitForDebuggerOnStart: true, flatten: true });
    tab.tell('Runtime.runIfWaitingForDebugger');
  });
  engine.on('Target.targetCrashed', ({ targetId, status, errorCode }) => {
    windows.get(targetId)?.crashed(status, errorCode);
    views.crashed(targetId);
  });
  engine.on('Target.targetDestroyed', ({ targetId }) => closed(targetId));
  engine.onEnded(() => {
    const isInOrder = Promise.race([browser.ended, after(CLOSING_MS)]).then((code) => code === 0);
    if (!quitting) for (const listener of lostListeners) listener(isInOrder);
  });

  function closed(targetId: string): void {
    const window = windows.get(targetId);
    windows.delete(targetId);
    window?.closed();
    if (window && !windows.size && !quitting) for (const listener of lastClosedListeners) listener();
  }

  function expectPage(): Promise<NewPage> {
    return new Promise((resolve, reject) => {
      const fail = () => reject(new NoEngine('The window did not open.'));
      const timer = setTimeout(fail, OPENING_MS);
      engine.onEnded(fail);
      expected = (page) => {
        clearTimeout(timer);
        resolve(page);
      };
    });
  }

  async function newPage(): Promise<NewPage> {
    const first = early;
    early = undefined;
    if (first) return first;
    const page = expectPage();
    const launched = engine.send('PWA.launch', { manifestId: APP, url: APP + NO_PAGE });
    return Promise.race([page, launched.then(() => page)]);
  }

  async function quit(): Promise<void> {
    const gone = [...windows.values()].map((window) => new Promise<void>((done) => window.onClosed(done)));
    for (const targetId of windows.keys()) engine.tell('Target.closeTarget', { targetId });
    await Promise.race([browser.ended, Promise.all(gone), after(CLOSING_MS)]);
    await Promise.race([browser.ended, after(WRITING_MS)]);
    await browser.end();
  }
  function quitOnce(): Promise<void> {
    quitting ??= quit();
    return quitting;
  }

  try {
    [early] = await Promise.all([
      expectPage(),
      engine.send('Target.setDiscoverTargets', { discover: true }),
      engine.send('Target.setAutoAttach', {
        autoAttach: true,
        waitForDebuggerOnStart: true,
        flatten: true,
        // A view begins as "other".
        filter: [{ type: 'tab' }, { type: 'other' }, { type: 'webview' }, { exclude: true }],
      }),
    ]);
  } catch (error) {
    await quitOnce();
    throw error;
  }

  return {
    async openWindow(shape) {
      const { page, targetId } = await newPage();
      const window = programWindow(
        {
          engine,
          page,
          targetId,
          preload: options.preload,
          answer: (name, data, from) => handlers.get(name)?.(data, from),
          headerRule: () => headerRule,
          openLink: openExternal,
          views,
        },
        shape,
      );
      windows.set(targetId, window);
      await window.show().catch((error: Error) => {
        // The viewer may close it before it is all there, and its page may crash: listeners hear of both.
        if (error instanceof PageGone) closed(targetId);
        else if (!error.message.endsWith('Target crashed')) throw error;
      });
      return window;
    },
    handle: (name, answer) => void handlers.set(name, answer),
    streamHeaders(rule) {
      headerRule = rule;
    },
    viewRules(rules) {
      viewRules = rules;
    },
    onView: (listener) => void viewListeners.push(listener),
    openExternal,
    async decodeImage(bytes, maxWidth) {
      const [window] = windows.values();
      return window ? decodeImage(window.page, bytes, maxWidth) : null;
    },
    ...secrets,
    onLastWindowClosed: (listener) => void lastClosedListeners.push(listener),
    onLost: (listener) => void lostListeners.push(listener),
    quit() {
      files.close();
      return quitOnce();
    },
  };
}

// The host's answers to the window: one handler for each name of the bridge.
import { arch, platform, release, type } from 'node:os';
import type { Messages, Requests } from '../bridge.ts';
import type { Shell, ShellWindow } from '../shell/shell.ts';
import type { Choices } from './choices.ts';
import type { Crashes } from './crash.ts';
import { logoPixels } from './logos.ts';
import type { Remote } from './remote/remote.ts';
import type { Updates } from './updates.ts';
import type { Windows } from './windows.ts';

interface HandlerParts {
  shell: Shell;
  windows: Windows;
  crashes: Crashes;
  updates: Updates;
  remote: Remote;
  choices: Choices;
  version: string;
  portable: boolean;
  quit(): void;
  restart(): void;
}

/** Tells the page that asked, once for each whole per cent. */
function progressTo(window: ShellWindow): (part: number) => void {
  // Below any real percentage, so that 0 is sent too.
  let last = -1;
  return (part) => {
    // 0.119 after 0.112 is 11 again and isn't sent. The page gets the part itself, not the
    // percentage.
    const percent = Math.floor(part * 100);
    if (percent === last) return;
    last = percent;
    window.send('install-progress', part);
  };
}

/**
 * A request's handler must give the answer of its type, at once or as a promise; a message's
 * handler may return anything. Both get the window that asked as their second argument.
 */
type Handlers = {
  [Name in keyof Requests]: (
    data: Requests[Name]['data'],
    from: ShellWindow,
  ) => Requests[Name]['answer'] | Promise<Requests[Name]['answer']>;
} & { [Name in keyof Messages]: (data: Messages[Name], from: ShellWindow) => unknown };

/** Puts a table of handlers in place, each checked against the contract. */
export function handleAll(shell: Shell, table: Partial<Handlers>): void {
  for (const [name, answer] of Object.entries(table)) {
    // Object.entries loses which data belongs to which name, hence the cast: the compiler has
    // checked the pairs where the table was written. Nothing is tested here at run time, which is
    // why several handlers below convert or compare what they get.
    shell.handle(name, answer as (data: unknown, from: ShellWindow) => unknown);
  }
}

/**
 * The table's type wants a handler for each name of the contract except stream-headers, so a new
 * name in the bridge doesn't compile until it is answered here.
 */
export function installHandlers(parts: HandlerParts): void {
  const { shell, windows, crashes, updates, remote, version } = parts;
  // All that the contract has, but for what a module answers itself.
  const table: Omit<Handlers, 'stream-headers'> = {
    // Built anew for each request, so lastError is the newest one at that moment.
    info: () => ({
      version,
      platform: platform(),
      portable: parts.portable,
      arch: arch(),
      os: `${type()} ${release()}`,
      lastError: crashes.lastError(),
    }),
    'ui-ready': windows.uiReady,
    'ui-error': ({ message, stack }) => crashes.recordScreenError(String(message), String(stack)),
    'rescue-info': () => ({ version, lastError: crashes.lastError() }),
    'rescue-go-back': (_, from) => updates.goBack(progressTo(from)),
    'rescue-try-again': () => {
      // Comes before the restart because needsRescue reads this count: with it still above 0, the
      // same version would ask for the rescue again.
      crashes.forgive();
      parts.restart();
    },
    // 'toggle' goes through as it is. Of all other values only true itself turns it on, so 1 or
    // 'true' counts as off.
    fullscreen: (on) => windows.main()?.fullscreen(on === 'toggle' ? on : on === true),
    'window-button': (name, from) => from.press(name),
    keep: parts.choices.add,
    'open-external': (url) => shell.openExternal(String(url)),
    'logo-pixels': (url) => logoPixels(shell, url),
    protect: (text) => shell.protect(String(text)),
    unprotect: (text) => shell.unprotect(String(text)),
    'check-update': ({ owner }) => updates.check(owner === true),
    install: (which, from) => updates.install(which, progressTo(from)),
    // Waits for the switch, so that the answer is the state after it and not the one before.
    async 'remote-set'(on) {
      await remote.remoteOn(on === true);
      return remote.state();
    },
    'remote-state': remote.state,
    'remote-reply': ({ id, data }) => remote.reply(id, data),
    quit: parts.quit,
  };
  handleAll(shell, table);
}

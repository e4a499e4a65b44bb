// The host's answers to the window: one handler for each name of the bridge.
import { arch, platform, release, type } from 'node:os';
import type { Info, Messages, Requests } from '../bridge.ts';
import type { Shell, ShellWindow } from '../shell/shell.ts';
import type { Crashes } from './crash.ts';
import { fetchOutside } from './outside.ts';
import type { Remote } from './remote/remote.ts';
import type { StateFile } from './state.ts';
import type { Updates } from './updates.ts';
import type { Windows } from './windows.ts';

const LOGO_BYTES = 4 * 1024 * 1024;
const LOGO_WIDTH = 64;
const LOGO_MS = 15_000;

export interface HandlerParts {
  shell: Shell;
  windows: Windows;
  crashes: Crashes;
  file: StateFile;
  updates: Updates;
  remote: Remote;
  version: string;
  portable: boolean;
  quit(): void;
  restart(): void;
}

/** Null for more than a logo may have: what a channel list calls a logo can be a stream without an end. */
async function readLogo({ body }: Response): Promise<Buffer | null> {
  const chunks: Uint8Array[] = [];
  let length = 0;
  for await (const chunk of body ?? []) {
    length += chunk.length;
    if (length > LOGO_BYTES) return null;
    chunks.push(chunk);
  }
  return Buffer.concat(chunks);
}

/** A logo's pixels, red first; the logos' servers don't let pages read their pictures. */
async function logoPixels(shell: Shell, url: unknown): Promise<number[] | null> {
  if (typeof url !== 'string' || !url.startsWith('https://')) return null;
  try {
    const answer = await fetchOutside(url, { signal: AbortSignal.timeout(LOGO_MS) });
    const bytes = answer.ok ? await readLogo(answer) : null;
    if (!bytes?.length) return null;
    const picture = await shell.decodeImage(bytes, LOGO_WIDTH);
    return picture && [...picture.rgba];
  } catch {
    return null;
  }
}

/** Tells the page that asked, once for each whole per cent. */
function progressTo(window: ShellWindow): (part: number) => void {
  let last = -1;
  return (part) => {
    const percent = Math.floor(part * 100);
    if (percent === last) return;
    last = percent;
    window.send('install-progress', part);
  };
}

type Answers = {
  [Name in keyof Requests]?: (
    data: Requests[Name]['data'],
    from: ShellWindow,
  ) => Requests[Name]['answer'] | Promise<Requests[Name]['answer']>;
};
type Receivers = { [Name in keyof Messages]?: (data: Messages[Name], from: ShellWindow) => unknown };

/** Puts a table of handlers in place, each checked against the contract. */
export function handleAll(shell: Shell, table: Answers & Receivers): void {
  for (const [name, answer] of Object.entries(table)) {
    shell.handle(name, answer as (data: unknown, from: ShellWindow) => unknown);
  }
}

export function installHandlers(parts: HandlerParts): void {
  const { shell, windows, crashes, file, updates, remote, version } = parts;
  const lastError = () => file.state.crash?.lastError;
  const info = (): Info => ({
    version,
    platform: platform(),
    portable: parts.portable,
    arch: arch(),
    os: `${type()} ${release()}`,
    lastError: lastError(),
  });
  handleAll(shell, {
    info,
    'ui-ready': windows.uiReady,
    'ui-error': ({ message, stack }) => crashes.recordScreenError(String(message), String(stack)),
    'rescue-info': () => ({ version, lastError: lastError() }),
    'rescue-go-back': (_, from) => updates.goBack(progressTo(from)),
    'rescue-try-again': () => {
      crashes.forgive();
      parts.restart();
    },
    fullscreen: (on) => windows.main()?.fullscreen(on === 'toggle' ? on : on === true),
    'open-external': (url) => shell.openExternal(String(url)),
    'logo-pixels': (url) => logoPixels(shell, url),
    protect: (text) => shell.protect(String(text)),
    unprotect: (text) => shell.unprotect(String(text)),
    'check-update': ({ owner }) => updates.check(owner === true),
    install: (which, from) => updates.install(which, progressTo(from)),
    async 'remote-set'(on) {
      await remote.remoteOn(on === true);
      return remote.state();
    },
    'remote-state': remote.state,
    'remote-reply': ({ id, data }) => remote.reply(id, data),
    quit: parts.quit,
  });
}

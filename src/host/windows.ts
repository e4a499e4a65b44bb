// The main window, and the rescue window that takes its place when this version doesn't start.
import { constants } from 'node:os';
import type { Events } from '../bridge.ts';
import type { Shell, ShellWindow } from '../shell/shell.ts';
import type { Choices } from './choices.ts';
import type { Crashes } from './crash.ts';

const BOOT_LIMIT_MS = 25_000;

export interface Windows {
  createWindow(): Promise<void>;
  openRescue(): Promise<void>;
  /** An event for the main window; dropped when there is none. */
  send<Name extends keyof Events>(name: Name, payload: Events[Name]): void;
  main(): ShellWindow | null;
  uiReady(): void;
}

export function createWindows(shell: Shell, crashes: Crashes, choices: Choices): Windows {
  let win: ShellWindow | null = null;
  let isUiReady = false;
  let bootTimer: NodeJS.Timeout | undefined;

  async function openRescue(): Promise<void> {
    const given = choices.all();
    await shell.openWindow({ page: 'rescue.html', given, width: 720, height: 460, resizable: false });
  }

  async function stopped(window: ShellWindow, reason: string, exitCode: number): Promise<void> {
    if (reason === 'clean-exit') return;
    // So the system ends whatever still runs when the user logs out.
    const isToldTo = reason === 'killed' && exitCode === constants.signals.SIGTERM;
    if (!isToldTo) {
      crashes.recordCrash(new Error(`The window stopped (${reason}, exit code ${exitCode})`), true);
    }
    if (!crashes.needsRescue()) return window.reload();
    // The program ends with its last window, so the new one comes first.
    await openRescue();
    await window.close();
  }

  return {
    async createWindow() {
      // Opening is part of it: a page that can't even begin tells nothing.
      bootTimer = setTimeout(() => {
        if (isUiReady) return;
        const seconds = BOOT_LIMIT_MS / 1000;
        crashes.recordCrash(new Error(`The screens did not start within ${seconds} seconds`), true, true);
      }, BOOT_LIMIT_MS);
      const window = await shell.openWindow({
        page: 'index.html',
        given: choices.all(),
        width: 1600,
        height: 900,
        minWidth: 960,
        minHeight: 540,
        maximised: true,
      });
      win = window;
      window.onCrash((reason, exitCode) => {
        stopped(window, reason, exitCode).catch((error) => console.error("Can't replace the window:", error));
      });
      window.onClosed(() => {
        clearTimeout(bootTimer);
        win = null;
      });
    },
    openRescue,
    send: (name, payload) => win?.send(name, payload),
    main: () => win,
    uiReady() {
      isUiReady = true;
      crashes.screensReady();
    },
  };
}

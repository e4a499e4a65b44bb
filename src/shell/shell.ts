// What the host gets from the desktop shell. Nothing outside this folder knows which browser engine runs.
import type { WindowButton } from '../bridge.ts';

export type Headers = Record<string, string>;

/** How large a window is at first and how small it may become. */
export interface WindowShape {
  /** A page of the program's own files, such as "index.html". */
  page: string;
  /** The preload script finds it under the name GIVEN. */
  given: unknown;
  /** First size; cut to the work area of the screen. */
  width: number;
  height: number;
  minWidth?: number;
  minHeight?: number;
  maximised?: boolean;
  /** False fixes the first size. */
  resizable?: boolean;
}

export interface ShellWindow {
  /** An event for the page; dropped when the window is gone. */
  send(event: string, payload: unknown): void;
  /** True is for a view that fills the screen. False, at its end, leads back only if it wasn't full before. */
  fullscreen(on: boolean | 'toggle'): Promise<void>;
  /** Brings the window to the front; restores it first when it is minimised. */
  focus(): Promise<void>;
  press(button: WindowButton): Promise<void>;
  reload(): Promise<void>;
  close(): Promise<void>;
  /** The page's process ended; the window is still there and can be reloaded. */
  onCrash(listener: (reason: string, exitCode: number) => void): void;
  onClosed(listener: () => void): void;
}

export interface Picture {
  width: number;
  height: number;
  /** Red, green, blue, alpha for each pixel, row by row. */
  rgba: Uint8Array;
}

export interface ShellOptions {
  /** Folder for all that the engine keeps. */
  userData: string;
  /** Folder for the engine's temporary files, without which it doesn't start; the system's when none is given. */
  temporary?: string;
  /** Folder with the program's own pages. */
  files: string;
  /** Script that runs in each of the program's pages before their own scripts. */
  preload: string;
  /** Script that runs in every document of a foreign page, in a world of its own. */
  viewScript: string;
  title: string;
  /** What web pages see; "<major>" stands for the engine's major version. */
  userAgent: string;
  /** Made-up host names, each with the loopback port that answers for it. */
  names?: ReadonlyMap<string, number>;
  /** Public keys (SHA-256, base64) whose certificates are taken unchecked: those of the made-up hosts. */
  trustedKeys?: readonly string[];
  /** Opens the engine's debugging port on loopback: 0 takes any free one. Tests only. */
  debugPort?: string | undefined;
}

/** What foreign pages may load. `partition` names the store that a view works with. */
export interface ViewRules {
  /** Asked of every document, and of what comes from the watched hosts. */
  request(request: ViewRequest): ViewVerdict;
  /** Host names, with all below them. */
  watched: readonly string[];
  /** The signal that an address stands for; null when it is an ordinary address. */
  signal(url: string): string | null;
  lasting: LastingCookies | null;
}

/** Cookies that would end with the program and are to outlast it. */
export interface LastingCookies {
  /** How the names of their stores begin. */
  partitions: string;
  isMeant(host: string): boolean;
  days: number;
}

export interface ViewRequest {
  partition: string;
  url: string;
  /** The address of the view's page; empty before the first. */
  page: string;
  /** For the view's own document, not for one in a frame. */
  isMainDocument: boolean;
}

/** "stay" keeps the page that shows; "block" makes the request fail. */
export type ViewVerdict = 'allow' | 'stay' | 'block' | { redirect: string };

/** What happens in a view: a signal of its page, a key kept from it, a page that wants a window, or its end. */
export type ViewEvent = { id: number; partition: string } & (
  | { signal: string }
  | { key: string; repeat: boolean }
  | { open: string }
  | { ended: true }
);

/** Texts that only this user of this computer can read again. Fails while no engine runs. */
export interface Secrets {
  protect(text: string): Promise<string>;
  /** Null when the text can't be opened any more. */
  unprotect(text: string): Promise<string | null>;
}

export interface Shell extends Secrets {
  openWindow(shape: WindowShape): Promise<ShellWindow>;
  /** Answers requests and one-way messages of that name. What it throws becomes the caller's error. */
  handle(name: string, answer: (data: unknown, from: ShellWindow) => unknown): void;
  /** The headers that go out with a request of the program's own pages; `type` as in "xhr", "media", "image". */
  streamHeaders(rule: (url: string, type: string, headers: Headers) => Headers): void;
  viewRules(rules: ViewRules): void;
  onView(listener: (event: ViewEvent) => void): void;
  /** Opens an http or https address in the system's browser; anything else is ignored. */
  openExternal(url: string): void;
  /** Null when it is no picture, or while no window is open. */
  decodeImage(bytes: Uint8Array, maxWidth: number): Promise<Picture | null>;
  onLastWindowClosed(listener: () => void): void;
  /** The engine ended by itself: in good order, as when the user logs out, or it crashed. */
  onLost(listener: (isInOrder: Promise<boolean>) => void): void;
  quit(): Promise<void>;
}

/** The engine can't be had or lacks what the shell needs: a matter of the machine, not of this version. */
export class NoEngine extends Error {
  override name = 'NoEngine';
}

// The contract between the window and the host: every call, every event and what they carry. Types only.

interface Info {
  version: string;
  /** The system's platform code, as "win32". */
  platform: string;
  portable: boolean;
  /** The processor's architecture, as "x64". */
  arch: string;
  /** The system's type and release. */
  os: string;
  lastError?: string | undefined;
}

export interface UpdateCheck {
  version: string;
  approved?: string | null;
  error?: string;
  test?: string | null;
  newer: string | null;
  portable: boolean;
}

export type Installer = 'approved' | 'test' | 'rollback';
export type Installing = { opened: true } | { started: true };

/** A change of what the viewer chose: its number, the storage's key, and the text; null when it was removed. */
export type Change = readonly [number: number, key: string, text: string | null];

export type WindowButton = 'minimize' | 'maximize' | 'restore' | 'close';

export interface RemoteState {
  on: boolean;
  address: string | null;
  code: string | null;
}

/** What the stream servers of one host name expect. */
export interface ChannelHeaders {
  ua?: string | undefined;
  referrer?: string | undefined;
}

/** Requests: each is answered, or fails with the host's error. */
export interface Requests {
  info: { data: undefined; answer: Info };
  'logo-pixels': { data: string; answer: number[] | null };
  'check-update': { data: { owner: boolean }; answer: UpdateCheck };
  install: { data: Installer; answer: Installing };
  'rescue-info': { data: undefined; answer: { version: string; lastError?: string | undefined } };
  'rescue-go-back': { data: undefined; answer: Installing };
  'remote-set': { data: boolean; answer: RemoteState };
  'remote-state': { data: undefined; answer: RemoteState };
  protect: { data: string; answer: string };
  unprotect: { data: string; answer: string | null };
}

/** One-way messages from the page. */
export interface Messages {
  'ui-ready': undefined;
  'ui-error': { message: string; stack: string };
  'stream-headers': Record<string, ChannelHeaders> | undefined;
  fullscreen: boolean | 'toggle';
  'window-button': WindowButton;
  keep: Change;
  'open-external': string;
  quit: undefined;
  'rescue-try-again': undefined;
  'remote-reply': { id: number; data: unknown[] };
}

/** What the phone presses, says or asks; a key comes by its number. */
export type RemotePress =
  | { cmd: 'key'; arg: number }
  | { cmd: 'text' | 'say' | 'go' | 'mode'; arg: string }
  | { cmd: 'list' | 'modes'; id: number };

/** Events from the host. */
export interface Events {
  'web-signal': { id: number; signal: string };
  'web-key': { id: number; key: string; repeat: boolean };
  'web-open': { id: number; url: string };
  /** The part of the installer that is downloaded, from 0 to 1. */
  'install-progress': number;
  remote: RemotePress;
  'remote-code': { code: string; address: string | null } | null;
}

type Answer<Name extends keyof Requests> = Promise<Requests[Name]['answer']>;

/** The one door from a page of the program to the host. */
export interface Pc {
  info(): Answer<'info'>;
  ready(): void;
  error(message: unknown, stack?: unknown): void;
  setStreamHeaders(map?: Record<string, ChannelHeaders>): void;
  fullscreen(on: boolean | 'toggle'): void;
  /** For the buttons in the corner of the window that asks. */
  windowButton(name: WindowButton): void;
  /** Keeps a change on the disk within a second, whatever becomes of the engine or the machine. */
  keep(change: Change): void;
  /** The last change of each key that was kept before this window opened. */
  kept: readonly Change[];
  openExternal(url: string): void;
  logoPixels(url: string): Answer<'logo-pixels'>;
  quit(): void;
  checkUpdate(owner: boolean): Answer<'check-update'>;
  install(which: Installer): Answer<'install'>;
  rescueInfo(): Answer<'rescue-info'>;
  rescueGoBack(): Answer<'rescue-go-back'>;
  rescueTryAgain(): void;
  remoteSet(on: boolean): Answer<'remote-set'>;
  remoteState(): Answer<'remote-state'>;
  remoteReply(id: number, data: unknown[]): void;
  /** Encrypts for this user of this computer. */
  protect(text: string): Answer<'protect'>;
  /** Null when the text can't be opened any more. */
  unprotect(text: string): Answer<'unprotect'>;
  /** A listener stays for the page's life. A name that is no event is ignored. */
  on<Name extends keyof Events>(name: Name, listener: (payload: Events[Name]) => void): void;
}

declare global {
  /**
   * Undefined when the screens run in an ordinary page. While their modules load, not even the name is there: what
   * runs then asks `globalThis.pc`.
   */
  var pc: Partial<Pc> | undefined;
}

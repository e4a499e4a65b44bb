// Builds `pc`, the page's bridge to the host, before the page's own scripts run.
import type { Change, Events, Messages, Pc, Requests } from '../bridge.ts';
import { preparePage } from '../shell/page.ts';

/**
 * `Record<keyof Events, true>` makes the type check fail when an event is added to the bridge but
 * not here. At run time `on` looks names up in it.
 */
const EVENTS: Record<keyof Events, true> = {
  'web-signal': true,
  'web-key': true,
  'web-open': true,
  'install-progress': true,
  remote: true,
  'remote-code': true,
};

/** The shell writes it in front of this script. */
declare const GIVEN: readonly Change[];

/**
 * Without a line there is no `pc` at all, so a page has to expect that the global may be missing.
 */
const line = preparePage();

if (line) {
  const ask = <Name extends keyof Requests>(name: Name, data: Requests[Name]['data']) =>
    line.call(name, data) as Promise<Requests[Name]['answer']>;
  const tell = <Name extends keyof Messages>(name: Name, data: Messages[Name]) => line.post(name, data);
  const pc: Pc = {
    info: () => ask('info', undefined),
    ready: () => tell('ui-ready', undefined),
    // Whatever was thrown becomes text here: an absent stack turns into an empty string, not
    // "undefined".
    error: (message, stack) => tell('ui-error', { message: String(message), stack: String(stack ?? '') }),
    // This goes around `tell`, so `satisfies` is what still ties the name to `Messages`.
    setStreamHeaders: (map) => line.postFirst('stream-headers' satisfies keyof Messages, map),
    fullscreen: (on) => tell('fullscreen', on),
    windowButton: (name) => tell('window-button', name),
    keep: (change) => tell('keep', change),
    kept: GIVEN,
    openExternal: (url) => tell('open-external', url),
    logoPixels: (url) => ask('logo-pixels', url),
    quit: () => tell('quit', undefined),
    checkUpdate: (owner) => ask('check-update', { owner: Boolean(owner) }),
    install: (which) => ask('install', which),
    rescueInfo: () => ask('rescue-info', undefined),
    rescueGoBack: () => ask('rescue-go-back', undefined),
    rescueTryAgain: () => tell('rescue-try-again', undefined),
    remoteSet: (on) => ask('remote-set', Boolean(on)),
    remoteState: () => ask('remote-state', undefined),
    remoteReply: (id, data) => tell('remote-reply', { id, data }),
    protect: (text) => ask('protect', text),
    unprotect: (text) => ask('unprotect', text),
    on(name, listener) {
      // `hasOwn` keeps out inherited names such as "constructor". An unknown name is ignored
      // without an error.
      if (Object.hasOwn(EVENTS, name)) line.on(name, listener);
    },
  };
  // Defined this way, `pc` can be neither reassigned nor deleted, and freezing keeps its methods
  // from being swapped.
  Object.defineProperty(globalThis, 'pc', { value: Object.freeze(pc) });
}

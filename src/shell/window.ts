// One window of the program: its page's session, its size and state, and the page's line to the host.
import type { Protocol } from 'devtools-protocol';
import { ORIGIN } from './files.ts';
import { HOST_CALL, IN_FRONT, OPEN_LINK, PAGE_END, RESIZED, STATE } from './page.ts';
import { isUnplaced } from './profile.ts';
import type { Engine, Session } from './protocol.ts';
import { type HeaderRule, interceptRequests } from './requests.ts';
import type { ShellWindow, WindowShape } from './shell.ts';
import type { Direction } from './steps.ts';
import { DOOR, type Views } from './view.ts';
import { VIEW_FILL, VIEW_FILLS, VIEW_GO, VIEW_HEARS, VIEW_RUN, VIEW_WAYS } from './webview.ts';

interface WindowParts {
  engine: Engine;
  page: Session;
  targetId: string;
  preload: string;
  /** Runs the handler of that name; undefined when there is none. */
  answer(name: string, data: unknown, from: ShellWindow): unknown;
  headerRule(): HeaderRule;
  openLink(url: string): void;
  /** The foreign pages in the window. */
  views: Views;
}

export interface ProgramWindow extends ShellWindow {
  readonly page: Session;
  /** Gives the window its size and its own page. */
  show(): Promise<void>;
  crashed(reason: string, exitCode: number): void;
  closed(): void;
}

const PAGE = `globalThis[Symbol.for(${JSON.stringify(PAGE_END)})]`;

const STATES = { minimize: 'minimized', maximize: 'maximized', restore: 'normal' } as const;

/** How long a window may be dragged too small before it takes its smallest size again. */
const SETTLE_MS = 150;
const LATEST_MS = 3000;

/** Prepares the page's session while its first page still waits. */
export function programWindow(parts: WindowParts, shape: WindowShape): ProgramWindow {
  const { engine, page, targetId } = parts;
  const crashListeners: ((reason: string, exitCode: number) => void)[] = [];
  /** A crash that came before anybody listened. */
  let unheard: [reason: string, exitCode: number] | undefined;
  const closedListeners: (() => void)[] = [];
  /** That of our own page; frames inside it have others and may not call the host. */
  let ownContext: Protocol.Runtime.ExecutionContextDescription | undefined;
  let isClosed = false;
  /** Its page is all there. */
  let isLoaded = false;
  let isInFront = true;
  /** A page is loaded anew in a window that was in front. */
  let comesBack = false;
  let settling: NodeJS.Timeout | undefined;
  /** Changes to and from the full screen, one after the other: a view may follow another at once. */
  let filling = Promise.resolve();
  /** What fills the screen: a view of the program's, a film in a foreign page, or one in the other. */
  const fillers = new Set<'view' | 'film'>();
  /** The window was in full screen before them, and stays so afterwards. */
  let wasFull = false;

  const run = (expression: string, uniqueContextId?: string) =>
    page.tell('Runtime.evaluate', { expression, silent: true, uniqueContextId });
  const windowOf = () => engine.send('Browser.getWindowForTarget', { targetId });
  async function setBounds(bounds: Protocol.Browser.Bounds): Promise<void> {
    const { windowId } = await windowOf();
    await engine.send('Browser.setWindowBounds', { windowId, bounds });
  }

  /** In the middle of the screen and no larger than its work area. The engine would use a corner. */
  async function firstBounds(): Promise<Protocol.Browser.Bounds> {
    const { screenInfos } = await page.send('Emulation.getScreenInfos').catch(() => ({ screenInfos: [] }));
    const room = screenInfos.find(({ isPrimary }) => isPrimary);
    if (!room) return { width: shape.width, height: shape.height };
    const width = Math.min(shape.width, room.availWidth);
    const height = Math.min(shape.height, room.availHeight);
    const left = room.availLeft + Math.round((room.availWidth - width) / 2);
    const top = room.availTop + Math.round((room.availHeight - height) / 2);
    return { width, height, left, top };
  }

  /** A first window comes in full screen, and "normal" leads back from there to what it would have been. */
  async function takeShape(): Promise<void> {
    const wanted = shape.maximised ? 'maximized' : 'normal';
    let { bounds } = await windowOf();
    if (bounds.windowState === 'fullscreen') {
      await setBounds({ windowState: 'normal' });
      ({ bounds } = await windowOf());
    }
    // Whoever has pressed F11 meanwhile keeps the full screen.
    if (bounds.windowState !== wanted) await setBounds({ windowState: wanted }).catch(() => {});
    if (!shape.maximised) await setBounds(await firstBounds());
  }

  /** The engine knows no smallest or largest size of a window, so it is put right after the fact. */
  function keepSize(data: unknown): void {
    if (!Array.isArray(data)) return;
    const [width, height, roomAcross, roomDown] = data.map(Number) as [number, number, number, number];
    const fixed = shape.resizable === false;
    const wanted = {
      width: fixed ? shape.width : Math.min(Math.max(width, shape.minWidth ?? 0), roomAcross),
      height: fixed ? shape.height : Math.min(Math.max(height, shape.minHeight ?? 0), roomDown),
    };
    const isWrong = wanted.width !== width || wanted.height !== height;
    clearTimeout(settling);
    const latest = performance.now() + LATEST_MS;
    const settle = async () => {
      const { bounds } = await windowOf();
      const isNormal = bounds.windowState === 'normal';
      // The page may have its new size before the engine hears of the window's new state.
      const isBehind = bounds.windowState === 'maximized' && width < roomAcross && height < roomDown;
      if (isBehind && performance.now() < latest) {
        settling = setTimeout(settleQuietly, SETTLE_MS);
        return;
      }
      if (isNormal && shape.maximised && isUnplaced(bounds)) {
        await setBounds({ ...(await firstBounds()), ...wanted });
      } else if (isNormal && isWrong) await setBounds(wanted);
      else if (fixed && bounds.windowState === 'maximized') await setBounds({ windowState: 'normal' });
      window.send(STATE, bounds.windowState);
    };
    // A window that closes meanwhile needs no size.
    const settleQuietly = () => void settle().catch(() => {});
    settling = setTimeout(settleQuietly, SETTLE_MS);
  }

  async function fill(on: boolean | 'toggle', filler: 'view' | 'film'): Promise<void> {
    const { bounds } = await windowOf();
    const isOn = bounds.windowState === 'fullscreen';
    if (on === true && !fillers.size) wasFull = isOn;
    if (on === true) fillers.add(filler);
    else if (!on) fillers.delete(filler);
    const wanted = on === 'toggle' ? !isOn : on || (isOn && (wasFull || fillers.size > 0));
    // From the full screen, "normal" leads back to what the window was before.
    if (wanted !== isOn) await setBounds({ windowState: wanted ? 'fullscreen' : 'normal' });
    window.send(STATE, wanted ? 'fullscreen' : (await windowOf()).bounds.windowState);
  }

  function fillLater(on: boolean | 'toggle', filler: 'view' | 'film'): Promise<void> {
    filling = filling.catch(() => {}).then(() => fill(on, filler));
    return filling;
  }

  /**
   * The engine never leaves a full screen that a page has asked for. With this a film fills the window alone, and leaves
   * that again; the screen is filled from here.
   */
  const letFilmFill = (enabled: boolean) => page.send('Emulation.setFocusEmulationEnabled', { enabled });
  async function filmFills(isOn: boolean): Promise<void> {
    if (!isOn) await letFilmFill(false);
    await fillLater(isOn, 'film');
  }

  const forViews: Record<string, (asked: never) => Promise<unknown>> = {
    [VIEW_FILL]: () => letFilmFill(true),
    [VIEW_RUN]: ({ id, code, domain }: { id: number; code: string; domain?: string }) =>
      parts.views.run(id, code, domain),
    [VIEW_HEARS]: ({ id, isInFrame }: { id: number; isInFrame?: boolean }) =>
      parts.views.hears(id, isInFrame),
    [VIEW_WAYS]: (id: number) => parts.views.ways(id),
    [VIEW_GO]: ({ id, direction }: { id: number; direction: Direction }) => parts.views.go(id, direction),
  };

  async function called(text: string): Promise<void> {
    const [id, name, data] = JSON.parse(text) as [number, string, unknown];
    // A page that took its place since counts its requests anew.
    const asker = ownContext?.uniqueId;
    if (name === RESIZED) return keepSize(data);
    if (name === IN_FRONT) {
      isInFront = data === true;
      return;
    }
    if (name === VIEW_FILLS) return filmFills(data === true);
    if (name === OPEN_LINK) return parts.openLink(String(data));
    let reply: [boolean, unknown];
    try {
      reply = [true, await (forViews[name]?.(data as never) ?? parts.answer(name, data, window))];
    } catch (error) {
      if (!id) throw error;
      reply = [false, error instanceof Error ? error.message : String(error)];
    }
    if (id) run(`${PAGE}.answer(${id},${reply[0]},${JSON.stringify(reply[1]) ?? 'undefined'})`, asker);
  }

  function hear(text: string): void {
    called(text).catch((error) => console.error('Message from the window:', error));
  }

  page.on('Runtime.executionContextCreated', ({ context }) => {
    const about = context.auxData as { isDefault?: boolean; frameId?: string } | undefined;
    if (!about?.isDefault || about.frameId !== targetId || context.origin !== ORIGIN) return;
    ownContext = context;
    // What filled the screen went with the page before.
    if (fillers.has('film')) filmFills(false).catch(() => {});
    if (fillers.has('view')) fillLater(false, 'view').catch(() => {});
  });
  page.on('Page.loadEventFired', () => {
    isLoaded = true;
  });
  page.on('Page.frameNavigated', ({ frame }) => {
    if (frame.parentId || !comesBack) return;
    comesBack = false;
    // After its process ended, a page has no keyboard until somebody clicks into it.
    page.tell('Page.bringToFront');
  });
  page.on('Runtime.bindingCalled', (event) => {
    if (event.name !== HOST_CALL || event.executionContextId !== ownContext?.id) return;
    hear(event.payload);
  });

  const window: ProgramWindow = {
    page,
    async show() {
      await isPrepared;
      const url = `${ORIGIN}/${shape.page}`;
      // While a page loads, the engine takes Escape for itself and stops it: the window would stay empty.
      page.on('Page.frameStoppedLoading', ({ frameId }) => {
        if (frameId === targetId && !isLoaded) page.tell('Page.navigate', { url });
      });
      // The page loads while its window takes its size.
      await Promise.all([page.send('Page.navigate', { url }), takeShape()]);
    },
    send: (event, payload) =>
      run(`${PAGE}.event(${JSON.stringify(event)},${JSON.stringify(payload) ?? null})`),
    fullscreen: (on) => fillLater(on, 'view'),
    async focus() {
      const { bounds } = await windowOf();
      if (bounds.windowState === 'minimized') {
        // This leads back to what the window was before, too.
        await setBounds({ windowState: 'normal' });
      }
      await page.send('Page.bringToFront');
    },
    async press(button) {
      if (button === 'close') await window.close();
      else await setBounds({ windowState: STATES[button] });
    },
    async reload() {
      const { bounds } = await windowOf();
      comesBack = isInFront && bounds.windowState !== 'minimized';
      isLoaded = false;
      await page.send('Page.reload');
    },
    async close() {
      if (!isClosed) await engine.send('Target.closeTarget', { targetId });
    },
    onCrash(listener) {
      crashListeners.push(listener);
      if (unheard) listener(...unheard);
      unheard = undefined;
    },
    onClosed(listener) {
      if (isClosed) listener();
      else closedListeners.push(listener);
    },
    crashed(...crash) {
      if (!crashListeners.length) unheard = crash;
      for (const listener of crashListeners) listener(...crash);
    },
    closed() {
      if (isClosed) return;
      isClosed = true;
      clearTimeout(settling);
      for (const listener of closedListeners) listener();
    },
  };

  // None of these may be waited for while the page still stands: the engine answers once it runs.
  page.tell('Page.enable');
  page.tell('Runtime.enable');
  // The application's own rules forbid streams over plain http and workers made in memory.
  page.tell('Page.setBypassCSP', { enabled: true });
  page.tell('Runtime.addBinding', { name: HOST_CALL });
  // On a busy machine the page would otherwise be there before its script.
  const isPrepared = page.send('Page.addScriptToEvaluateOnNewDocument', {
    source: `{const GIVEN=${JSON.stringify(shape.given)},DOOR='${DOOR}';${parts.preload}}`,
  });
  interceptRequests(page, { rule: parts.headerRule, frameId: targetId, hear });
  page.tell('Runtime.runIfWaitingForDebugger');

  return window;
}

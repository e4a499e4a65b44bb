// The sessions of foreign pages inside the window. Each view is held at its birth until its rules are in place:
// first it asks for a made-up address that names it, and only the answer to that sends it to its page.
import { randomUUID } from 'node:crypto';
import type { Protocol } from 'devtools-protocol';
import { inDomains } from '../domains.ts';
import { keepCookies } from './cookies.ts';
import { hearsKey } from './guard.ts';
import type { Engine, Session } from './protocol.ts';
import type { ViewEvent, ViewRules, ViewVerdict } from './shell.ts';
import { type Direction, type History, type Steps, watchSteps } from './steps.ts';
import {
  focusFile,
  LONGEST_ADDRESS,
  openNoBoxes,
  openNoGiants,
  openOneList,
  type PageNews,
  VIEW_CALL,
  VIEW_WORLD,
} from './viewpage.ts';
import { readDoor } from './webview.ts';

interface ViewParts {
  engine: Engine;
  userAgent: string;
  /** Runs in every document of a view. */
  script: string;
  rules(): ViewRules;
  tell(event: ViewEvent): void;
  /** For the window's own side of the view. */
  retitle(id: number, title: string): void;
}

export interface Views {
  attach(session: Session, targetId: string): void;
  crashed(targetId: string): void;
  /** Runs a script in the page of a view; fails with the page's error, and on any page but those of the domain. */
  run(id: number, code: string, domain?: string): Promise<unknown>;
  /** See `hearsKey`. True when there is no page. */
  hears(id: number, isInFrame?: boolean): Promise<boolean | undefined>;
  /** Whether there is a page to go back to, and one to go forward to. */
  ways(id: number): Promise<Record<Direction, boolean>>;
  /** Gives the ways from the page that it leads to, which may take long to come. */
  go(id: number, direction: Direction): Promise<Record<Direction, boolean>>;
}

interface View {
  readonly session: Session;
  /** Those of frames that have a process of their own. */
  readonly frames: Set<Session>;
  readonly targetId: string;
  /** 0 until its first request tells. */
  id: number;
  partition: string;
  /** The address of its page. */
  page: string;
  /** The viewer sends it on to another page. */
  isSent: boolean;
  /** When it last went on by itself. */
  strayed: number;
  steps: Steps;
  /** When the page and the frames in it lately asked for windows, since the viewer's last press. */
  asked: readonly { by: Session; at: number }[];
  /** What the viewer's press asked to open, told once the page asks for nothing more. */
  wanted: string[];
  calming: NodeJS.Timeout | undefined;
  maySignal(): boolean;
  /** Where scripts of the document that shows run. */
  world: Protocol.Runtime.ExecutionContextDescription | undefined;
  /** Its page's process has ended. */
  isStopped: boolean;
  /** Scripts that still run, each with what makes its call fail. */
  runs: Set<(error: Error) => void>;
}

type Paused = Protocol.Fetch.RequestPausedEvent;

/**
 * Only the program knows it, and each run has another one: a site could otherwise pass for the program, or keep a
 * worker under that name that answers in place of the host.
 */
export const DOOR = `view--${randomUUID()}.`;

const DOCUMENTS = ['http://*', 'https://*'].map((urlPattern) => ({
  urlPattern,
  resourceType: 'Document' as const,
}));

/**
 * Windows that may be asked for in a while, after a press or, as advertisements do, without one. Who asks for more does
 * it without an end, and is ended: the frame of another site, or the page. With many such frames it is the page, too.
 */
const MOST_WINDOWS = 5;
const MOST_OF_ALL = 20;
const WHILE_MS = 10_000;
const CALM_MS = 100;

/** What a page has to say, it says with fewer signals in a second. */
const SIGNALS = 10;

const REFUSALS = { stay: 'Aborted', block: 'BlockedByClient' } as const;

/** Says yes so many times in each second. */
function onlyPerSecond(times: number): () => boolean {
  let end = 0;
  let left = 0;
  return () => {
    const now = performance.now();
    if (now >= end) [end, left] = [now + 1000, times];
    left -= 1;
    return left >= 0;
  };
}

/** The names that a page may ask the browser for, to go with its user agent. */
function metadataOf(userAgent: string): Protocol.Emulation.UserAgentMetadata {
  const major = /Chrome\/(\d+)/.exec(userAgent)?.[1] ?? '';
  const brands = (version: string, other: string) => [
    { brand: 'Chromium', version },
    { brand: 'Google Chrome', version },
    { brand: 'Not:A-Brand', version: other },
  ];
  return {
    brands: brands(major, '8'),
    fullVersionList: brands(`${major}.0.0.0`, '8.0.0.0'),
    platform: 'Windows',
    platformVersion: '15.0.0',
    architecture: 'x86',
    bitness: '64',
    model: '',
    mobile: false,
  };
}

/** Whether a document came over a secured line from the domain or one below it. */
function isOf(origin: string | undefined, domain: string): boolean {
  if (!origin || !URL.canParse(origin)) return false;
  const { protocol, hostname } = new URL(origin);
  return protocol === 'https:' && inDomains([domain]).test(hostname);
}

export function watchViews(parts: ViewParts): Views {
  const { engine, userAgent } = parts;
  const views = new Map<number, View>();
  const sessions = new Set<Session>();
  const identity = { userAgent, userAgentMetadata: metadataOf(userAgent) };

  /** The viewer did something in the page, or leaves it for another one. */
  function acted(view: View): void {
    view.steps.acted();
    view.isSent = true;
    view.asked = [];
  }

  function heard(view: View, news: PageNews): void {
    const { id, partition } = view;
    if ('title' in news) parts.retitle(id, news.title);
    else if ('pressed' in news) acted(view);
    else if ('file' in news) {
      for (const frame of view.frames) frame.tell('Runtime.evaluate', { expression: `(${focusFile})()` });
    } else if (!('signal' in news) || view.maySignal()) parts.tell({ id, partition, ...news });
  }

  /** Puts the scripts for every document in place, also for one that got ahead of it. */
  function addScript(view: View, session: Session): void {
    // Only then do its documents get the line to here.
    session.tell('Runtime.enable');
    session.tell('Runtime.addBinding', { name: VIEW_CALL, executionContextName: VIEW_WORLD });
    session.tell('Page.addScriptToEvaluateOnNewDocument', {
      source: `{const PARTITION=${JSON.stringify(view.partition)};${parts.script}}`,
      worldName: VIEW_WORLD,
      runImmediately: true,
    });
    session.tell('Page.addScriptToEvaluateOnNewDocument', {
      source: `(${openNoBoxes})();(${openOneList})();(${openNoGiants})()`,
      runImmediately: true,
    });
  }

  function verdictOn(view: View, { request, resourceType, frameId }: Paused): ViewVerdict {
    const door = readDoor(request.url, DOOR);
    if (door && !view.id) {
      Object.assign(view, { id: door.id, partition: door.partition });
      views.set(view.id, view);
      addScript(view, view.session);
      const { lasting } = parts.rules();
      if (lasting && view.partition.startsWith(lasting.partitions)) keepCookies(view.session, lasting);
    }
    if (door) {
      acted(view);
      return { redirect: door.url };
    }
    // A window that a page asked for, and that is refused.
    if (!view.id) return 'block';
    const { partition, page } = view;
    const isMainDocument = resourceType === 'Document' && frameId === view.targetId;
    if (isMainDocument) view.isStopped = false;
    return parts.rules().request({ partition, page, url: request.url, isMainDocument });
  }

  function judge(view: View, session: Session, event: Paused): void {
    const { requestId } = event;
    const verdict = verdictOn(view, event);
    if (verdict === 'allow') session.tell('Fetch.continueRequest', { requestId });
    else if (typeof verdict === 'string') {
      session.tell('Fetch.failRequest', { requestId, errorReason: REFUSALS[verdict] });
    } else {
      const responseHeaders = [{ name: 'Location', value: verdict.redirect }];
      session.tell('Fetch.fulfillRequest', { requestId, responseCode: 307, responseHeaders });
    }
  }

  /** Puts a session under the view's rules: its page's, or that of a frame of another site or a worker in it. */
  function putUnderRules(view: View, session: Session): void {
    sessions.add(session);
    session.onEnded(() => sessions.delete(session));
    session.on('Fetch.requestPaused', (event) => judge(view, session, event));
    // The engine would put its own box for a name and a password over the program.
    session.on('Fetch.authRequired', ({ requestId }) => {
      session.tell('Fetch.continueWithAuth', {
        requestId,
        authChallengeResponse: { response: 'CancelAuth' },
      });
    });
    session.on('Runtime.bindingCalled', ({ name, payload }) => {
      if (name !== VIEW_CALL) return;
      try {
        heard(view, JSON.parse(payload));
      } catch {
        // Only a page that took over its own process can send what is no news.
      }
    });
    session.on('Page.windowOpen', ({ url, userGesture }) => {
      if (!view.id) return;
      const now = performance.now();
      view.asked = [...view.asked.filter(({ at }) => now - at < WHILE_MS), { by: session, at: now }];
      const own = view.asked.filter(({ by }) => by === session).length;
      clearTimeout(view.calming);
      if (own >= MOST_WINDOWS || view.asked.length >= MOST_OF_ALL) {
        view.wanted = [];
        // Each of them keeps the program's own window busy, too.
        if (own === MOST_WINDOWS) session.tell('Page.crash');
        else if (view.asked.length === MOST_OF_ALL) view.session.tell('Page.crash');
        return;
      }
      if (userGesture && url.length <= LONGEST_ADDRESS) view.wanted.push(url);
      view.calming = setTimeout(() => {
        const { id, partition } = view;
        for (const open of view.wanted.splice(0)) parts.tell({ id, partition, open });
      }, CALM_MS);
    });
    // Our script in the page stops the signals that it sees. These begin where it has no say, as in a new frame.
    session.on('Page.frameStartedNavigating', ({ url }) => {
      const signal = parts.rules().signal(url);
      if (signal && view.id) heard(view, { signal });
    });
    session.on('Target.attachedToTarget', ({ sessionId, targetInfo }) => {
      const inner = engine.session(sessionId);
      putUnderRules(view, inner);
      // A worker has no documents, and what it writes to its console is for nobody.
      if (!targetInfo.type.includes('work')) {
        addScript(view, inner);
        view.frames.add(inner);
        inner.onEnded(() => view.frames.delete(inner));
        inner.on('Inspector.targetCrashed', () => view.frames.delete(inner));
      }
      inner.tell('Runtime.runIfWaitingForDebugger');
    });
    const watched = parts.rules().watched.map((host) => ({ urlPattern: `*${host}*` }));
    session.tell('Fetch.enable', { patterns: [...DOCUMENTS, ...watched], handleAuthRequests: true });
    session.tell('Emulation.setUserAgentOverride', identity);
    session.tell('Page.enable');
    session.tell('Page.setInterceptFileChooserDialog', { enabled: true, mode: 'cancel' });
    session.tell('Target.setAutoAttach', { autoAttach: true, waitForDebuggerOnStart: true, flatten: true });
  }

  function waysOf(view: View, history: History): Record<Direction, boolean> {
    const leads = (direction: Direction) => view.steps.next(history, direction) !== undefined;
    return { back: leads('back'), forward: leads('forward') };
  }

  async function look(
    id: number,
  ): Promise<{ view: View; history: Protocol.Page.GetNavigationHistoryResponse }> {
    const view = views.get(id);
    if (!view) throw new Error('The view has no page');
    const history = await view.session.send('Page.getNavigationHistory');
    view.steps.look(history, performance.now());
    return { view, history };
  }

  return {
    async hears(id, isInFrame) {
      const view = views.get(id);
      return !view || view.isStopped || hearsKey(view, isInFrame);
    },
    async ways(id) {
      const { view, history } = await look(id);
      return waysOf(view, history);
    },
    async go(id, direction) {
      const { view, history } = await look(id);
      const entryId = view.steps.next(history, direction);
      if (entryId !== undefined) {
        view.steps.go(entryId);
        view.isSent = true;
        await view.session.send('Page.navigateToHistoryEntry', { entryId });
        history.currentIndex = history.entries.findIndex(({ id }) => id === entryId);
      }
      return waysOf(view, history);
    },
    attach(session, targetId) {
      const view: View = {
        session,
        frames: new Set(),
        targetId,
        id: 0,
        partition: '',
        page: '',
        isSent: false,
        strayed: Number.NEGATIVE_INFINITY,
        steps: watchSteps(),
        asked: [],
        wanted: [],
        calming: undefined,
        maySignal: onlyPerSecond(SIGNALS),
        world: undefined,
        isStopped: false,
        runs: new Set(),
      };
      session.on('Page.frameNavigated', ({ frame }) => {
        if (frame.parentId) return;
        view.page = frame.url;
        if (!view.isSent) view.strayed = performance.now();
        view.isSent = false;
        // A site's own worker may answer without a request that is heard of.
        view.isStopped = false;
        // A word to go on, sent while the page changed its process, may have reached the one that was left.
        session.tell('Runtime.runIfWaitingForDebugger');
      });
      session.on('Runtime.executionContextCreated', ({ context }) => {
        const { isDefault, frameId } = context.auxData ?? {};
        if (isDefault && frameId === targetId) view.world = context;
      });
      session.onEnded(() => {
        if (views.get(view.id) === view) views.delete(view.id);
        // A page stands still until the window that it asked for has begun, and for good when that is refused first.
        if (!view.id) for (const other of sessions) other.tell('Runtime.runIfWaitingForDebugger');
      });
      putUnderRules(view, session);
      session.tell('Runtime.runIfWaitingForDebugger');
    },
    crashed(targetId) {
      const view = [...views.values()].find((view) => view.targetId === targetId);
      if (!view) return;
      view.isStopped = true;
      for (const fail of view.runs) fail(new Error('The page stopped'));
      parts.tell({ id: view.id, partition: view.partition, ended: true });
    },
    async run(id, code, domain) {
      const view = views.get(id);
      if (!view || view.isStopped) throw new Error('The view has no page');
      if (domain && !isOf(view.world?.origin, domain)) throw new Error('The view shows another page');
      const running = view.session.send('Runtime.evaluate', {
        expression: code,
        // The page may change at any moment: the script runs in the document that was looked at, or not at all.
        ...(domain && { uniqueContextId: view.world?.uniqueId }),
        awaitPromise: true,
        returnByValue: true,
      });
      const { result, exceptionDetails } = await new Promise<Awaited<typeof running>>((done, fail) => {
        view.runs.add(fail);
        running.then(done, fail).finally(() => view.runs.delete(fail));
      });
      if (exceptionDetails) throw new Error(exceptionDetails.exception?.description ?? exceptionDetails.text);
      return result.value;
    },
  };
}

// The sessions of foreign pages inside the window. Each view is held at its birth until its rules are in place:
// first it asks for a made-up address that names it, and only the answer to that sends it to its page.
import type { Protocol } from 'devtools-protocol';
import type { Engine, Session } from './protocol.ts';
import type { ViewEvent, ViewRules } from './shell.ts';
import { type PageNews, VIEW_CALL, VIEW_WORLD } from './viewpage.ts';
import { readDoor } from './webview.ts';

export interface ViewParts {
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
  /** Runs a script in the page of a view; fails with the page's error. */
  run(id: number, code: string): Promise<unknown>;
}

interface View {
  session: Session;
  targetId: string;
  id: number;
  partition: string;
  /** The address of its page. */
  page: string;
  /** The script of its first document is in place. */
  ready: Promise<unknown>;
  /** Its page's process has ended. */
  isStopped: boolean;
  /** Scripts that still run, each with what makes its call fail. */
  runs: Set<(error: Error) => void>;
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

export function watchViews(parts: ViewParts): Views {
  const { engine, userAgent } = parts;
  const views = new Map<number, View>();
  const sessions = new Set<Session>();
  const identity = { userAgent, userAgentMetadata: metadataOf(userAgent) };

  function patterns(): Protocol.Fetch.RequestPattern[] {
    const documents = ['http://*', 'https://*'].flatMap((urlPattern) =>
      (['Request', 'Response'] as const).map((requestStage) => ({
        urlPattern,
        requestStage,
        resourceType: 'Document' as const,
      })),
    );
    return [...documents, ...parts.rules().watched.map((host) => ({ urlPattern: `*${host}*` }))];
  }

  function heard(view: View, payload: string): void {
    const news = JSON.parse(payload) as PageNews;
    const { id, partition } = view;
    if ('title' in news) parts.retitle(id, news.title);
    else parts.tell({ id, partition, ...news });
  }

  /** Puts a document's session under the view's rules; a frame of another site has a session of its own. */
  function guard(view: View, session: Session): Promise<unknown> {
    session.on('Runtime.bindingCalled', ({ name, payload }) => {
      if (name !== VIEW_CALL) return;
      try {
        heard(view, payload);
      } catch {
        // Only a page that took over its own process can send what is no news.
      }
    });
    session.tell('Runtime.addBinding', { name: VIEW_CALL, executionContextName: VIEW_WORLD });
    return session
      .send('Page.addScriptToEvaluateOnNewDocument', {
        worldName: VIEW_WORLD,
        runImmediately: true,
        source: `{const PARTITION=${JSON.stringify(view.partition)};${parts.script}}`,
      })
      .catch(() => {});
  }

  function judge(view: View, session: Session, event: Protocol.Fetch.RequestPausedEvent): void {
    const { requestId, request, resourceType, frameId } = event;
    if (event.responseStatusCode || event.responseErrorReason) {
      view.ready.then(() => session.tell('Fetch.continueRequest', { requestId }));
      return;
    }
    const door = readDoor(request.url);
    const verdict = door
      ? { redirect: door.url }
      : parts.rules().request({
          partition: view.partition,
          page: view.page,
          url: request.url,
          isMainDocument: resourceType === 'Document' && frameId === view.targetId,
        });
    if (verdict === 'allow') session.tell('Fetch.continueRequest', { requestId });
    else if (verdict === 'stay') session.tell('Fetch.failRequest', { requestId, errorReason: 'Aborted' });
    else if (verdict === 'block')
      session.tell('Fetch.failRequest', { requestId, errorReason: 'BlockedByClient' });
    else
      session.tell('Fetch.fulfillRequest', {
        requestId,
        responseCode: 307,
        responseHeaders: [{ name: 'Location', value: verdict.redirect }],
      });
  }

  /** A page stands still until the window that it asked for has begun, and for good when that is refused first. */
  function wakeAll(): void {
    for (const session of sessions) session.tell('Runtime.runIfWaitingForDebugger');
  }

  /** What every session needs, whoever it belongs to. */
  function prepare(session: Session, view: () => View | undefined): void {
    sessions.add(session);
    session.onEnded(() => sessions.delete(session));
    session.on('Page.windowOpen', ({ url, userGesture }) => {
      const from = view();
      if (from && userGesture) parts.tell({ id: from.id, partition: from.partition, open: url });
    });
    session.on('Target.attachedToTarget', ({ sessionId }) => {
      const inner = engine.session(sessionId);
      prepare(inner, view);
      const owner = view();
      if (owner) {
        inner.on('Fetch.requestPaused', (event) => judge(owner, inner, event));
        void guard(owner, inner);
      }
      inner.tell('Runtime.runIfWaitingForDebugger');
    });
    session.tell('Fetch.enable', { patterns: patterns() });
    session.tell('Emulation.setUserAgentOverride', identity);
    // Only then do its documents get the line to here.
    session.tell('Runtime.enable');
    session.tell('Page.enable');
    session.tell('Target.setAutoAttach', { autoAttach: true, waitForDebuggerOnStart: true, flatten: true });
  }

  return {
    attach(session, targetId) {
      let view: View | undefined;
      session.on('Fetch.requestPaused', (event) => {
        if (!view) {
          const door = readDoor(event.request.url);
          if (!door) {
            session.tell('Fetch.failRequest', { requestId: event.requestId, errorReason: 'BlockedByClient' });
            return;
          }
          view = {
            session,
            targetId,
            ...door,
            page: '',
            ready: Promise.resolve(),
            isStopped: false,
            runs: new Set(),
          };
          view.ready = guard(view, session);
          views.set(view.id, view);
        }
        judge(view, session, event);
      });
      session.on('Page.frameNavigated', ({ frame }) => {
        if (!view || frame.parentId) return;
        view.page = frame.url;
        view.isStopped = false;
      });
      session.onEnded(() => {
        if (view && views.get(view.id) === view) views.delete(view.id);
        if (!view) wakeAll();
      });
      prepare(session, () => view);
      session.tell('Runtime.runIfWaitingForDebugger');
    },
    crashed(targetId) {
      const view = [...views.values()].find((view) => view.targetId === targetId);
      if (!view) return;
      view.isStopped = true;
      for (const fail of view.runs) fail(new Error('The page stopped'));
      parts.tell({ id: view.id, partition: view.partition, ended: true });
    },
    async run(id, code) {
      const view = views.get(id);
      if (!view || view.isStopped) throw new Error('The view has no page');
      const running = view.session.send('Runtime.evaluate', {
        expression: code,
        awaitPromise: true,
        returnByValue: true,
        userGesture: true,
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

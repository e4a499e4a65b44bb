/*
 * Drives programWindow over fake engine and page sessions, so no browser runs. Each test builds
 * its window through open, replacing a session's calls where it needs to, then plays the engine's
 * part: it reports a crash or a close, refuses a size, or fires page events.
 */
import { expect, it, vi } from 'vitest';
import type { Session } from './protocol.ts';
import { programWindow } from './window.ts';

const session = {
  // takeShape reads bounds.windowState from the answer, so bounds must be there even when empty.
  send: async () => ({ bounds: {} }),
  tell() {},
  on() {},
  onEnded() {},
} as unknown as Session;
const open = ({ engine = {}, page = {} }: { engine?: object; page?: object } = {}) =>
  programWindow(
    {
      engine: { ...session, ...engine, session: () => session },
      page: { ...session, ...page },
      targetId: 'a',
      preload: '',
      answer: () => {},
      headerRule: () => (_url, _type, headers) => headers,
      openLink() {},
      views: {
        attach() {},
        crashed() {},
        run: async () => {},
        hears: async () => {},
        ways: async () => ({ back: false, forward: false }),
        go: async () => ({ back: false, forward: false }),
      },
    },
    { page: 'index.html', given: null, width: 800, height: 600, maximised: true },
  );

it('tells of a crash and of its end also whoever listens later, and once', () => {
  const window = open();
  const [crashed, closed] = [vi.fn(), vi.fn()];
  window.crashed('killed', 9);
  // The crash was kept for this first listener and is forgotten once told.
  window.onCrash(crashed);
  window.closed();
  window.closed();
  window.onClosed(closed);
  expect(crashed.mock.calls).toEqual([['killed', 9]]);
  expect(closed).toHaveBeenCalledOnce();
});

it('opens also for whoever presses F11 before it has its size', async () => {
  const send = async (method: string) => {
    // The window stands at normal but is wanted maximised, so takeShape asks for the change and
    // must swallow this refusal, or show would reject.
    if (method === 'Browser.setWindowBounds') throw new Error('Restore it to normal state first');
    return { bounds: { windowState: 'normal' } };
  };
  await expect(open({ engine: { send } }).show()).resolves.toBeUndefined();
});

it('loads its page until it is all there, whatever stops it, also when it comes anew', async () => {
  const events = new Map<string, (params: object) => void>();
  let loads = 0;
  const tell = (method: string) => {
    if (method === 'Page.navigate') loads += 1;
  };
  const window = open({
    page: {
      on: (event: string, listener: () => void) => events.set(event, listener),
      tell,
      send: async (method: string) => tell(method),
    },
  });
  const stop = () => events.get('Page.frameStoppedLoading')?.({ frameId: 'a' });
  await window.show();
  expect(loads).toBe(1);
  stop();
  expect(loads).toBe(2);
  events.get('Page.loadEventFired')?.({});
  stop();
  expect(loads).toBe(2);
  await window.reload();
  stop();
  // Reload clears isLoaded but sends Page.reload, which is not counted; only the stop after it
  // navigates again, from 2 to 3.
  expect(loads).toBe(3);
});

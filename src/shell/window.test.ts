import { expect, it, vi } from 'vitest';
import type { Session } from './protocol.ts';
import { programWindow } from './window.ts';

const session = {
  send: async () => ({ targetInfo: {} }),
  tell() {},
  on() {},
  onEnded() {},
} as unknown as Session;
const open = (send = session.send) =>
  programWindow(
    {
      engine: { ...session, send, session: () => session },
      page: session,
      targetId: 'a',
      ready() {},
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
  window.onCrash(crashed);
  window.closed();
  window.closed();
  window.onClosed(closed);
  expect(crashed.mock.calls).toEqual([['killed', 9]]);
  expect(closed).toHaveBeenCalledOnce();
});

it('opens also for whoever presses F11 before it has its size', async () => {
  const send = async (method: string) => {
    if (method === 'Browser.setWindowBounds') throw new Error('Restore it to normal state first');
    return { bounds: { windowState: 'normal' } };
  };
  await expect(open(send as Session['send']).show()).resolves.toBeUndefined();
});

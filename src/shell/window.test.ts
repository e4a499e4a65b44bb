import { expect, it, vi } from 'vitest';
import type { Session } from './protocol.ts';
import { programWindow } from './window.ts';

const session = { send: async () => ({}), tell() {}, on() {}, onEnded() {} } as unknown as Session;
const open = () =>
  programWindow(
    {
      engine: { ...session, session: () => session },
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
        go: async () => {},
      },
    },
    { page: 'index.html', given: null, width: 800, height: 600 },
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

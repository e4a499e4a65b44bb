/*
 * Turns short scripts of key words into events and checks two things apart: what listeners are
 * told, and which keys still count as held at the end. A bare EventTarget takes the window's part
 * and performance.now follows a clock moved by hand, so no test waits. The input must be made
 * before words are sent, for it attaches its listeners then.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { makeInput } from './input.ts';

let page: EventTarget;
let seconds: number;
beforeEach(() => {
  page = new EventTarget();
  seconds = 1;
  vi.spyOn(performance, 'now').mockImplementation(() => 1000 * seconds);
  // Bound, because the input calls it as a bare global; a fresh page per test drops the listeners
  // of the last one.
  vi.stubGlobal('addEventListener', page.addEventListener.bind(page));
  return () => {
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  };
});

/** Keys as they come from the page: "+" for a press, "++" for a repeat, "-" for a release, "blur"; "~2" lets seconds pass. */
function send(word: string): boolean {
  if (word.startsWith('~')) {
    seconds += Number(word.slice(1));
    return true;
  }
  const [, signs = '', name = ''] = /^(\+\+?|-)?(.*)$/.exec(word) ?? [];
  const type = { '': 'blur', '-': 'keyup' }[signs] ?? 'keydown';
  // "+23" matches no key name and so is found by its number; "Enter" gives NaN, hence 0.
  const parts = { key: name, keyCode: Number(name) || 0, repeat: signs === '++' };
  // False once a listener has prevented the default, which takes a cancelable event.
  return page.dispatchEvent(Object.assign(new Event(type, { cancelable: true }), parts));
}

// In the row with two ways, the press at 1.5 s counts until 2.25 s; at 2.3 s both keys are lost,
// so left is told anew and it alone is held.
it.each([
  ['a held key tells of one press', '+Enter ++Enter ++Enter -Enter', ['ok down', 'ok up'], []],
  ['also one that steers', '+ArrowRight ++ArrowRight +d', ['right down'], ['right']],
  ['an OK held since before the page was there presses nothing', '++Enter ++Enter', [], ['ok']],
  ["another window's keys are not held here", '+a +w blur -a', ['left down', 'up down', 'left up'], []],
  ['remotes name their middle key by number only', '+23 -23 +66', ['ok down', 'ok up', 'ok down'], ['ok']],
  [
    'a keyboard holds a key for long',
    '+Enter -Enter +a +Enter ~60',
    ['ok down', 'ok up', 'left down', 'ok down'],
    ['left', 'ok'],
  ],
  [
    'it repeats only the key pressed last, and holds the others, too',
    '+Enter +ArrowRight ~0.8 ++ArrowRight ~0.3 ++ArrowRight ~0.3',
    ['ok down', 'right down'],
    ['right', 'ok'],
  ],
  ['a remote that tells of no release steers for a moment', '+ArrowUp ~0.7', ['up down'], ['up']],
  ['and not on and on', '+ArrowUp ~0.8', ['up down'], []],
  ['also when it repeats', '+ArrowUp ~0.5 ++ArrowUp ~0.1 ++ArrowUp ~0.4', ['up down'], []],
  [
    'two ways at once neither',
    '+ArrowUp ~0.5 +ArrowLeft ~0.8 +ArrowLeft',
    ['up down', 'left down', 'left down'],
    ['left'],
  ],
  ['each of its presses counts', '+ArrowUp ~0.2 +ArrowUp', ['up down', 'up down'], ['up']],
])('%s', (_, keys, told, held) => {
  const input = makeInput();
  const heard: string[] = [];
  input.on((key, kind) => heard.push(`${key} ${kind}`));
  for (const word of keys.split(' ')) send(word);
  expect(heard).toEqual(told);
  // Comes out in the order of this list, not of the presses.
  expect((['left', 'right', 'up', 'down', 'ok'] as const).filter(input.held.has)).toEqual(held);
});

it('leaves the keys of others alone', () => {
  makeInput();
  expect([send('+Escape'), send('+Backspace'), send('+x'), send('+ArrowUp')]).toEqual([
    true,
    true,
    true,
    false,
  ]);
});

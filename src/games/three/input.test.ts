import { beforeEach, expect, it, vi } from 'vitest';
import { makeInput } from './input.ts';

let page: EventTarget;
beforeEach(() => {
  page = new EventTarget();
  vi.stubGlobal('addEventListener', page.addEventListener.bind(page));
  return () => vi.unstubAllGlobals();
});

/** Keys as they come from the page: "+" for a press, "++" for a repeat, "-" for a release, "blur". */
function send(word: string): boolean {
  const [, signs = '', name = ''] = /^(\+\+?|-)?(.*)$/.exec(word) ?? [];
  const type = { '': 'blur', '-': 'keyup' }[signs] ?? 'keydown';
  const parts = { key: name, keyCode: Number(name) || 0, repeat: signs === '++' };
  return page.dispatchEvent(Object.assign(new Event(type, { cancelable: true }), parts));
}

it.each([
  ['a held key tells of one press', '+Enter ++Enter ++Enter -Enter', ['ok down', 'ok up'], []],
  ['also one that steers', '+ArrowRight ++ArrowRight +d', ['right down'], ['right']],
  ['an OK held since before the page was there presses nothing', '++Enter ++Enter', [], ['ok']],
  ["another window's keys are not held here", '+a +w blur -a', ['left down', 'up down', 'left up'], []],
  ['remotes name their middle key by number only', '+23 -23 +66', ['ok down', 'ok up', 'ok down'], ['ok']],
])('%s', (_, keys, told, held) => {
  const input = makeInput();
  const heard: string[] = [];
  input.on((key, kind) => heard.push(`${key} ${kind}`));
  for (const word of keys.split(' ')) send(word);
  expect(heard).toEqual(told);
  expect([...input.held]).toEqual(held);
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

/*
 * Runs the rules for keys and advertisements over tables of cases, with key presses built from a
 * shorthand such as Ctrl+l, so that no window or engine is needed.
 */
import { expect, it } from 'vitest';
import { kindOf, type ViewKind, webKey } from './viewkeys.ts';
import { adBlocked } from './webviews.ts';

/**
 * The last name is the key and keeps its case, the others only set flags: Alt+D gives key D with
 * altKey true.
 */
const press = (keys: string) => {
  const names = keys.split('+');
  const has = (name: string) => names.includes(name);
  const [ctrlKey, metaKey, altKey] = [has('Ctrl'), has('Cmd'), has('Alt')];
  return { type: 'keydown', key: names.at(-1)!, ctrlKey, metaKey, altKey };
};

it.each<[partition: string, kind: ViewKind, taken: string, left: string]>([
  [
    'persist:pages',
    'page',
    'ArrowUp ArrowDown PageUp PageDown Escape Backspace F11 F f 0 5 9',
    'ArrowLeft ArrowRight Enter a F6 Ctrl+l',
  ],
  ['persist:browser', 'browser', 'Escape F6 F11', 'ArrowUp PageDown Backspace 5 f l d Ctrl+d'],
  ['persist:wyze', 'wyze', 'Escape ArrowUp ArrowDown PageUp PageDown F11', 'Backspace 5 Enter F6 Alt+d'],
])('takes the keys of the program from a view of %s', (partition, kind, taken, left) => {
  expect(kindOf(partition)).toBe(kind);
  for (const key of taken.split(' ')) {
    expect(webKey(kind, press(key))).toBe(key);
    // Letting the key go must give null, or one press would count twice.
    expect(webKey(kind, { ...press(key), type: 'keyup' })).toBeNull();
  }
  // The key stands on both sides so that a failure names it.
  for (const key of left.split(' ')) expect([key, webKey(kind, press(key))]).toEqual([key, null]);
});

it('takes the ways to the address box from the browser as one key', () => {
  for (const keys of ['Ctrl+l', 'Ctrl+L', 'Cmd+l', 'Alt+D']) {
    expect(webKey('browser', press(keys))).toBe('F6');
  }
});

// Near misses matter here: the domain as the tail of another name or in a query, and a page host
// that only begins with youtube.com.
it.each([
  ['https://ads.doubleclick.net/x', 'https://news.example/', true],
  ['https://DOUBLECLICK.net/x', '', true],
  ['https://notdoubleclick.net/x', 'https://news.example/', false],
  ['https://news.example/?to=doubleclick.net', 'https://news.example/', false],
  ['https://ads.doubleclick.net/x', 'https://m.youtube.com/watch', false],
  ['https://ads.doubleclick.net/x', 'https://youtube.com.news.example/', true],
  ['nonsense', 'https://news.example/', false],
])('blocks %s on %s: %s', (url, page, isBlocked) => {
  expect(adBlocked(url, page)).toBe(isBlocked);
});

/*
 * Runs checkForUpdate against a mocked dom module and a stubbed host, and checks what the viewer
 * meets. Notes, box titles, closings and install calls all land in one list, so their order is
 * tested along with their words. A test sets what the host answers to a check and how an install
 * ends, then compares the list. Storage is emptied before each test, because a version tried in
 * one would otherwise only be offered in the next.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { Installing, UpdateCheck } from '../../bridge.ts';
import type { DialogOptions } from '../frame/dom.ts';
import { storage } from '../frame/store.ts';
import { checkForUpdate } from './update.ts';

/** What the viewer got to see, and what was asked of the host. */
const seen = vi.hoisted((): string[] => []);
/**
 * Hoisted, because vi.mock is lifted above the imports and its factory may use only what exists by
 * then.
 */
const box = vi.hoisted(() => ({ buttons: [] as DialogOptions['buttons'] }));
vi.mock('../frame/dom.ts', () => ({
  h: () => ({ classList: { remove() {} }, style: {} }),
  toast: (text: string) => seen.push(text),
  dialog({ title = '', buttons }: DialogOptions) {
    seen.push(title);
    box.buttons = buttons;
    // Stands for the function that closes the box, so a test can tell a box that stays open from
    // one that closes.
    return () => seen.push('closed');
  },
}));

let answer: UpdateCheck;
let installing: Installing | Error;
beforeEach(() => {
  seen.length = 0;
  storage.clear();
  answer = { version: '1.0.0', newer: '1.1.0', portable: false };
  installing = { started: true };
  // Nobody types.
  vi.stubGlobal('document', { activeElement: null });
  // Empty classes are enough for instanceof checks outside a browser.
  for (const field of ['HTMLInputElement', 'HTMLTextAreaElement']) vi.stubGlobal(field, class {});
  vi.stubGlobal('pc', {
    checkUpdate: async () => answer,
    async install(which: string) {
      seen.push(`install ${which}`);
      if (installing instanceof Error) throw installing;
      return installing;
    },
  });
});

const ALONE = ['Updating Parlune Dudav to 1.1.0. It opens again by itself.', 'install approved'];
const ASKED = 'New update available';

it('installs an approved version by itself, once', async () => {
  // The install fails on purpose: the version must count as tried even so, or it would start again
  // at each check.
  installing = new Error('HTTP 404');
  await checkForUpdate();
  expect(seen.splice(0)).toEqual([
    ...ALONE,
    "The update couldn't download. Try Settings, Check for updates.",
  ]);
  // The same version again: now it is only offered, and nothing is installed.
  await checkForUpdate();
  expect(seen.splice(0)).toEqual([ASKED]);
  answer.newer = null;
  await checkForUpdate();
  expect(seen).toEqual([]);
});

it.each<[result: Installing | Error, seen: readonly string[]]>([
  [{ started: true }, []],
  [{ opened: true }, ['The download page is open in your browser.', 'closed']],
  [new Error('HTTP 404'), ["The update couldn't download. Try again later.", 'closed']],
])('ends "Update now" with %o', async (result, after) => {
  // A portable copy never installs by itself, which leads straight to the box and its button.
  answer.portable = true;
  installing = result;
  await checkForUpdate();
  box.buttons?.[0]?.action?.();
  // The button's action starts the install without handing back its promise, so the test has to
  // wait for the list to fill.
  await vi.waitFor(() => expect(seen).toEqual([ASKED, 'install approved', ...after]));
});

it.each([
  [{ manual: true }, {}, ASKED],
  [{ manual: true }, { newer: null }, 'You have the newest version (1.0.0).'],
  [
    { manual: true },
    { newer: null, error: 'HTTP 500' },
    "Couldn't check for updates. Check the internet connection.",
  ],
  [{ manual: true, test: true }, {}, 'There is no test version right now.'],
  [{ manual: true, test: true }, { test: '1.2.0' }, 'Try the test version?'],
])('answers a viewer who asks with %j, %j', async (options, found, words) => {
  Object.assign(answer, found);
  await checkForUpdate(options);
  expect(seen).toEqual([words]);
});

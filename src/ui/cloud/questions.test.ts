/*
 * Runs the questions on a fake clock and records each box with the second in which it came. The
 * dialog module is replaced, so a test answers by calling a button's action, and `isOtherBoxOpen`
 * decides whether another box is in the way.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { DialogOptions } from '../frame/dom.ts';
import { set, storage } from '../frame/store.ts';
import { startQuestions } from './questions.ts';

/** The boxes that came, each with the second in which it did. */
let boxes: { title: string; second: number; buttons: DialogOptions['buttons'] }[];
let isOtherBoxOpen: boolean;
/**
 * Vitest lifts the mock above the other declarations, so what its factory uses has to be hoisted
 * too.
 */
const show = vi.hoisted(() => ({ box: (_: DialogOptions): void => {} }));
vi.mock('../frame/dom.ts', () => ({
  dialog: (options: DialogOptions) => show.box(options),
  isDialogOpen: () => isOtherBoxOpen,
}));

beforeEach(() => {
  vi.useFakeTimers();
  storage.clear();
  boxes = [];
  isOtherBoxOpen = false;
  const start = Date.now();
  show.box = ({ title = '', buttons }) =>
    void boxes.push({ title, buttons, second: (Date.now() - start) / 1000 });
  // Nobody types.
  vi.stubGlobal('document', { activeElement: null });
  for (const field of ['HTMLInputElement', 'HTMLTextAreaElement']) vi.stubGlobal(field, class {});
  vi.stubGlobal('pc', { unprotect: async (text: string) => text });
  // Answers are kept on the computer before they are sent, so the questions must go on without a
  // connection.
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')));
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const signIn = (email: string) => set('account', { uid: 'a', name: 'Amina', email, refresh: 'kept' });
const came = () => boxes.map(({ second, title }) => `${second} ${title}`);
const wait = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);
const [WHERE, HEARD] = ['Where you watch from', 'How did you hear about Parlune Dudav?'];

// The refusal at 40 s plans the next question for 60 s. Another box is open then, so it is put off
// by 30 s and comes at 90.
it('asks where the viewer watches from, then how he heard of it, until each is answered', async () => {
  signIn('amina@example.com');
  startQuestions();
  await wait(40);
  expect(came()).toEqual([`8 ${WHERE}`]);
  boxes[0]?.buttons?.[1]?.action?.();
  isOtherBoxOpen = true;
  await wait(45);
  isOtherBoxOpen = false;
  await wait(45);
  expect(came()).toEqual([`8 ${WHERE}`, `90 ${HEARD}`]);
  boxes[1]?.buttons?.at(-1)?.action?.();
  startQuestions();
  await wait(60);
  expect(boxes).toHaveLength(2);
});

// The administrator is known despite the capital letter; with no address nobody is signed in.
it.each(['Owner@standin.test', ''])('asks nothing of "%s"', async (email) => {
  if (email) signIn(email);
  startQuestions();
  await wait(120);
  expect(came()).toEqual([]);
});

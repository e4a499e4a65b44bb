// Inviting other families, in the real window: once, on the third day, with the message on the clipboard.
import { afterAll, beforeAll, expect, it } from 'vitest';
import { systemBrowser } from './links.ts';
import { type Program, startProgram, until } from './program.ts';
import { openAlone } from './screen.ts';

/**
 * openAlone bundles this and runs it on a bare page. What it hangs on `globalThis.family` is what
 * the test can call there, and the toast and the field have to be made by hand because no screen
 * brings them.
 */
const CODE = `
  import * as dom from './frame/dom.ts';
  import { install } from './frame/nav.ts';
  import { set } from './frame/store.ts';
  import { maybeAsk } from './cloud/sharing.ts';
  const toast = dom.h('div#toast.hidden');
  document.body.append(toast, dom.h('input#field'));
  install();
  globalThis.family = { ...dom, set, maybeAsk, toastText: () => toast.textContent };
`;

interface Family {
  dialog(options: object): () => void;
  set(name: string, value: unknown): void;
  maybeAsk(): void;
  toastText(): string;
}
declare global {
  var family: Family;
}

const links = systemBrowser();
let program: Program;
beforeAll(async () => {
  program = await startProgram({ env: links.env });
  await openAlone(program, CODE);
});
afterAll(async () => {
  await program.stop();
  links.remove();
});

it('asks a signed-in family once, and not over another box', async () => {
  const { page } = program;
  const boxes = () => page.locator('.dialog h2').allTextContents();
  const ask = (days: string[], account: object | null) =>
    page.evaluate(
      ([days, account]) => {
        family.set('share.days', days);
        family.set('account', account);
        family.maybeAsk();
      },
      [days, account] as const,
    );
  const account = { uid: 'a', name: 'Amina', email: 'amina@example.com', refresh: 'protected' };
  // None of these may open the box: a single day, two days with nobody signed in, and two days
  // with the account of that one address, written here with a capital letter.
  await ask(['2026-01-01'], account);
  await ask(['2026-01-01', '2026-01-05'], null);
  await ask(['2026-01-01', '2026-01-05'], { ...account, email: 'Owner@standin.test' });
  expect(await boxes()).toEqual([]);

  // With another box open, maybeAsk has to put itself off. For that one call setTimeout is
  // replaced by a function that keeps the task and its delay, so the test can close the box and
  // run the task at once instead of waiting the 60,000 ms it checks below. The days are still the
  // two from the last ask.
  const wait = await page.evaluate(() => {
    const close = family.dialog({ title: 'Settings' });
    const { setTimeout } = globalThis;
    let later: [() => void, number] | undefined;
    globalThis.setTimeout = ((...task: [() => void, number]) => (later = task)) as never;
    family.set('account', { uid: 'a', name: 'Amina', email: 'amina@example.com', refresh: 'protected' });
    family.maybeAsk();
    globalThis.setTimeout = setTimeout;
    close();
    later?.[0]();
    return later?.[1];
  });
  expect([wait, await boxes()]).toEqual([60_000, ['Enjoying Parlune Dudav?']]);

  // A box that opened by itself takes no press in its first second.
  await page.waitForTimeout(1100);
  await program.press('Enter');
  const note = 'Copied. WhatsApp opens with the message ready: pick your family and press Send.';
  await until(async () => (await page.evaluate(() => family.toastText())) === note, 'the note');
  const message =
    'Free TV, no bills: Parlune Dudav. Get it free: https://www.standin.test/ombrin/?ref=friend';
  const [address = ''] = await until(() => (links.opened().length ? links.opened() : null), 'WhatsApp');
  expect(new URL(address).searchParams.get('text')).toBe(message);
  // Pasting into the empty field shows what the clipboard truly holds.
  await page.locator('#field').focus();
  await program.press('Control+v');
  expect(await page.inputValue('#field')).toBe(message);
  await page.evaluate(() => family.maybeAsk());
  expect(await boxes()).toEqual([]);
});

// The cameras section in the running program, against a made-up site of the camera maker.
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { type Program, startProgram, tellPage, until } from './program.ts';
import { openAlone } from './screen.ts';

// Playwright passes over foreign pages unless it is told to look at everything.
process.env.PW_CHROMIUM_ATTACH_TO_OTHER = '1';

/**
 * The script that open hands to openAlone. setInterval is replaced before openCameras runs, so the
 * timers it sets get a quarter of their period: 2000 ms becomes 500. The set keeps each text once,
 * in the order of first appearance, and data-said holds them joined without a gap. With neither
 * cover nor label in sight, undefined goes into the set, which join writes as nothing. The
 * observer watches #app, so writing to the body's own attribute doesn't set it off again.
 */
const SCREEN = `
  import { h } from './frame/dom.ts';
  import { install } from './frame/nav.ts';
  import { openCameras } from './cameras/cameras.ts';
  document.body.append(h('div.toast.hidden#toast'));
  install();
  // The live page is looked at four times as often. Oftener, a busy machine would lose patience with it.
  const every = setInterval;
  setInterval = (look, ms) => every(look, ms / 4);
  // What it says meanwhile goes by too quickly to be looked for.
  const said = new Set();
  new MutationObserver(() => {
    said.add(document.querySelector('.live-cover:not(.hidden), .live-label:not(.hidden) > bdi')?.innerText);
    document.body.dataset.said = [...said].join('');
  }).observe(document.getElementById('app'), { attributes: true, childList: true, subtree: true });
  openCameras();`;

let program: Program;

const open = () => openAlone(program, SCREEN);
const lit = () => program.page.evaluate(() => document.activeElement?.textContent);
/**
 * A locator that matches several elements makes waitFor throw, hence first().
 */
const shows = (selector: string, text?: string) =>
  program.page
    .locator(selector, text === undefined ? {} : { hasText: text })
    .first()
    .waitFor();
/**
 * The whole storage as one string, so that a search covers names and values alike.
 */
const stored = () => program.page.evaluate(() => JSON.stringify(localStorage));

/**
 * The label alone isn't enough: textContent also reads what is hidden, and the name may stand
 * there while the cover still lies over the picture.
 */
const seesCamera = (name: string) =>
  until(async () => {
    const label = await program.page.locator('.live-label').textContent();
    return label?.includes(name) && (await program.page.locator('.live-cover').isHidden());
  }, name);

/** The page in the live view. */
const inView = () =>
  until(() => {
    // The live page is a page beside program.page, so it is looked for in all contexts of the
    // browser.
    const pages = program.browser.contexts().flatMap((context) => context.pages());
    return pages.find((page) => page.url().includes('.wyze.'));
  }, 'the live page');

/** On its way it may give up one address for another. */
const goesTo = (view: Page, path: string) => until(() => view.url().endsWith(`/${path}`), path);

/** Time runs fast there, so that nobody waits out the pauses between two tries. */
const hurry = (view: Page) =>
  view.evaluate(() => {
    // The real clock is kept first, or the new function would call itself. Each call adds a
    // further second, so after ten calls the page believes that ten seconds more have passed. This
    // lasts as long as the document does; a newly loaded one has the real clock again.
    const now = Date.now;
    let ahead = 0;
    Date.now = () => {
      ahead += 1000;
      return now() + ahead;
    };
  });

/**
 * Works by keys alone, so the highlight must be where open leaves it, with no form up. It gives
 * back the live page once that stands at the login, still covered and with its clock hurried.
 */
async function add(email: string, password: string): Promise<Page> {
  await program.press('Enter', 'ArrowUp', 'ArrowUp');
  await program.page.keyboard.type(email);
  await program.press('Enter');
  await program.page.keyboard.type(password);
  await program.press('Enter', 'Enter');
  const view = await inView();
  await goesTo(view, 'login');
  await shows('.live-cover', 'Signing in to Wyze…');
  await hurry(view);
  return view;
}

beforeAll(async () => {
  program = await startProgram();
});
beforeEach(async () => {
  // The program is shared by the tests, so the storage is emptied before the section opens;
  // otherwise it would start with an account or a list from the test before.
  await program.page.evaluate(() => localStorage.clear());
  await open();
});
afterAll(() => program?.stop());

it('signs in with a new account, keeps it protected, and goes from camera to camera', async () => {
  await program.press('Enter', 'Enter');
  await shows('#toast', 'Type your Wyze email and password.');
  await program.press('Escape');
  const view = await add('amna@home.example', 'secret');
  await goesTo(view, 'live');
  expect(await stored()).not.toMatch(/amna|secret/);
  await seesCamera('Front door');
  await program.press('ArrowUp');
  await seesCamera('Lake house');
  // The texts run together because the set is joined without a gap. A text that came up twice
  // would still be here once.
  expect(await program.page.evaluate(() => document.body.dataset.said)).toBe(
    'Opening your Wyze cameras…Signing in to Wyze…Front doorOpening the next camera…Lake house',
  );
  // A page of another site is never given the account, whatever it asks for.
  await view.goto('https://films-attic.standin.test/');
  await view.evaluate(() => {
    document.body.innerHTML =
      '<form><input type="email"><input type="password"><button>Log in</button></form>';
  });
  // A look for cameras comes after the one for a sign-in; the first may have begun before the form was there.
  for (let time = 0; time < 2; time += 1) {
    // Once deleted, the object can come back only through a new look at the page, so finding
    // memory.pick again proves that one has run.
    await view.evaluate('delete globalThis.__lc');
    await until(() => view.evaluate('globalThis.__lc?.memory.pick'), 'a look at the page');
  }
  // Two empty values joined give a lone comma; anything filled in would stand beside it.
  expect(
    await view.evaluate('[...document.querySelectorAll("input")].map(({ value }) => value).join()'),
  ).toBe(',');
  // The page ends before it can answer for the key.
  await view.keyboard.press('Escape').catch(() => {});
  await until(async () => (await lit())?.includes('Wyze cameras'), 'the tile');
  // Counts the requests to the sign-in service so far. The same count before and after reopening
  // means that no new sign-in took place.
  const signIns = () => program.standIn.requests.filter(({ service }) => service === 'auth.wyze').length;
  const before = signIns();
  await program.press('Enter');
  await seesCamera('Lake house');
  expect(signIns(), 'The viewer is still signed in.').toBe(before);
  await program.press('Escape');
  program.standIn.trouble('my.wyze', 'cut');
  await program.press('Enter');
  await shows('.live-cover', "Wyze can't be reached.");
  // No key is pressed after the trouble ends: the section has to find its way back to the camera
  // by itself.
  program.standIn.trouble('my.wyze', undefined);
  await seesCamera('Lake house');
}, 120_000);

it('signs in anew for an account that is added again, and leaves the page to the viewer when the password is refused', async () => {
  await program.page.evaluate(() => {
    // Replaced on the prototype, so that localStorage.setItem fails as it does when the storage is
    // full.
    Storage.prototype.setItem = () => {
      throw new Error('Full');
    };
  });
  await add('amna@home.example', 'wrong');
  // It may have faded by now; its words stay.
  expect(await program.page.locator('#toast').textContent()).toMatch(/no room/);
  await shows('.live-note', "Wyze didn't accept the sign-in.");
  expect(await program.page.locator('.live-cover').isHidden()).toBe(true);
  await tellPage(program.page, 'remote', { cmd: 'key', arg: 4 });
});

it('shows as many at once as the viewer likes, and has one changed or deleted', async () => {
  await program.page.evaluate(() => {
    // Five proper cameras among three entries that must be passed over: null, one without an id,
    // and one of another kind. The counts below come to 5 only if those are left out.
    const cameras = [1, 2, 3, 4, 5].map((n) => ({ id: `c${n}`, kind: 'wyze', name: `Home ${n}` }));
    localStorage.setItem(
      'tlv.cameras.list',
      JSON.stringify([null, { kind: 'wyze' }, ...cameras, { id: 'x', kind: 'other' }]),
    );
  });
  // The section was already opened with an empty storage, so it is opened again to start from this
  // list.
  await open();
  const actions = () => program.page.locator('.section-actions').innerText();
  const tiles = () => program.page.locator('.camera').count();
  const seen: unknown[] = [];
  await program.press('ArrowUp');
  while (!(await lit())?.includes('View')) await program.press('ArrowRight');
  for (let time = 0; time < 4; time += 1) {
    await program.press('Enter');
    seen.push([await lit(), await tiles(), /\(.*\)/.exec(await actions())?.[0]]);
  }
  // The brackets count screens, not cameras: five cameras make 3 screens of two and 2 screens of
  // four. With all five at once there is nothing to leaf through, so the brackets are missing and
  // the match gives undefined.
  expect(seen).toEqual([
    ['▦ View: 1 at a time', 1, '(1 of 5)'],
    ['▦ View: 2 at a time', 2, '(1 of 3)'],
    ['▦ View: 4 at a time', 4, '(1 of 2)'],
    ['▦ View: all 5', 5, undefined],
  ]);
  await program.press('ArrowRight', 'Enter', 'ArrowDown', 'Enter');
  await shows('.dialog', 'Change camera');
  await program.press('ArrowRight', 'Enter');
  expect([await tiles(), await stored()]).toEqual([4, expect.not.stringContaining('Home 3')]);
  // The first Escape only ends the changing, which brings the button's usual words back; the
  // second closes the section.
  await program.press('Escape');
  expect(await actions()).toContain('Change a camera');
  await program.press('Escape');
  expect(await program.page.locator('.cameras').count()).toBe(0);
}, 120_000);

// The browser section and the assistant in it, worked with the remote in the running program.
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { SERVICES } from '../standin/services.ts';
import { tellPage, until } from './program.ts';
import { startViewer, type Viewer } from './viewer.ts';

// Playwright passes over foreign pages unless it is told to look at everything.
process.env.PW_CHROMIUM_ATTACH_TO_OTHER = '1';

/**
 * Ends in a slash, as the browser reports it, because addresses are compared letter by letter and
 * film names are added to it directly.
 */
const FILMS = 'https://films-lantern.standin.test/';

let viewer: Viewer;
/** Where the viewer is: the address that shows, "start" or "home". */
const place = () =>
  viewer.page.evaluate(() => {
    // Looked at first, because without the browser section neither the start page nor the address
    // line is there to ask.
    if (!document.querySelector('.browser')) return 'home';
    const isOnStart = !document.querySelector('.start-page')?.classList.contains('hidden');
    return isOnStart ? 'start' : document.querySelector<HTMLInputElement>('.browser input')?.value;
  });
/**
 * The wanted place also serves as the text that names what was waited for.
 */
const isAt = (wanted: string) => until(async () => (await place()) === wanted, wanted);

/**
 * Foreign pages lie outside the window's document, so all pages of the browser are searched. The
 * page that is found stays the same object when its view moves on to another address, so a test
 * can go on pressing keys in it.
 */
const inView = (address: string): Promise<Page> =>
  until(() => {
    const pages = viewer.browser.contexts().flatMap((context) => context.pages());
    return pages.find((page) => page.url() === address);
  }, address);

/** The phone remote's buttons, which work wherever the keyboard is. */
const [HOME, BACK, OK] = [3, 4, 23];
const phone = (arg: number) => tellPage(viewer.page, 'remote', { cmd: 'key', arg });

/** As a viewer whose keyboard is in the page, which stands there by then. */
async function pressIn(page: Page, key: string): Promise<void> {
  // Asking a page that is just changing can fail. That counts as "not yet", and the question is
  // put again.
  await until(() => page.evaluate('document.readyState !== "loading"').catch(() => false), 'the page');
  // A page that is left may end before it can answer for the key.
  await page.keyboard.press(key).catch(() => {});
}

/**
 * Nothing clears the line first: after the click, what is typed has to take the place of the
 * address that stood there.
 */
async function type(text: string): Promise<void> {
  await viewer.page.locator('.browser input').click();
  await viewer.page.keyboard.type(text);
  await viewer.press('Enter');
}

beforeAll(async () => {
  // The channel's name comes back in a later test, where the phone sends it as text while a page
  // is open.
  viewer = await startViewer(['Subh News | pk | Urdu | News'], { services: SERVICES });
  // Nobody looks at the films here.
  viewer.standIn.trouble('streams', 'stall');
});
beforeEach(async () => {
  // Sent by the phone because the test before may have left the keyboard in a foreign page, where
  // a key from the window would not arrive.
  await phone(HOME);
  await isAt('home');
  await viewer.page.getByText('Browser', { exact: true }).click();
  // The tests start from this first tile, and the film sites have to be there before an arrow key
  // can reach them.
  await viewer.litIs('▶YouTube');
  await viewer.shows('.site', 'Lantern Films');
});
// Should the start fail, there is no viewer to stop, and its error stays the one that is reported.
afterAll(() => viewer?.stop());

it('opens a film site, and Back closes one thing each time, in the page and in the window', async () => {
  await viewer.press('ArrowDown');
  await viewer.litIs('🎬Lantern Films');
  await viewer.press('Enter');
  await isAt(FILMS);
  const page = await inView(FILMS);
  await page.click('text=The Houseboat');
  await isAt(`${FILMS}boat`);
  // A link that asks for a window of its own.
  await page.click('text=More at Attic Cinema');
  await isAt('https://films-attic.standin.test/');
  // The link opened in the same view, so the same page takes the key, and one Escape leads back to
  // the film.
  await pressIn(page, 'Escape');
  await isAt(`${FILMS}boat`);
  await pressIn(page, 'F6');
  // An empty selection counts as false, so this waits until F6 has marked the address.
  await until(() => viewer.page.evaluate('getSelection().toString()'), 'the address, all of it');
  await viewer.press('Escape');
  // Escape in the address line only leaves that line; the page must not go back as well.
  expect(await place()).toBe(`${FILMS}boat`);
  await phone(BACK);
  await isAt(FILMS);
  // The first page has nothing before it, so this step leads out to the start page, and the one
  // after that to the home screen.
  await pressIn(page, 'Escape');
  await isAt('start');
  await viewer.shows('.visited', 'Attic Cinema');
  await viewer.press('Escape');
  await isAt('home');
  await viewer.litIs('Browser');
});

it('searches for words, keeps a page on the start page and takes it off again', async () => {
  await type('free films');
  // The page has to be loaded before it is saved, since the message below quotes its title.
  await (await inView('https://search.standin.test/?q=free%20films')).waitForLoadState();
  await viewer.page.getByTitle('Save this site').click();
  await viewer.shows('#toast', 'Saved "free films - Search"');
  await viewer.page.getByTitle('Start page', { exact: true }).click();
  await viewer.shows('.own', 'free films');
  // The search is in two lists, the visited and the saved. A right click takes an entry off its
  // own list only, so each needs one.
  await viewer.page.locator('.visited .site').first().click({ button: 'right' });
  await viewer.page.locator('.own .site', { hasText: 'free films' }).click({ button: 'right' });
  await viewer.shows('#toast', 'Taken off');
  expect(await viewer.page.locator('.own').textContent()).not.toContain('free films');
  // The tile that had been clicked is gone, so the light must have moved to one that is still
  // there.
  await viewer.litIs('★Google');
  // What a phone types takes the place of the address that is marked.
  await type(FILMS);
  await viewer.page.locator('.browser input').click();
  await tellPage(viewer.page, 'remote', { cmd: 'text', arg: 'films-attic.standin.test' });
  await phone(OK);
  await isAt('https://films-attic.standin.test/');
});

it('leaves whoever writes in a page alone, until Back leads to what has come meanwhile', async () => {
  await type(FILMS);
  const page = await inView(FILMS);
  const isInPage = () => viewer.page.evaluate('document.activeElement.localName === "controlledframe"');
  await until(isInPage, 'the keyboard in the page');
  // Put straight into the storage, with its start at this very moment, so that it is due at once.
  await viewer.page.evaluate(() => {
    const reminder = { url: 'gone', channel: 'Old Reel', number: 0, title: 'Kites', start: Date.now() };
    localStorage.setItem('tlv.guide.reminders', JSON.stringify([reminder]));
  });
  await viewer.shows('.reminder');
  await tellPage(viewer.page, 'remote', { cmd: 'text', arg: 'Subh News' });
  // Nothing is supposed to happen, so there is no sign to wait for; a fixed time has to pass
  // before the look at the place means anything.
  await viewer.page.waitForTimeout(1200);
  expect(await place()).toBe(FILMS);
  await until(isInPage, 'the keyboard in the page');
  // With a reminder showing, the first Escape leads to its button instead of back in the page. The
  // second closes the reminder, and the keyboard returns to the page.
  await pressIn(page, 'Escape');
  await viewer.litIs('Watch');
  await viewer.press('Escape');
  await viewer.isGone('.reminder');
  expect(await place()).toBe(FILMS);
  await until(isInPage, 'the keyboard back in the page');
});

it('says when a page fails, and opens the start page when its process ends', async () => {
  viewer.standIn.trouble('gone', 'cut');
  await type('gone.standin.test');
  // The expected text ends at "ERR_", so the test doesn't depend on which network error the
  // browser names.
  await viewer.shows('#toast', "The page couldn't open (ERR_");
  await type(FILMS);
  const page = await inView(FILMS);
  const session = await page.context().newCDPSession(page);
  // Not awaited: the page's process dies of this command and may never answer it. The empty catch
  // keeps a rejection from failing the run.
  session.send('Page.crash').catch(() => {});
  await viewer.shows('#toast', 'The page stopped');
  expect(await place()).toBe('start');
  // An address that never opened must not be listed among the visited ones.
  expect(await viewer.page.locator('.visited').textContent()).not.toContain('gone');
});

it('has the assistant answer without its live service, and opens what an answer leads to', async () => {
  const { page, standIn } = viewer;
  // Types without a click, so the keyboard must already be in the assistant's line. Only the last
  // thing said is looked at, so an earlier answer can't pass for the new one.
  const ask = async (question: string, answer: string) => {
    await page.keyboard.type(question);
    await viewer.press('Enter');
    await viewer.shows('.said:last-child', answer);
  };
  const open = async () => {
    await page.getByTitle('Parli').click();
    await viewer.shows('.talk', "Hi, I'm Parli!");
  };
  await open();
  await ask('favourites?', 'Hold Enter on the channel');
  standIn.trouble('assistant', 'cut');
  standIn.trouble('documents', 'cut');
  // With both services cut, a question the assistant can't answer by itself has to get this reply
  // rather than an error or silence.
  await ask('Zebra?', "I don't know that one yet.");
  // Undefined lifts the trouble again, before the link of an answer is opened.
  standIn.trouble('assistant', undefined);
  standIn.trouble('documents', undefined);
  await viewer.press('ArrowUp');
  await viewer.litIs('Open: the page ›');
  await viewer.press('Enter');
  // The link belongs to the first answer, about favourites, and is still there after the failed
  // question. Opening it also closes the talk.
  await isAt('https://tv.standin.test/help/favourites');
  await viewer.isGone('.talk');
});

/*
 * Kills the processes behind the program's pages and checks that the window comes back with a new
 * page, its keyboard and its state. `renew` notes when the old page was born, ends the processes
 * and attaches afresh until a younger page answers. The test uses it twice on one program: first
 * after a long quiet start, where a key must reach the new page, then with the window minimized,
 * where it must stay so.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { openKeyboard } from './keys.ts';
import { attach, findPage, killPages, type Program, startProgram, until } from './program.ts';

const PAST_THE_START_MS = 31_000;

/** A page that was just coming up when it was asked never answers. */
const PATIENCE_MS = 3000;
const later = (ms: number) => new Promise<null>((done) => setTimeout(done, ms, null));

/** Ends the processes of the program's pages, and answers the page that comes in place of this one. */
async function renew(program: Program, old: Page): Promise<Page> {
  const born = await old.evaluate(() => performance.timeOrigin);
  await killPages(program);
  return until(async () => {
    const look = async () => {
      const page = await findPage(await attach(program.userData), 'index.html');
      return (await page.evaluate(() => performance.timeOrigin)) > born ? page : null;
    };
    // A look that hangs is dropped after 3 seconds with null, which makes `until` start a new one.
    return Promise.race([look(), later(PATIENCE_MS)]);
  }, 'the new page');
}

it('loads a page anew whose process ends after a good start, with the keyboard if it was in front', async () => {
  const program = await startProgram();
  const keyboard = await openKeyboard(program.display.name);
  try {
    await later(PAST_THE_START_MS);
    const page = await renew(program, program.page);
    expect(await page.evaluate(async () => (await pc?.info?.())?.lastError)).toMatch(
      /^Error: The window stopped/,
    );
    await page.evaluate(() => addEventListener('keydown', ({ key }) => (document.title = key), true));
    // Presses again on each try, since the keyboard may reach the new page only a moment later.
    await until(() => {
      keyboard.press('ArrowDown');
      return page.evaluate(() => document.title === 'ArrowDown');
    }, 'the key');

    const session = await program.browser.newBrowserCDPSession();
    const { targetInfos } = await session.send('Target.getTargets');
    const targetId = targetInfos.find(({ url }) => url.endsWith('index.html'))?.targetId;
    const { windowId } = await session.send('Browser.getWindowForTarget', { targetId });
    await session.send('Browser.setWindowBounds', { windowId, bounds: { windowState: 'minimized' } });
    await renew(program, page);
    const { bounds } = await session.send('Browser.getWindowBounds', { windowId });
    expect(bounds.windowState).toBe('minimized');
  } finally {
    keyboard.close();
    await program.stop();
  }
}, 120_000);

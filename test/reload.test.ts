import { expect, it } from 'vitest';
import { openKeyboard } from './keys.ts';
import { attach, findPage, killPages, startProgram, until } from './program.ts';

const PAST_THE_START_MS = 31_000;

/** A page that was just coming up when it was asked never answers. */
const PATIENCE_MS = 3000;
const later = (ms: number) => new Promise<null>((done) => setTimeout(done, ms, null));

it('loads a page anew whose process ends after a good start, and gives it the keyboard', async () => {
  const program = await startProgram();
  const keyboard = await openKeyboard(program.display.name);
  try {
    const born = await program.page.evaluate(() => performance.timeOrigin);
    await later(PAST_THE_START_MS);
    await killPages(program);
    const page = await until(async () => {
      const look = async () => {
        const page = await findPage(await attach(program.userData), 'index.html');
        return (await page.evaluate(() => performance.timeOrigin)) > born ? page : null;
      };
      return Promise.race([look(), later(PATIENCE_MS)]);
    }, 'the new page');
    expect(await page.evaluate(async () => (await pc?.info?.())?.lastError)).toMatch(
      /^Error: The window stopped/,
    );
    await page.evaluate(() => addEventListener('keydown', ({ key }) => (document.title = key), true));
    await until(() => {
      keyboard.press('ArrowDown');
      return page.evaluate(() => document.title === 'ArrowDown');
    }, 'the key');
  } finally {
    keyboard.close();
    await program.stop();
  }
}, 120_000);

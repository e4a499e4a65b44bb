import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { attach, findPage, killPages, startProgram, until } from './program.ts';

const PAST_THE_START_MS = 31_000;

it('loads a page anew whose process ends after a good start', async () => {
  const program = await startProgram();
  try {
    const born = await program.page.evaluate(() => performance.timeOrigin);
    await new Promise((later) => setTimeout(later, PAST_THE_START_MS));
    await killPages(program);
    const page = await until<Promise<Page | null>>(async () => {
      const found = await findPage(await attach(program.userData), 'index.html');
      return (await found.evaluate(() => performance.timeOrigin)) > born ? found : null;
    }, 'the new page');
    expect(await page.evaluate(async () => (await pc?.info?.())?.lastError)).toMatch(
      /^Error: The window stopped/,
    );
  } finally {
    await program.stop();
  }
});

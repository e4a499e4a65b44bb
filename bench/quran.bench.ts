// The longest surah with three translations, drawn anew in the running program: from the press to the new picture.
import { startStandIn } from '../standin/server.ts';
import { SERVICES } from '../standin/services.ts';
import { startProgram } from '../test/program.ts';
import { report } from './report.ts';

const ROUNDS = 6;

const standIn = await startStandIn(SERVICES);
const program = await startProgram({ standIn });
const { page } = program;
await page.waitForSelector('.home', { timeout: 60_000 });
await page.evaluate(() => {
  localStorage.setItem('tlv.quran.translations', '["ur","en","fr"]');
  localStorage.setItem('tlv.quran.lastRead', '[2,140]');
});
await page.locator('.btn.bar', { hasText: 'Quran' }).click();
await page.locator('[data-key=continue]').click();
await page.waitForSelector('.translation[lang=fr]:not(.quiet)');
await page.locator('[data-key=options]').click();

/** The fastest run of each press counts: nothing else on the machine was in its way. */
async function measure(what: string, ...keys: string[]): Promise<void> {
  const best = keys.map(() => Number.POSITIVE_INFINITY);
  for (let round = 0; round < ROUNDS; round += 1) {
    for (const [place, key] of keys.entries()) {
      const took = await page.evaluate(async (key) => {
        const begin = performance.now();
        document.querySelector<HTMLElement>(`[data-key="${key}"]`)!.click();
        // What comes after the next frame comes after its layout and painting.
        await new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn)));
        return performance.now() - begin;
      }, key);
      best[place] = Math.min(best[place]!, took);
      await page.waitForTimeout(200);
    }
  }
  report({ what, value: Math.max(...best), unit: 'ms', limit: 100 });
}

await measure('surah 2 with three translations, drawn anew', 'spacing-1', 'spacing-0');
await measure('surah 2, a translation taken away or added', 'tr-fr', 'tr-fr');
await measure('surah 2, in larger or smaller letters', 'size+', 'size-');
await program.stop();
await standIn.close();

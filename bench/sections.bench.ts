// The guide and the library at their real size, in the running program: from a press to the end of the layout.
import type { Page } from 'playwright-core';
import { startStandIn } from '../standin/server.ts';
import { SERVICES } from '../standin/services.ts';
import { startProgram } from '../test/program.ts';
import { report } from './report.ts';

/** One picture in sixty a second. */
const FRAME_MS = 16.7;
const ROUNDS = 15;
/** Between two presses of somebody who holds a key. */
const PAUSE_MS = 60;

/** A key, a text for the search, or a button by its title. */
type Press = { key: string } | { text: string } | { button: string };

const answer = (page: Page, press: Press): Promise<number> =>
  page.evaluate((press) => {
    const lit = document.activeElement!;
    const button = 'button' in press && document.querySelector<HTMLElement>(`[title=${press.button}]`);
    const begin = performance.now();
    if (button) button.click();
    else if ('text' in press) {
      (lit as HTMLInputElement).value = press.text;
      lit.dispatchEvent(new InputEvent('input', { bubbles: true }));
    } else if ('key' in press) {
      lit.dispatchEvent(new KeyboardEvent('keydown', { key: press.key, bubbles: true, cancelable: true }));
    }
    document.body.getBoundingClientRect();
    return performance.now() - begin;
  }, press);

/** The slowest press of a round. Each one's fastest run counts: nothing else on the machine was in its way. */
async function measure(page: Page, what: string, ...round: Press[]): Promise<void> {
  const best = round.map(() => Number.POSITIVE_INFINITY);
  for (let run = 0; run < ROUNDS; run += 1) {
    for (const [place, press] of round.entries()) {
      await page.waitForTimeout(PAUSE_MS);
      best[place] = Math.min(best[place]!, await answer(page, press));
    }
  }
  report({ what, value: Math.max(...best), unit: 'ms', limit: FRAME_MS });
}

const standIn = await startStandIn(SERVICES);
const program = await startProgram({ standIn });
const { page } = program;
const keys = (...names: string[]) => names.map((key) => ({ key }));

await page.locator('.chip', { hasText: 'Guide' }).click({ timeout: 60_000 });
await page.waitForSelector('.guide-cell:focus');
await measure(page, 'the guide of 12,000 channels, a row down or up', ...keys('ArrowDown', 'ArrowUp'));
await measure(page, 'the guide, an hour later or earlier', { button: 'Later' }, { button: 'Earlier' });
await page.keyboard.press('Escape');

await page.locator('.btn.bar', { hasText: 'Library' }).click();
await page.locator('.text-tile', { hasText: 'English' }).click({ timeout: 60_000 });
await page.locator('.library .chip', { hasText: 'Movies' }).click();
const across = keys('ArrowDown', 'ArrowRight', 'ArrowUp', 'ArrowLeft');
await measure(page, 'the library, from poster to poster', ...across);
await page.locator('.library [title=Search]').click();
const letters = ['', 't', 'th', 'the'].map((text) => ({ text }));
await measure(page, 'the library, a letter typed to find one of 9,600 films', ...letters);
await program.stop();
await standIn.close();

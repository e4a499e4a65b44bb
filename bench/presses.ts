// How long a press takes in the running program, from the key to the end of the layout.
import type { Frame, Page } from 'playwright-core';
import { report } from './report.ts';

/** One picture in sixty a second. */
const FRAME_MS = 16.7;
const ROUNDS = 10;
/** Between two presses of somebody who holds a key. */
const PAUSE_MS = 60;

/** A key, a text for the search, or a button by its title. */
export type Press = { key: string } | { text: string } | { button: string };

export const keys = (...names: string[]) => names.map((key) => ({ key }));

const answer = (page: Page | Frame, press: Press): Promise<number> =>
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
export async function measure(page: Page | Frame, what: string, ...round: Press[]): Promise<void> {
  const best = round.map(() => Number.POSITIVE_INFINITY);
  for (let run = 0; run < ROUNDS; run += 1) {
    for (const [place, press] of round.entries()) {
      await page.waitForTimeout(PAUSE_MS);
      best[place] = Math.min(best[place]!, await answer(page, press));
    }
  }
  report({ what, value: Math.max(...best), unit: 'ms', limit: FRAME_MS });
}

// Plays a game on a clock that stands still between the steps, and takes pictures in a wide and a tall window:
//
//      node scripts/gamepictures.js colorpour colorpour.level=3 0.5 Enter 1 0.5,0.3 0.25
//
// A number lets that many seconds pass and takes a picture; "0.5,0.3" presses there, in shares of the window;
// "name=value" is JSON that the game finds in its storage; "#auto" ends the page's address; other words are keys.
import { rmSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { chromium } from 'playwright-core';
import { findBrowser } from './browser.js';
import { buildGames, findGames } from './games.js';
import { ROOT } from './root.js';

const SIZES = /** @type {const} */ ({ wide: [1920, 1080], tall: [1080, 1920] });
const SLOWEST_MS = 300_000;
const START = new Date(2027, 0, 15, 20);

const [id = '', ...words] = process.argv.slice(2);
const game = findGames().find((game) => game.id === id);
if (!game) throw new Error(`Which game? ${findGames().map(({ id }) => id)}`);
const folder = join(ROOT, 'dist/gamepictures', id);
rmSync(folder, { recursive: true, force: true });
await buildGames(folder, { bundle: true }, [game]);

const hash = words.find((word) => word.startsWith('#')) ?? '';
const stored = words.flatMap((word) => {
  const [, name, value] = /^([\w.]+)=(.*)$/s.exec(word) ?? [];
  return name ? [[name, value]] : [];
});
const steps = words.filter((word) => word !== hash && !/^[\w.]+=/.test(word));

const browser = await chromium.launch({
  executablePath: findBrowser() ?? '',
  args: ['--allow-file-access-from-files', '--enable-unsafe-swiftshader'],
});

/** @param {keyof typeof SIZES} name */
async function play(name) {
  const [width, height] = SIZES[name];
  const context = await browser.newContext({ viewport: { width, height } });
  const page = await context.newPage();
  page.on('pageerror', (error) => console.error(error));
  page.on('console', (message) => console.log(message.text()));
  await page.addInitScript((stored) => {
    for (const [name = '', value = ''] of stored) localStorage.setItem(name, value);
  }, stored);
  await page.clock.install({ time: START });
  // A 3D game as on a graphics card, where there is none: each frame takes seconds.
  page.setDefaultTimeout(SLOWEST_MS);
  await page.goto(`${pathToFileURL(join(folder, `${id}.html`)).href}${hash}`);
  // The scene of a 3D game comes after its page.
  await page.evaluate('globalThis.opened');
  await page.clock.pauseAt(new Date(START.getTime() + 60_000));
  await page.evaluate(() => document.fonts.ready);
  let taken = 0;
  for (const step of steps) {
    const [x, y] = step.split(',').map(Number);
    if (x === undefined || Number.isNaN(x)) {
      await page.keyboard.press(step);
      await page.clock.runFor(20);
    } else if (y !== undefined) await page.mouse.click(x * width, y * height);
    else {
      await page.clock.runFor(1000 * x);
      taken += 1;
      const path = join(folder, `${name}-${taken}.png`);
      await page.screenshot({ path });
      console.log(path);
    }
  }
}
await Promise.all([play('wide'), play('tall')]);
await browser.close();
process.exit();

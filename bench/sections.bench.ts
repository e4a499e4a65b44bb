// The guide and the library at their real size, in the running program: from a press to the end of the layout.
import { startStandIn } from '../standin/server.ts';
import { SERVICES } from '../standin/services.ts';
import { startProgram } from '../test/program.ts';
import { keys, measure } from './presses.ts';

const standIn = await startStandIn(SERVICES);
const program = await startProgram({ standIn });
const { page } = program;

await page.locator('.chip', { hasText: 'Guide' }).click({ timeout: 60_000 });
// `measure` sends its keys to the focused element, so a cell must have the focus before the first
// press.
await page.waitForSelector('.guide-cell:focus');
// Down and up come in pairs, so that the rounds don't wander off through the list.
await measure(page, 'the guide of 12,000 channels, a row down or up', ...keys('ArrowDown', 'ArrowUp'));
await measure(page, 'the guide, an hour later or earlier', { button: 'Later' }, { button: 'Earlier' });
await page.keyboard.press('Escape');

await page.locator('.btn.bar', { hasText: 'Library' }).click();
await page.locator('.text-tile', { hasText: 'English' }).click({ timeout: 60_000 });
await page.locator('.library .chip', { hasText: 'Movies' }).click();
/**
 * One turn around a square, so each round can begin where the last one did.
 */
const across = keys('ArrowDown', 'ArrowRight', 'ArrowUp', 'ArrowLeft');
await measure(page, 'the library, from poster to poster', ...across);
await page.locator('.library [title=Search]').click();
/**
 * Each text replaces the whole field. The empty one clears the "the" of the round before, and its
 * time counts like the others.
 */
const letters = ['', 't', 'th', 'the'].map((text) => ({ text }));
await measure(page, 'the library, a letter typed to find one of 9,600 films', ...letters);
await program.stop();
await standIn.close();

// The strip and the grids in the running program, worked with the remote alone.
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { tellPage, until } from './program.ts';
import { startViewer, type Viewer } from './viewer.ts';

let viewer: Viewer;
beforeAll(async () => {
  viewer = await startViewer([
    'One | pk | Urdu | News',
    'Two | pk | Urdu | News',
    'Three | pk | Urdu | News',
    'Four | in | Hindi | News',
    'Five | in | Hindi | News',
  ]);
  await viewer.page.locator('.channel', { hasText: 'One' }).click();
  // The own channel has nothing to play here: a picture of a grid would leave it by itself. The strip shows it
  // whatever the chips say.
  await viewer.page.locator('.chip', { hasText: 'News' }).click();
});
afterAll(() => viewer?.stop());

const textOf = async (selector: string) => (await viewer.page.locator(selector).first().textContent()) ?? '';
const fullShows = (name: string) =>
  until(async () => (await textOf('.full .title-name')) === name, `${name} in the full view`);
const modeIs = (id: string) => until(() => viewer.page.locator(`.home[data-mode="${id}"]`).isVisible(), id);

/** Waits for the highlight on the tile or picture of this channel. */
async function lit(name: string): Promise<void> {
  const shown = () => viewer.page.evaluate(() => document.activeElement?.querySelector('bdi')?.textContent);
  await until(async () => (await shown()) === name, `the highlight on ${name}`, 10_000).catch(
    async (error) => {
      throw new Error(`${error.message}: it is on ${await shown()}`);
    },
  );
}

async function choose(label: string, id: string): Promise<void> {
  await viewer.page.locator('.modes .row', { hasText: label }).click();
  await modeIs(id);
}

beforeEach(async () => {
  while (!(await viewer.page.locator('.top-bar').isVisible())) await viewer.press('Escape');
  await viewer.page.locator('.top-bar .btn', { hasText: 'Modes' }).click();
});

it('goes along the strip, from group to group, to the full view and back', async () => {
  await choose('Strip', 'strip');
  await lit('One');
  expect(await viewer.page.locator('.top-bar').isVisible()).toBe(false);
  await viewer.press('ArrowRight', 'Enter');
  await until(async () => (await textOf('.strip-info .title-name')) === 'Two', 'Two on the large picture');
  // The program's own channel comes before those of the list, and has a group of its own.
  expect(await textOf('.strip-group')).toMatch(/All channels.*3 \/ 6/);
  await viewer.press('PageDown');
  await lit('Hits');
  expect(await textOf('.strip-group')).toMatch(/ParluneDudav Hindi.*1 \/ 1/);
  await viewer.press('ArrowUp', 'Enter');
  await viewer.shows('.full');
  await viewer.press('Escape');
  await viewer.isGone('.full');
  await lit('Hits');
  expect(await textOf('.strip-info .title-name')).toBe('Two');
  // From here one steps through the group, whatever the chips say.
  await viewer.press('ArrowUp', 'Enter');
  await viewer.shows('.full');
  await viewer.press('ArrowDown');
  await fullShows('Hits');
  await viewer.press('1', '0', '2');
  await fullShows('Two');
  await viewer.press('Escape');
  await lit('Hits');
  await viewer.press('ArrowLeft', 'ArrowLeft', 'Escape');
  await viewer.litIs('Modes');
  await viewer.shows('.top-bar');
});

it('moves among four pictures, changes one past the others, and gives the sound to the one that is lit', async () => {
  await choose('2×2', 'four');
  await lit('Two');
  const names = () => viewer.page.locator('.grid-tile .tile-label bdi').allTextContents();
  expect(await names()).toEqual(['Two', 'One', 'Three', 'Four']);
  const sound = () => viewer.page.locator('.grid-tile.loud .tile-label bdi').allTextContents();
  await viewer.press('ArrowLeft');
  await lit('Four');
  expect(await sound()).toEqual(['Four']);
  // Past the channels that the other pictures show.
  await viewer.press('ArrowRight', 'ArrowRight', 'ArrowDown');
  await lit('Five');
  expect(await names()).toEqual(['Two', 'Five', 'Three', 'Four']);
  // There is nothing beyond the last channel.
  await viewer.press('ArrowDown');
  await lit('Five');
  await viewer.press('Enter');
  await viewer.isGone('.top-bar');
  await viewer.press('Enter');
  await viewer.shows('.full');
  await viewer.press('Escape');
  await viewer.isGone('.full');
  await lit('Five');
});

it('keeps its pictures while the connection is away, and changes one whose server refuses it', async () => {
  const { page, standIn } = viewer;
  await choose('2×2', 'four');
  await lit('Five');
  await viewer.press('ArrowUp');
  await lit('One');
  await page.clock.install();
  const lost = () => page.locator('.player-msg:not(.hidden)').count();
  const names = () => page.locator('.grid-tile .tile-label bdi').allTextContents();
  standIn.trouble('', 'cut');
  await until(async () => (await lost()) === 4 || (await page.clock.runFor(1000)), 'four messages');
  await page.clock.runFor(5000);
  const before = ['Two', 'One', 'Three', 'Four'];
  expect(await names()).toEqual(before);

  standIn.trouble('streams/live/lake/One', { status: 403 });
  // Nobody needs to ask the maker's server about the line when the channel's own has answered.
  standIn.trouble('tv/', 'stall');
  standIn.trouble('', undefined);
  const isChanged = async () => (await names()).join() === before.with(1, 'Five').join();
  await until(async () => (await isChanged()) || (await page.clock.runFor(100)), 'another channel');
  for (const place of ['streams/live/lake/One', 'tv/']) standIn.trouble(place, undefined);
  await page.clock.resume();
});

it('opens what the phone chooses from its list, whatever the strip shows', async () => {
  await choose('Home', 'list');
  await viewer.page.locator('.channel', { hasText: 'Four' }).click({ button: 'right' });
  await viewer.litIs('★  Add to favorites');
  await viewer.press('Enter');
  await viewer.page.locator('.chip', { hasText: 'Favorites' }).click();
  await viewer.page.locator('.top-bar .btn', { hasText: 'Modes' }).click();
  await choose('Strip', 'strip');
  // Among the favourites it is the first.
  await tellPage(viewer.page, 'remote', { cmd: 'go', arg: '101' });
  await fullShows('Four');
  await viewer.press('Escape');
});

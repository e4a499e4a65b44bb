// The Settings box in the running program, row by row with the remote.
import { afterAll, beforeAll, expect, it } from 'vitest';
import { startViewer, type Viewer } from './viewer.ts';

let viewer: Viewer;
beforeAll(async () => {
  viewer = await startViewer([
    'Subh News | pk | Urdu | News',
    'Lake Music | in | Hindi | Music',
    'Le Lac | fr | French | Music',
  ]);
});
afterAll(() => viewer?.stop());

/** Opens Settings and goes down to the row that begins with these words. */
async function toRow(words: string): Promise<void> {
  await viewer.page.locator('.bar', { hasText: 'Settings' }).click();
  await viewer.litIs('Choose countries');
  while (!(await viewer.lit()).startsWith(words)) await viewer.press('ArrowDown');
}
const kept = (name: string) =>
  viewer.page.evaluate((name) => JSON.parse(localStorage.getItem(`tlv.${name}`) ?? 'null'), name);

it('shows at least one picture quality, and says what was flipped', async () => {
  await toRow('☑ Picture quality: 4K');
  await viewer.walk([
    ['Enter', '☐ Picture quality: 4K'],
    ['ArrowDown', '☑ Picture quality: Full HD'],
    ['Enter', '☐ Picture quality: Full HD'],
    ['ArrowDown', '☑ Picture quality: HD'],
    ['Enter', '☐ Picture quality: HD'],
    ['ArrowDown', '☑ Picture quality: SD'],
    ['Enter', '☑ Picture quality: SD'],
  ]);
  await viewer.shows('#toast', 'Keep at least one quality ticked.');
  await viewer.walk([['Escape', 'Settings']]);
  await toRow('Equal volume: On');
  await viewer.press('Enter');
  await viewer.shows('#toast', 'Equal volume is off. It applies from the next channel.');
  expect(await kept('equalVolume')).toBe(false);
});

it("goes through all looks and back to the channels' colours", async () => {
  for (const [look, next] of [
    ['Channel colours', 'Black'],
    ['Black', 'Midnight'],
    ['Midnight', 'Ocean'],
    ['Ocean', 'Emerald'],
    ['Emerald', 'Channel colours'],
  ]) {
    await toRow(`Colours: ${look}`);
    await viewer.press('Enter');
    await viewer.shows('#toast', `Colours: ${next}`);
  }
});

it('shows the countries and languages that are ticked', async () => {
  const { page } = viewer;
  const save = () => page.getByRole('button', { name: 'Save' }).click();
  await toRow('Languages');
  await viewer.press('Enter');
  await page.getByText('☐  French').click();
  // From every row it is one step to the button that keeps the ticks, and none leads to the other one.
  await viewer.walk([
    ['ArrowDown', '☐  Urdu'],
    ['ArrowDown', '☐  Urdu'],
    ['ArrowRight', 'Save'],
    ['Enter', 'Settings'],
  ]);
  expect(await kept('languages')).toEqual(['French']);
  await viewer.isGone('.channel:has-text("Subh News")');
  await toRow('Choose countries');
  const all = 'All countries (every free channel we checked)';
  await viewer.walk([
    ['Enter', `☑  ${all}`],
    ['ArrowDown', '☐  Pakistani'],
    ['Enter', '☑  Pakistani'],
    ['ArrowUp', `☐  ${all}`],
  ]);
  await viewer.shows('.channel', 'Le Lac');
  await save();
  await viewer.isGone('.channel:has-text("Le Lac")');
  // Nobody speaks it any more, but it still hides the others.
  await toRow('Languages');
  await viewer.press('Enter');
  await page.getByText('☑  French').click();
  await save();
  await viewer.shows('.channel', 'Subh News');
  await viewer.isGone('.channel:has-text("Lake Music")');
  // A country's tick counts from what shows, also after a look at all of them.
  await toRow('Choose countries');
  await viewer.walk([
    ['Enter', `☐  ${all}`],
    ['Enter', `☑  ${all}`],
    ['ArrowDown', '☐  Pakistani'],
    ['Enter', '☑  Pakistani'],
    ['Escape', 'Settings'],
  ]);
});

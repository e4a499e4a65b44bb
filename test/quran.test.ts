// The Quran section, read and heard with the remote in the running program.
import { afterAll, beforeAll, it } from 'vitest';
import { recitations, translations } from '../standin/world/quran.ts';
import { until } from './program.ts';
import { startViewer, type Viewer } from './viewer.ts';

let viewer: Viewer;
beforeAll(async () => {
  viewer = await startViewer(['Hamesha | pk | Urdu | Music'], { services: [recitations, translations] });
});
afterAll(() => viewer?.stop());

const press = (...keys: string[]) => viewer.press(...keys);
const open = () => viewer.page.locator('.btn.bar', { hasText: 'Quran' }).click();
const pick = (key: string) => viewer.page.locator(`[data-key="${key}"]`).click();

/** What has the highlight, what sounds, and where the ayah that sounds stands. */
const look = () =>
  viewer.page.evaluate(() => {
    const sounding = document.querySelector<HTMLElement>('.ayah[aria-current=true]');
    return {
      lit: (document.activeElement as HTMLElement).dataset.key,
      ayah: sounding?.dataset.key,
      top: Math.round(sounding?.getBoundingClientRect().top ?? 0),
      button: document.querySelector<HTMLElement>('[data-key=play]')?.title,
    };
  });
async function shows({ top, ...wanted }: Partial<Awaited<ReturnType<typeof look>>>): Promise<void> {
  const names = Object.keys(wanted) as (keyof typeof wanted)[];
  const isSo = async () => {
    const found = await look();
    // Places are rounded on their way.
    const isInPlace = top === undefined || Math.abs(found.top - top) < 5;
    return isInPlace && names.every((name) => found[name] === wanted[name]);
  };
  await until(isSo, JSON.stringify({ top, ...wanted })).catch(async (error) => {
    throw new Error(`${error.message}: there is ${JSON.stringify(await look())}`);
  });
}

it('leads from the home screen to a surah and back, each time to where the viewer was', async () => {
  await open();
  await shows({ lit: 'kids' });
  await viewer.shows('.learner', 'Learner 1');
  // Space is Play/Pause here, and there is nothing to play: it never presses what is lit.
  await press('Space', 'ArrowRight', 'Enter');
  await shows({ lit: 'surah-1' });
  await press('ArrowDown', 'ArrowDown', 'ArrowRight', 'Enter');
  await viewer.shows('.quran-title', '6. Al-An’am');
  await press('Escape');
  await shows({ lit: 'surah-6' });
  await press('Escape');
  await shows({ lit: 'read' });
});

it('goes on reciting in the same place while all around it changes', async () => {
  await press('Enter');
  await pick('surah-2');
  await pick('ayah-4');
  await shows({ ayah: 'ayah-4', button: 'Pause' });
  await press('Space');
  await shows({ ayah: 'ayah-4', button: 'Play', lit: 'ayah-4' });
  await pick('options');
  // The page glides to the ayah that sounds.
  let top = 0;
  await until(async () => {
    const before = top;
    await viewer.page.waitForTimeout(100);
    ({ top } = await look());
    return top === before;
  }, 'the page to stand still');
  for (const key of ['spacing-2', 'tr-fr']) {
    await pick(key);
    await shows({ ayah: 'ayah-4', lit: key, top });
  }
  // A translation arrives after the screen was drawn.
  await viewer.shows('.ayah .translation[lang=fr]', '4. Ceux qui croient');
  await shows({ ayah: 'ayah-4', lit: 'tr-fr', top });
  // One press of a media key may come twice.
  await viewer.page.evaluate(() => {
    for (let time = 0; time < 2; time += 1)
      document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'MediaPlayPause', bubbles: true }));
  });
  await shows({ ayah: 'ayah-4', button: 'Pause' });
  await shows({ ayah: 'ayah-5', button: 'Pause' });
  await viewer.page.evaluate(() => dispatchEvent(new Event('azan-start')));
  await shows({ ayah: undefined, button: 'Play' });
});

it('needs no connection for what was read or heard once', async () => {
  viewer.standIn.trouble('tv/quran', 'cut');
  viewer.standIn.trouble('recitations', 'cut');
  await viewer.page.reload();
  await viewer.shows('.home');
  await open();
  await viewer.shows('.wide-tile', 'Ayah 5');
  await pick('continue');
  await viewer.shows('.ayah .translation[lang=fr]', '4. Ceux qui croient');
  await pick('ayah-4');
  await shows({ ayah: 'ayah-4', button: 'Pause' });
  await pick('ayah-80');
  await viewer.shows('.reading-error', 'Could not play the audio. Check the internet.');
  await shows({ ayah: undefined, button: 'Play' });
  await press('Escape', 'Escape');
  await viewer.isGone('.quran');
});

it('speaks Urdu from right to left, as soon as it is chosen', async () => {
  await open();
  await pick('settings');
  await pick('lang-ur');
  await viewer.shows('.quran[dir=rtl] .quran-title', 'ترتیبات');
  await press('Escape');
  await viewer.shows('.book-title', 'قرآن پڑھیں');
  await shows({ lit: 'settings' });
  // The books stand the other way round.
  await press('ArrowDown');
  await shows({ lit: 'namaz' });
  await press('ArrowRight', 'ArrowRight', 'ArrowRight');
  await shows({ lit: 'kids' });
});

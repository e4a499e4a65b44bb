// The information mode in the running program, while most of its services are down.
import { afterAll, beforeAll, expect, it } from 'vitest';
import { markets, rates } from '../standin/world/money.ts';
import { until } from './program.ts';
import { openAlone } from './screen.ts';
import { startViewer, type Viewer } from './viewer.ts';

/**
 * Works the information mode through one viewer, started once with four channels. The first four
 * tests steer the program itself and rely on their order: the channel and highlight that one
 * leaves behind are where the next begins. The last three give openAlone a script that builds one
 * part directly, so that they can set its data, its place or the clock and watch what it asks for
 * or draws.
 */
let viewer: Viewer;
beforeAll(async () => {
  const list = ['One', 'Two', 'Three', 'Four'].map((name) => `${name} | pk | Urdu | News`);
  viewer = await startViewer(list, { services: [rates, markets] });
  await viewer.page.locator('.channel', { hasText: 'One' }).click();
  await viewer.page.locator('.top-bar .btn', { hasText: 'Modes' }).click();
  await viewer.page.locator('.modes .row', { hasText: 'CP24' }).click();
});
afterAll(() => viewer?.stop());

it('stands without weather, news, roads and a place: the rates take the room of the roads', async () => {
  await viewer.shows('.info-rates', /^1 CAD =.*Rs \d/);
  await viewer.shows('.info-crawl', /TSX .*1 CAD = .*GOLD 1 TOLA/);
  await viewer.shows('.story-title', 'Parlune Dudav');
  await viewer.shows('.info-place', /^RIGHT NOW$/);
  await viewer.shows('.info-prayers', 'Loading…');
  const clock = () => viewer.page.locator('.info-clock').textContent();
  const before = await clock();
  // Comparing with a first reading makes the test independent of the time of day; the text only
  // has to change once.
  await until(async () => (await clock()) !== before, 'the next second');
});

it('changes channel, opens it, and goes on with the one that the full view ended on', async () => {
  const isOn = (name: string) => viewer.shows('.info-channel', name);
  await viewer.litIs('picture');
  await isOn('One');
  await viewer.press('ArrowDown');
  await isOn('Two');
  // These presses have to cancel out: Two is on before them and after them.
  await viewer.press('PageUp', 'ArrowLeft', 'ArrowUp', 'ArrowDown', 'ArrowDown');
  await isOn('Two');
  await viewer.press('Enter');
  await viewer.shows('.full');
  // The full view opened on Two, and this step takes it to Three, number 103. The checks after
  // Escape would find Two if the mode had kept the channel it was left with.
  await viewer.press('PageDown');
  await viewer.shows('.corner-number', '103');
  await viewer.press('Escape');
  await viewer.isGone('.full');
  await isOn('Three');
  await viewer.shows('.info-number-box', '103');
  await viewer.litIs('picture');
  expect(await viewer.page.locator('.top-bar').isVisible()).toBe(false);
  await viewer.press('Escape');
  await viewer.litIs('Modes');
  await viewer.shows('.top-bar');
});

it('has the window to itself again after a section', async () => {
  await viewer.walk([
    ['ArrowRight', 'Library'],
    ['ArrowRight', 'Quran'],
    ['ArrowRight', 'Radio'],
  ]);
  await viewer.press('Enter');
  await viewer.shows('.section');
  // The walk began on Modes, where the test before ended. A single Escape out of the section has
  // to reach the picture, with the bar hidden.
  await viewer.walk([['Escape', 'picture']]);
  expect(await viewer.page.locator('.top-bar').isVisible()).toBe(false);
  await viewer.walk([['Escape', 'Modes']]);
});

it('goes from a channel that the list does not show to the first one there, if there is one', async () => {
  const isOn = (name: string) => viewer.shows('.info-channel', name);
  const search = viewer.page.locator('.top-bar input');
  await viewer.page.locator('.top-bar .btn', { hasText: 'Search' }).click();
  // Three is still on from the second test, and it is the one name without an o. One, Two and Four
  // remain, so ArrowUp has no neighbour to step from and takes One, the first.
  await search.fill('o');
  await viewer.press('Enter', 'ArrowUp');
  await isOn('One');
  await viewer.press('Escape');
  await search.fill('nothing');
  await search.press('Enter');
  await viewer.press('ArrowDown');
  await isOn('One');
  await viewer.press('Escape');
  await viewer.page.locator('.top-bar .btn', { hasText: 'Close' }).click();
});

it('asks for everything anew once the viewer is at another place', async () => {
  await openAlone(
    viewer,
    `import { infoMode } from './home/modes/info.ts';
    import { set } from './prayer/settings.ts';
    globalThis.moveTo = (latitude) => set('place', { latitude, longitude: -79, city: '', country: 'CA' });
    moveTo(43);
    infoMode({ content: document.body, sound: () => false });`,
  );
  // Looks through the requests received so far, so a call proves something new only with a
  // latitude not used before.
  const askedOf = (latitude: number) =>
    until(
      () => viewer.standIn.requests.some(({ query }) => query.get('latitude') === String(latitude)),
      `the weather at ${latitude}°`,
    );
  await askedOf(43);
  await viewer.page.evaluate('moveTo(51)');
  await askedOf(51);
});

it('keeps the moving line where it is when something before the words that are read grows', async () => {
  // The words travel the width of the line plus their own in one duration. With a line of 1000
  // pixels, words of 3000 and Dow starting at 200, the time is set to 1200 / 4000, or 0.3 of the
  // duration, which puts Dow at the left edge. Then Nikkei is added and the TSX price grows, both
  // before Dow.
  await openAlone(
    viewer,
    `import { crawl } from './info/money/crawl.ts';
    const market = (name, price) => ({ name, price, change: 1 });
    const data = { nearby: [], alerts: [], sec: 0 };
    const line = crawl(data);
    document.body.append(line.element);
    globalThis.moved = () => {
      data.markets = [market('TSX', 1), market('Dow', 2), market('Gold', 3)];
      line.update();
      const words = line.element.firstElementChild;
      const placeOf = (name) => words.querySelector('[data-name=' + name + ']').getBoundingClientRect().left;
      const [animation] = words.getAnimations();
      const { duration } = animation.effect.getTiming();
      // The second market has come to the left edge.
      const width = line.element.clientWidth;
      animation.currentTime = ((width + words.children[1].offsetLeft) / (width + words.offsetWidth)) * duration;
      const before = placeOf('Dow');
      data.markets = [market('Nikkei', 1_000_000), market('TSX', 1_000_000), market('Dow', 2), market('Gold', 3)];
      line.update();
      return [before, placeOf('Dow')].map((left) => Math.round(Math.abs(left)));
    };`,
  );
  const isStyled = () =>
    viewer.page.evaluate(() => getComputedStyle(document.querySelector('.info-crawl')!).display === 'flex');
  // moved() measures widths and positions, so the style sheet has to be in force before it runs.
  await until(isStyled, 'the styles');
  expect(await viewer.page.evaluate('moved()')).toEqual([0, 0]);
});

it("gives the roads' room to something else until one of their cameras answers", async () => {
  const { page, standIn } = viewer;
  // The clock has to be replaced before the box is built, so that its timers run on it and runFor
  // can pass eight seconds at once.
  await page.clock.install();
  standIn.trouble('roads', 'stall');
  await openAlone(
    viewer,
    `import { traffic } from './info/traffic/box.ts';
    const words = document.createElement('p');
    words.textContent = 'Rates';
    document.body.append(traffic(() => words).element);`,
  );
  await page.clock.runFor(8000);
  await viewer.shows('p', 'Rates');
  const body = '<svg xmlns="http://www.w3.org/2000/svg" width="16" height="9"/>';
  // A small picture takes the place of the stall, and counts as a camera's answer when the box
  // asks again.
  standIn.trouble('roads', { headers: { 'content-type': 'image/svg+xml' }, body });
  await page.clock.runFor(8000);
  await viewer.shows('.road-caption', /^TRAFFIC.*City of Toronto$/);
  await viewer.isGone('p');
});

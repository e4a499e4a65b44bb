// The full view in the running program. Only the test moves the page's clock, so that no wait is a real one.
import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest';
import type { Service } from '../standin/server.ts';
import { until } from './program.ts';
import { startViewer, type Viewer } from './viewer.ts';

/**
 * Started once and shared by the tests, which run in order on the same program. Hidden channels, a
 * chosen chip and the page's time carry over from one test to the next.
 */
let viewer: Viewer;
/** A channel on the video service, whose page plays for a moment and then gives up. */
const TUBE = '#EXTM3U\n#EXTINF:-1,Tube\nhttps://www.youtube.com/watch?v=abcdefghijk';
/**
 * The page reports state 1 every 200 ms and after 4 s leaves for the fallback address. That gives
 * a channel which has played and then ends, unlike the silent ones.
 */
const TUBE_PAGE = `<script>
  setInterval(() => postMessage('{"event":"onStateChange","info":1}'), 200);
  setTimeout(() => { location = 'orbvue://fallback'; }, 4000);
</script>`;
const services: Service[] = [
  ({ path }) => (path === '/PakistanLive.m3u' ? { body: TUBE } : undefined),
  ({ path }) =>
    path === '/channel/yt.html' ? { headers: { 'content-type': 'text/html' }, body: TUBE_PAGE } : undefined,
];

// The order of this list gives the numbers that the tests type: One is 101, Two is 102 and Four is
// 104. Moving a line changes what the digits and the arrows lead to.
beforeAll(async () => {
  const list = [
    'One | pk | Urdu | News',
    'Two | pk | Urdu | News',
    'Silent | pk | Urdu | News | silent',
    'Four | pk | Urdu | News',
    'Refused | pk | Urdu | News | refused',
    'Six | pk | Urdu | News',
    'Quiet | pk | Urdu | Music | silent',
    'Mute | pk | Urdu | News | silent',
    'Nine | pk | Urdu | News',
  ];
  viewer = await startViewer(list, { services });
  const { clock } = viewer.page;
  await clock.install();
  // The page's time still runs between reading it and pausing it, so the pause is set a second
  // ahead. A moment already past could not be paused at. From here on, time moves just by runFor
  // and fastForward.
  await clock.pauseAt((await viewer.page.evaluate(() => Date.now())) + 1000);
});
afterAll(() => viewer?.stop());

/**
 * Runs the timers that fall due on the way, repeated ones as often as they come up. That differs
 * from fastForward, which jumps and fires a due timer at most once.
 */
const pass = (ms: number) => viewer.page.clock.runFor(ms);
/** Lets time go by in small steps, slower than a busy machine works, until this is so. */
const soon = (look: () => Promise<boolean>, what: string) =>
  until(async () => (await look()) || (await pass(20)), what);
const textOf = (selector: string) => viewer.page.locator(selector).textContent();
const isThere = (selector: string) => viewer.page.locator(selector).isVisible();
const channelIs = (name: string) =>
  soon(async () => (await textOf('.channel-bar .title-name')) === name, `the channel ${name}`);
/** The stream shows its picture: the channel is safe. */
const plays = () => soon(async () => !(await isThere('.load-card')), 'the picture');

/**
 * The name is matched as a part of the text, and click refuses more than one match, so no other
 * listed channel may contain it. The channel must also be in the list still, neither hidden nor
 * filtered out.
 */
async function open(name: string): Promise<void> {
  await viewer.page.locator('.channel', { hasText: name }).click();
  await viewer.press('ArrowLeft', 'Enter');
  await channelIs(name);
}

// A test may end with a bar, a typed number or an error open, and each may use up an Escape. So
// Escape is pressed until the view itself is gone.
beforeEach(async () => {
  while (await isThere('.full')) await viewer.press('Escape');
});

it('changes channel with the arrows, and tells where one is', async () => {
  await open('One');
  await viewer.press('ArrowDown');
  await channelIs('Two');
  // The bar's text can be read while the bar is hidden, so channelIs works here although the
  // arrows show just the number in the corner.
  expect([await textOf('.corner-number'), await isThere('.channel-bar')]).toEqual(['102', false]);
  await plays();
  await viewer.walk([
    ['Enter', '←'],
    ['ArrowRight', '123'],
    ['ArrowRight', '☆'],
    ['Enter', '★'],
    ['Enter', '☆'],
    // In the bar the arrows move the highlight.
    ['ArrowDown', '☆'],
  ]);
  await pass(10_000);
  await viewer.isGone('.channel-bar');
  expect(await isThere('.corner-number')).toBe(true);
  await pass(5000);
  await viewer.isGone('.corner-number');
  await viewer.press('PageUp');
  await channelIs('One');
  // A touchpad tells of one move in many pieces.
  await viewer.page.evaluate(() => {
    // Five pieces of 40 are sent at one moment of the paused clock, and together they make one
    // step, from One to Two. Counted singly, they would run past Two.
    const move = () => new WheelEvent('wheel', { deltaY: 40, bubbles: true });
    for (let piece = 0; piece < 5; piece += 1) document.querySelector('.full')?.dispatchEvent(move());
  });
  await channelIs('Two');
  await viewer.press('Escape');
  await viewer.litIs('Two');
});

describe('a number', () => {
  it('is typed, or taken back', async () => {
    await open('One');
    for (const digit of '104') {
      // Whoever looks for the next digit on the remote takes his time.
      await pass(1500);
      // Three digits at 1.5 s apart take longer than the 2 s after which a number is used. The
      // test passes because every digit starts that wait anew.
      await viewer.press(digit);
    }
    await viewer.shows('.typed-number', '104');
    await pass(2000);
    await channelIs('Four');
    await viewer.press('7', '7', 'Escape');
    await viewer.isGone('.typed-number');
    await viewer.press('7', '7');
    await pass(2000);
    await viewer.shows('.toast', "There's no channel 77.");
    await channelIs('Four');
    // OK goes there at once, also from the bar, and a step forgets it.
    await viewer.press('Enter', '1', '0', '1', 'Enter');
    await channelIs('One');
    // The step goes down from One to Two and drops the 104. The 2.1 s that follow outlast the wait
    // for a typed number, so a forgotten one would show up as Four.
    await viewer.press('1', '0', '4', 'ArrowDown');
    await pass(2100);
    await channelIs('Two');
  });

  it('is put together on the pad, with the arrows', async () => {
    await open('One');
    await viewer.walk([
      ['Enter', '←'],
      ['ArrowRight', '123'],
      ['Enter', '1'],
      ['Enter', '1'],
      ['ArrowDown', '4'],
      ['ArrowDown', '7'],
      ['ArrowDown', '⌫'],
      ['ArrowRight', '0'],
      ['Enter', '0'],
    ]);
    // A digit from the remote joins those chosen on the pad: 1 and 0 from there, 2 from here,
    // which makes 102.
    await viewer.press('2');
    await viewer.shows('.typed-number', '102');
    await viewer.walk([['ArrowRight', 'Go']]);
    await viewer.press('Enter');
    await channelIs('Two');
    await viewer.isGone('.number-pad');
    expect(await isThere('.channel-bar')).toBe(true);
  });
});

describe('a channel without a picture', () => {
  it('makes room for the next one, the way the viewer went, and is hidden', async () => {
    await open('Two');
    await viewer.press('ArrowDown');
    await channelIs('Silent');
    // A channel gets about 4 s to show its picture. At 3.9 s Silent is still there, and at 4.1 s
    // Four has taken its place.
    await pass(3900);
    await channelIs('Silent');
    await pass(200);
    await channelIs('Four');
    await plays();
    // Refused lies between Four and Six, so one press passes over it in the direction of the
    // arrow.
    await viewer.press('ArrowDown');
    await channelIs('Six');
    await plays();
    await viewer.press('Escape');
    await viewer.litIs('Six');
    expect(await viewer.page.locator('.channel', { hasText: /Silent|Refused/ }).count()).toBe(0);
  });

  it('is not hidden when all others fail as well, and the last one comes back with the line', async () => {
    await open('One');
    await plays();
    // What was passed over before doesn't count any more.
    await pass(61_000);
    viewer.standIn.trouble('streams/live', 'cut');
    await viewer.press('ArrowDown');
    // Steps of 100 ms instead of 20, since several channels have to fail one after the other
    // before Nine is reached.
    const later = (look: () => Promise<boolean>, what: string) =>
      until(async () => (await look()) || (await pass(100)), what);
    const isLast = async () => (await textOf('.channel-bar .title-name')) === 'Nine';
    await later(async () => (await isLast()) && isThere('.full-error'), 'the last one to fail');
    viewer.standIn.trouble('streams/live', undefined);
    await later(async () => !(await isThere('.full-error')), 'its picture');
    await viewer.press('Escape');
    await viewer.litIs('Nine');
    expect(await viewer.page.locator('.channel', { hasText: /Two|Four|Six|Quiet|Mute/ }).count()).toBe(5);
  });

  it('is not to blame when the line was away, also once the next one plays', async () => {
    await open('One');
    await plays();
    await pass(61_000);
    viewer.standIn.trouble('', 'cut');
    await viewer.press('ArrowDown');
    // Two fails during the cut and Four is reached, which then plays once the line is back. That
    // Four plays must not count as proof against Two, so Two has to be in the list at the end.
    await channelIs('Two');
    await channelIs('Four');
    viewer.standIn.trouble('', undefined);
    await plays();
    await viewer.press('Escape');
    await viewer.isGone('.full');
    expect(await viewer.page.locator('.channel', { hasText: 'Two' }).count()).toBe(1);
  });

  it('may take its time where there is no other one', async () => {
    const chip = viewer.page.locator('.chip', { hasText: 'Music' });
    // Quiet is the one channel listed under Music, so the chip leaves nothing to pass on to. The
    // second click takes the filter off again, without which later tests would not find their
    // channels.
    await chip.click();
    await open('Quiet');
    await pass(4100);
    await viewer.press('Escape');
    await viewer.litIs('Quiet');
    await chip.click();
  });

  it('is not to blame while there is no connection', async () => {
    await open('Quiet');
    await viewer.page.context().setOffline(true);
    await pass(4100);
    await channelIs('Quiet');
    await pass(21_000);
    await viewer.isGone('.load-card');
    await viewer.walk([
      ['ArrowLeft', '←'],
      ['ArrowDown', 'Try again'],
      ['ArrowRight', '←'],
    ]);
    // The bar gives the highlight back.
    await pass(10_000);
    await viewer.litIs('Try again');
    // The connection belongs to the whole browser context and would stay away for the tests that
    // follow.
    await viewer.page.context().setOffline(false);
  });

  it('that had one before is told of, not passed over', async () => {
    await open('Tube');
    await plays();
    await until(() => isThere('.full-error'), 'the end of the page');
    await pass(100);
    expect(await textOf('.full-error')).toContain("Tube can't play right now.");
  });

  it('gets its time after an ad break', async () => {
    viewer.standIn.trouble('downloads/media', 'stall');
    // Sixteen minutes make a break due, which shows within 1.6 s of opening a channel. Mute stays
    // for the whole break although it has no picture, and its 4 s begin when the break is over:
    // 3.8 s are too few, 4.1 s enough.
    await viewer.page.clock.fastForward(16 * 60_000);
    await open('Mute');
    await pass(1600);
    await viewer.shows('.ad');
    await pass(10_000);
    await channelIs('Mute');
    // The break's own video never comes, which ends it after 20 s.
    await pass(9500);
    await viewer.isGone('.ad');
    await pass(3800);
    await channelIs('Mute');
    await pass(300);
    await channelIs('Nine');
  });
});

it('changes channel under an ad break without a sound', async () => {
  viewer.standIn.trouble('downloads/media', 'stall');
  await viewer.page.clock.fastForward(16 * 60_000);
  await open('One');
  await viewer.press('1', '0', '2');
  // The break opens 1.6 s after the last digit, before the typed number is used at 2 s. The next
  // 500 ms pass that point, so the change to Two happens underneath.
  await pass(1600);
  await viewer.shows('.ad');
  await pass(500);
  await channelIs('Two');
  await viewer.page.mouse.move(900, 500);
  await viewer.page.mouse.wheel(0, 120);
  await channelIs('Two');
  // Without a video the answer is undefined, which fails both the check for true during the break
  // and the one for false after it.
  const isHeld = () =>
    viewer.page.evaluate(() => document.querySelector<HTMLVideoElement>('.full > .player > video')?.paused);
  expect(await isHeld()).toBe(true);
  await pass(19_000);
  await viewer.isGone('.ad');
  await plays();
  expect(await isHeld()).toBe(false);
});

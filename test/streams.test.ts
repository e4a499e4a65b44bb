// The stand-in's streams in the engine that the program runs on: moving pictures, sound, and films of full length.
import { afterAll, beforeAll, expect, it } from 'vitest';
import { type Program, startProgram, until } from './program.ts';
import { openAlone } from './screen.ts';

/**
 * One program serves all the tests here. They drive it through openPages and playFrom, which the
 * code below puts on its page.
 */
let program: Program;
beforeAll(async () => {
  program = await startProgram();
  // playFrom answers with height and time once a picture is more than a second past the first that
  // counts and sound has been decoded. From 2700, a first picture at 2700.04 means an answer after
  // 2701.04. Until a picture counts, first + 1 is NaN and the comparison fails. Each callback
  // serves for one frame, so look asks again. An error of the player rejects the promise.
  await openAlone(
    program,
    `import { createWebView } from '../shell/webview.ts';
    import { createPlayer } from './player/player.ts';
    globalThis.openPages = (urls) => {
      globalThis.pages = urls.map((src, index) => {
        const view = createWebView({ partition: 'persist:pages', src });
        view.element.style.cssText = 'position: fixed; top: 0; width: 30%; height: 30%; left: ' + index * 33 + '%';
        document.body.append(view.element);
        return view;
      });
    };
    const player = createPlayer(document.body);
    globalThis.playFrom = (url, from) => new Promise((done, fail) => {
      const { video } = player;
      player.onError = (message) => message && fail(new Error(message));
      player.play({ name: 'Test', url, alternates: [], number: 0 });
      if (from) video.addEventListener('loadedmetadata', () => (video.currentTime = from), { once: true });
      let first;
      const look = (_, { mediaTime }) => {
        // Frames from before the jump don't count.
        if (mediaTime >= from) first ??= mediaTime;
        if (mediaTime > first + 1 && video.webkitAudioDecodedByteCount) done([video.videoHeight, mediaTime]);
        else video.requestVideoFrameCallback(look);
      };
      video.requestVideoFrameCallback(look);
    });`,
  );
});
// program is still undefined if the start failed.
afterAll(() => program?.stop());

it.each([
  ['live in several qualities', 'live/lake/test/index.m3u8'],
  ['live without an ending that tells what it is', 'live/studio/test/play'],
  ['live in one piece', 'live/cricket/test/stream.ts'],
  ['a film, from its middle', 'live/lane/test/5400.mp4', 2700],
])('plays %s', async (_, path, from = 0) => {
  const url = `https://streams.standin.test/${path}`;
  const [height = 0, time = 0] = await program.page.evaluate<number[]>(
    `playFrom(${JSON.stringify(url)}, ${from})`,
  );
  expect(height).toBeGreaterThan(0);
  // Holds for live streams too, where from is 0: the picture has moved on and is not a still one.
  expect(time).toBeGreaterThan(from + 1);
});

it('plays several own channels side by side on their pages', async () => {
  const urls = ['dramas', 'kids', 'sports'].map(
    (id) => `https://tv.standin.test/channel/ytc.html?c=${id}&mute=1`,
  );
  await program.page.evaluate(`openPages(${JSON.stringify(urls)})`);
  // A view that isn't ready, or has no video yet, counts as 0 and is asked again in the next
  // round.
  const look = `Promise.all(pages.map((page) =>
    page.run('document.querySelector("video").played.length').catch(() => 0)))`;
  // All three have to have played by the same round, so one channel can't stand in for another.
  await until(
    async () => (await program.page.evaluate<number[]>(look)).every((played) => played > 0),
    'a picture on each page',
  );
});

// From a channel's address to its first picture, beside a bare page that hands the same address to hls.js; and
// many pictures at once.
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type Hls from 'hls.js';
import { chromium } from 'playwright-core';
import { findBrowser } from '../scripts/browser.js';
import { DOMAIN } from '../standin/server.ts';
import { openDisplay } from '../test/display.ts';
import { startProgram } from '../test/program.ts';
import { openAlone } from '../test/screen.ts';
import { median, report } from './report.ts';

const STREAM = `https://streams${DOMAIN}/live/lake/Bench/index.m3u8`;
const CHANGES = 15;
const PICTURES = 6;
const WATCH_MS = 6000;

const program = await startProgram();
await openAlone(program, "import '../../test/player.page.ts';");

const display = await openDisplay(1920, 1080);
const browser = await chromium.launch({
  executablePath: findBrowser() ?? '',
  headless: false,
  env: { ...process.env, DISPLAY: display.name } as Record<string, string>,
  args: [
    `--host-resolver-rules=MAP *${DOMAIN} 127.0.0.1:${program.standIn.port}`,
    `--ignore-certificate-errors-spki-list=${program.standIn.key}`,
    '--autoplay-policy=no-user-gesture-required',
  ],
});
const bare = await browser.newPage({ viewport: null });
/**
 * The bare page lies under the stream's own origin, so hls.js fetches the stream without any
 * cross-origin check.
 */
const BARE = new URL('/bare.html', STREAM).href;
await bare.route(BARE, (route) =>
  route.fulfill({ contentType: 'text/html', body: '<video style="width: 100%; height: 100%"></video>' }),
);
await bare.goto(BARE);
// As long as a route is set, Playwright holds up requests to ask about them and turns off the HTTP
// cache. It goes once the page is there, so that the stream's requests run without it.
await bare.unroute(BARE);
// Run as a plain script, the library leaves `Hls` on the page's global object, where `theirs`
// picks it up.
await bare.evaluate(readFileSync(join('node_modules/hls.js/dist/hls.min.js'), 'utf8'));

const ours = () =>
  program.page.evaluate(async (address) => {
    return Number(await players.tune(player, address));
  }, STREAM);
const theirs = () =>
  bare.evaluate(async (address) => {
    const page = globalThis as unknown as { Hls: typeof Hls; hls?: Hls };
    const video = document.querySelector('video')!;
    const began = performance.now();
    // The clock already runs here, so taking down the previous instance counts as part of the
    // change.
    page.hls?.destroy();
    page.hls = new page.Hls();
    page.hls.loadSource(address);
    page.hls.attachMedia(video);
    // The promise of `play` isn't awaited: the time ends with the first frame handed over for
    // display.
    void video.play();
    return new Promise<number>((done) =>
      video.requestVideoFrameCallback(() => done(performance.now() - began)),
    );
  }, STREAM);

const [took, bareTook]: [number[], number[]] = [[], []];
// With 15 changes the loop runs 16 times and keeps 15 values of each, so the median is the eighth
// in order.
for (let change = 0; change <= CHANGES; change += 1) {
  // The array's entries are awaited in turn, so `theirs` begins only after `ours` has its result.
  const [own, bare] = [await ours(), await theirs()];
  // The first of each starts what the others find running.
  if (!change) continue;
  took.push(own);
  bareTook.push(bare);
}
// The other browser goes before the second measurement, where its decoding would take time from
// the six pictures.
await browser.close();
display.close();
report({
  what: "a channel's first picture, against a bare page with hls.js",
  value: median(took) / median(bareTook),
  unit: '×',
  limit: 1.2,
});

const dropped = await program.page.evaluate(
  async ([address, pictures, ms]) => {
    player.destroy();
    const all = Array.from({ length: pictures }, (_, place) =>
      players.put({ muted: place > 0, quality: 'lowest', small: true }, '33.3%', '50%'),
    );
    await Promise.all(all.map((one) => players.tune(one, address)));
    // Both counters run from the start of each video, so only the difference of two readings tells
    // about a span of time.
    const count = () => {
      const counts = all.map(({ video }) => video.getVideoPlaybackQuality());
      const sum = (name: 'totalVideoFrames' | 'droppedVideoFrames') =>
        counts.reduce((total, one) => total + one[name], 0);
      return [sum('totalVideoFrames'), sum('droppedVideoFrames')] as const;
    };
    // A quarter of the watching time, 1.5 seconds, passes first, so that frames lost while six
    // streams start aren't counted.
    await new Promise((next) => setTimeout(next, ms / 4));
    const [before, after] = [
      count(),
      await new Promise<ReturnType<typeof count>>((next) => setTimeout(() => next(count()), ms)),
    ];
    // The total includes the dropped frames: 9 dropped among 1800 give 0.005, reported as 0.5 %.
    // If no frame came at all, 0 / 0 is NaN, which `report` marks as a failure.
    return (after[1] - before[1]) / (after[0] - before[0]);
  },
  [STREAM, PICTURES, WATCH_MS] as const,
);
report({ what: 'frames dropped by six channels at once', value: dropped * 100, unit: '%', limit: 1 });
await program.stop();

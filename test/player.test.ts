// Channels of every kind in the program's own window, against the stand-in's streams and pages.
import { cpSync, renameSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest';
import { KEYED } from '../standin/streams.ts';
import { newFolder, type Program, startProgram, until } from './program.ts';
import { openAlone } from './screen.ts';

/**
 * One program serves all the tests here; what a test changes in it has to be undone before the
 * next.
 */
let program: Program;
let dist: string;
beforeAll(async () => {
  dist = newFolder();
  // A test below moves a library file away. It does so in this copy, and the build itself stays
  // whole.
  cpSync('dist', dist, { recursive: true });
  program = await startProgram({ dist });
});
// The program reads from the copy, so it stops before the folder goes.
afterAll(async () => {
  await program?.stop();
  rmSync(dist, { recursive: true });
});

/**
 * Remembers each place that was ever troubled, so that troubles are lifted even after a test that
 * failed halfway.
 */
const troubles = new Set<string>();
/**
 * Tests call this and not the server's own `trouble`, or the place would not be remembered and
 * would spoil the tests after it. `undefined` ends a trouble.
 */
function trouble(place: string, what: Parameters<Program['standIn']['trouble']>[1]): void {
  troubles.add(place);
  program.standIn.trouble(place, what);
}

// The order matters: troubles end and the storage is emptied before the page opens, so that its
// new player starts with neither.
beforeEach(async () => {
  for (const place of troubles) program.standIn.trouble(place, undefined);
  await program.page.evaluate(() => localStorage.clear());
  await openAlone(program, "import '../../test/player.page.ts';");
});

const LONG_MS = 90_000;
/**
 * Addresses are without a host; the page's `tune` puts the streams' host before them. Where an
 * alternate is given, the full address has to be written out.
 */
const LIVE = 'live/lake/Test/index.m3u8';
const FILM = 'live/lake/Test/600.mp4';

type More = Parameters<typeof players.tune>[2];
/** The player's message, or none when a picture shows. */
async function tune(address: string, more: More = {}): Promise<string | undefined> {
  // The function runs in the page, where the test's variables don't exist, so both values go along
  // as arguments. `as const` keeps them a pair with two types.
  const found = await program.page.evaluate(([address, more]) => players.tune(player, address, more), [
    address,
    more,
  ] as const);
  // A number is the time until the first picture, which means success; only a text is a message.
  return typeof found === 'string' ? found : undefined;
}

/** Waits until something is so in the page. */
const untilPage = (look: () => unknown, what: string) => until(() => program.page.evaluate(look), what);
/**
 * `from` is a place in the list of requests. A test that notes the list's length first counts only
 * what was asked afterwards.
 */
const askedOf = (service: string, from = 0) =>
  program.standIn.requests.slice(from).filter((asked) => asked.service === service);

it.each([
  ['an adaptive stream', LIVE],
  ['a transport stream', 'live/lake/Test/stream.ts'],
  ['a stream that nothing tells the kind of', 'live/lake/Test/play'],
  ['a film', FILM],
])('plays %s, with sound', async (_what, address) => {
  expect(await tune(address)).toBeUndefined();
  // A first picture could also be a frozen one, so the time has to move on by more than half a
  // second.
  const begun = await program.page.evaluate(() => player.video.currentTime);
  await until(
    () => program.page.evaluate((begun) => player.video.currentTime > begun + 0.5, begun),
    'a moving picture',
  );
  // A counter of Chromium's that the standard types don't know, hence the cast. It is 0, and so
  // counts as "not yet", until sound has been decoded.
  const heard = () =>
    (player.video as unknown as { webkitAudioDecodedByteCount: number }).webkitAudioDecodedByteCount;
  await untilPage(heard, 'the sound');
});

it("says so when the stream libraries can't be read, and the next channel asks for them anew", async () => {
  const file = join(dist, 'ui/libraries.js');
  renameSync(file, `${file}.gone`);
  const message = await tune(LIVE);
  // Put back before anything is checked, so that a failed check can't leave the file missing for
  // the tests that follow.
  renameSync(`${file}.gone`, file);
  expect(message).toMatch(/can't play/);
  // The same page tries again: a failed load must not be remembered as final.
  expect(await tune(LIVE)).toBeUndefined();
});

describe('a server', () => {
  it('gets the headers that its channel names', async () => {
    const address = 'keyed/lake/Test/index.m3u8';
    // The same address is asked with the headers and then without. The second call shows that they
    // are what opens it, and that they don't stick to the player for the next channel.
    expect(await tune(address, KEYED)).toBeUndefined();
    expect(await tune(address)).toMatch(/refused/);
  });

  it('that fails makes room for the next address, and the last one tells why', async () => {
    trouble('streams/live/lake/Gone', 'cut');
    const gone = 'https://streams.standin.test/live/lake/Gone/index.m3u8';
    // Both addresses fail, each in its own way: the first refuses, the second breaks the
    // connection. The message must be about the second. The next check turns the order round and
    // expects the other message.
    expect(await tune('refused/lake/Test/index.m3u8', { alternates: [gone] })).toBe(
      "Can't reach this channel. Check your internet connection.",
    );
    expect(await tune(gone, { alternates: ['https://streams.standin.test/refused/lake/a/1.m3u8'] })).toBe(
      "The channel's server refused the stream. It may be offline or geo-blocked.",
    );
    trouble('streams/live/lake/None', { status: 404 });
    for (const file of ['60.mp4', 'stream.ts', 'play']) {
      // The file name goes along to `expect`, so that a failure tells which of the three it was.
      expect(await tune(`live/lake/None/${file}`), file).toMatch(/refused/);
    }
    // The server answers as if all were well, but with three letters that are no film: this must
    // be told apart from a refusal.
    trouble('streams/live/lake/Odd', { body: 'odd' });
    expect(await tune('live/lake/Odd/60.mp4')).toMatch(/format/);
    expect(
      await tune('refused/lake/Test/play', { alternates: [`https://streams.standin.test/${LIVE}`] }),
    ).toBe(undefined);
  });

  it('that sends nothing is given up', async () => {
    // Installed before the channel is opened, so that the player's timers run on this clock and 25
    // seconds pass in a moment.
    await program.page.clock.install();
    // Not awaited yet: the promise settles only when the player gives up, and for that the clock
    // has to be moved first.
    const message = tune('silent/lake/Test/index.m3u8');
    // The player must have asked before the time is moved on, or the 25 seconds could pass before
    // its wait begins.
    await until(() => askedOf('streams').at(-1)?.path.startsWith('/silent'), 'the request');
    await program.page.clock.runFor(25_000);
    expect(await message).toBe("This channel isn't sending a picture right now.");
    expect(await program.page.locator('.spinner').isVisible()).toBe(false);
    // The tests share one page, so time has to flow again for the next.
    await program.page.clock.resume();
  });

  it('that stops in the middle is given up in time, wherever the picture waits meanwhile', async () => {
    await tune(LIVE);
    await program.page.clock.install();
    // Tells the player by hand that the picture waits, without a real gap in the stream.
    const wait = () => program.page.evaluate(() => player.video.dispatchEvent(new Event('waiting')));
    await wait();
    await program.page.clock.runFor(20_000);
    // A second wait after 20 seconds must not start the count anew. After 5 more, 25 have passed
    // since the first wait, and the player gives up; with a new count it would have only 5 behind
    // it.
    await wait();
    expect(await program.page.evaluate(() => player.hasGivenUp)).toBe(false);
    await program.page.clock.runFor(5000);
    expect(await program.page.evaluate(() => player.hasGivenUp)).toBe(true);
    await program.page.clock.resume();
  });

  it.each(['a playlist', 'a key', 'a piece'])('that sends %s without an end is refused', async (what) => {
    // The key and the piece have the same address, which never ends. With this line the player
    // meets it as the key; without it, as the piece.
    const key = what === 'a key' ? '#EXT-X-KEY:METHOD=AES-128,URI="endless"\n' : '';
    const list = `#EXTM3U\n#EXT-X-TARGETDURATION:4\n${key}#EXTINF:4,\nendless\n`;
    // A million bytes of "#" lines, which a playlist may hold as comments, so a reader finds no
    // error to stop at and has to set a limit itself.
    const part = Buffer.alloc(1_000_000, '#\n');
    // Never returns; it makes the next part only when one is taken, so it ends when the receiver
    // stops.
    function* endless() {
      yield Buffer.from('#EXTM3U\n');
      for (;;) yield part;
    }
    const place = 'streams/live/lake/Endless';
    trouble(`${place}/endless`, { body: endless() });
    // A generator can be read only once, so this place gets one of its own.
    trouble(`${place}/index.m3u8`, { body: what === 'a playlist' ? endless() : list });
    expect(await tune('live/lake/Endless/index.m3u8')).toMatch(/refused/);
  });

  it.each([
    ['a channel', LIVE, 0],
    ['a film, where it was,', 'live/lake/Test/900.mp4', 600],
  ])('that was lost plays %s by itself when the connection is back', async (_what, address, place) => {
    // The film must be running before the trouble begins, for the test is about a place in it. The
    // channel, with place 0, may fail from its very start.
    if (place) await tune(address);
    trouble('streams/live', { status: 503 });
    // For the film, the jump to 600 seconds needs parts that haven't loaded, so it runs into the
    // trouble; the new `onError` then hands over the message.
    const lost = place
      ? program.page.evaluate((place) => {
          player.video.currentTime = place;
          return new Promise((done) => (player.onError = done));
        }, place)
      : tune(address);
    expect(await lost).toMatch(/refused/);
    trouble('streams/live', undefined);
    // The machine's own connection was never gone, so the browser would not send this event by
    // itself.
    await program.page.evaluate(() => dispatchEvent(new Event('online')));
    // A `readyState` above 2 means that there is more to play than the picture that shows.
    await untilPage(() => !player.hasGivenUp && player.video.readyState > 2, 'the picture');
    // The film has to go on at 600 seconds or later, and not from its beginning.
    expect(await program.page.evaluate(() => player.video.currentTime)).toBeGreaterThanOrEqual(place);
  });

  it('that was lost is tried again behind the message, not while it is held; one that refuses is not', async () => {
    const { clock } = program.page;
    await clock.install();
    // Looks first, and moves the clock on by a step only when the answer is no. `runFor` gives
    // nothing back, so `until` takes that as "not yet" and looks again.
    const soon = (look: () => unknown, what: string, step = 1000) =>
      until(async () => (await look()) || (await clock.runFor(step)), what);
    const asked = () => askedOf('streams').length;
    trouble('streams/live', 'cut');
    const message = tune(LIVE);
    await soon(() => program.page.evaluate(() => player.hasGivenUp), 'the message');
    expect(await message).toMatch(/Can't reach/);

    await program.page.evaluate(() => {
      player.element.dataset.told = '';
      // Strings together all that the player says from now on. Tries that fail must add nothing; a
      // picture adds "null", the word that the message is over.
      player.onError = (text) => (player.element.dataset.told += String(text));
      player.pause();
    });
    const before = asked();
    await clock.runFor(60_000);
    // A whole minute on the clock without one request: a held player doesn't try.
    expect(asked()).toBe(before);
    await program.page.evaluate(() => player.resume());
    await soon(() => asked() > before + 3, 'some more tries');
    const told = () => program.page.evaluate(() => player.element.dataset.told);
    // The tries go on behind the first message, with no second message and no spinner to be seen.
    expect([await told(), await program.page.locator('.spinner').isVisible()]).toEqual(['', false]);
    trouble('streams/live', undefined);
    // A busy machine, too, needs time for a picture.
    await soon(async () => (await told()) === 'null', 'the picture', 100);

    expect(await tune('refused/lake/Test/index.m3u8')).toMatch(/refused/);
    const last = asked();
    await clock.runFor(60_000);
    // A server that refused has given its answer, so a minute brings no further request.
    expect(asked()).toBe(last);
    await clock.resume();
  });
});

it('starts with the lowest quality, and follows the line up and down', { timeout: 2 * LONG_MS }, async () => {
  // Measured in the test, in real time, as no clock is installed here.
  const begun = performance.now();
  await tune(LIVE);
  const height = () => program.page.evaluate(() => player.video.videoHeight);
  // Of the stream's heights 270 is the one it must begin with, and the one it must come back to.
  expect(await height()).toBe(270);
  await until(async () => (await height()) > 270, 'a step up', LONG_MS);
  // The step up may not come at once: at least 9 seconds on the lowest quality lie before it.
  expect(performance.now() - begun).toBeGreaterThan(9000);
  // 90,000 bytes a second are 720 kilobits, too little for the higher quality to go on.
  trouble('streams/live', { bytesPerSecond: 90_000 });
  await until(async () => (await height()) === 270, 'a step down', LONG_MS);
  await untilPage(() => !player.isWaiting, 'a picture that goes on');
});

it('brings a loud and a quiet channel closer together', async () => {
  await program.page.evaluate(async () => {
    // Comes before the players, because only sound graphs that connect afterwards are heard.
    players.listen();
    // One after the other, as `loudness` lists the outputs in the order in which they connected.
    // The check below takes the first for the loud one.
    for (const way of ['loud', 'quiet']) {
      const one = players.put({ muted: true }, '50%');
      await players.tune(one, `${way}/lake/Test/index.m3u8`);
      // Sound is turned on only when the player really plays, so silence from loading isn't
      // measured.
      while (one.isWaiting) await new Promise(requestAnimationFrame);
      one.setMuted(false);
    }
  });
  // As they are sent, they lie 25 dB apart.
  await until(async () => {
    // Until both outputs exist the stand-by values fail the check: 0 is not below −15, and −99
    // lies too far from any allowed loudness.
    const [loud = 0, quiet = -99] = await program.page.evaluate(() => players.loudness());
    return loud > -25 && loud < -15 && loud - quiet < 12;
  }, 'sound that is more alike');
});

it.each([
  ['a channel', 'live/bars/Test/index.m3u8'],
  ['a picture whose brightness nobody tells', ''],
])('stretches black bars at the sides of %s off the screen', async (_what, address) => {
  // An empty address stands for the second case, in which the page draws the picture itself.
  if (address) await tune(address);
  const scale = await program.page.evaluate(async (isDrawn) => {
    const picture = document.createElement('canvas');
    picture.width = 320;
    picture.height = 180;
    const context = picture.getContext('2d')!;
    const paint = () => {
      context.fillStyle = '#000';
      context.fillRect(0, 0, 320, 180);
      context.fillStyle = '#8ac';
      context.fillRect(40, 0, 240, 180);
      // Paints anew for each frame, since a captured canvas sends a picture only when something
      // was drawn.
      requestAnimationFrame(paint);
    };
    if (isDrawn) {
      paint();
      player.video.srcObject = picture.captureStream();
    }
    const stop = players.autoFill(player.video);
    const { style } = player.video;
    // Bars of 40 on both sides leave 240 of 320 for the picture, and 320 / 240 gives the 1.33333
    // that is expected.
    while (!style.transform) await new Promise(requestAnimationFrame);
    const found = style.transform;
    // Whoever stops the stretching gets the picture back as it was, so the second value must be
    // empty.
    stop();
    return [found, style.transform];
  }, !address);
  expect(scale).toEqual(['scaleX(1.33333)', '']);
});

it('holds the picture as long as anybody wants it to, and goes on with what is live', async () => {
  await tune(LIVE);
  const [before, isHeld] = await program.page.evaluate(async () => {
    player.pause();
    // Kept on the global object, because the hold is ended by a later call into the page.
    globalThis.release = players.holdPlayers();
    // Takes a second hold and ends it at once. The first still stands, so the picture must not
    // move, whatever the two lines after it ask for.
    players.holdPlayers()();
    player.resume();
    // As the stream's library may do.
    await player.video.play().catch(() => {});
    return [player.video.currentTime, player.video.paused];
  });
  expect(isHeld).toBe(true);
  // Loading goes on during the hold, until more than 12 seconds lie ready ahead of the picture.
  await until(
    () => program.page.evaluate(() => player.video.buffered.end(0) - player.video.currentTime > 12),
    '12 s',
  );
  await program.page.evaluate(() => release());
  await until(
    () => program.page.evaluate((before) => player.video.currentTime > before + 5, before),
    'the live picture',
  );
  // What the viewer has stopped stays so.
  const isStill = await program.page.evaluate(() => {
    // The end of a hold starts only what the hold itself had stopped, not what was frozen before.
    player.freeze(true);
    players.holdPlayers()();
    return player.video.paused;
  });
  expect(isStill).toBe(true);
});

it('leaves nothing behind after a hundred channels', { timeout: LONG_MS }, async () => {
  const session = await program.page.context().newCDPSession(program.page);
  await session.send('Performance.enable');
  async function left(): Promise<number[]> {
    // Clears away what nobody holds any more, so that the counts show only what is really kept.
    await session.send('HeapProfiler.collectGarbage');
    const { metrics } = await session.send('Performance.getMetrics');
    const counted = ['Nodes', 'JSEventListeners', 'AudioHandlers', 'WorkerGlobalScopes'];
    // The values come in the order of the metrics, not of `counted`. It is the same at each call,
    // so the check below can compare them by position.
    return metrics.flatMap(({ name, value }) => (counted.includes(name) ? value : []));
  }
  const before = await left();
  await program.page.evaluate(
    async (addresses) => {
      for (let time = 0; time < 100; time += 1) {
        // Not awaited, so most changes hit a channel that is still loading, where leftovers are
        // likeliest.
        void players.tune(player, addresses[time % addresses.length]!);
        // Waits 0, 40, 80, 120 and 160 ms in turn. With three addresses and five pauses, each
        // address meets each pause once in 15 rounds.
        await new Promise((next) => setTimeout(next, (time % 5) * 40));
        // Every fifth round also replaces the player, so 20 of them are made and destroyed on the
        // way.
        if (time % 5 < 4) continue;
        player.destroy();
        globalThis.player = players.put();
      }
      player.destroy();
    },
    [LIVE, FILM, 'live/lake/Test/stream.ts'],
  );
  // Fewer than 10 more of each kind are allowed. One left behind by each channel would make 100,
  // and one by each player 20.
  const isClean = async () => (await left()).every((value, index) => value < before[index]! + 10);
  await until(isClean, 'a clean page');
});

describe('a locked page', () => {
  // Counts how often the page itself was loaded; a change of station in place must not add to it.
  const pages = (from: number) =>
    askedOf('tv', from).filter(({ path }) => path === '/channel/ytc.html').length;
  const open = (url: string) =>
    program.page.evaluate((url) => {
      // Takes off the mark of the last picture, so that `plays` waits for a new one.
      delete player.element.dataset.plays;
      player.onPlaying = () => {
        player.element.dataset.plays = 'yes';
      };
      player.play({ name: 'Cinema', url, alternates: [], number: 7 });
      return player.isWeb;
    }, url);
  const plays = () => untilPage(() => player.element.dataset.plays, 'the picture');
  const films = {
    videos: [{ id: 'a', title: 'A', url: `https://streams.standin.test/${FILM}`, secs: 600 }],
    loop: ['a'],
  };

  it('plays a station, and changes to the next in place', async () => {
    // The home screen may have shown a station before.
    const from = program.standIn.requests.length;
    expect(await open('mychannel://kids')).toBe(true);
    const shows = (station: string) =>
      until(() => askedOf('tv', from).some(({ path }) => path === `/channel/on/${station}.json`), station);
    await shows('kids');
    await plays();
    await open('mychannel://travel');
    await shows('travel');
    await plays();
    // The same one again goes on playing.
    await open('mychannel://travel');
    await plays();
    // Two stations and a repeat have been opened by now, all on the one page.
    expect(pages(from)).toBe(1);
    expect(await open(`https://streams.standin.test/${LIVE}`)).toBe(false);
  });

  it("tells of a picture in the video service's frame, too", async () => {
    // The page sends only this message, to itself, twice a second. It has no video, so the player
    // can know of a picture from nothing else.
    const word = '{"event":"infoDelivery","info":{"playerState":1}}';
    trouble('tv/channel/ytc.html', {
      headers: { 'content-type': 'text/html' },
      body: `<script>setInterval(() => postMessage('${word}'), 500)</script>`,
    });
    await open('mychannel://kids');
    await plays();
  });

  it('sounds when the player does, and is not loaded again for it', async () => {
    const from = program.standIn.requests.length;
    // Silenced before the page exists, so the page has to take over the player's state when it is
    // made.
    await program.page.evaluate(() => player.setMuted(true));
    await open('mychannel://kids');
    await until(() => pages(from), 'the page');
    const isSilent = () =>
      program.page.evaluate(() => {
        // The types don't know this element, so the one method that is needed is described here.
        // It is the frame that gets asked, not the player.
        const frame = document.querySelector('controlledframe') as unknown as {
          isAudioMuted(): Promise<boolean>;
        };
        return frame.isAudioMuted();
      });
    await until(isSilent, 'silence');
    await program.page.evaluate(() => player.setMuted(false));
    await until(async () => !(await isSilent()), 'the sound');
    await program.page.evaluate(() => player.pause());
    await until(isSilent, 'silence in a break');
    // Compares the elements within one call, since they can't be carried from the page into the
    // test. A new element would mean that the page was loaded again.
    const isSamePage = await program.page.evaluate(() => {
      const page = document.querySelector('.webpage');
      player.retry();
      return page === document.querySelector('.webpage');
    });
    expect(isSamePage).toBe(true);
    await until(async () => !(await isSilent()), 'the sound after the break');
  });

  it("that can't play makes room for the station's schedule, or says so", async () => {
    // The station has no schedule yet, so nothing is left to change to and the message must come.
    trouble('tv/channel/ytc.html', { status: 404 });
    await open('mychannel://kids');
    await untilPage(() => document.querySelector('.player-msg')?.textContent, 'a message');
    expect(await program.page.locator('.player-msg').textContent()).toBe(
      "Cinema can't play right now. Try again in a while.",
    );
    await program.page.evaluate((films) => players.schedule({ kids: films }), films);
    // This time the page never answers, so only the player's patience can end the wait. The clock
    // is installed before the station is opened, to cover that timer.
    trouble('tv/channel/ytc.html', 'stall');
    await program.page.clock.install();
    await open('mychannel://kids');
    await program.page.clock.runFor(25_000);
    await program.page.clock.resume();
    // The width is 0 until the player's own video has a picture; the locked page doesn't touch it.
    await untilPage(() => player.video.videoWidth, 'the schedule');
    expect(await program.page.evaluate(() => player.isWeb)).toBe(false);
  });

  it('of one video tells when the video is not to be had', async () => {
    trouble('tv/channel/video', { status: 404 });
    await program.page.evaluate(() => {
      // `stop` serves as the sign here: it leaves the player without a channel, and that is what
      // the last line waits for.
      player.onWebCantPlay = () => player.stop();
    });
    await open('https://www.youtube.com/watch?v=abcdefghijk');
    await untilPage(() => !player.channel, "the page's word");
  });
});

it("leaves an own channel's film that is over at its end, whatever covers it meanwhile", async () => {
  // By its schedule it is on for the whole hour.
  const url = 'https://streams.standin.test/live/lake/short/3.mp4';
  // The file lasts 3 seconds, but the schedule gives it 3600, so the film ends long before its
  // time is over.
  await program.page.evaluate((url) => {
    const videos = [{ id: 'short', title: 'Short', url, secs: 3600 }];
    players.schedule({ news: { videos, loop: ['short'] } });
    void players.tune(player, 'mychannel://news');
  }, url);
  await untilPage(() => player.video.ended, 'its end');
  const isStill = await program.page.evaluate(() => {
    // `play` on a video that has ended starts it from the beginning, so the end of a hold must
    // leave this one alone.
    players.holdPlayers()();
    return player.video.paused;
  });
  expect(isStill).toBe(true);
});

it("changes an own channel's programme under a pause, and stands still", async () => {
  // The files are 60 seconds long but have only 6 in the schedule, so the change comes from the
  // schedule and not from the end of a film.
  const clip = (id: string) => ({
    id,
    title: id,
    url: `https://streams.standin.test/live/lake/${id}/60.mp4`,
    secs: 6,
  });
  await program.page.evaluate(
    (videos) => {
      players.schedule({ news: { videos, loop: videos.map(({ id }) => id) } });
    },
    [clip('one'), clip('two')],
  );
  await tune('mychannel://news');
  await program.page.evaluate(() => player.pause());
  const address = () => program.page.evaluate(() => player.video.currentSrc);
  const first = await address();
  // The pause holds the picture, not the schedule: the next programme is loaded even so, and must
  // then stand still too.
  await until(async () => (await address()) !== first, 'the next programme');
  await untilPage(() => player.video.readyState > 2, 'its picture');
  expect(await program.page.evaluate(() => player.video.paused)).toBe(true);
  await program.page.evaluate(() => player.resume());
  await untilPage(() => !player.video.paused && player.video.currentTime > 1, 'its course');
  // Another channel goes on when the next programme would be due.
  expect(await tune(LIVE)).toBeUndefined();
  const begun = await program.page.evaluate(() => player.video.currentTime);
  // 7 seconds are longer than the 6 of a programme, so a change still planned by the channel that
  // was left would come within this time.
  await until(
    () => program.page.evaluate((begun) => player.video.currentTime > begun + 7, begun),
    'the other channel to go on',
  );
});

it("gives up an own channel's film that stalls, also when something covered it meanwhile", async () => {
  const { page } = program;
  // With a set time of day, the schedule puts the film at the same place on each run.
  await page.clock.install({ time: '2026-01-15T06:00:00Z' });
  await page.evaluate(() => {
    const url = 'https://streams.standin.test/live/lake/Long/18000.mp4';
    players.schedule({ news: { videos: [{ id: 'a', title: 'A', url, secs: 18_000 }], loop: ['a'] } });
    player.play({ name: 'News', url: 'mychannel://news', alternates: [], number: 7 });
  });
  await untilPage(() => player.video.played.length, 'the film');
  // Only after the film has begun, so its first part is there and everything after it stays out.
  trouble('streams/live/lake/Long', 'stall');
  // Pauses, lets time pass, goes on, and waits until the player notices that nothing comes.
  const cover = async (ms: number) => {
    await page.evaluate(() => player.pause());
    await page.clock.fastForward(ms);
    await page.evaluate(() => player.resume());
    await untilPage(() => player.isWaiting, 'the stall');
  };
  // Where the film is by then, nothing has loaded.
  await cover(2_000_000);
  // A second, short cover follows, and 25 seconds later the player must have given up: being
  // covered doesn't free it from the count for good.
  await cover(1000);
  await page.clock.runFor(25_000);
  expect(await page.evaluate(() => player.hasGivenUp)).toBe(true);
  await page.clock.resume();
});

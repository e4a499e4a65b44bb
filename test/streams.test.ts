// The stand-in's streams in the engine that the program runs on: moving pictures, sound, and films of full length.
import { afterAll, beforeAll, expect, it } from 'vitest';
import { type Program, startProgram } from './program.ts';
import { openAlone } from './screen.ts';

let program: Program;
beforeAll(async () => {
  program = await startProgram();
  await openAlone(
    program,
    `import { createPlayer } from './player/player.ts';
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
  expect(time).toBeGreaterThan(from + 1);
});

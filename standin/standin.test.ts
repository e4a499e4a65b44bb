// The stand-in's lists name nothing that isn't there, and its servers misbehave when told to.
import { afterAll, beforeAll, expect, it } from 'vitest';
import { parseM3u } from '../src/ui/channels/playlist.ts';
import { listed, parse } from '../src/ui/guide/guide.ts';
import { readSettings } from '../src/ui/schedule/document.ts';
import { whatsOn } from '../src/ui/schedule/schedule.ts';
import { STATIONS } from '../src/ui/schedule/stations.ts';
import { type StandIn, startStandIn } from './server.ts';
import { SERVICES } from './services.ts';

/**
 * One server serves all tests here, so a trouble that a test sets stays in force until it is
 * lifted.
 */
let standIn: StandIn;
beforeAll(async () => {
  standIn = await startStandIn(SERVICES);
});
afterAll(() => standIn.close());

async function ask(address: string, headers: Record<string, string> = {}): Promise<Response> {
  const { host, pathname, search } = new URL(address);
  const answer = await fetch(`http://127.0.0.1:${standIn.port}${pathname}${search}`, {
    headers: { ...headers, 'x-forwarded-host': host },
    redirect: 'manual',
  });
  const next = answer.headers.get('location');
  return next ? ask(next, headers) : answer;
}
const TV = 'https://tv.standin.test';
const listAt = async (path: string) => parseM3u(await (await ask(TV + path)).text());

/** The first bytes of what an address gives, or its status when it gives nothing. */
async function beginning(address: string): Promise<string | number> {
  const answer = await ask(address);
  if (!answer.ok) return answer.status;
  const reader = answer.body!.getReader();
  const { value } = await reader.read();
  // A live stream has no end, so reading stops after the first piece.
  await reader.cancel();
  return Buffer.from(value!.subarray(0, 8)).toString('latin1');
}
/**
 * A playlist, a transport stream (sync byte 0x47 is "G") or an MP4, whose "ftyp" follows four
 * length bytes. Those may hold a line break, hence the s flag. A status such as 403 matches none.
 */
const isVideo = (start: string | number) => /^(#EXTM3U|G@|....ftyp)/s.test(String(start));

it('has what its lists name', async () => {
  const paths = [
    '/AllChannels.m3u',
    '/Orbvue.m3u',
    '/Dramas.m3u',
    '/Free.m3u',
    '/More.m3u',
    '/NewsArchive.m3u',
  ];
  const lists = await Promise.all(paths.map(listAt));
  expect(lists[0]!.length).toBeGreaterThan(12_000);
  expect(new Set(lists[0]!.map(({ country }) => country)).size).toBeGreaterThan(150);
  // At most twelve from each list, evenly spread: 12,001 entries give a step of 1,001.
  const some = lists.flatMap((list) => list.filter((_, index) => index % Math.ceil(list.length / 12) === 0));
  for (const { url, logo, name } of some) {
    // These can't give a picture here: "refused" and "keyed" answer 403 to a plain request, and
    // "silent" would hang the test.
    if (/\/(refused|silent|keyed)\/|youtube/.test(url)) continue;
    expect(isVideo(await beginning(url)), `${name}: ${url}`).toBe(true);
    if (logo && !logo.endsWith('/gone.png')) expect((await ask(logo)).status, logo).toBe(200);
  }
});

it('has something on every own channel at this moment, and in the guide', async () => {
  for (const { id, ready, logo } of STATIONS) {
    const settings = readSettings(await (await ask(ready)).json());
    const on = whatsOn(settings!, Date.now());
    if (on.off) throw new Error(`${id} is off`);
    expect(isVideo(await beginning(on.video.url)), on.video.url).toBe(true);
    expect((await ask(logo)).status, logo).toBe(200);
    const { id: video } = await (await ask(`${TV}/channel/on/${id}.json`)).json();
    expect(isVideo(await beginning(`${TV}/channel/video/${video}.mp4`)), id).toBe(true);
  }
  const guide = parse(await (await ask(`${TV}/epg.json`)).text());
  const channels = await listAt('/AllChannels.m3u');
  const hour = 3_600_000;
  const withProgrammes = channels.filter(
    (channel) => listed(guide, channel, Date.now(), Date.now() + hour).length,
  );
  expect(withProgrammes.length).toBeGreaterThanOrEqual(300);
});

it('slows an answer, cuts it in the middle, and is well again', async () => {
  const film = 'https://streams-7.standin.test/live/lake/trouble/600.mp4';
  // Troubles match the start of service plus path, and "streams-7" counts as "streams".
  standIn.trouble('streams/live/lake/trouble', { bytesPerSecond: 100_000 });
  const reader = (await ask(film)).body!.getReader();
  const began = performance.now();
  let bytes = 0;
  while (bytes < 50_000) bytes += (await reader.read()).value!.length;
  // Each 50 ms tick lets 5,000 bytes through, so 50,000 take ten pieces and about 450 ms; the
  // lower bound allows for bytes sent before the clock starts.
  expect(performance.now() - began).toBeGreaterThan(300);
  // The server looks up the trouble before each piece, so this reaches the answer already under
  // way.
  standIn.trouble('streams/live/lake/trouble', 'cut');
  const readOn = async () => {
    while (!(await reader.read()).done);
  };
  await expect(readOn()).rejects.toThrow();
  standIn.trouble('streams/live/lake/trouble', undefined);
  expect((await ask(film, { range: 'bytes=100-199' })).headers.get('content-range')).toMatch(
    /^bytes 100-199\//,
  );
});

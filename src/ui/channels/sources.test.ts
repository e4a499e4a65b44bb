/*
 * Runs the channel sources against made-up server files and checks the list, its numbers and its
 * messages in the shared state. Each test gives `start` a map from path to body, where a missing
 * body stands for a failed download and a promise for one under way. Changing the map later
 * changes the next answer. Storage outlives a second `start` within a test, which brings the kept
 * copy of a list into play.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { CONFIG } from '../../config.ts';
import { storage } from '../frame/store.ts';
import { address, type Files, playlist, start } from './fixture.ts';
import { CHANNELS } from './mta.ts';

beforeEach(() => storage.clear());
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const ALL = '/AllChannels.m3u';
const MIXED = '/Orbvue.m3u';
const NO_SERVER = "Can't load the channels. Check the internet connection.";
const NO_CHANNELS = 'No playable channels found for this source.';

type Started = Awaited<ReturnType<typeof start>>;
const rows = ({ state }: Started) => state.channels.map(({ number, name }) => `${number} ${name}`);

it('merges the lists: own channels, MTA, each address once, live broadcasts in place of their channels', async () => {
  const video = (name: string, id: string) => `#EXTINF:-1,${name}\nhttps://www.youtube.com/watch?v=${id}\n`;
  // The broadcasts push out AAJ TV HD and PTV and go in behind Geo, the last Pakistani channel
  // left, as 103 and 104, so B becomes 105. The second A goes as a repeated address, and "No
  // video" because it isn't a YouTube one.
  const others = ['1 Hits', '101 A', '102 Geo', '103 Aaj News', '104 P-T-V', '105 B'];
  const started = await start(
    {
      [ALL]:
        playlist('A', 'Geo | PK', 'AAJ TV HD | PK', 'B', 'PTV | PK', 'A') +
        `${CHANNELS[1]?.url}\nhttp://${CONFIG.mtaOldHosts[0]}/1\nhttps://${CONFIG.mtaOldHosts[2]}/1`,
      '/PakistanLive.m3u':
        playlist('No video') + video('Aaj News', '0123456789a') + video('P-T-V', '0123456789b'),
      '/mta/live.json': JSON.stringify({ 'MTA8 America': 'https://new/8', 'MTA1 World': 'http://new/1' }),
    },
    { mta: true },
  );
  const mta = CHANNELS.map(({ name }, place) => `${81 + place} ${name}`);
  expect(rows(started)).toEqual([...others.slice(0, 1), ...mta, ...others.slice(1)]);
  expect(started.state.channels.slice(1, 9).map(({ url }) => url)).toEqual(
    CHANNELS.map(({ url }, place) => (place === 7 ? 'https://new/8' : url)),
  );

  started.setFilter(started.FILTER_MTA);
  await started.setShowMta(false);
  expect(started.state.filter).toBe(started.FILTER_ALL);
  // The list's own copy of an MTA channel stays.
  expect(rows(started)).toEqual([...others, '81 index-hls.m3u8']);
});

it.each([
  ['famelack:pick:pk,in,fr', ['Urdu one Pakistani', 'Hindi two Indian', 'Paris ']],
  ['famelack:pick:', []],
  ['famelack:in', ['Hindi two ', 'Tamil ']],
  ['famelack:mix', ['Mixed ']],
  ['elsewhere', ['Mixed ']],
  ['', ['Hindi two ', 'Paris ', 'Tamil ', 'Urdu one ']],
])('reads the source "%s"', async (source, expected) => {
  // India's row in `MIX` names its languages, so a pick drops Tamil, while the plain "famelack:in"
  // keeps it. France has no row: its channel passes unfiltered and without a group.
  const { setSource, state } = await start({
    [ALL]: playlist('Hindi two | IN | Hindi', 'Paris | FR', 'Tamil | IN | Tamil', 'Urdu one | PK | Urdu'),
    [MIXED]: playlist('Mixed'),
  });
  await setSource(source);
  // A pick without countries is an error and doesn't fall back on all channels, while an empty
  // source does mean all, and an unknown one the mixed list.
  expect(state.error).toBe(expected.length ? undefined : NO_CHANNELS);
  if (expected.length) {
    expect(state.channels.slice(1).map(({ name, group = '' }) => `${name} ${group}`)).toEqual(expected);
  }
});

it.each([
  ['no connection', undefined, NO_SERVER],
  ['a web page', ' <!doctype html>\n<p>Down for repairs', NO_SERVER],
  ['a sentence', 'Too many requests, try http://later', NO_SERVER],
  ['a list without channels', '#EXTM3U\n\n', NO_SERVER],
  ['one endless line', `http://${'x'.repeat(1_000_000)}`, NO_CHANNELS],
  ['one endless genre', `#EXTINF:-1 tvg-genre="${'x'.repeat(1_000_000)}",A\nhttp://a`, NO_CHANNELS],
])('says what is wrong with %s, and goes on with the last good list', async (_, body, message) => {
  const { state } = await start({ [ALL]: body });
  expect(state).toMatchObject({ loading: false, error: message, channels: [] });
  // An endless line or genre still counts as a list; its only channel is dropped afterwards for
  // having 5000 letters or more. So the fallback below doesn't apply to it.
  if (message === NO_CHANNELS) return;

  await start({ [ALL]: playlist('A') });
  expect(rows(await start({ [ALL]: body }))).toEqual(['1 Hits', '101 A']);
});

it('reads a list of any length whole', async () => {
  const names = Array.from({ length: 10_000 }, (_, place) => `Channel ${place}`);
  // So many entries take more than one piece of 200,000 letters, so channels at the cuts are
  // checked too.
  const { state } = await start({ [ALL]: playlist(...names) });
  expect(state.channels.slice(1).map(({ name }) => name)).toEqual(names);
});

it('keeps the list of the newest choice when an older one comes late', async () => {
  let answer = (_: string) => {};
  const late = new Promise<string>((done) => {
    answer = done;
  });
  const files: Files = { [ALL]: playlist('First'), [MIXED]: late };
  const { setSource, state, onChange } = await start(files);
  const changes = vi.fn();
  const older = setSource('famelack:mix');
  files[ALL] = playlist('Second');
  // Listening begins after the older choice has announced itself, so the two changes are the newer
  // choice's start and its result. The late answer finds `newest` moved on and writes nothing.
  onChange(changes);
  await setSource('famelack:all');
  answer(playlist('Late'));
  await older;
  expect(state).toMatchObject({ loading: false, source: 'famelack:all' });
  expect(state.channels.map(({ name }) => name)).toEqual(['Hits', 'Second']);
  expect(changes).toHaveBeenCalledTimes(2);
});

it.each([
  ['C', ['C', 'B'], 'Favorites', 'C'],
  ['A', ['C', 'B'], 'Favorites', 'B'],
  ['A', ['gone'], 'All', 'A'],
  ['gone', [], 'All', undefined],
  // Of a language that isn't ticked in Settings.
  ['D', ['D'], 'All', 'D'],
])('after %s, with the favorites %j, opens %s on %s', async (last, favorites, filter, expected) => {
  // With A watched last and C and B as favorites, B opens: it comes first in the list, whatever
  // the order of the favorites.
  const kept = { lastChannel: address(last), favorites: favorites.map(address), languages: ['Urdu'] };
  const list = playlist('A | pk | Urdu', 'B | pk | Urdu', 'C | pk | Urdu', 'D | fr | French');
  const { state, find, setFilter, reload } = await start({ [ALL]: list }, kept);
  expect([state.filter, find(state.lastWatchedId)?.name]).toEqual([filter, expected]);
  // The opening choice is made once, by the first list that loads; a reload must leave the
  // viewer's filter alone.
  setFilter('ParluneDudav');
  await reload();
  expect(state.filter).toBe('ParluneDudav');
});

it('puts own channels in front as soon as their settings come', async () => {
  const files: Files = { [ALL]: playlist('A', 'B') };
  const started = await start(files);
  const changes = vi.fn();
  started.onChange(changes);
  files['/channel/news-schedule.json'] = JSON.stringify({ videos: [{ id: 'a', url: 'http://a', secs: 60 }] });
  // News takes number 1 and moves Hits to 2, while the others keep 101 and 102, as their list
  // isn't loaded again.
  await started.own.refresh();
  expect(rows(started)).toEqual(['1 News', '2 Hits', '101 A', '102 B']);
  expect(changes).toHaveBeenCalledTimes(1);
});

it('has the own channels, too, once it is loaded anew after a start without a connection', async () => {
  const files: Files = {};
  const started = await start(files);
  expect(started.state.channels).toEqual([]);
  files[ALL] = playlist('A');
  files['/channel/news-schedule.json'] = JSON.stringify({ videos: [{ id: 'a', url: 'http://a', secs: 60 }] });
  await started.reload();
  // `reload` doesn't wait for the own channels' settings, so News may join after it has resolved.
  await vi.waitFor(() => expect(rows(started)).toEqual(['1 News', '2 Hits', '101 A']));
});

it('asks for its channels less and less often until there are any', async () => {
  vi.useFakeTimers();
  const files: Files = {};
  const { state, onChange } = await start(files);
  const tries = vi.fn();
  onChange(tries);
  // Each wait is 5 seconds longer than the last: tries come at 5, 15, 30 and 50 seconds, then at
  // 75 and 105, and the one at 140 finds the list and sets no further timer.
  await vi.advanceTimersByTimeAsync(60_000);
  expect(tries).toHaveBeenCalledTimes(4);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(tries).toHaveBeenCalledTimes(6);
  files[ALL] = playlist('A');
  await vi.advanceTimersByTimeAsync(35_000);
  expect([state.error, state.channels.length, vi.getTimerCount()]).toEqual([undefined, 2, 0]);
});

it("takes today's list as soon as it can be had, and draws nothing anew until then", async () => {
  await start({ [ALL]: playlist('A', 'B') });
  vi.useFakeTimers();
  const files: Files = {};
  const started = await start(files);
  const changes = vi.fn();
  started.onChange(changes);
  // The tries at 5 and 15 seconds fail silently because older channels are on the screen; the one
  // at 30 brings today's list in a single change.
  await vi.advanceTimersByTimeAsync(20_000);
  expect([rows(started), changes.mock.calls.length]).toEqual([['1 Hits', '101 A', '102 B'], 0]);
  files[ALL] = playlist('B', 'C');
  await vi.advanceTimersByTimeAsync(15_000);
  expect([rows(started), changes.mock.calls.length]).toEqual([['1 Hits', '101 B', '102 C'], 1]);
  expect(vi.getTimerCount()).toBe(0);
});

it('asks once for the list of each new day, as for a missing one', async () => {
  vi.useFakeTimers();
  const files: Files = { [ALL]: playlist('A') };
  const started = await start(files);
  const tomorrow = () => vi.setSystemTime(Date.now() + 86_400_000);
  const renew = async () => {
    started.renew();
    await vi.advanceTimersByTimeAsync(0);
    return rows(started)[1];
  };
  files[ALL] = playlist('B');
  // The new file is there already, but `renew` asks only once the day has changed.
  expect(await renew()).toBe('101 A');
  tomorrow();
  expect(await renew()).toBe('101 B');

  tomorrow();
  // With the kept copy gone as well the load fails outright, yet the channels stay and no error
  // shows. The next try comes after 5 seconds, since `renew` starts the waits afresh.
  storage.clear();
  delete files[ALL];
  expect(await renew()).toBe('101 B');
  expect(started.state.error).toBeUndefined();
  files[ALL] = playlist('C');
  await vi.advanceTimersByTimeAsync(5000);
  expect([rows(started)[1], vi.getTimerCount()]).toEqual(['101 C', 0]);
});

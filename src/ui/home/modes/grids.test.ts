/*
 * Checks how the strip's groups are built and which one comes first, and when the picture with the
 * sound gets room as the dropped count climbs. The second test passes one state object through
 * successive looks, so each expectation rests on the counts given before it.
 */
import { expect, it } from 'vitest';
import type { Channel } from '../../channels/playlist.ts';
import { start, step } from './giveway.ts';
import { startGroup, stripGroups } from './groups.ts';

const channel = (url: string, group?: string) => ({ url, group, name: url }) as Channel;

it('groups the strip, and begins where the viewer was', () => {
  const channels = [channel('a', 'News'), channel('b', 'Films'), channel('c', 'News'), channel('d')];
  const groups = stripGroups(channels, new Set(['c']));
  expect(groups.map(({ key, channels }) => [key, channels.map(({ url }) => url).join('')])).toEqual([
    ['favorites', 'c'],
    ['group:News', 'ac'],
    ['group:Films', 'b'],
    ['all', 'abcd'],
  ]);
  const cases: [kept: string | undefined, last: string | undefined, key: string][] = [
    [undefined, undefined, 'favorites'],
    ['group:Films', undefined, 'group:Films'],
    ['all', 'b', 'all'],
    ['group:News', 'b', 'group:Films'],
    ['group:News', 'gone', 'group:News'],
    ['group:Gone', 'gone', 'favorites'],
  ];
  // A kept group wins only while it holds the last channel: `b` is not in News, so Films is
  // chosen. A last channel found nowhere leaves the kept group standing.
  for (const [kept, last, key] of cases) expect(startGroup(groups, kept, last)?.key).toBe(key);
  expect(stripGroups([], new Set())).toEqual([]);
});

it('makes room for the picture with the sound, and gives it back after calm', () => {
  const state = start();
  const look = (dropped: number | undefined, held = 0, isWaiting = false) =>
    step(state, { dropped, isWaiting, held });
  // The first count says nothing about now.
  expect(look(100)).toBeUndefined();
  // Drops count as the rise since the last look: 4 pass, the next 5 ask for a pause.
  expect(look(104)).toBeUndefined();
  expect(look(109)).toBe('pause');
  expect(look(109, 1, true)).toBe('pause');
  const looks = Array.from({ length: 6 }, () => look(109, 2));
  // Calm must last: the fifth look without new drops resumes, and the sixth stays silent.
  expect([looks.indexOf('resume'), looks.filter(Boolean).length]).toEqual([4, 1]);
  // While nothing shows, nothing is learnt, and the next count starts anew.
  expect(look(undefined, 1)).toBeUndefined();
  // The jump from 109 to 500 is not held against the picture, since the look without a count came
  // between.
  expect(look(500, 1)).toBeUndefined();
});

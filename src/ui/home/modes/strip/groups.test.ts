/*
 * Checks, with four small channels, which groups the strip gets and in what order, and which of
 * them it begins with.
 */
import { expect, it } from 'vitest';
import type { Channel } from '../../../channels/playlist.ts';
import { startGroup, stripGroups } from './groups.ts';

const channel = (url: string, group?: string) => ({ url, group, name: url }) as Channel;

it('groups the strip, and begins where the viewer was', () => {
  // The last channel has no group, so it may turn up only among all channels.
  const channels = [channel('a', 'News'), channel('b', 'Films'), channel('c', 'News'), channel('d')];
  const groups = stripGroups(channels, new Set(['c']));
  expect(groups.map(({ key, channels }) => [key, channels.map(({ url }) => url).join('')])).toEqual([
    ['favorites', 'c'],
    ['group:News', 'ac'],
    ['group:Films', 'b'],
    ['all', 'abcd'],
  ]);
  // With News kept and b watched last, Films wins, being the first group that holds b. A last
  // channel found nowhere leaves the kept group in place.
  const cases: [kept: string | undefined, last: string | undefined, key: string][] = [
    [undefined, undefined, 'favorites'],
    ['group:Films', undefined, 'group:Films'],
    ['all', 'b', 'all'],
    ['group:News', 'b', 'group:Films'],
    ['group:News', 'gone', 'group:News'],
    ['group:Gone', 'gone', 'favorites'],
  ];
  for (const [kept, last, key] of cases) expect(startGroup(groups, kept, last)?.key).toBe(key);
  expect(stripGroups([], new Set())).toEqual([]);
});

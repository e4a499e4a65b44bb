// The groups of the strip: favourites, each group of the channel list, everything.
import type { Channel } from '../../channels/playlist.ts';
import { groupBy } from '../../frame/util.ts';

export interface StripGroup {
  key: string;
  title: string;
  channels: readonly Channel[];
}

export function stripGroups(channels: readonly Channel[], favorites: ReadonlySet<string>): StripGroup[] {
  const byName = groupBy(channels, ({ group = '' }) => group);
  // Those without a group stand among all channels only.
  byName.delete('');
  return [
    {
      key: 'favorites',
      title: 'Favorites',
      channels: channels.filter(({ url }) => favorites.has(url)),
    },
    ...[...byName].map(([name, found]) => ({ key: `group:${name}`, title: name, channels: found })),
    { key: 'all', title: 'All channels', channels },
  ].filter((group) => group.channels.length);
}

/** The group to begin with: the one shown last, unless the channel watched last stands elsewhere. */
export function startGroup(
  groups: readonly StripGroup[],
  kept: string | undefined,
  lastWatched: string | undefined,
): StripGroup | undefined {
  const before = groups.find(({ key }) => key === kept);
  const holdsLast = (group: StripGroup) => group.channels.some(({ url }) => url === lastWatched);
  if (before && (!lastWatched || holdsLast(before))) return before;
  return groups.find(holdsLast) ?? before ?? groups[0];
}

// The groups of the strip: favourites, each group of the channel list, everything.
import type { Channel } from '../../channels/playlist.ts';

export interface StripGroup {
  key: string;
  title: string;
  channels: readonly Channel[];
}

export function stripGroups(channels: readonly Channel[], favorites: ReadonlySet<string>): StripGroup[] {
  const byName = new Map<string, Channel[]>();
  for (const channel of channels) {
    // Those without a group stand among all channels only.
    if (!channel.group) continue;
    const found = byName.get(channel.group);
    if (found) found.push(channel);
    else byName.set(channel.group, [channel]);
  }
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

// The groups of the strip: favourites, each group of the channel list, everything.
import type { Channel } from '../../../channels/playlist.ts';
import { counted, groupBy } from '../../../frame/util.ts';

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

/** What the strip shows. */
export interface StripState {
  groups: readonly StripGroup[];
  /** The group whose channels stand in the strip. */
  shown: StripGroup | undefined;
  playing: Channel | undefined;
}

/** The group after or before the one that shows; none while there is no other. */
export function groupBeside({ groups, shown }: StripState, by: 1 | -1): StripGroup | undefined {
  if (!shown || groups.length < 2) return undefined;
  return groups.at((groups.indexOf(shown) + by) % groups.length);
}

/** Where the viewer is in the group: at the channel with the highlight, else at the one that plays. */
export function placeText({ shown, playing }: StripState, lit: number): string {
  if (!shown) return '';
  const { channels } = shown;
  const place = lit < 0 ? channels.findIndex(({ url }) => url === playing?.url) : lit;
  return place < 0 ? counted(channels.length, 'channel') : `${place + 1} / ${channels.length}`;
}

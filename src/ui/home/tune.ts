// All that goes with a new channel in a player.
import { channelChanged } from '../ads/ads.ts';
import { watched } from '../channels/channels.ts';
import type { Channel } from '../channels/playlist.ts';
import { watch } from '../channels/watching.ts';
import type { Player } from '../player/player.ts';

/** The channel plays, is remembered as the last one, counts from now on, and a sponsor's card may follow. */
export function tune(player: Player, channel: Channel): void {
  player.play(channel);
  watch(player, channel);
  watched(channel);
  channelChanged(channel);
}

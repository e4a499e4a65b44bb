// The one large picture of a mode, with all that goes with a change of its channel.
import { channelChanged } from '../../ads/ads.ts';
import { watched } from '../../channels/channels.ts';
import type { Channel } from '../../channels/playlist.ts';
import { stop as stopCounting, watch } from '../../channels/watching.ts';
import { createPlayer, type Player } from '../../player/player.ts';
import type { ModeContext } from './mode.ts';

interface Preview {
  player: Player;
  /** The channel list announces the change: the mode is drawn anew in the middle of this. */
  play(channel: Channel): void;
  setSound(on: boolean): void;
  pause(): void;
  destroy(): void;
}

export function preview(picture: HTMLElement, context: ModeContext): Preview {
  const player = createPlayer(picture, { muted: !context.sound() });
  player.element.classList.add('stretch');
  return {
    player,
    play(channel) {
      player.play(channel);
      watch(player, channel);
      watched(channel);
      channelChanged(channel);
    },
    setSound: (on) => player.setMuted(!on),
    pause() {
      stopCounting(player);
      player.stop();
    },
    destroy() {
      stopCounting(player);
      player.destroy();
    },
  };
}

// The one large picture of a mode, with all that goes with a change of its channel.
import type { Channel } from '../../channels/playlist.ts';
import { stop as stopCounting } from '../../channels/watching.ts';
import { createPlayer, type Player } from '../../player/player.ts';
import { tune } from '../tune.ts';
import type { ModeContext } from './mode.ts';

interface Preview {
  player: Player;
  play(channel: Channel): void;
  setSound(on: boolean): void;
  pause(): void;
  destroy(): void;
}

interface PreviewOptions {
  /** Whether the channel's picture is drawn out to fill the box, whatever the shape of that. */
  fills?: boolean;
}

export function preview(
  picture: HTMLElement,
  context: ModeContext,
  { fills = true }: PreviewOptions = {},
): Preview {
  const player = createPlayer(picture, { muted: !context.sound() });
  player.element.classList.toggle('stretch', fills);
  return {
    player,
    play: (channel) => tune(player, channel),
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

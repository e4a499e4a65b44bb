// What the home screen does for the phone remote.
import { byNumber, state, visibleChannels } from '../channels/channels.ts';
import { isMine } from '../channels/own.ts';
import type { Channel } from '../channels/playlist.ts';
import { toast } from '../frame/dom.ts';
import { bestMatch, listFor, type RemoteHost } from '../frame/remote.ts';
import { MODES, type ModeRow } from './modes/modes.ts';

interface PhoneActions {
  /** Closes whatever stands over the home screen. */
  backHome(): void;
  openChannel(channel: Channel): void;
  focusMode(): void;
  shownMode(): ModeRow;
  showMode(mode: ModeRow): void;
}

/** The phone names a channel by its number in the phone's list, which may be another one than the strip shows. */
const listed = (digits: string) => visibleChannels().find(({ number }) => number === Number(digits));

export function remoteHost(actions: PhoneActions): RemoteHost {
  function watch(channel: Channel | undefined, otherwise: string): void {
    if (!channel) {
      toast(otherwise);
      return;
    }
    actions.backHome();
    actions.openChannel(channel);
  }
  return {
    go: (digits) => watch(listed(digits) ?? byNumber(digits), `There's no channel ${digits}.`),
    say: (words) => watch(bestMatch(words, state.channels, isMine), `No channel called "${words}"`),
    home() {
      actions.backHome();
      actions.focusMode();
    },
    list: () => listFor(visibleChannels()),
    modes: () => MODES.map((mode) => ({ id: mode.id, label: mode.label, on: mode === actions.shownMode() })),
    mode(id) {
      const mode = MODES.find((mode) => mode.id === id);
      if (!mode) return;
      actions.backHome();
      if (mode !== actions.shownMode()) actions.showMode(mode);
    },
  };
}

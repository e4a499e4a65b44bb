// What a mode of the home screen is given, and what it is asked.
import type { Channel } from '../../channels/playlist.ts';
import type { Key } from '../../frame/nav.ts';

/** Made anew for every mode that is built. */
export interface ModeContext {
  /** Where the mode puts its own root element; `destroy` takes it out again. */
  content: HTMLElement;
  /** Whether preview sound is on now. */
  sound(): boolean;
  /** Opens the channel in the full view; the mode is paused until that closes. */
  openChannel(channel: Channel): void;
  /** Highlights the Modes button. */
  toTopBar(): void;
  /** Highlights the first chip that is on, else the first chip. */
  toChips(): void;
  /** Hides or shows the top bar and the chip row together. */
  setBare(on: boolean): void;
  isBare(): boolean;
  openModes(): void;
}

export interface Mode {
  /** What the viewer steps through in the full view. Without it that is the list as the chips show it. */
  channels?: (() => readonly Channel[]) | undefined;
  /**
   * The channel list or what is shown of it changed. Comes once, when whatever changed it has done its work,
   * and never while the mode is paused: then it follows on `resume`.
   */
  refresh(): void;
  /** Puts the highlight on the mode's main place. */
  focusFirst(): void;
  /** Preview sound was switched on or off. */
  setSound(on: boolean): void;
  /** True when the mode used the key. */
  key(name: Key): boolean;
  /** The home screen gets covered: every picture and its viewing count stop. */
  pause(): void;
  /** The cover is gone. `last` is the channel that the full view showed when it closed. */
  resume(last?: Channel): void;
  /** Another mode takes the place: timers, counts, players and elements end. */
  destroy(): void;
}

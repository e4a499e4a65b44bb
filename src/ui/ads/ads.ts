// Which screen may show sponsor cards and ad breaks, and when its channel changed. None are shown yet.
import type { Channel } from '../channels/playlist.ts';
import type { Player } from '../player/player.ts';

export interface AdPlace {
  /** The full-screen view: breaks come here, and pause its player. */
  full?: boolean;
  player?: Player;
  /** A break begins (true) or has ended (false). */
  onBreak?(isOn: boolean): void;
}

/** The screen that shows channels now; it takes the place of the one before. */
export function attach(_element: HTMLElement, _place: AdPlace = {}): void {}

/** The screen is covered or closed: whatever shows on it ends at once. */
export function detach(_element: HTMLElement): void {}

export function channelChanged(_channel: Channel): void {}

// Keys that are held down, for games that steer with them.
//
//      const held = heldKeys({ lostAfter: () => 0.7 });
//      …
//      const way = held.latest('left', 'right');       // in each step
//
// Made before the game's screens, it hears each key first: a screen's own `key` finds the hold already there.
import { guarded } from '../../base/guard.ts';
import { type HoldOptions, type Holds, trackHolds } from '../../base/holds.ts';
import type { GameKey } from '../../kit/input.ts';

export type HeldKeys = Holds<GameKey>;

export function heldKeys(options?: HoldOptions<GameKey>): HeldKeys {
  const holds = trackHolds(options);
  Kit.onKeys(guarded(holds.down));
  Kit.onRelease(holds.up);
  window.addEventListener('blur', holds.clear);
  return holds;
}

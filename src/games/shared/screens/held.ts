// Keys that are held down, for games that steer with them. Remotes differ: some press a held key again and again, some
// let it go and press it again each time, and some never tell that it was let go.
//
//      const held = heldKeys({ lostAfter: () => 0.7 });
//      …
//      const way = held.latest('left', 'right');       // in each step
//
// Made before the game's screens, it hears each key first: a screen's own `key` finds the hold already there.

import { wallNow } from '../../base/clock.ts';
import { guarded } from '../../base/guard.ts';
import type { GameKey } from '../../kit/input.ts';

/** Times are seconds of the clock on the wall, which runs on while the game stands still. */
export interface Hold {
  since: number;
  /** The last press, a repeat included. */
  seen: number;
  /** At least 2 once a press was a repeat. */
  presses: number;
}

interface HeldOptions {
  /** So long after its last press a key counts as let go. `tells` is true once any release has been heard. */
  lostAfter?(hold: Readonly<Hold>, tells: boolean): number;
  /** A key went down that did not count as held: once for each press, never for what a keyboard repeats. */
  pressed?(key: GameKey): void;
  /** So long a key still counts as held after its release, given the time since its release before that one. */
  grace?(since: number): number;
}

export interface HeldKeys {
  get(key: GameKey): Readonly<Hold> | undefined;
  /** Of these keys that are held, the one pressed last. */
  latest<Key extends GameKey>(...keys: readonly Key[]): Key | undefined;
  /** The key counts as let go until its next press. */
  drop(key: GameKey): void;
}

export function heldKeys({
  lostAfter = () => Number.POSITIVE_INFINITY,
  grace = () => 0,
  pressed = () => {},
}: HeldOptions = {}): HeldKeys {
  const holds = new Map<GameKey, Hold & { until: number }>();
  const releases = new Map<GameKey, number>();

  function get(key: GameKey): Hold | undefined {
    const hold = holds.get(key);
    if (!hold) return undefined;
    const now = wallNow();
    if (now < hold.until && now - hold.seen <= lostAfter(hold, releases.size > 0)) return hold;
    holds.delete(key);
    return undefined;
  }

  Kit.onKeys(
    guarded((key, repeat) => {
      const now = wallNow();
      const before = get(key);
      const { since, presses } = before ?? { since: now, presses: 0 };
      const counted = repeat ? Math.max(2, presses + 1) : presses + 1;
      holds.set(key, { since, seen: now, presses: counted, until: Number.POSITIVE_INFINITY });
      if (!before) pressed(key);
    }),
  );
  Kit.onRelease((key) => {
    const now = wallNow();
    const hold = holds.get(key);
    if (hold) hold.until = now + grace(now - (releases.get(key) ?? Number.NEGATIVE_INFINITY));
    releases.set(key, now);
  });
  window.addEventListener('blur', () => holds.clear());

  return {
    get,
    latest(...keys) {
      // By the last press, not the first: the release of the one before it may never have been told.
      const seen = (key: GameKey) => get(key)?.seen ?? Number.NEGATIVE_INFINITY;
      return keys.filter(get).sort((a, b) => seen(b) - seen(a))[0];
    },
    drop: (key) => void holds.delete(key),
  };
}

// Which keys are held down, as far as one can know. Remotes differ: some press a held key again and again, some let it go
// and press it again each time, and some never tell that it was let go.
import { wallNow } from './clock.ts';

/** Times are seconds of the clock on the wall, which runs on while the game stands still. */
export interface Hold {
  since: number;
  /** The last press, a repeat included. */
  seen: number;
  /** At least 2 once a press was a repeat. */
  presses: number;
}

export interface HoldOptions<Key> {
  /** So long after its last press a key counts as let go. `tells` is true once any release has been heard. */
  lostAfter?(hold: Readonly<Hold>, tells: boolean): number;
  /** A key went down that did not count as held: once for each press, never for what a keyboard repeats. */
  pressed?(key: Key): void;
  /** So long a key still counts as held after its release, given the time since its release before that one. */
  grace?(since: number): number;
}

export interface Holds<Key> {
  get(key: Key): Readonly<Hold> | undefined;
  /** Of these keys that are held, the one pressed last. */
  latest<Some extends Key>(...keys: readonly Some[]): Some | undefined;
  /** The key counts as let go until its next press. */
  drop(key: Key): void;
}

/** Told of each press and release. */
export interface HoldTracker<Key> extends Holds<Key> {
  down(key: Key, repeat: boolean): void;
  up(key: Key): void;
  /** All are let go: another window has the keys now. */
  clear(): void;
}

export function trackHolds<Key extends string>({
  lostAfter = () => Number.POSITIVE_INFINITY,
  grace = () => 0,
  pressed = () => {},
}: HoldOptions<Key> = {}): HoldTracker<Key> {
  const holds = new Map<Key, Hold & { until: number }>();
  const releases = new Map<Key, number>();

  function get(key: Key): Hold | undefined {
    const hold = holds.get(key);
    if (!hold) return undefined;
    const now = wallNow();
    if (now < hold.until && now - hold.seen <= lostAfter(hold, releases.size > 0)) return hold;
    holds.delete(key);
    return undefined;
  }

  return {
    get,
    down(key, repeat) {
      const now = wallNow();
      const before = get(key);
      const { since, presses } = before ?? { since: now, presses: 0 };
      const counted = repeat ? Math.max(2, presses + 1) : presses + 1;
      holds.set(key, { since, seen: now, presses: counted, until: Number.POSITIVE_INFINITY });
      if (!before) pressed(key);
    },
    up(key) {
      const now = wallNow();
      const hold = holds.get(key);
      if (hold) hold.until = now + grace(now - (releases.get(key) ?? Number.NEGATIVE_INFINITY));
      releases.set(key, now);
    },
    clear: () => holds.clear(),
    latest(...keys) {
      // By the last press, not the first: the release of the one before it may never have been told.
      const seen = (key: Key) => get(key)?.seen ?? Number.NEGATIVE_INFINITY;
      return keys.filter(get).sort((a, b) => seen(b) - seen(a))[0];
    },
    drop: (key) => void holds.delete(key),
  };
}

// What opens by itself: it waits until nobody is pressing anything, and never takes a press that was meant for
// what lies under it.
import { type KeyHandler, sincePress } from './nav.ts';

const QUIET_MS = 5000;
/** Nobody has read a word of it before. */
const DEAF_MS = 1000;

/** Waits until nothing has been pressed for a while. */
export async function quiet(): Promise<void> {
  while (sincePress() < QUIET_MS) {
    await new Promise((done) => setTimeout(done, QUIET_MS - sincePress()));
  }
}

/**
 * A layer's key handler that lets nothing through at first, as its root lets no click. Whoever presses on and on
 * hasn't looked up yet: the time begins anew, but not for what nobody can overlook.
 */
export function deafAtFirst(root: Element, handler: KeyHandler, isPlain = false): KeyHandler {
  let hearsFrom = performance.now() + DEAF_MS;
  const isDeaf = () => {
    const now = performance.now();
    if (now >= hearsFrom) return false;
    if (!isPlain) hearsFrom = now + DEAF_MS;
    return true;
  };
  root.addEventListener('click', (event) => isDeaf() && event.stopPropagation(), true);
  return (key, event) => isDeaf() || handler(key, event);
}

// What opens by itself: it waits until nobody is pressing anything, and never takes a press that was meant for
// what lies under it.
import { isAzanOn, isInPage, isTextField, type KeyHandler, sincePress } from './nav.ts';

const QUIET_MS = 5000;
/** Nobody has read a word of it before. */
const DEAF_MS = 1000;

/** Somebody may be in the middle of a sentence, or wouldn't see what opens. */
const isBusy = () => isInPage() || isTextField(document.activeElement) || isAzanOn();

/** Waits until nobody types, and nothing has been pressed for a while. */
export async function quiet(): Promise<void> {
  const rest = () => (isBusy() ? 0 : sincePress());
  while (rest() < QUIET_MS) {
    await new Promise((done) => setTimeout(done, QUIET_MS - rest()));
  }
}

/**
 * A layer's key handler that lets nothing through at first, as its root lets no click. Whoever presses on and on, be
 * it letters, hasn't looked up yet: it waits for a pause, but not where nobody can overlook what has opened.
 */
export function deafAtFirst(root: Element, handler: KeyHandler, isPlain = false): KeyHandler {
  let isDeaf = true;
  const listen = () => {
    const left = isPlain ? 0 : DEAF_MS - sincePress();
    if (left > 0) setTimeout(listen, left);
    else isDeaf = false;
  };
  setTimeout(listen, DEAF_MS);
  root.addEventListener('click', (event) => isDeaf && event.stopPropagation(), true);
  // It belongs to a text, and the engine would press the button with the highlight.
  root.addEventListener('keydown', (event) => (event as KeyboardEvent).key === ' ' && event.preventDefault());
  return (key, event) => isDeaf || handler(key, event);
}

// The call to prayer over the window. It isn't sounded yet.

interface AzanOptions {
  /** Quietens the screen below as the azan begins; gives what makes it go on afterwards. */
  pause(): (() => void) | undefined;
}

/** Watches for the prayer times for the whole run; returns what stops that. */
export function startWatcher(_options: AzanOptions): () => void {
  return () => {};
}

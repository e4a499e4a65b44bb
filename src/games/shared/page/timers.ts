// What is still to come in a game. Another game drops all of it at once, so nothing of the old one reaches the new.

export interface Timers {
  /** What falls due while the page is out of sight waits until it is back. */
  after(ms: number, act: () => void): void;
  drop(): void;
}

export function openTimers(): Timers {
  const waiting = new Set<ReturnType<typeof setTimeout>>();
  return {
    after(ms, act) {
      const timer = setTimeout(due, ms);
      waiting.add(timer);
      function due() {
        if (document.hidden) document.addEventListener('visibilitychange', due, { once: true });
        // It may have been dropped while it waited.
        else if (waiting.delete(timer)) act();
      }
    },
    drop() {
      for (const timer of waiting) clearTimeout(timer);
      waiting.clear();
    },
  };
}

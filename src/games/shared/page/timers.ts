// What is still to come in a game. Another game drops all of it at once, so nothing of the old one reaches the new.

export interface Timers {
  after(ms: number, act: () => void): void;
  drop(): void;
}

export function openTimers(): Timers {
  const waiting = new Set<ReturnType<typeof setTimeout>>();
  return {
    after(ms, act) {
      const timer = setTimeout(() => {
        waiting.delete(timer);
        act();
      }, ms);
      waiting.add(timer);
    },
    drop() {
      for (const timer of waiting) clearTimeout(timer);
      waiting.clear();
    },
  };
}

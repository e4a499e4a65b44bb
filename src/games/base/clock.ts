// The game's own time, and what is to follow a move after a moment. It stands still while no frames come.

let time = 0;
let waiting: { at: number; act(): void }[] = [];

/** Seconds of play up to the last frame. */
export const now = (): number => time;

/** Seconds of the clock on the wall, which runs on while no frames come. */
export const wallNow = (): number => performance.now() / 1000;

/** Called with every frame. */
export function tick(to: number): void {
  time = to;
  if (!waiting.some(({ at }) => at <= time)) return;
  const due = waiting.filter(({ at }) => at <= time);
  waiting = waiting.filter(({ at }) => at > time);
  for (const { act } of due) act();
}

export const after = (seconds: number, act: () => void): void =>
  void waiting.push({ at: time + seconds, act });

/** What is still to come belongs to a game that the player has left. */
export function forget(): void {
  waiting = [];
}

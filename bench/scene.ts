// The busiest moment of a game, for `npm run bench -- <its id>`. Each game has one: bench.ts in its folder.

export interface GameScene {
  what: string;
  /** What the game finds in its storage. */
  stored?: Readonly<Record<string, unknown>>;
  /** The end of the page's address. */
  hash?: string;
  /**
   * Runs on the game's page, so it can use nothing from its own file. It brings the game to that moment, and keeps it
   * there: once a second or all the time. Chance is the same for every run; `window.chance` may take its place.
   */
  start(): void | Promise<void>;
}

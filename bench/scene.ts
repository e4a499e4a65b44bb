// The busiest moment of a game, for `npm run bench -- <its id>`. Each game has one: bench.ts in its folder.

export interface GameScene {
  what: string;
  /** What the game finds in its storage. */
  stored?: Readonly<Record<string, unknown>>;
  /** Runs on the game's page, so it can use nothing from its own file; brings the game to that moment again and again. */
  start(): void;
}

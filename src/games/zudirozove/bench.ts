// A launched ball among the bricks, and the game goes on: the demo behind the menu hits more than any person.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Zudir Ozove, playing itself behind its menu',
  start() {},
};

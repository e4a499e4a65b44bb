// The maze that plays itself behind the menu: four ghosts, all the dots, orbs and glows.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Reve Dover, playing itself behind its menu',
  start() {},
};

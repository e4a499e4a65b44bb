// A climb through the last world.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Dev Eze 3D, high up in its city',
  start() {
    const game = Object(window).__game;
    game.god = true;
    game.start();
    game.warp(400);
    setInterval(game.press, 400);
  },
};

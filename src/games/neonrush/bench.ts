// The road at full length, with all that stands on it.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Rare Zazu 3D, on the road',
  start() {
    const game = Object(window).__game;
    game.start();
    setInterval(() => {
      if (game.state === 'dead') game.start();
      game.act('up');
    }, 300);
  },
};

// Four rows in a storm of rocks and shots, again and again.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Zadido Dovare 3D, four rows under full fire',
  start() {
    const game = Object(window).__game;
    game.start();
    Object.assign(game, { god: true, bot: true, weapon: 5 });
    game.skipTo(8);
    setInterval(() => {
      if (game.enemies < 12) game.skipTo(8);
    }, 500);
  },
};

// The last minutes of a run: enemies from all sides, and a boss.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Ruzir Urevevado, in its last minutes',
  start() {
    const game = Object(window).__game;
    const begin = () => {
      game.start();
      game.skip(500);
    };
    begin();
    setInterval(() => {
      game.choose();
      if (game.state === 'over') begin();
    }, 200);
  },
};

// A run through a late stage, where the most platforms stand.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Rav Ovudovi, with three stages in view',
  start() {
    const game = Object(window).__game;
    game.start(20);
    const press = (type: string, key: string) => dispatchEvent(new KeyboardEvent(type, { key }));
    press('keydown', 'ArrowRight');
    setInterval(() => {
      press('keydown', 'Enter');
      press('keyup', 'Enter');
    }, 300);
  },
};

// The fullest board of an Adventure level, where pieces drop and lines blast all the time.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Vodurud Udiri 3D, a full board with gems that blasts',
  start() {
    const game = Object(window).__game;
    const dropOne = () => {
      for (let slot = 0; slot < 3; slot += 1) {
        for (let cell = 0; cell < 64; cell += 1) {
          if (game.fits(slot, cell >> 3, cell & 7)) return game.place(slot, cell >> 3, cell & 7);
        }
      }
      return false;
    };
    game.start('adv', 15);
    setInterval(() => dropOne() || game.start('adv', 15), 150);
  },
};

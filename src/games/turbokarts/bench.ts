// The first bends of a race in the city, where all karts drive close together.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Zorod Erudi, six karts in the city at night',
  stored: { 'parlune3d.turbokarts': { track: 1 } },
  start() {
    Object(window).__auto = true;
    Object(window).__game.start();
  },
};

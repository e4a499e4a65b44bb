// A large ticket and a rival's, with calls as fast as they may come: stamps, and prizes on their ribbons.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Tambola, its crank turned without a pause',
  stored: { 'tambola.skill': 0, 'tambola.setup': { n: 2, tv: [false, true, true, true] } },
  start() {
    setInterval(() => dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' })), 400);
  },
};

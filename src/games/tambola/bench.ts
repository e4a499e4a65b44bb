// Four tickets that mark themselves, with calls as fast as they come.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Tambola, with four tickets',
  stored: { 'tambola.skill': 0, 'tambola.setup': { n: 4, tv: [false, false, false, false] } },
  start() {
    dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  },
};

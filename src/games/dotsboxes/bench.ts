// Four computer players fill the largest board as fast as they can.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Dots & Boxes, with boxes closing all the time',
  stored: {
    'dotsboxes.skill': 2,
    'dotsboxes.setup': { n: 4, tv: [true, true, true, true] },
  },
  start() {
    dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  },
};

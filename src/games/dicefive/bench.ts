// Four computer players throw as fast as they can.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Rado Duro, with dice in the air',
  stored: { 'dicefive.skill': 2, 'dicefive.setup': { n: 4, tv: [true, true, true, true] } },
  start() {
    dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  },
};

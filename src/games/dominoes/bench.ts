// Four computer players lay tiles as fast as they can.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Dominoes, with a long line and tiles in the air',
  stored: { 'dominoes.skill': 2, 'dominoes.setup': { n: 4, tv: [true, true, true, true] } },
  start() {
    dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  },
};

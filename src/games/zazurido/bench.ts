// All four pads lit and pushed in at once, with shards flying from each.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'the pads of Zazu Rido, all pressed again and again',
  start() {
    for (const key of ['ArrowUp', 'ArrowRight', 'ArrowDown', 'ArrowLeft']) {
      dispatchEvent(new KeyboardEvent('keydown', { key }));
    }
  },
};

// A quick hand on the pads: three of them glow at any time, and shards fly from each.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Zazu Rido, its pads pressed in turn as fast as a hand can',
  start() {
    const keys = ['ArrowUp', 'ArrowRight', 'ArrowDown', 'ArrowLeft'];
    let next = 0;
    setInterval(() => {
      dispatchEvent(new KeyboardEvent('keydown', { key: keys[next % 4] }));
      next += 1;
    }, 130);
  },
};

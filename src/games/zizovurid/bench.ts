// A puzzle with the ring open and lights running over the whole grid.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Zizovu Rid, with its ring of numbers open',
  start() {
    const press = (key: string) => dispatchEvent(new KeyboardEvent('keydown', { key }));
    press('1');
    setInterval(() => {
      press('ArrowRight');
      press('Enter');
    }, 120);
  },
};

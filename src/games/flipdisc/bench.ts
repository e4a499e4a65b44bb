// Two computer players as fast as they can: discs turn over all the time.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Devu Ziru, with discs turning over all the time',
  stored: { 'flipdisc.skill': 1, 'flipdisc.setup': { tv: [true, true] } },
  start() {
    dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  },
};

// Two computer players: pebbles are sown all the time.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Zuruzu Zoru, with pebbles hopping all the time',
  stored: { 'pebblepits.skill': 1, 'pebblepits.setup': { tv: [true, true] } },
  start() {
    dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  },
};

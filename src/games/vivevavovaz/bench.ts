// The car drives itself through the traffic, with a boost as soon as it has one.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'the road with its traffic, coins and scenery at full speed',
  start() {
    location.hash = '#auto';
    dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  },
};

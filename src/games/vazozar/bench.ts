// One vehicle after the other drives out, stops and fills up.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Vaz Ozar, with vehicles on the road and people getting on',
  stored: { 'vazozar.level': 12 },
  start() {
    for (const key of ['u', 'u', 'u', 'u', 'Enter', 'Enter', 'Enter', 'Enter'])
      dispatchEvent(new KeyboardEvent('keydown', { key }));
  },
};

// The computer plays three colours; the person's rolls come by themselves.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Dovi Davu, with pins on their way',
  start() {
    dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  },
};

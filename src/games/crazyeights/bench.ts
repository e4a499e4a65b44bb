// Four computer players deal, draw and play four times as fast.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Crazy Eights, with cards flying all the time',
  hash: '#auto',
  start() {},
};

// A jar that is nearly full.
import type { GameScene } from '../../../bench/scene.ts';

/**
 * The full jar comes from the stored game given here, under the key 'mergedrop.game', with one
 * entry in `bodies` for each critter.
 */
export const scene: GameScene = {
  what: 'Merge Drop, with a full jar',
  stored: {
    'mergedrop.game': {
      score: 900,
      cur: 1,
      next: 2,
      biggest: 8,
      dropX: 220,
      bodies: [
        [8, 90, 470],
        [7, 250, 480],
        [6, 370, 490],
        [5, 60, 330],
        [4, 170, 360],
        [3, 260, 370],
        [5, 370, 370],
        [2, 320, 300],
        [4, 240, 290],
        [3, 150, 280],
        [1, 90, 250],
        [0, 200, 240],
        [2, 400, 290],
      ],
    },
  },
  // Nothing to set up, as the stored game already holds the scene.
  start() {},
};

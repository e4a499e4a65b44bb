// Tall stacks all over the board, one in the hand, and a burst after each move.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Rir Avazu, with tall stacks that hop and burst',
  stored: {
    'riravazu.game': {
      cells: Array.from({ length: 24 }, (_, cell) =>
        cell === 9 ? [] : Array.from({ length: 9 }, (__, disc) => (cell + (disc >> 2)) % 7),
      ),
      tray: [[4, 4, 4, 4, 4, 4, 4, 4, 4, 4], [3], [2]],
      score: 0,
      level: 6,
    },
  },
  start() {
    for (const key of ['Enter', 'Enter']) dispatchEvent(new KeyboardEvent('keydown', { key }));
  },
};

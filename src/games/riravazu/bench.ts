// Tall stacks all over the board, and a burst after every fourth move.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Rir Avazu, with tall stacks that hop and burst',
  stored: {
    'riravazu.game': {
      cells: Array.from({ length: 24 }, (_, cell) =>
        cell === 9 || cell === 10
          ? []
          : Array.from({ length: 9 }, (__, disc) => 3 + ((cell + (disc >> 2)) % 5)),
      ),
      tray: [0, 1, 2].map(() => [2, 2, 2]),
      score: 0,
      level: 6,
    },
  },
  start() {
    // Three discs of a colour that no other stack shows, again and again.
    Object(window).chance = () => 0.3;
    // A stack that is lifted goes over the free cell.
    setInterval(() => dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' })), 150);
  },
};

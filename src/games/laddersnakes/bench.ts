// Four pawns on their way; the person's die is thrown by the same key again and again.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Snakes & Ladders, with four pawns',
  stored: { 'laddersnakes.setup': { people: 1, tv: 3 } },
  start() {
    dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  },
};

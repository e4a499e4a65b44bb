// Four people in the middle of a turn: two darts in the board, and both lines over it.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'darts for four, with both lines swinging',
  stored: { 'zarozove.setup': { people: 4, tv: 0 }, 'zarozove.skill': 0 },
  async start() {
    const press = () => dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
    press();
    for (const seconds of [0.6, 0.4, 0.4, 1.6, 0.4, 1.6]) {
      await new Promise((done) => setTimeout(done, 1000 * seconds));
      press();
    }
  },
};

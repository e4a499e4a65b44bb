// Four people in the middle of a turn: two darts in the board, and both lines over it.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'darts for four, with both lines swinging',
  stored: { 'zarozove.setup': { people: 4, tv: 0 }, 'zarozove.skill': 0 },
  start() {
    const press = () => dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
    press();
    for (const second of [0.6, 1, 1.4, 3, 3.4, 5]) setTimeout(press, 1000 * second);
  },
};

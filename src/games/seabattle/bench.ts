// A person who fires wherever the arrows lead, and a computer that answers.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Sea Battle, with both seas under fire',
  stored: { 'seabattle.skill': 2 },
  start() {
    const arrows = ['ArrowLeft', 'ArrowRight', 'ArrowUp', 'ArrowDown'];
    setInterval(() => {
      for (let step = 0; step < 6; step += 1) {
        const key = arrows[Math.floor(4 * Math.random())];
        dispatchEvent(new KeyboardEvent('keydown', { key: key ?? 'ArrowDown' }));
      }
      dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
    }, 200);
  },
};

// Word after word: tiles turn, balloons pop, and the basket falls.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Ziru Zodure, every letter typed in turn',
  start() {
    const letters = 'ETAOINSRHLDCUMFPGWYBVKXJQZ';
    let next = 0;
    setInterval(() => {
      const key = next % 2 ? letters[(next >> 1) % letters.length] : 'Enter';
      next += 1;
      dispatchEvent(new KeyboardEvent('keydown', { key }));
    }, 120);
  },
};

// Shots from side to side, with marbles popping and rolling off all the time.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Bubble Quenlo, with marbles rolling off',
  stored: { 'bubblequenlo.level': 12, 'bubblequenlo.boost': [900, 900, 900, 900] },
  start() {
    const shoot = () => {
      const keys = [
        Math.random() < 0.5 ? '2' : '4',
        ...Array(9).fill(Math.random() < 0.5 ? 'ArrowLeft' : 'ArrowRight'),
      ];
      for (const key of [...keys, 'Enter']) dispatchEvent(new KeyboardEvent('keydown', { key }));
    };
    setInterval(shoot, 600);
  },
};

// A solved level: the whole grid filled, its panel with turning rays over it all, and confetti.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Word Wheel, with the panel of a solved level and confetti',
  stored: { 'wordwheel.level': 95, 'wordwheel.game': { level: 95, found: [0, 1, 2, 3, 4, 5, 6, 7] } },
  start() {
    setInterval(() => Kit.confetti(40), 1000);
  },
};

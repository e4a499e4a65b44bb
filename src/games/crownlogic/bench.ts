// Board after board, solved by hints: marks by the dozen, and the panel of a win with its rays and its confetti.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Crown Logic, with board after board solved by hints',
  stored: { 'crownlogic.level': 20 },
  start() {
    const press = (key: string) => dispatchEvent(new KeyboardEvent('keydown', { key }));
    // From the board over to the buttons, and there to the middle one.
    const steps = [...Array(9).fill('ArrowRight'), 'ArrowUp', 'ArrowUp', 'ArrowDown', 'Enter'];
    setInterval(() => steps.forEach(press), 60);
  },
};

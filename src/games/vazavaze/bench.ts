// Question after question: the card turns, answers are locked in, points fly, and the results come with their paper.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'a round of the quiz, answered at once',
  start() {
    const press = () => dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
    press();
    setInterval(press, 250);
  },
};

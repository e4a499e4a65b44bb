// One deal after the other, with all the cards in the air: each match is given up for the next.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Spades, dealing again and again',
  start() {
    const press = (button: string) => document.querySelector<HTMLElement>(button)?.click();
    const deal = () => {
      press('.key.new');
      press('.question .btn:last-child');
      press('.versus .btn');
    };
    deal();
    setInterval(deal, 1000);
  },
};

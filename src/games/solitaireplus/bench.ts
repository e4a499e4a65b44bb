// One deal after the other: 28 cards fly from the stock, and seven turn over.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Solitaire, dealing again and again',
  start() {
    const deal = () => document.getElementById('replayBtn')?.click();
    deal();
    setInterval(deal, 1000);
  },
};

// The panel after a win, over the board with its glowing line.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Zizo Vuzo, with the panel of a win over the board',
  stored: { 'fourdrop.mode': 3 },
  async start() {
    const press = (key: string) => dispatchEvent(new KeyboardEvent('keydown', { key }));
    press('Enter');
    // Red drops into one column, Gold into the next.
    for (let drop = 0; drop < 7; drop += 1) {
      press('Enter');
      await new Promise((done) => setTimeout(done, 1000));
      press(drop % 2 ? 'ArrowLeft' : 'ArrowRight');
    }
  },
};

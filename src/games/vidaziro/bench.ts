// A turn in which words are got and skipped one after the other: cards fly off to both sides.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'charades, with cards that fly off',
  stored: { 'vidaziro.setup': { teams: 4, rounds: 0, cat: 0 }, 'vidaziro.skill': 1 },
  async start() {
    const press = (key: string) => dispatchEvent(new KeyboardEvent('keydown', { key }));
    press('Enter');
    press('Enter');
    // The countdown.
    await new Promise((done) => setTimeout(done, 3500));
    let count = 0;
    setInterval(() => {
      count += 1;
      press(count % 3 ? 'Enter' : 'ArrowRight');
    }, 700);
  },
};

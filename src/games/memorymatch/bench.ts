// The largest level, with cards turning and pairs being found all the time.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Dirudu Zazod, with thirty cards on the table',
  stored: { 'memorymatch.level': 5 },
  start() {
    const press = (key: string) => dispatchEvent(new KeyboardEvent('keydown', { key }));
    press('Enter');
    const ways = ['ArrowRight', 'ArrowDown', 'ArrowRight', 'ArrowUp', 'ArrowLeft'];
    let step = 0;
    setInterval(() => {
      press('Enter');
      press(ways[step % ways.length] ?? 'ArrowRight');
      step += 1;
    }, 150);
  },
};

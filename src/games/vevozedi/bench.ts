// The largest field, mines going off all over it, again and again.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Mine Field, while a large field blows up',
  stored: { 'vevozedi.level': 2 },
  start() {
    const press = (key: string) => {
      dispatchEvent(new KeyboardEvent('keydown', { key }));
      dispatchEvent(new KeyboardEvent('keyup', { key }));
    };
    press('Enter');
    const ways = ['ArrowLeft', 'ArrowUp', 'ArrowRight', 'ArrowDown'];
    let step = 0;
    // Each tick presses Enter and then one arrow. The arrow changes after five ticks, so the
    // cursor goes left, up, right and down in 20 ticks, or 1.2 seconds. Nothing stops the
    // interval.
    setInterval(() => {
      press('Enter');
      press(ways[Math.floor(step / 5) % ways.length] ?? 'ArrowLeft');
      step += 1;
    }, 60);
  },
};

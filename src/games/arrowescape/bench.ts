// The largest board while arrows fly off and bump, one after the other.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Doviv Uvedor, arrows flying off a large board',
  stored: { 'arrowescape.level': 15 },
  start() {
    const press = (key: string) => dispatchEvent(new KeyboardEvent('keydown', { key }));
    let step = 0;
    setInterval(() => {
      step += 1;
      if (step % 24 === 0) press('r');
      // A hint finds an arrow that can leave.
      press(step % 8 ? 'u' : 'ArrowUp');
      press('Enter');
    }, 180);
  },
};

// The break, again and again: ten pieces that roll and fall.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Carrom, with all its pieces rolling',
  start() {
    const press = (key: string) => dispatchEvent(new KeyboardEvent('keydown', { key }));
    press('Enter');
    for (let at = 0; at < 6; at += 1) {
      setTimeout(press, 2600 * at + 300, 'r');
      setTimeout(press, 2600 * at + 400, 'Enter');
      setTimeout(press, 2600 * at + 1150, 'Enter');
    }
  },
};

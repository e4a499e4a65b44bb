// A fight that goes on: shots and explosions among the aliens, and a ship that never stops shooting.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Zarore Davav, shooting at the first wave',
  start() {
    const send = (type: string, key: string) => dispatchEvent(new KeyboardEvent(type, { key }));
    send('keydown', 'Enter');
    for (let at = 0; at < 20; at += 1) {
      setTimeout(() => send('keydown', at % 2 ? 'ArrowLeft' : 'ArrowRight'), 900 * at);
      setTimeout(() => send('keyup', at % 2 ? 'ArrowLeft' : 'ArrowRight'), 900 * at + 880);
    }
  },
};

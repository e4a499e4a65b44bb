// The largest heap, with tiles on their way to the tray and tiles turning over.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Dozo Reru, tiles of a large heap in flight',
  stored: { 'dozoreru.level': 19 },
  start() {
    const press = (key: string) => dispatchEvent(new KeyboardEvent('keydown', { key }));
    let step = 0;
    setInterval(() => {
      step += 1;
      press(step % 6 ? 'Enter' : 'r');
    }, 200);
  },
};

// One vehicle after the other drives out, stops and fills up.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Vaz Ozar, with vehicles on the road and people getting on',
  stored: { 'vazozar.level': 12 },
  start() {
    const press = (key: string) => dispatchEvent(new KeyboardEvent('keydown', { key }));
    const ways = ['ArrowLeft', 'ArrowUp', 'ArrowRight', 'ArrowDown', 'ArrowDown'];
    let step = 0;
    // Once the stops are full, it takes the last one back.
    setInterval(() => {
      press('Enter');
      press(ways[step % ways.length]!);
      step += 1;
    }, 300);
  },
};

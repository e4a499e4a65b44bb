// A large board, nearly full, while a pipe is laid and pulled back through others.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Ruduz Ivid, a pipe laid across a full board',
  stored: { 'colorlink.level': 131 },
  start() {
    const press = (key: string) => dispatchEvent(new KeyboardEvent('keydown', { key }));
    for (let hints = 0; hints < 9; hints += 1) press('u');
    const ways = ['ArrowRight', 'ArrowDown', 'ArrowDown', 'ArrowRight', 'ArrowRight', 'ArrowDown'];
    const back = { ArrowRight: 'ArrowLeft', ArrowDown: 'ArrowUp' } as Record<string, string>;
    const moves = [...ways, ...ways.map((way) => back[way]!).reverse()];
    let step = 0;
    setInterval(() => {
      press(moves[step % moves.length]!);
      step += 1;
    }, 90);
  },
};

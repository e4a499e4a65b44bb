// All pieces are on the board, and one of them is taken, again and again.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Chess, while a pawn takes another',
  start() {
    const press = (key: string) => dispatchEvent(new KeyboardEvent('keydown', { key }));
    setInterval(() => {
      // 1. e4 d5, between two people.
      localStorage.setItem('redudadadoz.game', '{"mode":3,"moves":[2356,1739]}');
      press('r');
      for (const key of ['Enter', 'ArrowUp', 'ArrowUp', 'Enter', 'ArrowUp', 'ArrowLeft', 'Enter']) press(key);
    }, 700);
  },
};

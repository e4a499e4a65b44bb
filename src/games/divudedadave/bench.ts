// All pieces are on the board, and one of them is jumped, again and again.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Checkers, while a piece is jumped',
  stored: { 'divudedadave.mode': 3 },
  start() {
    const keys = { U: 'ArrowUp', D: 'ArrowDown', L: 'ArrowLeft', R: 'ArrowRight', '!': 'Enter', r: 'r' };
    // Each move waits until the last piece has arrived.
    const moves = ['rRR!UR!', 'UURR!DL!', 'DL!UURR!', ''];
    let move = 0;
    dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
    setInterval(() => {
      for (const sign of moves[move]!) {
        dispatchEvent(new KeyboardEvent('keydown', { key: keys[sign as keyof typeof keys] }));
      }
      move = (move + 1) % moves.length;
    }, 270);
  },
};

// Rainbows, bombs and blasters go off one after the other.
import type { GameScene } from '../../../bench/scene.ts';

const SPECIALS = [
  [-1, 'rainbow'],
  [1, 'bomb'],
  [2, 'h'],
  [3, 'v'],
] as const;

export const scene: GameScene = {
  what: 'Gem Swap, with everything going off',
  stored: {
    'gemswap.level': 2,
    'gemswap.game': {
      level: 2,
      score: 0,
      movesLeft: 900,
      prog: [0],
      cursor: { r: 3, c: 3 },
      cells: Array.from({ length: 8 }, (_, r) => Array.from({ length: 8 }, (__, c) => SPECIALS[(r + c) % 4])),
    },
  },
  async start() {
    // Until the board is dealt.
    await new Promise((done) => setTimeout(done, 2000));
    // Whatever comes is of one kind, so there is no end to it.
    Object(window).chance = () => 0;
    for (const key of ['Enter', 'ArrowRight']) dispatchEvent(new KeyboardEvent('keydown', { key }));
  },
};

// Every line bursts at once.
import type { GameScene } from '../../../bench/scene.ts';

/** Three rows that one piece fills, with as many gems as a hard level has. */
const gems = (row: number) =>
  Array.from({ length: 8 }, (_, column) => (row < 3 && column % 2 ? (row + column) % 3 : -1));
const rows = [0, 1, 2, 3, 4, 5, 6, 7];
const FULL_BOARD = {
  grid: rows.map((row) => rows.map((column) => (row < 3 && !column ? -1 : (row + column) % 8))),
  gems: rows.map(gems),
  goals: [0, 1, 2].map((g) => ({ g, need: 20, got: 0 })),
  tray: [4, 10, 33].map((k) => ({ k, color: '#3bceac', used: false })),
  score: 1234,
  combo: 3,
  misses: 0,
  revived: false,
  level: 9,
  dealN: 1,
};

export const scene: GameScene = {
  what: 'Zavid Irazi, with every line bursting',
  stored: { 'blockburst.adv': 9, 'blockburst.advGame': FULL_BOARD },
  start() {
    const game = Object(window).__bb;
    const press = (key: string) => dispatchEvent(new KeyboardEvent('keydown', { key }));
    const full = localStorage.getItem('blockburst.advGame') ?? '';
    press('ArrowRight');
    const burst = () => {
      if (game.screen === 'play') press('Escape');
      localStorage.setItem('blockburst.advGame', full);
      press('Enter');
      if (!game.place(0, 0, 0)) throw new Error('No burst');
    };
    burst();
    setInterval(burst, 1000);
  },
};

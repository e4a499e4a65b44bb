// The largest burst that there can be, again and again: a square fills three rows and three columns.
import type { GameScene } from '../../../bench/scene.ts';

const rows = [0, 1, 2, 3, 4, 5, 6, 7];
/** A cross without its middle; elsewhere every second cell has a block. */
const isFilled = (row: number, column: number) =>
  row < 3 || column < 3 ? row > 2 || column > 2 : (row + column) % 2 > 0;
const FULL_BOARD = {
  grid: rows.map((row) => rows.map((column) => (isFilled(row, column) ? (row + column) % 8 : -1))),
  // As many as a hard level has.
  gems: rows.map((row) =>
    rows.map((column) => (isFilled(row, column) && row < 3 && column % 2 ? (row + column) % 3 : -1)),
  ),
  goals: [0, 1, 2].map((g) => ({ g, need: 20, got: 0 })),
  tray: [10, 4, 33].map((k) => ({ k, color: '#3bceac', used: false })),
  score: 1234,
  combo: 3,
  misses: 0,
  revived: false,
  level: 9,
  dealN: 1,
};

export const scene: GameScene = {
  what: 'Zavid Irazi, with six lines bursting',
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

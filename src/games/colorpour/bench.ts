// A tube pours.
import type { GameScene } from '../../../bench/scene.ts';

/** As many tubes as a level ever has, one of them about to be poured to and fro. */
const colours = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11];
const mixed = colours.map((colour) => [0, 1, 2, 3].map((place) => (colour + place) % 12));
const FULL_RACK = {
  level: 18,
  start: [...mixed, [], []],
  tubes: [...mixed.slice(1), [0, 1, 2], [3], []],
  moves: 1,
};

export const scene: GameScene = {
  what: 'Dirur Ezaz, with a tube pouring',
  stored: { 'colorpour.level': 18, 'colorpour.game': FULL_RACK },
  start() {
    const game = Object(window).__cp;
    dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
    setInterval(() => {
      if (game.pouring) return;
      const from = game.tubes.findIndex((tube: number[]) => tube.length === 1);
      game.select(from);
      game.select(game.tubes.findIndex((tube: number[]) => !tube.length));
    }, 10);
  },
};

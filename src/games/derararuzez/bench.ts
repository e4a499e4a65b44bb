// The largest table, with all its tiles turning over.
import type { GameScene } from '../../../bench/scene.ts';

/**
 * Level 21 is the Pyramid in its largest size: 65 + 44 + 27 + 14 + 5 = 155 tiles, less the odd
 * one.
 */
export const scene: GameScene = {
  what: 'Dera Raruzez, 154 tiles turning over',
  stored: { 'derararuzez.level': 21 },
  start() {
    const press = (key: string) => dispatchEvent(new KeyboardEvent('keydown', { key }));
    for (const key of ['ArrowDown', 'ArrowLeft']) for (let count = 0; count < 12; count += 1) press(key);
    press('ArrowRight');
    setInterval(() => press('Enter'), 600);
  },
};

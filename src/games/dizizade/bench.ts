// A match that the computer plays on both sides: long rallies, glows and bursts.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Dizi Zade, playing itself behind its menu',
  start() {},
};

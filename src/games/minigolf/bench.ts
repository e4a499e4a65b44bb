// The windmill of the last hole, and four computer players who try out a shot in every frame.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Mini Golf, with the computer trying out its shots',
  stored: { 'minigolf.setup': { people: 1, tv: 3 }, 'minigolf.skill': 0 },
  start() {
    const press = () => dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
    for (let at = 0; at < 40; at += 1) setTimeout(press, 400 * at);
  },
};

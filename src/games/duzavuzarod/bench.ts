// Four bowlers on the Beginner's lane: bumpers, the ball's way, and pins that fly.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'bowling for four, ball after ball',
  stored: { 'duzavuzarod.setup': { people: 4, tv: 0 }, 'duzavuzarod.skill': 0 },
  start() {
    const press = () => dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
    for (let at = 0; at < 40; at += 1) setTimeout(press, 500 * at);
  },
};

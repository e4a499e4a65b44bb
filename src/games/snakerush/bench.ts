// The snake by itself, grown long, behind the menu.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Snake Rush, with a long snake behind the menu',
  start() {
    // It grows within a moment: frames follow each other at once, in a window too small to be drawn. The same chance
    // each time gives it the same length.
    const [SEED, FRAMES, STEP_MS] = [8, 1700, 50];
    const size = { innerWidth, innerHeight };
    const resize = (to: typeof size) => {
      Object.assign(window, to);
      dispatchEvent(new Event('resize'));
    };
    const request = window.requestAnimationFrame.bind(window);
    let next: FrameRequestCallback = () => {};
    window.requestAnimationFrame = (draw) => {
      next = draw;
      return 0;
    };
    request((now) => {
      let state = SEED;
      Math.random = () => {
        state = (state * 16807) % 2147483647;
        return state / 2147483647;
      };
      resize({ innerWidth: 32, innerHeight: 18 });
      for (const key of ['ArrowRight', 'ArrowLeft']) dispatchEvent(new KeyboardEvent('keydown', { key }));
      for (let frame = 1; frame <= FRAMES; frame += 1) next(now + frame * STEP_MS);
      resize(size);
      window.requestAnimationFrame = (draw) => request((time) => draw(time + FRAMES * STEP_MS));
      window.requestAnimationFrame(next);
    });
  },
};

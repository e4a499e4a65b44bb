// Paper falls over the whole stage when the viewer has won a match.
import { make } from '../../shared/page/elements.ts';
import { isRushed } from '../automation.ts';
import { layout } from './places.ts';

/**
 * Throws bits of paper up from the place of the pack and lets them drop and fade on one canvas
 * over the stage. fall() shows and sizes the canvas and starts a chain of frames that ends in
 * clear(). Both share the number of the pending frame, so clear() can stop a fall halfway, and a
 * new fall ends the one before.
 */
const COLOURS = ['#e8b84a', '#ffe08a', '#3b82f6', '#e5485e', '#4ade80', '#ffffff'];
const BITS = 180;
const STEPS = 170;
const STEPS_A_SECOND = 60;

const between = (from: number, to: number) => from + (to - from) * Math.random();

const newBit = (_: unknown, index: number) => ({
  x: layout().pack.x + between(-150, 150),
  y: layout().pack.y,
  across: between(-8, 8),
  down: -between(4, 20),
  size: between(3, 9),
  angle: between(0, 2 * Math.PI),
  spin: between(-0.15, 0.15),
  colour: COLOURS[index % COLOURS.length] as string,
});

export interface Confetti {
  fall(): void;
  clear(): void;
}

export function makeConfetti(stage: HTMLElement): Confetti {
  const canvas = make('canvas', { className: 'confetti', hidden: true });
  stage.append(canvas);
  let request = 0;

  function clear(): void {
    cancelAnimationFrame(request);
    canvas.hidden = true;
  }

  function fall(): void {
    const c = canvas.getContext('2d');
    if (!c || isRushed() || matchMedia('(prefers-reduced-motion: reduce)').matches) return;
    clear();
    const { w, h } = layout();
    Object.assign(canvas, { hidden: false, width: w, height: h });
    const bits = Array.from({ length: BITS }, newBit);
    const begun = performance.now();
    let step = 0;

    function frame(now: number): void {
      // Movement is counted by time, not by frames: 100 ms after the start 6 steps are due,
      // however many frames were drawn. A late frame catches up in the loop, and the cap makes
      // step land exactly on STEPS, after about 2.8 seconds.
      const due = Math.min(STEPS, Math.ceil(((now - begun) / 1000) * STEPS_A_SECOND));
      for (; step < due; step += 1) {
        for (const bit of bits) {
          bit.down += 0.35;
          bit.across *= 0.99;
          bit.x += bit.across;
          bit.y += bit.down;
          bit.angle += bit.spin;
        }
      }
      // Wipes the picture and also the transform left by the last bit.
      c!.reset();
      if (step === STEPS) {
        clear();
        return;
      }
      c!.globalAlpha = 1 - step / STEPS;
      for (const { x, y, size, angle, colour } of bits) {
        const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
        c!.setTransform(cos, sin, -sin, cos, x, y);
        c!.fillStyle = colour;
        c!.fillRect(-size / 2, -size / 4, size, size / 2);
      }
      request = requestAnimationFrame(frame);
    }
    request = requestAnimationFrame(frame);
  }

  return { fall, clear };
}

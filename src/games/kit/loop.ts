// The page's canvas: its size, the loop that draws its frames, and the shake of the whole picture.
import { pixelRatio } from '../base/pictures.ts';

/** A longer stop between two frames moves no game further than this. */
const LONGEST_STEP_S = 0.05;

export type Update = (dt: number, time: number) => void;
export type Draw = (c: CanvasRenderingContext2D, time: number) => void;
export type ResizeHook = (width: number, height: number) => void;

/** What the kit itself steps and draws over every game. */
export interface Overlay {
  step(dt: number): void;
  draw(c: CanvasRenderingContext2D): void;
}

export const canvas = document.getElementById('game') as HTMLCanvasElement;
export const ctx = canvas.getContext('2d') as CanvasRenderingContext2D;

/** A frame out of sight may have no size: what is laid out by shares of it would have none, and be counted for ever. */
const SMALLEST = 160;

const resizeHooks: ResizeHook[] = [];
let ratio = 1;
let shakeAmp = 0;
let shakeTime = 0;

/** The canvas's size in page pixels, never less than the smallest. */
export const size = { W: 0, H: 0 };

export const onResize = (hook: ResizeHook): void => void resizeHooks.push(hook);

function resize(): void {
  const [W, H] = [Math.max(SMALLEST, window.innerWidth), Math.max(SMALLEST, window.innerHeight)];
  Object.assign(size, { W, H });
  ratio = pixelRatio();
  canvas.width = Math.round(W * ratio);
  canvas.height = Math.round(H * ratio);
  canvas.style.width = `${W}px`;
  canvas.style.height = `${H}px`;
  for (const hook of resizeHooks) hook(W, H);
}

export function shake(amp = 10, t = 0.35): void {
  shakeAmp = Math.max(shakeAmp, amp);
  shakeTime = Math.max(shakeTime, t);
}

/** Device pixels. */
function shakeOffset(dt: number): [number, number] {
  if (shakeTime <= 0) return [0, 0];
  shakeTime -= dt;
  const reach = shakeAmp * Math.max(0, shakeTime) * 3 * ratio;
  if (shakeTime <= 0) shakeAmp = 0;
  // Whole pixels, so that pictures are copied fast and letters stay sharp.
  return [Math.trunc((Math.random() - 0.5) * reach), Math.trunc((Math.random() - 0.5) * reach)];
}

export function startLoop(update: Update, draw: Draw, overlay: Overlay): void {
  resize();
  window.addEventListener('resize', resize);
  // Frames are timed by the display's clock, whose first one can lie before this moment.
  let last = performance.now();
  let time = 0;
  const step = (dt: number) => {
    time += dt;
    update(dt, time);
    overlay.step(dt);
    const [x, y] = shakeOffset(dt);
    ctx.setTransform(ratio, 0, 0, ratio, x, y);
    draw(ctx, time);
    overlay.draw(ctx);
  };
  const frame = (now: number) => {
    const dt = Math.min(LONGEST_STEP_S, Math.max(0, (now - last) / 1000));
    last = now;
    // The azan hides the page while its frames still come.
    if (!document.hidden) step(dt);
    // Asked for last: a game that fails stops here, and doesn't fail sixty times a second.
    requestAnimationFrame(frame);
  };
  requestAnimationFrame(frame);
}

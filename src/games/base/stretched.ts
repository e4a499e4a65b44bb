// A picture that covers the canvas and changes slowly, such as moving light: it is painted small and stretched.
import { copy, picture } from './pictures.ts';

type Context = CanvasRenderingContext2D;

interface Options {
  /** How many times smaller than the canvas it is painted, along each side. */
  coarse: number;
  /** Seconds until it is painted anew. */
  every: number;
  /** Stretching a whole picture takes longer than all else in a frame, so each frame stretches a part of the next. */
  parts: number;
}

/** Beyond the canvas on every side, so that a shake shows no edge. */
const OVERHANG = 20;

export function stretched({ coarse, every, parts }: Options) {
  let width = -1;
  let height = -1;
  let paintedAt = -1;
  let small: Context;
  /** What is shown, and the next one with the number of its parts that are done. */
  let shown: HTMLCanvasElement;
  let next: HTMLCanvasElement;
  let done = parts;

  function stretch(from: number, to: number): void {
    const c = next.getContext('2d') as Context;
    const [w, h] = [width + 2 * OVERHANG, height + 2 * OVERHANG];
    c.save();
    c.beginPath();
    c.rect(0, Math.floor((from / parts) * h), w, Math.ceil(h / parts) * (to - from) + 1);
    c.clip();
    c.drawImage(small.canvas, 0, 0, w, h);
    c.restore();
  }

  function resize(): void {
    const empty = (w: number, h: number, ratio?: number) => picture(w, h, () => {}, ratio, false);
    small = empty(Math.round(width / coarse), Math.round(height / coarse), 1).getContext('2d') as Context;
    shown = empty(width + 2 * OVERHANG, height + 2 * OVERHANG);
    next = empty(width + 2 * OVERHANG, height + 2 * OVERHANG);
  }

  /** Covers the canvas. `paint` covers the small picture. */
  return (
    c: Context,
    { W, H }: { W: number; H: number },
    t: number,
    paint: (small: Context) => void,
  ): void => {
    const isNew = width !== W || height !== H;
    if (isNew) {
      [width, height] = [W, H];
      resize();
    }
    if (isNew || t < paintedAt) {
      paint(small);
      stretch(0, parts);
      [shown, next, done, paintedAt] = [next, shown, parts, t];
    } else if (done < parts) {
      stretch(done, done + 1);
      done += 1;
      if (done === parts) [shown, next] = [next, shown];
    } else if (t - paintedAt > every) {
      paint(small);
      [done, paintedAt] = [0, t];
    }
    copy(c, shown, -OVERHANG, -OVERHANG);
  };
}

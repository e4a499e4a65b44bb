// The place behind the stage: it fills the whole window, and is painted once for each size of it.
import { cover, picture } from '../../base/pictures.ts';
import type { Rect } from '../../kit/input.ts';
import { forWindow } from '../paint/ground.ts';
import { inSight } from './stage.ts';

type Context = CanvasRenderingContext2D;

/** `paint` works in units of the stage; `seen` is all that the window shows. There may be words on it. */
export function backdrop(paint: (c: Context, seen: Rect) => void): (c: Context) => void {
  const made = forWindow(() => {
    const { W, H } = Kit;
    const seen = inSight(W, H);
    const within = (p: Context) => {
      p.scale(W / seen.w, H / seen.h);
      p.translate(-seen.x, -seen.y);
      paint(p, seen);
    };
    return picture(W, H, within, undefined, false);
  }, true);
  return (c) => cover(c, made());
}

// The place behind the stage: it fills the whole window, and is painted once for each size of it.
import { now } from '../../base/clock.ts';
import { copy, picture } from '../../base/pictures.ts';
import type { Rect } from '../../kit/input.ts';
import { inSight } from './stage.ts';

type Context = CanvasRenderingContext2D;

/** So long after the last resize the window has its size. */
const CALM_S = 0.2;

/**
 * `paint` works in units of the stage; `seen` is all that the window shows. It takes a moment: while the window is being
 * resized, the last picture is stretched.
 */
export function backdrop(paint: (c: Context, seen: Rect) => void): (c: Context) => void {
  let kept: { look: string; made: HTMLCanvasElement } | undefined;
  let wanted = '';
  let since = 0;
  // There may be words on it.
  document.fonts.addEventListener('loadingdone', () => {
    kept = undefined;
  });

  return (c) => {
    const { W, H } = Kit;
    const look = `${W} ${H}`;
    if (look !== wanted) {
      wanted = look;
      since = now();
    }
    if (!kept || (kept.look !== look && now() - since > CALM_S)) {
      const seen = inSight(W, H);
      const within = (p: Context) => {
        p.scale(W / seen.w, H / seen.h);
        p.translate(-seen.x, -seen.y);
        paint(p, seen);
      };
      kept = { look, made: picture(W, H, within, undefined, false) };
    }
    if (kept.look === look) copy(c, kept.made, 0, 0);
    else c.drawImage(kept.made, 0, 0, W, H);
  };
}

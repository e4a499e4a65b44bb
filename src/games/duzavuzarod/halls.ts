// Keeps the hall's pictures, one for each place of the camera. Painting one takes longer than a frame: so it is done
// where nothing moves, and until then the last picture is stretched.
import { now } from '../base/clock.ts';
import { copy } from '../base/pictures.ts';
import { bakeHall } from './hall.ts';
import type { Layout, Place } from './view.ts';

type Context = CanvasRenderingContext2D;

/** Seconds after the last change of the hall's size: it has settled; the second picture isn't needed before long. */
const [CALM_S, SECOND_S] = [0.2, 0.8] as const;

export function openHalls() {
  let kept: { look: string; behind: HTMLCanvasElement; near?: HTMLCanvasElement } | undefined;
  let wanted = '';
  let since = 0;
  // There are words on the wall.
  document.fonts.addEventListener('loadingdone', () => {
    kept = undefined;
  });

  return {
    draw(c: Context, layout: Layout, place: Place, bumpers: boolean): void {
      const { W, H, top } = layout;
      const look = `${W} ${H} ${top} ${bumpers}`;
      if (look !== wanted) {
        wanted = look;
        since = now();
      }
      if (!kept || (kept.look !== look && now() - since > CALM_S)) {
        kept = { look, behind: bakeHall(layout, 'behind', bumpers) };
      }
      const isCurrent = kept.look === look;
      if (isCurrent && !kept.near && (place === 'near' || now() - since > SECOND_S)) {
        kept.near = bakeHall(layout, 'near', bumpers);
      }
      const made = kept[place] ?? kept.behind;
      if (isCurrent) copy(c, made, 0, top);
      else c.drawImage(made, 0, top, W, H - top);
    },
  };
}

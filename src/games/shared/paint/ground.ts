// Grounds as large as the window take a moment to paint.
import { now } from '../../base/clock.ts';

/** So long after the last resize the window has its size. */
const CALM_S = 0.2;

/**
 * What is painted for a whole window: made when it is first asked for, and anew once the window has kept another size for
 * a moment. Until then the last one comes back, and `cover` stretches its pictures.
 */
export function forWindow<Made>(make: () => Made, hasWords = false): () => Made {
  let kept: { look: string; made: Made } | undefined;
  let wanted = '';
  let since = 0;
  if (hasWords) {
    document.fonts.addEventListener('loadingdone', () => {
      kept = undefined;
    });
  }
  return () => {
    const look = `${Kit.W} ${Kit.H}`;
    if (look !== wanted) {
      wanted = look;
      since = now();
    }
    if (!kept || (kept.look !== look && now() - since > CALM_S)) kept = { look, made: make() };
    return kept.made;
  };
}

// A button that throws away what was played: it acts on its second press. A key that is held down never counts as one.
import { wallNow } from '../../base/clock.ts';

/** Seconds for the second press. */
const OPEN_S = 3;
/** What the button reads meanwhile. */
export const SURE = 'OK again = sure';

export function secondPress(act: () => void) {
  let pressedAt = Number.NEGATIVE_INFINITY;
  const isAsking = () => wallNow() - pressedAt < OPEN_S;
  const forget = () => {
    pressedAt = Number.NEGATIVE_INFINITY;
  };
  return {
    isAsking,
    forget,
    press(repeat = false): void {
      if (!isAsking()) {
        pressedAt = wallNow();
        Kit.sfx.move();
      } else if (!repeat) {
        forget();
        act();
      }
    },
  };
}

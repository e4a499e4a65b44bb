// Something covers the whole window and wants it quiet: no player plays until that is over.
import { listeners } from '../frame/util.ts';

let isHeld = false;
const changed = listeners();

export const arePlayersHeld = (): boolean => isHeld;
/** For the players themselves. */
export const onHold = changed.add;

/** Pauses every player there is, and those that come, until the function returned is called. */
export function holdPlayers(): () => void {
  const hold = (on: boolean) => {
    isHeld = on;
    changed.tell();
  };
  hold(true);
  return () => hold(false);
}

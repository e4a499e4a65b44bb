// Something covers the whole window and wants it quiet: no player plays until that is over.
import { listeners } from '../frame/util.ts';

let isHeld = false;
const changed = listeners();

export const arePlayersHeld = (): boolean => isHeld;
/** For whatever makes a sound. */
export const onHold = (hear: (isHeld: boolean) => void) => changed.add(() => hear(isHeld));

/** Pauses every player there is, and those that come, until the function returned is called. */
export function holdPlayers(): () => void {
  const hold = (on: boolean) => {
    isHeld = on;
    changed.tell();
  };
  hold(true);
  return () => hold(false);
}

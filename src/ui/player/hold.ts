// Something covers the whole window and wants it quiet: no player plays until that is over.
import { listeners } from '../frame/util.ts';

/** One for each that covers the window now. */
const holds = new Set<symbol>();
const changed = listeners();

export const arePlayersHeld = (): boolean => holds.size > 0;
/** For whatever makes a sound. */
export const onHold = (hear: (isHeld: boolean) => void) => changed.add(() => hear(arePlayersHeld()));

/** Pauses every player there is, and those that come, until the function returned is called. */
export function holdPlayers(): () => void {
  const hold = Symbol();
  holds.add(hold);
  changed.tell();
  return () => {
    holds.delete(hold);
    changed.tell();
  };
}

// Makes room for the picture with the sound: the others pause for it, one by one, and come back.
import { start, step } from './giveway.ts';
import type { GridTile } from './tile.ts';

interface Room {
  /** One look at how the picture with the sound is doing. */
  look(tiles: readonly GridTile[], sound: GridTile): void;
  /** Another one has the sound: all play again. */
  giveBack(): void;
  /** It plays anew, so it is paused no more. */
  forget(tile: GridTile): void;
  /** Nothing plays now. */
  clear(): void;
}

export function room(): Room {
  let rule = start();
  /** Paused, in the order in which they were. */
  let held: GridTile[] = [];

  function clear(): void {
    held = [];
    rule = start();
  }

  return {
    look(tiles, sound) {
      const { player } = sound;
      const isShowing = !player.isWeb && player.channel !== null;
      const answer = step(rule, {
        dropped: isShowing ? player.droppedFrames : undefined,
        isWaiting: isShowing && player.isWaiting,
        held: held.length,
      });
      if (answer === 'resume') held.pop()?.player.resume();
      if (answer !== 'pause') return;
      const next = tiles.findLast((other) => other !== sound && !held.includes(other));
      next?.player.pause();
      if (next) held.push(next);
    },
    giveBack() {
      for (const { player } of held) player.resume();
      clear();
    },
    forget(tile) {
      held = held.filter((other) => other !== tile);
    },
    clear,
  };
}

// The TV's move in a board game.
import { after, now } from '../../base/clock.ts';
import { think } from '../../base/thinking.ts';

/** Searches, and plays when so many seconds have passed at least: a move that comes at once isn't seen. */
export function answer<Move>(
  search: Iterator<unknown, Move, undefined>,
  least: number,
  play: (move: Move) => void,
): () => void {
  const started = now();
  let isOff = false;
  const cancel = think(search, (move) => {
    after(started + least - now(), () => {
      if (!isOff) play(move);
    });
  });
  return () => {
    isOff = true;
    cancel();
  };
}

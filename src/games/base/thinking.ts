// A long search by a computer player, in slices: the game draws on meanwhile. The search is a generator that yields
// wherever it may be interrupted, and returns its answer:
//
//      function* bestMove(board: Board) {
//        for (const move of moves(board)) {
//          …
//          yield;
//        }
//        return best;
//      }
//      const cancel = think(bestMove(board), play);

/** Milliseconds: until the first slice, of work, and for the game in between. */
const [FIRST, SLICE, REST] = [30, 12, 4] as const;

/** Cancel it when its game is left or begins anew: then it never answers. */
export function think<Answer>(
  search: Iterator<unknown, Answer, undefined>,
  done: (answer: Answer) => void,
): () => void {
  let timer = setTimeout(work, FIRST);
  function work(): void {
    const end = performance.now() + SLICE;
    do {
      const step = search.next();
      if (step.done) {
        done(step.value);
        return;
      }
    } while (performance.now() < end);
    timer = setTimeout(work, REST);
  }
  return () => clearTimeout(timer);
}

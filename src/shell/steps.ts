// Where Back and Forward lead in a foreign page's view. A page may go on by itself, at once or for ever; what it left
// without a press of the viewer's is no step, so that nobody is led back to where he would only be sent on again.

/** The view's history as the engine tells it: a newer entry has a higher id. */
export interface History {
  currentIndex: number;
  entries: readonly { id: number; url: string }[];
}

export type Direction = 'back' | 'forward';

export interface Steps {
  /** The viewer did something in the page that shows, or leaves it for another one. */
  acted(): void;
  /** To be told of each change, or of many at once. */
  look(history: History, now: number): void;
  /** The id of the entry that the direction leads to. */
  next(history: History, direction: Direction): number | undefined;
  /** The viewer goes to an entry of the history. */
  go(id: number): void;
}

/** A page that goes on this soon after the viewer came back to it doesn't let him go back. */
const AT_ONCE_MS = 3000;

const originOf = (url: string) => (URL.canParse(url) ? new URL(url).origin : '');

export function watchSteps(): Steps {
  const passed = new Set<number>();
  let here = 0;
  let newest = 0;
  let hasActed = false;
  let isReturning = false;
  let returned = Number.NEGATIVE_INFINITY;

  /** The whole site counts as passed: a step for each press there would hold him as long. */
  function passSite(entries: History['entries']): void {
    const last = entries.findIndex(({ id }) => id === here);
    const origin = originOf(entries[last]?.url ?? '');
    for (let at = last; at >= 0 && originOf(entries[at]!.url) === origin; at -= 1)
      passed.add(entries[at]!.id);
  }

  return {
    acted() {
      hasActed = true;
      passed.delete(here);
    },
    look({ currentIndex, entries }, now) {
      const current = entries[currentIndex]?.id ?? 0;
      if (current === here) {
        if (isReturning) returned = now;
        isReturning = false;
        return;
      }
      // An entry that took the place of the last one goes on with what the viewer did there.
      const isReplaced = here !== 0 && !entries.some(({ id }) => id === here);
      if (!hasActed) {
        passed.add(here);
        if (isReturning || now - returned < AT_ONCE_MS) passSite(entries);
      }
      for (const { id } of entries.slice(0, currentIndex)) if (id > newest) passed.add(id);
      here = current;
      newest = Math.max(newest, ...entries.map(({ id }) => id));
      hasActed &&= isReplaced;
      isReturning = false;
    },
    next({ currentIndex, entries }, direction) {
      const isStep = ({ id }: { id: number }) => !passed.has(id);
      const found =
        direction === 'back'
          ? entries.slice(0, currentIndex).findLast(isStep)
          : entries.slice(currentIndex + 1).find(isStep);
      return found?.id;
    },
    go(id) {
      here = id;
      hasActed = false;
      isReturning = true;
    },
  };
}

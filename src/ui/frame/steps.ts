// Long work in small steps, in the moments in which the window has nothing to draw and no key to answer.

/** Half of what a picture lasts. */
const AT_ONCE_MS = 8;
/** A window that always has something to draw goes on with the work all the same. */
const LATEST_MS = 50;

/** Waits for such a moment and tells how long it lasts. */
const nextMoment = () =>
  new Promise<number>((begin) => {
    // The tests of rules have no window.
    if (!globalThis.requestIdleCallback) setTimeout(begin, 0, AT_ONCE_MS);
    else {
      requestIdleCallback(
        (moment) => begin(moment.didTimeout ? AT_ONCE_MS : Math.min(moment.timeRemaining(), AT_ONCE_MS)),
        { timeout: LATEST_MS },
      );
    }
  });

/** Goes on from one `yield` to the next, with a break whenever some time has passed. */
export async function inSteps<Value>(work: Iterator<unknown, Value>): Promise<Value> {
  for (let length = AT_ONCE_MS; ; length = await nextMoment()) {
    const begin = performance.now();
    let step = work.next();
    while (!step.done && performance.now() - begin < length) step = work.next();
    if (step.done) return step.value;
  }
}

/** Does it all without a break. */
export function atOnce<Value>(work: Iterator<unknown, Value>): Value {
  let step = work.next();
  while (!step.done) step = work.next();
  return step.value;
}

/** Finds what passes a test, one look a step. */
export function* passing<Item>(
  items: readonly Item[],
  passes: (item: Item) => boolean,
): Generator<undefined, Item[]> {
  const found: Item[] = [];
  for (const item of items) {
    if (passes(item)) found.push(item);
    yield;
  }
  return found;
}
